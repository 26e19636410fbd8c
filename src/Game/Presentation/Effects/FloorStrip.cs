using Engine.Rendering;

namespace Talvik.Presentation.Effects;

/// <summary>A strip on the floor with a bright edge, 1 wide and 1 long ahead of its object. It takes the size of its object.</summary>
public sealed class FloorStrip : EffectPart
{
    private const float AboveFloor = 0.084f;

    /// <summary>Width of the strip's edge in metres; 0 for none.</summary>
    public float EdgeWidth = 0.05f;

    public override float WholeTime => 0;

    protected override void Paint(Sprites sprites, float time)
    {
        Vector3 nearLeft = At(-0.5f, 0), nearRight = At(0.5f, 0), farRight = At(0.5f, 1), farLeft = At(-0.5f, 1);
        var colour = Colour.Linear;
        sprites.Quad(nearLeft, nearRight, farRight, farLeft, SpriteMask.Full, colour, 0.35f * Shine, Cover);
        if (EdgeWidth <= 0) return;
        Span<RibbonPoint> edge = [new(nearLeft, EdgeWidth), new(nearRight, EdgeWidth), new(farRight, EdgeWidth), new(farLeft, EdgeWidth),
            new(nearLeft, EdgeWidth)];
        for (int i = 0; i < 4; i++)
            sprites.Ribbon(edge.Slice(i, 2), SpriteMask.Full, Vector3.Lerp(colour, Vector3.One, 0.3f), Cover, strength: Shine);
    }

    private Vector3 At(float x, float z) => Vector3.Transform(new Vector3(x, AboveFloor, z), Transform.World);
}
