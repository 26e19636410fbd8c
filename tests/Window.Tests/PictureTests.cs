/*
 * Draws small scenes and interface lists in a real window and checks single pixels of the result.
 * A test fills a DrawList with quads or with a stage seen by a camera, and hands it through
 * screen.On to Capture, which prepares the figures before it takes the picture. Make builds a
 * figure from a line of recipe text, and Paper and Fill build a plain quad. Pixels are counted
 * from the bottom left of a picture of 640 x 360, as areas are.
 */
using Engine.Desktop;
using Engine.Desktop.Drawing;
using Engine.Figures;
using Engine.Figures.Recipes;
using Engine.Figures.Store;
using Engine.Painting;
using Engine.Rendering;

namespace Window.Tests;

[Collection(nameof(OwnWindow))]
public sealed class PictureTests(WindowFixture screen) : IClassFixture<WindowFixture>
{
    private static readonly PackedFigure Ball = Make("ball r=.1 c=#ff0000 em=1 o=0");

    [Theory]
    [InlineData(1.2f, 0, 0)]
    [InlineData(0, 0.8f, 0)]
    [InlineData(-0.7f, -0.4f, 3)]
    public void Things_appear_where_the_camera_says(float x, float y, float z)
    {
        var camera = new CameraView { Eye = new Vector3(0, 0, -5), Viewport = new Area(0, 0, 640, 360) };
        var place = camera.ToScreen(new Vector3(x, y, z));
        var picture = screen.On(window => Show(window, camera, new Vector3(x, y, z)));

        Assert.True(IsRed(picture[(int)place.X, (int)place.Y]));
        Assert.Equal(MathF.Sign(x), MathF.Sign(place.X - 320)); // x to the right
        Assert.Equal(MathF.Sign(y), MathF.Sign(place.Y - 180)); // y up
        // Depth is counted from the eye at z = -5, so a ball at z = 3 is 8 away; the last argument
        // asks for three equal decimals.
        Assert.Equal(5 + z, place.Z, 3); // z ahead
    }

    [Fact]
    public void A_figure_stands_within_its_part_of_the_interface()
    {
        var camera = new CameraView { Eye = new Vector3(0, 0, -5) };
        var stage = new Stage(new Lighting { TowardsSun = Vector3.UnitY, Vignette = 0 }) { HasSky = false };
        stage.Figures.Add(new VisibleFigure(Ball));
        var list = new DrawList();
        list.Add(Fill(Paper(Rgba.White), new Area(0, 0, 640, 360)));
        // The ball stands at the middle of this area, (450, 250). The point (405, 205) is inside
        // the area but beside the ball, and without a sky the paper must show there.
        list.Add(new StageView(stage, camera), new Area(400, 200, 500, 300));
        var picture = screen.On(window => Capture(window, list));

        Assert.True(IsRed(picture[450, 250]));
        Assert.Equal((255, 255, 255), picture[405, 205]); // the paper shines through
        Assert.Equal((255, 255, 255), picture[320, 180]);
    }

    [Fact]
    public void The_interface_counts_from_the_bottom_left_and_shows_what_was_painted_last()
    {
        var texture = Paper(new Rgba(0, 0, 255));
        var list = new DrawList();
        // The clip ends at x = 15 and the quad spans 10 to 30, so x = 12 is painted and x = 17 is
        // not. The quad's top is at 60, which leaves y = 62 black.
        list.PushClip(new Area(0, 0, 15, 360));
        list.Add(Fill(texture, new Area(10, 20, 30, 60)));
        list.PopClip();
        var before = screen.On(window => Capture(window, list));
        Assert.Equal((0, 0, 255), before[12, 22]);
        Assert.Equal((0, 0, 0), before[12, 62]);
        Assert.Equal((0, 0, 0), before[17, 22]); // cut away

        // Row 0 of the pixels is the upper one. Four rows are spread over 40 pixels of height, so
        // it covers y from 50 to 60: 59 turns white and 22 stays blue.
        texture.Pixels.AsSpan(0, texture.Width * 4).Fill(255); // the upper row
        // The texture was already drawn once, so the altered row has to be reported for the next
        // picture to show it.
        texture.Changed(0, 1);
        var after = screen.On(window => Capture(window, list));
        Assert.Equal((255, 255, 255), after[12, 59]);
        Assert.Equal((0, 0, 255), after[12, 22]);
    }

