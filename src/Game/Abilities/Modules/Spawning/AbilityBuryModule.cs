using Engine.Content;
using Engine.Injection;
using R3;
using Talvik.Common.Objects;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Parties;
using Talvik.Stats;
using Talvik.StatusEffects;

namespace Talvik.Abilities;

/// <summary>Puts heroes under something that the others have to clear away: until it has fallen, whoever is below can do nothing.</summary>
public sealed class AbilityBuryModule : AbilityModule
{
    /// <summary>What lies on each of them. They share the caster's power level.</summary>
    [Authored(Required = true)] private EnemyConfig _heap = null!;

    /// <summary>What those below suffer from, for as long as the heap lasts if nobody clears it away.</summary>
    [Authored(Required = true)] private StatusEffectConfig _config = null!;

    /// <summary>Seconds before it comes down.</summary>
    [Authored] private float _delay;

    [Inject] private readonly CombatService _combatService = null!;
    [Inject] private readonly IPartyService _partyService = null!;

    public override void Activate(BaseStats[] targets) => Later(_delay, () =>
    {
        int standing = _partyService.LocalPlayerPartyValue?.Members.Count(static hero => !hero.Stats.IsDead) ?? 0;
        var buried = targets.Where(static target => target.Exists() && !target.IsDead).Take(standing - 1).ToArray(); // somebody has to dig
        foreach (var target in buried) Bury(target, Caster.GetPowerLevel() / buried.Length);
    });

    private void Bury(BaseStats target, int powerLevel)
    {
        var heap = _combatService.CreateEnemy(
            _heap, powerLevel, target.Transform.Position, AbilitySource.Transform.Rotation, AbilitySource.Object.Parent, isActive: true);
        target.StatusEffects?.AddStatusEffect(_config, heap);
        Keep(heap.ObserveIsDead().Where(static isGone => isGone).Take(1)
            .Subscribe(_ => target.StatusEffects?.RemoveStatusEffect(_config.StatusEffect!, heap)));
        Later(_config.Duration, () => heap.SetHealth(0));
    }
}
