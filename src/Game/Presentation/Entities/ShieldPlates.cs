using Engine.Rendering;
using Talvik.Presentation.Effects;
using Talvik.Stats;

namespace Talvik.Presentation.Entities;

/// <summary>
/// A fence of plates all round a fighter. They fall as the shield wears down, so that players see how much of it is left.
/// </summary>
public sealed class ShieldPlates : EffectPart
{
    /// <summary>Seconds for which a plate that has fallen is still seen, and how fast it flies off.</summary>
    private const float FallTime = 0.6f, FallPace = 3, Weight = 7;

    /// <summary>How much of its share of the circle a plate takes.</summary>
    private const float Breadth = 0.86f;

    public int Count = 9;
    public float Radius = 1;
    public float Height = 0.8f;

    /// <summary>Half the width of their bright edges.</summary>
    public float Edge = 0.035f;

    /// <summary>Revolutions per second.</summary>
    public float Pace = 0.08f;

    /// <summary>How strong the face of a plate is beside its edge. Whoever stands behind it has to be seen.</summary>
    public float Face = 0.35f;

    private BaseStats _stats = null!;
    private float _full;

    /// <summary>When each plate fell, by its age. The last one stays as long as there is any shield.</summary>
    private float?[] _fallen = [];

    public override float WholeTime => 0;

    /// <summary>Plates that still stand.</summary>
    public int Standing => _fallen.Count(static fallen => fallen == null);

    protected override void OnCreated() => _stats = Object.GetAbove<BaseStats>()!;

    /// <summary>Each shield is whole at first.</summary>
    protected override void OnEnabled()
    {
        base.OnEnabled();
        (_full, _fallen) = (_stats.Shield, new float?[Count]);
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        _full = MathF.Max(_full, _stats.Shield);
        int standing = _full > 0 ? (int)MathF.Ceiling(Count * _stats.Shield / _full) : Count;
        // Not one beside the other: gaps on all sides can be seen from anywhere.
        for (int i = 0; i < Count - standing; i++) _fallen[i * 4 % Count] ??= Age;
    }

    protected override void Paint(Sprites sprites, float time)
    {
        float half = MathF.PI / Count * Breadth;
        for (int i = 0; i < Count; i++)
        {
            float fallen = _fallen[i] is { } since ? Age - since : 0;
            if (fallen >= FallTime) continue;
            float angle = (Age * Pace + i / (float)Count) * MathF.Tau;
            float away = 1 + fallen * FallPace / Radius, up = fallen * (FallPace - Weight * fallen);
            PaintPlate(sprites, At(angle - half, away, up), At(angle + half, away, up), Shine * (1 - fallen / FallTime));
        }
    }

    private void PaintPlate(Sprites sprites, Vector3 left, Vector3 right, float strength)
    {
        var rise = new Vector3(0, Height * Scale, 0);
        var (colour, edge) = (Colour.Linear, Edge * Scale);
        sprites.Quad(left, right, right + rise, left + rise, SpriteMask.Full, colour, strength * Face, Cover);
        sprites.Ribbon([new(left, edge), new(right, edge), new(right + rise, edge), new(left + rise, edge), new(left, edge)],
            SpriteMask.Full, Vector3.Lerp(colour, Vector3.One, 0.4f), Cover, strength: strength);
    }

    private Vector3 At(float angle, float away, float up) =>
        Transform.Position + new Vector3(MathF.Sin(angle) * Radius * away, up - Height / 2, MathF.Cos(angle) * Radius * away) * Scale;
}
