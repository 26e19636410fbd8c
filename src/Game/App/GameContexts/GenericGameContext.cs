/*
 * Joins the stack of GameContextService when enabled and leaves it when disabled. In between, the
 * service reads its data and passes it messages, which it answers by running authored calls.
 */
using Engine.Content;
using Engine.Injection;
using Engine.Objects;

namespace Talvik.GameContexts;

/// <summary>Makes its scene the current game context while it is enabled.</summary>
public class GenericGameContext : Behaviour, IGameContext
{
    [Authored] private GameContextData? _data;

    /// <summary>What this scene does on each message.</summary>
    [Authored] private List<Entry> _actions = [];

    [Inject] private readonly GameContextService _service = null!;

    public GameContextData? ContextData => _data;

    public void ProcessMessage(GameContextMessage message)
    {
        // Runs every entry that matches, in list order; a message without a match does nothing.
        foreach (var entry in _actions)
            if (entry.Message == message) entry.Action?.Invoke();
    }

    /// <summary>
    /// The service publishes at once, so the data must be set by now.
    /// </summary>
    protected override void OnEnabled() => _service.AddContext(this);

    protected override void OnDisabled() => _service.RemoveContext(this);

    public struct Entry
    {
        [Authored] private GameContextMessage? _message;
        [Authored] private AuthoredCalls? _action;

        public GameContextMessage? Message { readonly get => _message; set => _message = value; }
        public AuthoredCalls? Action { readonly get => _action; set => _action = value; }
    }
}
