using System.Xml.Linq;
using SkiaSharp;
using Svg.Skia;

namespace Engine.Painting.Pictures;

/// <summary>A drawing read from its file, with its whole outline if it has one.</summary>
internal sealed class Art
{
    private readonly SKSvg _drawing = new();

    public Art(string file)
    {
        string text = File.ReadAllText(file);
        var root = XDocument.Parse(text).Root!;
        _drawing.FromSvg(text);
        var edge = root.Descendants().FirstOrDefault(part => (string?)part.Attribute("id") == "edge");
        Edge = edge == null ? null : SKPath.ParseSvgPathData((string)edge.Attribute("d")!);
        float[] box = ((string)root.Attribute("viewBox")!).Split(' ').Select(float.Parse).ToArray();
        Box = SKRect.Create(box[0], box[1], box[2], box[3]);
    }

    public SKPicture Picture => _drawing.Picture!;

    public SKPath? Edge { get; }

    public SKRect Box { get; }
}
