using Engine.Content;
using Engine.Objects;
using Engine.Ui;
using R3;

namespace Talvik.UI;

/// <summary>A page that is hidden at first, is shown by somebody else and closes by its button.</summary>
public sealed class IntroScreen : Behaviour, RootObjectRedirect
{
    /// <summary>Holds all that the page shows.</summary>
    [Authored(Required = true)] private SceneObject _root = null!;
    [Authored] private Button? _closeButton;
    [Authored] private AuthoredCalls _onClose = new();

    public SceneObject Root => _root;

    protected override void OnStarted()
    {
        _root.Active = false;
        if (_closeButton == null) return;
        Keep(_closeButton.Clicked.Subscribe(_ =>
        {
            _root.Active = false;
            _onClose.Invoke();
        }));
    }
}

/// <summary>A behaviour that is shown and hidden by another object than its own.</summary>
public interface RootObjectRedirect
{
    SceneObject Root { get; }
}
