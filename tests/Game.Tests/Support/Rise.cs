/*
 * Gives tweens something simple to move, something that fails at the start, and short ways to set
 * up a player for either.
 */
using Talvik.Common.Maths;
using Talvik.Common.Tween;

namespace Game.Tests;

/// <summary>A height that rises by 1 from where it is.</summary>
internal sealed class Rise : ITweenTarget
{
    public float Height { get; set; }
    public bool IsGone { get; set; }

    /// <summary>
    /// The ends are fixed when this is called: asked again at height 1, it goes from 1 to 2.
    /// Setting IsGone makes the check given to the interpolator false.
    /// </summary>
    public IInterpolator GetInterpolator() =>
        Interpolator.Create(Height, Height, Height + 1, () => !IsGone, height => Height = height, MathUtils.Lerp);
}

/// <summary>Cannot even begin to move.</summary>
internal sealed class Broken : ITweenTarget
{
    public IInterpolator GetInterpolator() => throw new InvalidOperationException("broken");
}

internal static class Players
{
    public static Tweener Moving(this Tweener player, TweenParameters parameters, ITweenTarget? target) =>
        player.With("parameters", parameters).With("definition", new TweenDefinitionData().With("tweenTarget", target));

    public static TweenParameters Seconds(float duration, float delay = 0, int loops = 1) =>
        new(TweenCurve.Linear, EaseEnd.In, duration, delay, loops: loops);
}
