namespace Talvik.Common.Tween;

/// <summary>The way a value takes from its start to its end. Saved data holds the numbers.</summary>
public enum TweenCurve
{
    Linear,
    Sine,
    Cubic,
    Quadratic,
    Quartic,
    Quintic,
    Exponential,
    Circular,
    Back,
    Elastic,
    Bounce,

    /// <summary>Drawn by the author.</summary>
    Custom,
}
