/*
 * Lists the surfaces of the look in a grid, each at 80x40 with its name below.
 */
namespace Preview.Sheets;

/// <summary>Every surface of the style file with its name.</summary>
internal sealed class SurfaceSheet(float scale) : Sheet(scale)
{
    protected override void Draw()
    {
        Surface("ground-lockers", 0, 0, 1280, 720);
        int at = 0;
        foreach (string name in Look.SurfaceNames)
        {
            // Thirteen columns, so surface 14 lands in column 1 of row 1, at (109.5, 82).
            var (x, y) = (12 + at % 13 * 97.5f, 12 + at / 13 * 70);
            Surface(name, x, y, 80, 40);
            Text(name, "badge", x - 10, y + 55, 400, size: 9);
            at++;
        }
    }
}
