using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Engine.Ui;
using R3;
using Talvik.Common.Tween;

namespace Talvik.UI;

/// <summary>Covers the screen as far as it is black.</summary>
public sealed class FadeToBlack : Behaviour
{
    /// <summary>How black it is when nobody can aim any more. Until then what is seen can be clicked, and no click is lost.</summary>
    private const float TooDark = 0.8f;

    /// <summary>The property that the fade animates from clear to black.</summary>
    [Authored] private TweenDefinitionData? _animation;

    [Inject] private readonly UIService _uiService = null!;

    protected override void OnCreated()
    {
        var look = _animation?.GetInterpolator();
        var group = Object.Get<CanvasGroup>();
        Keep(_uiService.ObserveFadeToBlackProgress().Subscribe(progress =>
        {
            Object.Active = progress > 0;
            look?.Interpolate(progress);
            group?.BlocksPointer = progress >= TooDark;
        }));
    }
}
