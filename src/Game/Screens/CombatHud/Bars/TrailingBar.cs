using System.Collections;
using Engine.Objects;
using Engine.Ui;
using Talvik.Common.Maths;
using Talvik.Common.Tween;

namespace Talvik.Screens.CombatHud;

/// <summary>
/// Moves the trail behind a bar: it glides down after a loss. At all other times it is empty, since the bar would hide it.
/// </summary>
/// <param name="run">Runs steps on the widget that the bar belongs to.</param>
internal sealed class TrailingBar(Func<IEnumerator, Routine> run)
{
    private float _currentFill;
    private Routine? _running;

    /// <summary>Timing of the glide.</summary>
    public TweenParameters? Motion { get; set; }

    public void Follow(Image? trail, float fill)
    {
        if (Comparison.Equal.Compare(fill, _currentFill)) return;
        _running?.Stop();
        float before = _currentFill;
        _currentFill = fill;
        if (trail == null) return;
        if (fill < before && Motion != null && trail.Object.ActiveInScene)
            _running = run(Glide(trail, MathF.Max(trail.FillAmount, before), fill, Motion));
        else trail.FillAmount = 0;
    }

    private static IEnumerator Glide(Image trail, float from, float to, TweenParameters motion)
    {
        yield return TweenUtils.Tween(motion, from, to, now => trail.FillAmount = now);
        trail.FillAmount = 0;
    }
}