    [Theory]
    [InlineData(1, true)]
    [InlineData(-1, false)]
    public void What_others_hide_of_a_figure_shows_as_an_even_veil_with_a_firm_outline(float z, bool isHidden)
    {
        const float Veil = 0.4f;
        var drawn = Make("ball r=.5 c=#ff0000 em=1");
        var (figure, other) = (new VisibleFigure(drawn) { Paint = new FigurePaint { Hidden = new Vector4(0, 0, 1, Veil) } },
            new VisibleFigure(drawn));
        // The camera looks from z = -5 and the other figure stays at 0, so z = 1 puts this one
        // behind it and z = -1 in front.
        figure.StandStill(Matrix4x4.CreateTranslation(0, 0, z));
        var stage = new Stage(new Lighting { TowardsSun = Vector3.UnitY, Vignette = 0 });
        stage.Figures.AddRange([figure, other]);
        var camera = new CameraView { Eye = new Vector3(0, 0, -5), Viewport = new Area(0, 0, 640, 360) };
        var list = new DrawList();
        list.Add(new StageView(stage, camera), camera.Viewport);
        var picture = screen.On(window =>
        {
            // Capture names only Ball, so this test's own figure is prepared here.
            window.Renderer.Prepare(drawn);
            return Capture(window, list);
        });

        int[] blue = [.. Enumerable.Range(0, 640).Select(x => picture[x, 180].Item3)];
        // A veil of 0.4 gives 0.4 * 255 = 102 of blue, with 2 to spare either way. In front, the
        // red figure itself may have at most 60.
        Assert.InRange(blue[320], isHidden ? Veil * 255 - 2 : 0, isHidden ? Veil * 255 + 2 : 60);
        // Only the outline goes beyond 200, somewhere along the middle row, and only while the
        // figure is hidden.
        Assert.Equal(isHidden, blue.Max() > 200);
    }

    /// <summary>
    /// The shape is put in a section called "figure", the name that is then asked for.
    /// </summary>
    private static PackedFigure Make(string shape) =>
        new FigureStore(RecipeBook.FromText($"[figure]\n{shape}"), FigureProfile.Plain, null).Figure("figure").Wait();

    private static Snapshot Show(GameWindow window, CameraView camera, Vector3 at)
    {
        var stage = new Stage(new Lighting { TowardsSun = Vector3.UnitY, Vignette = 0 });
        var ball = new VisibleFigure(Ball);
        ball.StandStill(Matrix4x4.CreateTranslation(at));
        stage.Figures.Add(ball);
        var list = new DrawList();
        list.Add(new StageView(stage, camera), camera.Viewport);
        return Capture(window, list);
    }

    private static Snapshot Capture(GameWindow window, DrawList list)
    {
        window.Renderer.Prepare(Ball);
        window.Renderer.PrepareAll();
        return window.Capture(list);
    }

    private static Texture Paper(Rgba colour)
    {
        var texture = new Texture(4, 4);
        // Four bytes make a pixel, in the order red, green, blue, alpha.
        for (int i = 0; i < texture.Pixels.Length; i += 4)
            (texture.Pixels[i], texture.Pixels[i + 1], texture.Pixels[i + 2], texture.Pixels[i + 3]) = (colour.R, colour.G,
                colour.B, colour.A);
        return texture;
    }

    /// <summary>
    /// U1 and V1 of 1 spread the whole texture over the area, and white at top and bottom leaves
    /// its colours as they are.
    /// </summary>
    private static Quad Fill(Texture texture, in Area area) => new()
    {
        Page = texture,
        Left = area.Left,
        Bottom = area.Bottom,
        Right = area.Right,
        Top = area.Top,
        U1 = 1,
        V1 = 1,
        TopColour = Rgba.White,
        BottomColour = Rgba.White,
    };

    private static bool IsRed((byte Red, byte Green, byte Blue) colour) => colour.Red > 150 && colour.Green < 80 && colour.Blue < 80;
}
