using Engine.Content;
using Engine.Values;

namespace Engine.Rendering;

/// <summary>
/// Announces a blow on the floor, in a disc of radius 1 around its object. Its material says the rest: "_Tint", "_OutsideRadius",
/// "_InsideRadius" of a hole, "_Angle" as a share of a whole turn, and "_GradientFill", which grows from 0 to 1 until the blow falls.
/// "_MainTex" is the number of its shape, if that is not the usual one.
/// </summary>
public sealed class GroundSign : SpritePainter
{
    /// <summary>Metres from which the edge of a disc may lie outside the picture. The wider it is, the less it colours the floor.</summary>
    public const float Widest = 4;

    /// <summary>The part of a wider disc that fills up, in metres: the player sees no farther, and has to see it fill to the end.</summary>
    private const float Filling = 6.5f;

    /// <summary>
    /// Where the shapes end that are drawn, as a share of the disc. They are stretched by it: nobody beside a ring may stand in it.
    /// </summary>
    private const float Rim = 0.95f;

    private const float AboveFloor = 0.082f; // above rugs and rings
    private const float StruckRadius = 0.6f;

    /// <summary>
    /// Teeth of a ring that is after somebody, half their breadth in metres, and how far in they reach at first and in the end, as shares
    /// of the disc.
    /// </summary>
    private const int Teeth = 8;
    private const float ToothBreadth = 0.24f, ToothTip = 0.72f, ToothBite = 0.42f;

    /// <summary>How strongly the floor in such a ring darkens, and to what. Without that the ring's colour may look friendly.</summary>
    private const float PitStrength = 0.72f;
    private static readonly Vector3 Pit = new(0.004f, 0.016f, 0.02f);

    [Authored] private Material _material = new();

    private Material? _own;

    /// <summary>A copy of the authored one, so that each sign fills by itself.</summary>
    public Material Material => _own ??= _material.Copy();

    /// <summary>How strongly all of it shows, from 0 to 1.</summary>
    public float Strength { get; set; } = 1;

    /// <summary>It is after whoever stands in its middle. There the floor gets dark, and teeth close in on them as it fills.</summary>
    public bool IsHunting { get; set; }

    /// <summary>Colour of the half that players see on the right. Without it both halves have the same.</summary>
    public Colour? RightTint { get; set; }

    /// <summary>Where those stand whom the blow will hit. The floor under them has a colour of its own, which means harm in every sign.</summary>
    public List<Vector3> Struck { get; } = [];
    public Colour Harm { get; set; } = Colour.White;

    protected internal override void Paint(Sprites sprites, float time)
    {
        float outside = Material.GetFloat("_OutsideRadius"), inside = Material.GetFloat("_InsideRadius"),
            filled = Material.GetFloat("_GradientFill");
        var tint = Material.GetColour("_Tint");
        float half = MathF.PI * Math.Clamp(Material.GetFloat("_Angle"), 0, 1), strength = Strength * tint.A;
        if (outside <= 0 || half <= 0 || strength <= 0) return;
        Vector3 colour = tint.Linear, right = RightTint?.Linear ?? colour;
        Vector3 bright = Brighten(colour), brightRight = Brighten(right);
        float pulse = 0.5f + 0.5f * MathF.Sin(time * 9);
        var shape = Material.Has("_MainTex") ? (SpriteMask)Material.GetInt("_MainTex") : SpriteMask.Warning;
        float radius = outside / Rim;
        var place = Matrix4x4.CreateScale(radius, 1, radius) * Transform.World * Matrix4x4.CreateTranslation(0, AboveFloor, 0);
        var ahead = Vector3.TransformNormal(Vector3.UnitZ, place);
        float middle = -MathF.Atan2(ahead.X, ahead.Z); // however its object is turned
        float wash = MathF.Min(1, Widest / (outside * Transform.WorldScale));

        if (IsHunting) Draw(-0.002f, 1, SpriteMask.Disc, Pit, Pit, PitStrength * strength, 1);
        Draw(0, 1, shape, colour, right, (0.85f + 0.15f * pulse) * strength * wash, 0.75f);
        if (filled > 0)
        {
            float edge = (inside + (1 - inside) * filled) * MathF.Min(1, Filling / (outside * Transform.WorldScale));
            Draw(0.002f, edge, SpriteMask.Disc, colour, right, 0.14f * strength, 0.9f, isScaled: true);
            Draw(0.004f, edge, SpriteMask.Ring, bright, brightRight, (0.4f + 0.3f * filled) * strength, 0.9f, isScaled: true);
        }
        foreach (var foot in Struck)
        {
            var above = foot + new Vector3(0, AboveFloor + 0.006f, 0);
            sprites.Mark(above, StruckRadius, SpriteMask.Disc, Harm.Linear, (0.75f + 0.25f * pulse) * strength, 0.9f);
        }
        if (half < MathF.PI) DrawSides(bright * 0.9f, strength);
        if (IsHunting) DrawTeeth(strength);

        void Draw(float lift, float reach, SpriteMask mask, Vector3 colour, Vector3 right, float strength, float cover, bool isScaled = false)
        {
            float size = isScaled ? reach : 1;
            var lifted = Matrix4x4.CreateScale(size, 1, size) * place * Matrix4x4.CreateTranslation(0, lift, 0);
            var reaches = new Vector2(MathF.Min(1, inside / size), 1);
            if (colour == right)
            {
                sprites.Slice(lifted, reaches, -half, half, mask, colour, strength, cover);
                return;
            }
            sprites.Slice(lifted, reaches, middle - MathF.PI, middle, mask, colour, strength, cover);
            sprites.Slice(lifted, reaches, middle, middle + MathF.PI, mask, right, strength, cover);
        }

        void DrawTeeth(float strength)
        {
            float tip = float.Lerp(ToothTip, ToothBite, filled);
            Span<RibbonPoint> tooth = stackalloc RibbonPoint[2];
            for (int i = 0; i < Teeth; i++)
            {
                float angle = middle + (i + 0.5f) * MathF.Tau / Teeth;
                (tooth[0], tooth[1]) = (new(At(angle, Rim), ToothBreadth), new(At(angle, tip), 0));
                sprites.Ribbon(tooth, SpriteMask.Full, i < Teeth / 2 ? right : colour, 0.9f, strength: strength);
            }
        }

        static Vector3 Brighten(Vector3 colour) => Vector3.Lerp(colour, Vector3.One, 0.45f);

        Vector3 At(float angle, float reach) => Vector3.Transform(new Vector3(MathF.Sin(angle), 0, MathF.Cos(angle)) * reach, place);

        void DrawSides(Vector3 colour, float strength)
        {
            Span<RibbonPoint> side = stackalloc RibbonPoint[2];
            foreach (float angle in (ReadOnlySpan<float>)[-half, half])
            {
                (side[0], side[1]) = (new(At(angle, inside), 0.035f), new(At(angle, Rim), 0.035f));
                sprites.Ribbon(side, SpriteMask.Full, colour, 0.6f, strength: strength);
            }
        }
    }
}
