namespace Engine.Painting;

/// <summary>A colour that may run into a second one from top to bottom.</summary>
public readonly record struct Shade(Rgba Top, Rgba Bottom)
{
    public static implicit operator Shade(Rgba colour) => new(colour, colour);

    public Shade Towards(Rgba other, float part) => new(Rgba.Mix(Top, other, part), Rgba.Mix(Bottom, other, part));

    public Shade Faded(float opacity) => new(Top.Faded(opacity), Bottom.Faded(opacity));
}
