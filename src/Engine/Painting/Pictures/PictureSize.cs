namespace Engine.Painting.Pictures;

/// <summary>A picture's size in real pixels, with the room that its edge and shadow take.</summary>
internal readonly record struct PictureSize(int Width, int Height, float Scale, int Pad, int Shadow)
{
    public static PictureSize Of(PictureStyle style, int width, int height, float scale) =>
        new(width, height, scale, (int)MathF.Ceiling((style.Line + style.Edge) * scale) + 1, (int)MathF.Round(style.Shadow * scale));
}
