using Engine.Painting;
using Engine.Painting.Looks;
using Engine.Painting.Pictures;
using Engine.Painting.Surfaces;
using Engine.Painting.Text;
using Engine.Values;

namespace Engine.Ui;

/// <summary>The game's look and everything that paints with it, from the content folder. One serves all games of a process.</summary>
public sealed class PaintBox
{
    private static PaintBox? _current;

    /// <param name="atOnce">Art appears in the frame that first shows it, instead of when a worker has painted it.</param>
    public PaintBox(string contentFolder, bool atOnce = false)
    {
        Look = Look.Load(Path.Combine(contentFolder, "look", "style.json"));
        Surfaces = new SurfacePainter(Atlas, Look.States);
        Texts = new TextPainter(Atlas, Typesetter);
        Pictures = new PicturePainter(Atlas, Path.Combine(contentFolder, "icons", "icons.json"), Path.Combine(contentFolder, "art"), atOnce);
    }

    public static PaintBox Current
    {
        get => _current ?? throw new InvalidOperationException("Nobody has said where the look of the game lies.");
        set => _current = value;
    }

    public Look Look { get; }
    public Atlas Atlas { get; } = new();
    public Typesetter Typesetter { get; } = new();
    public TextPainter Texts { get; }
    public SurfacePainter Surfaces { get; }
    public PicturePainter Pictures { get; }

    internal static Rgba ToRgba(Colour colour)
    {
        return new Rgba(Byte(colour.R), Byte(colour.G), Byte(colour.B), Byte(colour.A));

        static byte Byte(float part) => (byte)(Math.Clamp(part, 0, 1) * 255 + 0.5f);
    }

    internal static Colour ToColour(Rgba colour) => new(colour.R / 255f, colour.G / 255f, colour.B / 255f, colour.A / 255f);
}
