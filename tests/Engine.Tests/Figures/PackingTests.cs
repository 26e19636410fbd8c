/*
 * Packs small figures from recipe text and checks what FigurePacker makes of them: picture,
 * outline and shadow corners, bounds, and the split into pieces. The tests go through Pack, which
 * reads the text, builds the figure and packs it with the plain profile. No state is shared
 * between them.
 */
using Engine.Figures;
using Engine.Figures.Recipes;

namespace Engine.Tests.Figures;

public class PackingTests
{
    /// <summary>
    /// Puts the header [it] before the lines, so a test writes only the parts and the builder finds
    /// them under that name.
    /// </summary>
    private static PackedFigure Pack(string recipe, bool isRoom = false) =>
        FigurePacker.Pack(new RecipeBuilder(RecipeBook.FromText("[it]\n" + recipe), 1).Build("it"), FigureProfile.Plain, isRoom);

    [Theory]
    [InlineData("ball r=.5", true, true)]
    [InlineData("ball r=.1", true, false)]
    [InlineData("ball r=.03", false, false)]
    [InlineData("ball r=.5 o=0", false, false)]
    public void Small_parts_go_without_shadow_and_the_smallest_without_outline(string part, bool hasOutline, bool hasShadow)
    {
        var piece = Assert.Single(Pack(part).Pieces);
        int all = piece.Corners.Length;
        // Outline and shadow hold either all corners of the piece or none. Comparing with the
        // piece's own count keeps the test free of how finely a ball is cut.
        Assert.Equal((all, hasOutline ? all : 0, hasShadow ? all : 0), (piece.Picture.Count, piece.Outline.Count, piece.Shadow.Count));
    }

    /// <summary>Slow machines build ropes with few points. One without a place hides the whole figure.</summary>
    [Fact]
    public void A_rope_around_a_square_keeps_its_shape()
    {
        // Four points at 0.3 on X and Z, closed to a ring. A bound that is not a number sorts
        // below the range and fails as well.
        var packed = Pack("tube loop=1 pts=.3,0,0,0,0,.3,-.3,0,0,0,0,-.3 r=.03 flat=.5 up=0,1,0 sub=1");
        Assert.InRange(packed.High.X, 0.3f, 0.34f);
        Assert.InRange(packed.High.Y, 0.01f, 0.04f);
    }

    [Fact]
    public void A_room_leaves_out_what_no_camera_sees()
    {
        // One looks at the cameras, one away.
        var piece = Assert.Single(Pack("flat rect=1,1\nflat rect=1,1 rot=0,180,0 at=0,0,1", isRoom: true).Pieces);
        // One rectangle is two triangles, so 6 corners; with the turned one kept there would be
        // 12.
        Assert.Equal(6, piece.Picture.Count);
        // The turned rectangle lies at Z 1, so its vertices must be gone too, not only its
        // corners.
        Assert.All(piece.Vertices, vertex => Assert.Equal(0, vertex.Position.Z));
    }

    [Fact]
    public void Large_figures_come_in_pieces_that_16_bits_can_count()
    {
        var packed = Pack("ball r=.5 seg=100,100 rep=10 step=1,0,0");
        Assert.Equal(2, packed.Pieces.Length);
        // A ball gives 99 * 100 * 2 = 19,800 triangles, ten balls 594,000 corners. The sum shows
        // that the split neither loses nor doubles any.
        Assert.Equal(10 * 99 * 100 * 2 * 3, packed.Pieces.Sum(piece => piece.Corners.Length));
        // Corners count from the start of their own piece, and the last vertex is in use.
        Assert.All(packed.Pieces, piece => Assert.Equal(piece.Vertices.Length - 1, piece.Corners.Max()));
        // The tenth ball stands at X 9, so its edge is at 9.5.
        Assert.Equal((new(-0.5f), 9.5f), (packed.Low, packed.High.X));
    }
}
