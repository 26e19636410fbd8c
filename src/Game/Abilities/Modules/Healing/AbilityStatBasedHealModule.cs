using Engine.Content;
using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>Heals by one of the caster's stats, times the caster's heal constant.</summary>
public sealed class AbilityStatBasedHealModule : AbilityHealingModule
{
    /// <summary>The caster's stat that the heal is computed from.</summary>
    [Authored] private Stat _stat = Stat.Attack;

    private float _healConstant = 1;

    public override ModuleLimitation Limitation => ModuleLimitation.CharacterSpecific;

    public override void Setup(Ability ability)
    {
        base.Setup(ability);
        _healConstant = Caster.Config?.SingleHealConstant ?? _healConstant;
    }

    public override void Activate(BaseStats[] targets) =>
        ServeAfter(_healDelay, targets, target => Heal(target, Caster.GetStatValue(_stat) * _healConstant));
}
