using Engine.Content;
using Engine.Objects;

namespace Talvik.Common.Tween;

/// <summary>Plays an animation from the start each time its object appears.</summary>
public sealed class PlayWhenShown : Behaviour
{
    [Authored(Required = true)] private AbstractTweener _animation = null!;

    protected override void OnEnabled() => _animation.Play();

    protected override void OnDisabled()
    {
        _animation.Stop();
        _animation.RestoreState();
    }
}
