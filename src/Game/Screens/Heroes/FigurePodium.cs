using Engine.Content;
using Engine.Objects;
using Talvik.Common.Tween;
using Talvik.UI;

namespace Talvik.Screens.Heroes;

/// <summary>Shows a hero or summon inside a screen. The figure greets when it steps up, and each time the screen comes back.</summary>
public sealed class FigurePodium : Behaviour
{
    [Authored(Required = true)] private TemplateStand _stand = null!;

    /// <summary>Brings a new figure in.</summary>
    [Authored] private AbstractTweener? _entrance;

    private Template? _template;
    private bool _isGreetingDue;

    public void Show(Template? template)
    {
        if (template == _template) return;
        _stand.Show(_template = template);
        _isGreetingDue = true;
    }

    /// <summary>The figure shows for a moment what it can do.</summary>
    public void Cheer() => _stand.Animator?.States.Play("Cast");

    protected override void OnEnabled() => _isGreetingDue = true;

    protected override void OnFrame()
    {
        if (!_isGreetingDue) return;
        _isGreetingDue = false;
        _stand.Animator?.States.Play("Greeting");
        _entrance?.Replay();
    }
}
