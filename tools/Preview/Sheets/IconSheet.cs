/*
 * Draws a sample strip of three icon finishes, then a grid of the icons with their names. Names
 * with a slash in them are left out of the grid.
 */
using Engine.Painting.Text;

namespace Preview.Sheets;

/// <summary>All icons in their own colours, and the three ways to finish one.</summary>
internal sealed class IconSheet(float scale) : Sheet(scale)
{
    protected override void Draw()
    {
        Text("Icons", "main-button", 24, 46);
        Surface("place", 342, 18, 56, 56);
        Picture("rocket", "paper", 352, 28, 36, 36, accent: "well");
        Text("Flat, on paper", "row", 408, 46);
        Surface("nameplate", 586, 18, 56, 56);
        Picture("rocket", "white-line", 596, 28, 36, 36, accent: "board");
        Text("Ink line, on colour", "row", 650, 46);
        Picture("rocket", "sticker", 876, 24, 44, 44);
        Text("Sticker, on its own", "row", 934, 46);
        int at = 0;
        foreach (string? name in Pictures.Book.Names.Where(name => !name.Contains('/')))
        {
            // Twelve columns, and whole-number division for the row: icon 13 lands in column 1 of
            // row 1, at (126.6, 206). Six rows fit above 720, which is 72 icons.
            var (x, y) = (24 + at % 12 * 102.6f, 104 + at / 12 * 102);
            Picture(name, "line", x + 21, y, 60, 60);
            Text(name, "row", x, y + 72, 102, TextAlign.Centre);
            at++;
        }
    }
}
