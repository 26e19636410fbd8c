using Engine.Painting;

namespace Engine.Rendering;

/// <summary>A picture that covers the whole screen, whatever its shape: what stands out is cut off evenly.</summary>
public sealed class Backdrop(Texture picture)
{
    public void Draw(DrawList list, Vector2 screen)
    {
        var size = new Vector2(picture.Width, picture.Height);
        var shown = screen / MathF.Max(screen.X / size.X, screen.Y / size.Y) / size;
        list.Add(new Quad
        {
            Page = picture,
            Right = screen.X,
            Top = screen.Y,
            U0 = (1 - shown.X) / 2,
            V0 = (1 - shown.Y) / 2,
            U1 = (1 + shown.X) / 2,
            V1 = (1 + shown.Y) / 2,
            TopColour = Rgba.White,
            BottomColour = Rgba.White,
        });
    }
}
