/*
 * Bends a linear fraction into an eased one with pure functions that share no state. The nested
 * classes offer the same three shapes: EaseOut is EaseIn turned around, 1 - EaseIn(1 - x), whether
 * written that way or multiplied out, and EaseInOut squeezes one into each half. The curves lead
 * from 0 to 1, but Back and Elastic leave that range on the way, so callers must bear values
 * outside it.
 */
namespace Talvik.Common.Tween;

/// <summary>Robert Penner's easing equations: from the fraction of a pass to the fraction of the way. x is not clamped.</summary>
public static class TweenCurves
{
    public static class Linear
    {
        public static float EaseIn(float x) => x;
        public static float EaseOut(float x) => x;
        public static float EaseInOut(float x) => x;
    }

    public static class Sine
    {
        public static float EaseIn(float x) => 1 - MathF.Cos(x * MathF.PI / 2);
        public static float EaseOut(float x) => MathF.Sin(x * MathF.PI / 2);
        public static float EaseInOut(float x) => -(MathF.Cos(MathF.PI * x) - 1) / 2;
    }

    public static class Quadratic
    {
        public static float EaseIn(float x) => x * x;
        public static float EaseOut(float x) => 1 - EaseIn(1 - x);
        /// <summary>
        /// The factor makes both halves meet at 0.5: 2 * 0.25 on the left, 1 - 1 / 2 on the right.
        /// The higher powers below need 4, 8 and 16 for the same reason.
        /// </summary>
        public static float EaseInOut(float x) => x < 0.5f ? 2 * x * x : 1 - EaseIn(2 - 2 * x) / 2;
    }

    public static class Cubic
    {
        public static float EaseIn(float x) => x * x * x;
        public static float EaseOut(float x) => 1 - EaseIn(1 - x);
        public static float EaseInOut(float x) => x < 0.5f ? 4 * EaseIn(x) : 1 - EaseIn(2 - 2 * x) / 2;
    }

    public static class Quartic
    {
        public static float EaseIn(float x) => x * x * x * x;
        public static float EaseOut(float x) => 1 - EaseIn(1 - x);
        public static float EaseInOut(float x) => x < 0.5f ? 8 * EaseIn(x) : 1 - EaseIn(2 - 2 * x) / 2;
    }

    public static class Quintic
    {
        public static float EaseIn(float x) => x * x * x * x * x;
        public static float EaseOut(float x) => 1 - EaseIn(1 - x);
        public static float EaseInOut(float x) => x < 0.5f ? 16 * EaseIn(x) : 1 - EaseIn(2 - 2 * x) / 2;
    }

    public static class Exponential
    {
        /// <summary>
        /// Without the guard the curve would begin at 2^-10, about 0.001, instead of 0.
        /// </summary>
        public static float EaseIn(float x) => x <= 0 ? 0 : MathF.Pow(2, 10 * x - 10);
        public static float EaseOut(float x) => x >= 1 ? 1 : 1 - MathF.Pow(2, -10 * x);

        public static float EaseInOut(float x) => x switch
        {
            <= 0 => 0,
            >= 1 => 1,
            < 0.5f => MathF.Pow(2, 20 * x - 10) / 2,
            _ => (2 - MathF.Pow(2, 10 - 20 * x)) / 2,
        };
    }

    public static class Circular
    {
        /// <summary>
        /// Needs x from -1 to 1, since beyond that the root of a negative number gives NaN. At 0.6
        /// it gives 1 - 0.8 = 0.2.
        /// </summary>
        public static float EaseIn(float x) => 1 - MathF.Sqrt(1 - x * x);
        public static float EaseOut(float x) => MathF.Sqrt(1 - (x - 1) * (x - 1));
        public static float EaseInOut(float x) => x < 0.5f ? EaseIn(2 * x) / 2 : (EaseOut(2 * x - 1) + 1) / 2;
    }

    /// <summary>Takes a run-up, or goes beyond the end and comes back.</summary>
    public static class Back
    {
        private const float C1 = 1.70158f, C2 = 2.5949f, C3 = 2.70158f;

        /// <summary>
        /// C3 is C1 + 1, so the curve ends at 1. Halfway it is at about -0.088, which is the
        /// run-up.
        /// </summary>
        public static float EaseIn(float x) => C3 * x * x * x - C1 * x * x;
        public static float EaseOut(float x) => 1 - EaseIn(1 - x);

        public static float EaseInOut(float x)
        {
            // Both branches give 0.5 in the middle; at 0.25 the value is about -0.1.
            if (x < 0.5f) return 2 * x * (2 * x) * ((C2 + 1) * 2 * x - C2) / 2;
            float left = 2 * x - 2;
            return (left * left * ((C2 + 1) * left + C2) + 2) / 2;
        }
    }

    /// <summary>Swings like a spring.</summary>
    public static class Elastic
    {
        private const float C4 = 2.0943952f, C5 = 1.3962634f;

        /// <summary>
        /// The fixed ends cut off the small rest of the swing that the formula leaves near 0.
        /// </summary>
        public static float EaseIn(float x) => x switch
        {
            <= 0 => 0,
            >= 1 => 1,
            _ => -MathF.Pow(2, 10 * x - 10) * MathF.Sin((10 * x - 10.75f) * C4),
        };

        public static float EaseOut(float x) => x switch
        {
            <= 0 => 0,
            >= 1 => 1,
            _ => MathF.Pow(2, -10 * x) * MathF.Sin((10 * x - 0.75f) * C4) + 1,
        };

        /// <summary>
        /// At 0.5 the sine is -1 and the power 1, so both halves meet at 0.5.
        /// </summary>
        public static float EaseInOut(float x) => x switch
        {
            <= 0 => 0,
            >= 1 => 1,
            < 0.5f => -MathF.Pow(2, 20 * x - 10) * MathF.Sin((20 * x - 11.125f) * C5) / 2,
            _ => MathF.Pow(2, 10 - 20 * x) * MathF.Sin((20 * x - 11.125f) * C5) / 2 + 1,
        };
    }

    /// <summary>Falls and springs up three times, each time less.</summary>
    public static class Bounce
    {
        private const float B1 = 7.5625f, D1 = 2.75f;

        public static float EaseIn(float x) => 1 - EaseOut(1 - x);

        /// <summary>
        /// B1 is D1 squared, so the first fall reaches 1 at x = 1 / D1, about 0.364. The later
        /// pieces are parabolas around their own middle that touch 1 at both edges: the second
        /// spans 1 / D1 to 2 / D1 and dips to 0.75, as 0.25 + 0.75 = 1 at its edges. Changing one
        /// number alone tears the curve.
        /// </summary>
        public static float EaseOut(float x)
        {
            if (x < 1 / D1) return B1 * x * x;
            if (x < 2 / D1) return Leap(x - 1.5f / D1, 0.75f);
            if (x < 2.5f / D1) return Leap(x - 2.25f / D1, 0.9375f);
            return Leap(x - 2.625f / D1, 0.984375f);
        }

        public static float EaseInOut(float x) => x < 0.5f ? (1 - EaseOut(1 - 2 * x)) / 2 : (1 + EaseOut(2 * x - 1)) / 2;

        /// <summary>
        /// The value is lowest at the middle of the leap, where fromTop is 0 and top is returned.
        /// </summary>
        private static float Leap(float fromTop, float top) => B1 * fromTop * fromTop + top;
    }
}
