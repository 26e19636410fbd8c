/*
 * Checks which segments the drawing helpers emit, without rendering them. Pencil overrides
 * DrawLine and records each start and end; a test calls one shape method and then inspects the
 * list. xUnit builds a new test class instance per case, so the list starts empty.
 */
using Engine.Rendering;
using Engine.Values;
using Talvik.Common.Drawing;

namespace Game.Tests.Common;

public class DrawingTests
{
    private readonly Pencil _pencil = new();

    [Theory]
    [InlineData(2, 10)]
    [InlineData(0.5f, 40)]
    [InlineData(0, 0)]
    [InlineData(-1, 0)]
    public void A_small_circle_has_more_pieces(float radius, int pieces)
    {
        // Both positive rows fit 20 / radius pieces. For 0 and -1 the list stays empty, so the
        // distance check has nothing to compare.
        _pencil.DrawCircle(Vector3.One, radius);
        Assert.Equal(pieces, _pencil.Lines.Count);
        Assert.All(_pencil.Lines, line => Assert.Equal(radius, Vector3.Distance(Vector3.One, line.End), 0.001f));
    }

    [Fact]
    public void A_box_has_twelve_edges()
    {
        _pencil.DrawBox(Vector3.Zero, new Vector3(1, 2, 3));
        Assert.Equal(12, _pencil.Lines.Distinct().Count());
        // The total of 24 needs the vector to hold full edge lengths; half extents would give 48.
        Assert.Equal(4 * (1 + 2 + 3), _pencil.Lines.Sum(line => Vector3.Distance(line.Start, line.End)), 0.001f);
    }

    [Fact]
    public void A_line_on_the_screen_lies_just_behind_the_glass()
    {
        var camera = new CameraView { Eye = new Vector3(3, 4, 5), Rotation = Quaternion.CreateFromYawPitchRoll(1, 0.3f, 0) };
        _pencil.DrawLineViewport(new Vector2(0.25f, 0.5f), new Vector2(1, 0), camera);
        var (start, end) = Assert.Single(_pencil.Lines);
        // 0.25 and 0.5 become 320 and 360, which means a screen of 1280 by 720.
        Assert.True(Vector3.Distance(new Vector3(320, 360, camera.Near + 0.0001f), camera.ToScreen(start)) < 0.1f);
        Assert.True(Vector3.Distance(new Vector3(1280, 0, camera.Near + 0.0001f), camera.ToScreen(end)) < 0.1f);
    }

    private sealed class Pencil : DrawUtil
    {
        public List<(Vector3 Start, Vector3 End)> Lines { get; } = [];

        public override void DrawLine(Vector3 start, Vector3 end, Colour? colour, float? duration, bool? depthTest) =>
            Lines.Add((start, end));
    }
}
