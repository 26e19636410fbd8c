using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Talvik.Fight;
using Talvik.Stats;
using Talvik.StatusEffects;

namespace Talvik.Abilities;

/// <summary>Puts a status effect on foes, whoever the ability itself is for.</summary>
public sealed class AbilityStatusOnFoesModule : AbilityModule
{
    /// <summary>Seconds before the status effect is applied.</summary>
    [Authored] private float _delay;

    /// <summary>In metres.</summary>
    [Authored] private float _reach = 4;

    /// <summary>Those around whom the ability is for, instead of those around the hero.</summary>
    [Authored] private bool _isAroundTarget;

    [Authored(Required = true)] private StatusEffectConfig _config = null!;

    [Inject] private readonly CombatService _combatService = null!;

    public override StatusEffectConfig? Leaves => _config;
    public override float Range => _reach;

    public override void Activate(BaseStats[] targets)
    {
        var middle = _isAroundTarget && targets.Length > 0 ? targets[0].Transform : AbilitySource.Transform;
        After(_delay, () =>
        {
            foreach (var foe in _combatService.ActiveEnemies)
            {
                if (!IsWithinReach(foe, middle)) continue;
                if (Stuns) GreatBlows.BreakShield(foe, BaseAbility);
                foe.StatusEffects?.AddStatusEffect(_config, this);
            }
        });
    }

    public override float SecondsTo(BaseStats foe) => _delay;

    protected override bool Reaches(BaseStats foe) => IsWithinReach(foe, AbilitySource.Transform);

    private bool IsWithinReach(BaseStats foe, Transform middle) => Vector3.Distance(foe.Transform.Position, middle.Position) <= _reach;
}
