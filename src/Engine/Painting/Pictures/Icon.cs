/*
 * Reads all icons of a JSON file into a dictionary by name. Each entry's paths are sorted by their
 * fill into two outlines, body and details, which are painted in the colours main and accent.
 * Broken JSON is reported as a content mistake with its file and line.
 */
using System.Text.Json;
using Engine.Content;
using SkiaSharp;

namespace Engine.Painting.Pictures;

/// <summary>A small sign of two colours on a grid of 24 by 24.</summary>
internal sealed class Icon
{
    public const float Grid = 24;

    private Icon(SKPath body, SKPath details, Rgba main, Rgba accent) => (Body, Details, Main, Accent) = (body, details, main, accent);

    public SKPath Body { get; }

    public SKPath Details { get; }

    public Rgba Main { get; }

    public Rgba Accent { get; }

    public static Dictionary<string, Icon> ReadAll(string file)
    {
        try
        {
            using var json = JsonDocument.Parse(File.ReadAllBytes(file),
                new JsonDocumentOptions { CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true });
            return json.RootElement.EnumerateObject().ToDictionary(icon => icon.Name, icon => Read(icon.Value));
        }
        catch (JsonException mistake)
        {
            // The parser counts lines from zero.
            throw new ContentException(file, (mistake.LineNumber ?? 0) + 1, mistake.Message);
        }
    }

    private static Icon Read(JsonElement icon)
    {
        var tint = icon.GetProperty("tint");
        return new Icon(Join("main"), Join("accent"), Colour("main"), Colour("accent"));

        // Joins the pieces of one fill into a single path, so that each colour takes one stroke
        // call; without such pieces the path is empty.
        SKPath Join(string fill)
        {
            using var path = new SKPathBuilder();
            foreach (var part in icon.GetProperty("paths").EnumerateArray().Where(part => part.GetProperty("fill").GetString() == fill))
            {
                using var piece = SKPath.ParseSvgPathData(part.GetProperty("d").GetString()!);
                path.AddPath(piece, SKPathAddMode.Append);
            }
            return path.Detach();
        }

        // A colour that is missing or cannot be read becomes white.
        Rgba Colour(string name) =>
            tint.TryGetProperty(name, out var text) && Rgba.TryParse(text.GetString(), out var colour) ? colour : Rgba.White;
    }
}
