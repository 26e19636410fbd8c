/*
 * Derives each sprite's place from Age, so Speed paces the whole ring, which has no end of its own
 * and circles until DieAway fades it or its object goes.
 */
using Engine.Rendering;

namespace Talvik.Presentation.Effects;

/// <summary>Small things that go round and round, such as stars about a head.</summary>
public sealed class Circling : EffectPart
{
    public SpriteMask[] Masks = [SpriteMask.Star];
    public int Count = 3;
    public float Radius = 0.42f;
    public float Size = 0.1f;

    /// <summary>Revolutions per second.</summary>
    public float Pace = 0.7f;

    public override float WholeTime => 0;

    protected override void Paint(Sprites sprites, float time)
    {
        var (at, colour) = (Transform.Position, Colour.Linear);
        for (int i = 0; i < Count; i++)
        {
            // The cast avoids integer division, which would give 0 for each: three sprites sit at
            // 0, 1/3 and 2/3 of a turn.
            float angle = (Age * Pace + i / (float)Count) * MathF.Tau;
            var place = at + new Vector3(MathF.Sin(angle), 0.12f * MathF.Sin(angle * 2 + i), MathF.Cos(angle)) * Radius * Scale;
            // Masks repeat when fewer than Count, and need at least one entry.
            sprites.Sprite(place, Size * Scale, Masks[i % Masks.Length], colour, Shine, Cover, turn: Age * 2 + i, push: 0.1f);
        }
    }
}
