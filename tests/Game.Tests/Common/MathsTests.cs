/*
 * Pins the edge cases of the stateless maths helpers, from remainders and comparisons to axes,
 * colour channels and planes, by calling each one directly.
 */
using Engine.Values;
using Talvik.Common.Maths;

namespace Game.Tests.Common;

public class MathsTests
{
    /// <summary>
    /// In C#, -7 % 3 is -1, so the modulus has to be added to reach 2. A modulus of 0 gives x back
    /// instead of dividing.
    /// </summary>
    [Theory]
    [InlineData(-7, 3, 2)]
    [InlineData(7, 3, 1)]
    [InlineData(-1, 5, 4)]
    [InlineData(4, 0, 4)]
    public void A_remainder_is_never_negative(int x, int modulus, int expected) => Assert.Equal(expected, MathUtils.Mod(x, modulus));

    /// <summary>
    /// A gap of 5e-7 counts as equal near 1, yet 1e-30 differs from 0, so no fixed tolerance
    /// satisfies both rows.
    /// </summary>
    [Theory]
    [InlineData(Comparison.Equal, 1, 1.0000005f, true)]
    [InlineData(Comparison.Equal, 0, 1e-30f, false)]
    [InlineData(Comparison.Unequal, 2, 3, true)]
    [InlineData(Comparison.LessOrEqualThan, 3, 3, true)]
    [InlineData(Comparison.GreaterThan, 3, 3, false)]
    public void Numbers_are_compared_as_authored(Comparison comparison, float a, float b, bool expected) =>
        Assert.Equal(expected, comparison.Compare(a, b));

    [Fact]
    public void Ninety_degrees_lead_to_the_right()
    {
        var right = VectorUtils.AngleToVector3XZ(90);
        Assert.True(Vector3.Distance(Vector3.UnitX, right) < 1e-6f);
        Assert.Equal(new Vector2(4, 6), new Vector3(4, 5, 6).ToVector2XZ());
    }

    [Fact]
    public void An_axis_is_exactly_one()
    {
        Assert.Equal(new Vector3(1, 9, 3), new Vector3(1, 2, 3).WithComponent(9, Axis.Y));
        // A flat vector has no Z: writing it changes nothing and reading it gives 0.
        Assert.Equal(new Vector2(1, 2), new Vector2(1, 2).WithComponent(9, Axis.Z));
        Assert.Equal(0, new Vector2(1, 2).GetComponent(Axis.Z));
        // Neither 3 nor 0 is an axis, so an axis left at its default value throws.
        Assert.Equal("axis", Assert.Throws<ArgumentOutOfRangeException>(() => ((Axis)3).GetAxis3()).ParamName);
        Assert.Equal("axis", Assert.Throws<ArgumentOutOfRangeException>(() => Vector2.One.GetComponent(0)).ParamName);
    }

    [Fact]
    public void A_colour_can_change_in_some_channels_alone()
    {
        // The mask names the channels kept from the receiver; alpha lies outside RGB and comes
        // from white.
        var shown = new Colour(0.1f, 0.2f, 0.3f, 0.4f).Filtered(Colour.White, ColorUtils.RGB);
        Assert.Equal(new Colour(0.1f, 0.2f, 0.3f, 1), shown);
    }

    [Fact]
    public void A_line_meets_a_plane_unless_it_runs_alongside()
    {
        // The line is given as direction and point, the plane as normal and point. The hit lies
        // behind the line's point, so the line extends both ways.
        Assert.Equal(new Vector3(0, 0, -2),
            CollisionUtils.IntersectionLinePlane(Vector3.UnitZ, Vector3.Zero, -Vector3.UnitZ, new Vector3(5, 5, -2)));
        Assert.Null(CollisionUtils.IntersectionLinePlane(Vector3.UnitX, Vector3.Zero, Vector3.UnitZ, Vector3.One));
    }
}
