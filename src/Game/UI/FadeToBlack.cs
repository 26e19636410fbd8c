using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using R3;
using Talvik.Common.Tween;

namespace Talvik.UI;

/// <summary>Covers the screen as far as it is black.</summary>
public sealed class FadeToBlack : Behaviour
{
    /// <summary>The property that the fade animates from clear to black.</summary>
    [Authored] private TweenDefinitionData? _animation;

    [Inject] private readonly UIService _uiService = null!;

    protected override void OnCreated()
    {
        var look = _animation?.GetInterpolator();
        Keep(_uiService.ObserveFadeToBlackProgress().Subscribe(progress =>
        {
            Object.Active = progress > 0;
            look?.Interpolate(progress);
        }));
    }
}
