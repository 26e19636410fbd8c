using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>Breaks the caster, a thing, as if a hero had smashed it: what is in it is the player's.</summary>
public sealed class AbilityBreakApartModule : AbilityModule
{
    public override ModuleLimitation Limitation => ModuleLimitation.CharacterSpecific;

    public override void Activate(BaseStats[] targets)
    {
        var thing = Caster;
        thing.ModifyShield(-thing.Shield); // in its moment that alone is its end
        if (!thing.IsDead) Barricade.BreakApart(thing);
    }
}
