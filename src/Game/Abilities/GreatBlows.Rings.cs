using Engine.Objects;
using Talvik.Stats;

namespace Talvik.Abilities;

// What the floor shows is what happens: whoever is marked when a ring is full is hit, and nobody else.
public static partial class GreatBlows
{
    /// <summary>Metres outside the edge at which somebody still has their toes on it.</summary>
    private const float Toes = 0.1f;

    /// <summary>
    /// Seconds that players need to see something and press. Whoever comes into a ring later than that is not hit, and nothing asks for a card so late.
    /// </summary>
    public const float Notice = 0.7f;

    /// <summary>Whether players see on the floor where it will come down.</summary>
    internal static bool IsDrawn(Ability blow) => blow.OnChannelModules.Exists(static module => module is AbilityVisualEffectModule { Effect: AbilityCircularTelegraph });

    /// <summary>Whether it hits all who stand in a certain place. Others choose whom they hit, wherever they stand.</summary>
    internal static bool HitsPlace(Ability blow) => blow.OnCastModules.Exists(static module => module is AbilityVisualEffectModule { Effect: AbilityVisualEffectTrigger });

    private static bool IsMarked(BaseStats hero, Ability blow) => blow.Rings.Exists(ring => ring.Marks(hero));

    /// <param name="place">Where it comes down.</param>
    internal static bool Covers(Ability blow, Transform place, Vector3 fighter)
    {
        var way = (fighter - place.Position) with { Y = 0 };
        way *= MathF.Max(0, 1 - Toes / MathF.Max(way.Length(), Toes));
        return blow.TargetShape.ContainsPoint(Vector3.Transform(way, Quaternion.Conjugate(place.Rotation)));
    }
}
