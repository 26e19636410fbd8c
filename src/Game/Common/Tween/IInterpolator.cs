namespace Talvik.Common.Tween;

/// <summary>Writes one property of one object while a tween runs, and can put it back.</summary>
public interface IInterpolator
{
    /// <summary>Whether the object still exists.</summary>
    bool CheckValid();

    /// <param name="lerp">0 for the start value, 1 for the end value.</param>
    void Interpolate(float lerp);

    /// <summary>Restores what was there when the tween began. The tween itself goes on.</summary>
    void RestoreState();
}
