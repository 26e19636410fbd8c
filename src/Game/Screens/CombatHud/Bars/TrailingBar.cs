using System.Collections;
using Engine.Objects;
using Engine.Ui;
using Talvik.Common.Maths;
using Talvik.Common.Tween;

namespace Talvik.Screens.CombatHud;

/// <summary>Moves the trail behind a bar: it glides down after a loss, and jumps up with a gain.</summary>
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
        bool fell = fill < _currentFill;
        _currentFill = fill;
        if (trail == null) return;
        if (fell && Motion != null && trail.Object.ActiveInScene)
            _running = run(TweenUtils.Tween(Motion, trail.FillAmount, fill, now => trail.FillAmount = now));
        else trail.FillAmount = fill;
    }
}
