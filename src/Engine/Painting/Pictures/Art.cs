using System.Xml.Linq;
using Engine.Files;
using SkiaSharp;
using Svg.Skia;

namespace Engine.Painting.Pictures;

/// <summary>A drawing read from its file, with its whole outline if it has one.</summary>
internal sealed class Art
{
    /// <param name="keptFile">Where the finished drawing is kept, which is read many times faster than its SVG.</param>
    public Art(string file, string? keptFile)
    {
        string text = File.ReadAllText(file);
        var root = XDocument.Parse(text).Root!;
        Picture = keptFile == null ? Draw(text) : ReadOrDraw(text, keptFile);
        var edge = root.Descendants().FirstOrDefault(part => (string?)part.Attribute("id") == "edge");
        Edge = edge == null ? null : SKPath.ParseSvgPathData((string)edge.Attribute("d")!);
        float[] box = ((string)root.Attribute("viewBox")!).Split(' ').Select(float.Parse).ToArray();
        Box = SKRect.Create(box[0], box[1], box[2], box[3]);
    }

    public SKPicture Picture { get; }

    public SKPath? Edge { get; }

    public SKRect Box { get; }

    /// <summary>
    /// The reader is not disposed, which would take the picture with it; its large tree of elements is left to the collector.
    /// </summary>
    private static SKPicture Draw(string svg) => new SKSvg().FromSvg(svg)!;

    private static SKPicture ReadOrDraw(string svg, string keptFile)
    {
        var stamp = KeptFile.StampOf($"{SkiaSharpVersion.Native} {svg}");
        if (KeptFile.Read<byte>(keptFile, stamp) is { } bytes && SKPicture.Deserialize(bytes) is { } kept) return kept;
        var picture = Draw(svg);
        using var written = picture.Serialize();
        KeptFile.Write(keptFile, stamp, written.AsSpan());
        return picture;
    }
}
