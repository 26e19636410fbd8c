using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>An ability at one moment, as its owner and the buttons see it.</summary>
/// <param name="ChargeAmount">What is missing or left, in the measure of its charge module: seconds, uses or points.</param>
/// <param name="ChargePercent">How far it has recharged, from 0 to 1.</param>
/// <param name="Target">Chosen when the cast began.</param>
public readonly record struct AbilityState(AbilityPhase Phase, float ChargeAmount, float ChargePercent, BaseStats? Target = null)
{
    public static readonly AbilityState IDLE = new(AbilityPhase.Idle, 0, 1);
}
