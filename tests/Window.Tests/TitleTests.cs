/*
 * Shows one red picture forty times in a new window and reads the centre pixel back after each, so
 * a single differing frame during start-up fails the test.
 */
using Engine.Desktop;
using Engine.Desktop.Drawing;
using Engine.Rendering;

namespace Window.Tests;

[Collection(nameof(OwnWindow))]
public class TitleTests
{
    [Fact]
    public void The_first_picture_stays_while_everything_else_gets_ready()
    {
        var red = new Texture(1, 1);
        red.Pixels[0] = red.Pixels[3] = 255;
        var list = new DrawList();
        new Backdrop(red).Draw(list, new Vector2(640, 360));
        var seen = new List<(byte, byte, byte)>();
        var thread = new Thread(() =>
        {
            using var window = new GameWindow(new WindowOptions("Title", 640, 360, DrawingQuality.Plain));
            for (int i = 0; i < 40; i++)
            {
                window.Show(list);
                seen.Add(window.Capture(list)[320, 180]);
            }
        });
        thread.Start();
        // The list is filled on the other thread, so it is read only after this.
        thread.Join();
        Assert.Equal((255, 0, 0), Assert.Single(seen.Distinct()));
    }
}
