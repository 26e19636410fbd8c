/*
 * Checks that cutting a quad moves its picture and colours along with its edges.
 */
using Engine.Painting;

namespace Engine.Tests.Painting;

public sealed class QuadTests
{
    [Fact]
    public void A_cut_quad_shows_the_same_picture_where_it_is_left()
    {
        var quad = new Quad
        {
            Left = 10,
            Right = 30,
            Bottom = 100,
            Top = 140,
            U0 = 0.5f,
            U1 = 0.7f,
            V0 = 0.2f,
            V1 = 0.6f,
            TopColour = new Rgba(100, 0, 0),
            BottomColour = new Rgba(0, 100, 0)
        };
        // A quarter goes at the left, top and bottom, so U0 becomes 0.5 + 0.2 / 4 = 0.55 and the
        // top's red 75. The right limit lies outside and changes nothing.
        Assert.True(quad.Cut(15, 110, 100, 130));
        Assert.Equal((15, 30, 110, 130), (quad.Left, quad.Right, quad.Bottom, quad.Top));
        Assert.Equal([0.55f, 0.7f, 0.3f, 0.5f], [quad.U0, quad.U1, quad.V0, quad.V1], (a, b) => MathF.Abs(a - b) < 1e-5f);
        Assert.Equal((new Rgba(75, 25, 0), new Rgba(25, 75, 0)), (quad.TopColour, quad.BottomColour));
        // Touching at x = 30 leaves no width, which counts as nothing left.
        Assert.False(quad.Cut(30, 0, 100, 200));
    }
}
