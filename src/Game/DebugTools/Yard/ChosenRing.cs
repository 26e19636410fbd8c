using Engine.Rendering;

namespace Talvik.DebugTools.Yard;

/// <summary>A ring on the ground around whoever is chosen.</summary>
public sealed class ChosenRing : SpritePainter
{
    /// <summary>The ring's colour in linear light.</summary>
    public Vector3 Colour = new(1, 0.62f, 0.08f);
    public float Radius = 0.72f;

    protected override void Paint(Sprites sprites, float time)
    {
        float pulse = 1 + 0.04f * MathF.Sin(time * 4);
        sprites.Mark(Transform.Position + new Vector3(0, 0.06f, 0), Radius * pulse, SpriteMask.Ring, Colour, 0.9f, cover: 0.5f);
    }
}
