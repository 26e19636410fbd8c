using Engine.Content;

namespace Talvik.Abilities;

/// <summary>An ability that calls an ally for a while. The player collects them.</summary>
public sealed class SummonAbility : Ability
{
    /// <summary>Describes the summoned ally for the collection.</summary>
    [Authored] private AbilitySummonModule? _summonModule;

    public AbilitySummonModule? SummonModule { get => _summonModule; set => _summonModule = value; }

    private protected override AbilityModule? SpecialModule { get => _summonModule; set => _summonModule = (AbilitySummonModule?)value; }
}
