namespace Talvik.Common.Tween;

/// <param name="checkValid">Once it says no, nothing is written any more.</param>
/// <param name="lerp">Mixes start, end and fraction.</param>
public sealed class Interpolator<T>(Action reset, T initialValue, T target, Func<bool>? checkValid, Action<T> set,
    Func<T, T, float, T> lerp) : IInterpolator
{
    public bool CheckValid() => checkValid == null || checkValid();

    public void Interpolate(float fraction)
    {
        if (CheckValid()) set(lerp(initialValue, target, fraction));
    }

    public void RestoreState()
    {
        if (CheckValid()) reset();
    }
}

public static class Interpolator
{
    /// <summary>Restores by writing a value, which may differ from the one the tween starts from.</summary>
    public static Interpolator<T> Create<T>(T resetValue, T initialValue, T target, Func<bool>? checkValid, Action<T> set,
        Func<T, T, float, T> lerp) =>
        new(() => set(resetValue), initialValue, target, checkValid, set, lerp);

    public static Interpolator<T> Create<T>(Action reset, T initialValue, T target, Func<bool>? checkValid, Action<T> set,
        Func<T, T, float, T> lerp) =>
        new(reset, initialValue, target, checkValid, set, lerp);
}
