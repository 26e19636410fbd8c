/*
 * Checks how a time becomes a curve value. TweenParameters holds curve, direction, duration and
 * passes, and TweenUtils.EvaluateCurve turns them and a time into a number without running a game.
 * The tests go from the single easing formulas through repeated, alternating and reversed passes
 * to authored curves and invalid enum values. At reduces the single-pass cases to a duration of
 * one second, where time equals progress.
 */
using Engine.Values;
using Talvik.Common.Tween;

namespace Game.Tests.Common;

public class TweenCurveTests
{
    /// <summary>
    /// The quadratic row shows how the columns relate: in is 0.25² = 0.0625, out is 1 - 0.75² =
    /// 0.4375, and in-out is half of the in-curve at doubled time, 0.5² / 2 = 0.125. Back and
    /// Elastic dip below 0 by design of their formulas.
    /// </summary>
    [Theory]
    [InlineData(TweenCurve.Linear, 0.25f, 0.25f, 0.25f)]
    [InlineData(TweenCurve.Sine, 0.0761205f, 0.3826834f, 0.1464466f)]
    [InlineData(TweenCurve.Quadratic, 0.0625f, 0.4375f, 0.125f)]
    [InlineData(TweenCurve.Cubic, 0.015625f, 0.578125f, 0.0625f)]
    [InlineData(TweenCurve.Quartic, 0.00390625f, 0.6835938f, 0.03125f)]
    [InlineData(TweenCurve.Quintic, 0.0009765625f, 0.7626953f, 0.015625f)]
    [InlineData(TweenCurve.Exponential, 0.00552427f, 0.8232233f, 0.015625f)]
    [InlineData(TweenCurve.Circular, 0.0317542f, 0.6614378f, 0.0669873f)]
    [InlineData(TweenCurve.Back, -0.0641366f, 0.8174097f, -0.0996813f)]
    [InlineData(TweenCurve.Elastic, -0.00552427f, 0.9116117f, 0.0119695f)]
    [InlineData(TweenCurve.Bounce, 0.0273438f, 0.4726563f, 0.1171875f)]
    public void A_quarter_of_the_time_leads_this_far(TweenCurve curve, float easeIn, float easeOut, float easeInOut)
    {
        Assert.Equal(easeIn, At(curve, EaseEnd.In, 0.25f), 1e-5f);
        Assert.Equal(easeOut, At(curve, EaseEnd.Out, 0.25f), 1e-5f);
        Assert.Equal(easeInOut, At(curve, EaseEnd.InOut, 0.25f), 1e-5f);
    }

    [Fact]
    public void Every_curve_begins_at_0_ends_at_1_and_has_no_jump_in_the_middle()
    {
        foreach (var curve in Enum.GetValues<TweenCurve>())
        {
            // Custom takes its values from an authored curve, and without one it would miss the
            // end value of 1.
            if (curve == TweenCurve.Custom) continue;
            foreach (var end in Enum.GetValues<EaseEnd>())
            {
                // The tolerance is strict on purpose: a plain 2^(10t - 10) would start at about
                // 0.001 and fail here.
                Assert.Equal(0, At(curve, end, 0), 1e-6f);
                Assert.Equal(1, At(curve, end, 1), 1e-6f);
            }
            // 0.49999997 is the float just below 0.5, so this line and the next test both sides of
            // the seam where the halves meet.
            Assert.Equal(0.5f, At(curve, EaseEnd.InOut, 0.49999997f), 1e-3f);
            Assert.Equal(0.5f, At(curve, EaseEnd.InOut, 0.5f), 1e-5f);
            Assert.Equal(At(curve, EaseEnd.InOut, 0.8f), 1 - At(curve, EaseEnd.InOut, 0.2f), 1e-5f);
        }
    }

    /// <summary>
    /// In the row with time 2.5, the second pass is a quarter done; alternating turns 0.25 into
    /// 0.75 and reversing turns it back to 0.25. A duration of zero or less gives the end value. In
    /// the last row, dividing float.MaxValue by 0.5 overflows to infinity, and the result must
    /// still be 1.
    /// </summary>
    [Theory]
    [InlineData(2, 1, false, false, 2, 1)] // a full pass is its end, not the next start
    [InlineData(2, 2, true, false, 2, 1)]
    [InlineData(2, 2, true, false, 3, 0.5f)]
    [InlineData(2, 2, true, false, 4, 0)]
    [InlineData(2, 3, true, false, 6, 1)]
    [InlineData(2, 1, true, false, 0.5f, 0.25f)]
    [InlineData(2, 1, false, true, 0, 1)]
    [InlineData(2, 1, false, true, 2, 0)]
    [InlineData(2, 2, true, true, 2.5f, 0.25f)] // backwards twice is forwards
    [InlineData(0, 1, false, false, 0, 1)]
    [InlineData(-2, 1, false, false, -2, 1)]
    [InlineData(0.5f, -1, true, false, float.MaxValue, 1)]
    public void Passes_may_alternate_and_run_backwards(float duration, int loops, bool pingPong, bool reverse, float time, float expected)
    {
        var parameters = new TweenParameters(TweenCurve.Linear, EaseEnd.In, duration, 0, reverse, loops, pingPong);
        Assert.Equal(expected, TweenUtils.EvaluateCurve(parameters, time));
    }

    /// <summary>
    /// A stored 0 counts as one pass, and -1 means endless, with float.MaxValue as total. Other
    /// negative numbers are kept and simply multiplied, so -2 * 3 gives -6. Alternating is asked
    /// for in each row but reported only where the tween loops.
    /// </summary>
    [Theory]
    [InlineData(0, 1, false, 3)]
    [InlineData(1, 1, false, 3)]
    [InlineData(-1, -1, true, float.MaxValue)]
    [InlineData(-2, -2, false, -6)]
    [InlineData(2, 2, true, 6)]
    public void The_number_of_passes_says_how_long_it_takes(int stored, int loops, bool isLooping, float total)
    {
        var parameters = new TweenParameters(TweenCurve.Linear, EaseEnd.In, 3, 0, loops: stored, pingPongLoop: true);
        Assert.Equal((loops, isLooping, isLooping, total),
            (parameters.Loops, parameters.IsLooping, parameters.PingPongLoop, parameters.TotalDuration));
    }

    [Fact]
    public void A_drawn_curve_serves_as_it_is()
    {
        var drawn = new Curve([CurvePoint.Step(0, 3), CurvePoint.Step(1, 4)]);
        // The step point holds 3 until time 1. The undefined direction 9 does no harm, as a custom
        // curve is not eased.
        Assert.Equal(3, TweenUtils.EvaluateCurve(new TweenParameters(TweenCurve.Custom, (EaseEnd)9, 1, 0, customCurve: drawn), 0.5f));
        // A custom curve that was never assigned yields 0 instead of throwing.
        Assert.Equal(0, TweenUtils.EvaluateCurve(new TweenParameters(TweenCurve.Custom, EaseEnd.In, 1, 0), 0.5f));
        Assert.Equal("curve", Assert.Throws<ArgumentOutOfRangeException>(() => At((TweenCurve)12, EaseEnd.In, 0)).ParamName);
        Assert.Equal("direction", Assert.Throws<ArgumentOutOfRangeException>(() => At(TweenCurve.Linear, (EaseEnd)3, 0)).ParamName);
    }

    private static float At(TweenCurve curve, EaseEnd end, float time) =>
        TweenUtils.EvaluateCurve(new TweenParameters(curve, end, 1, 0), time);
}
