using Engine.Objects;
using Engine.Rendering;
using Talvik.Abilities;

namespace Talvik.Presentation.Effects;

/// <summary>
/// What friends send each other flies in an arc to whom it helps, so that players see whose card that was. Nobody sends anything to themselves.
/// </summary>
public sealed class Gift : EffectPart
{
    private const int Points = 9;

    /// <summary>Metres above the floor at which it leaves and arrives, and that it rises between.</summary>
    private const float Hands = 0.9f, Rise = 1.1f;

    /// <summary>The share of its way that its tail is long.</summary>
    private const float Tail = 0.45f;

    /// <summary>Of its flight.</summary>
    public float Seconds = 0.22f;

    /// <summary>Radius of its head.</summary>
    public float Size = 0.24f;

    private AbilityVisualEffect? _effect;

    public override float WholeTime => Seconds * (1 + Tail);

    protected override void OnCreated() => _effect = Object.GetAbove<AbilityVisualEffect>();

    protected override void Paint(Sprites sprites, float time)
    {
        if (_effect?.AbilitySource is not { IsDestroyed: false, Stats: { } sender } || sender == _effect.AbilityTarget || Age >= WholeTime) return;
        var from = sender.Transform.Position;
        float head = Age / Seconds;
        Span<RibbonPoint> way = stackalloc RibbonPoint[Points];
        for (int i = 0; i < Points; i++)
        {
            float left = 1 - i / (float)(Points - 1);
            way[i] = new RibbonPoint(At(from, Math.Clamp(head - Tail * (1 - left), 0, 1)), Size * left, left);
        }
        sprites.Ribbon(way, SpriteMask.Beam, Colour.Linear, Cover, strength: Shine);
        if (head >= 1) return;
        sprites.Sprite(way[0].At, Size * 1.8f, SpriteMask.Soft, Colour.Linear, Shine, Cover, push: 0.4f);
        sprites.Sprite(way[0].At, Size, SpriteMask.Plus, Vector3.One, Shine, cover: 1, push: 0.5f);
    }

    private Vector3 At(Vector3 from, float share) =>
        Vector3.Lerp(from, Transform.Position, share) + new Vector3(0, Hands + Rise * 4 * share * (1 - share), 0);
}
