namespace Engine.Figures.Motion;

/// <summary>How the picture moves towards a pose.</summary>
public enum Easing { Smooth, In, Out, Snap }

public static class EasingSteps
{
    /// <summary>The share of the way after a share of the time.</summary>
    public static float At(this Easing easing, float t) => easing switch
    {
        Easing.In => t * t * t,
        Easing.Out => 1 - (1 - t) * (1 - t) * (1 - t),
        Easing.Snap => 1,
        _ => t * t * (3 - 2 * t),
    };
}
