using Engine.Content;
using Engine.Injection;
using Talvik.Fight;
using Talvik.Stats;
using Talvik.StatusEffects;

namespace Talvik.Abilities;

/// <summary>Puts a status effect on the foes around a hero, whoever the ability itself is for.</summary>
public sealed class AbilityStatusOnFoesModule : AbilityModule
{
    /// <summary>Seconds before the status effect is applied.</summary>
    [Authored] private float _delay;

    /// <summary>In metres.</summary>
    [Authored] private float _reach = 4;
    [Authored(Required = true)] private StatusEffectConfig _config = null!;

    [Inject] private readonly CombatService _combatService = null!;

    public override StatusEffectConfig? Leaves => _config;
    public override float Range => _reach;

    public override void Activate(BaseStats[] targets) => After(_delay, () =>
    {
        foreach (var foe in _combatService.ActiveEnemies)
        {
            if (!Reaches(foe)) continue;
            if (Stuns) GreatBlows.BreakShield(foe, BaseAbility);
            foe.StatusEffects?.AddStatusEffect(_config, this);
        }
    });

    public override float SecondsTo(BaseStats foe) => _delay;

    protected override bool Reaches(BaseStats foe) => Vector3.Distance(foe.Transform.Position, AbilitySource.Transform.Position) <= _reach;
}
