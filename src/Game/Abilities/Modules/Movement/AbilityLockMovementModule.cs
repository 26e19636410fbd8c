using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using R3;
using Talvik.Config;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>Keeps the caster from walking. The cast lasts as long as the lock, so that cancelling it frees the caster.</summary>
public class AbilityLockMovementModule : AbilityModule
{
    /// <summary>Seconds for which movement is locked.</summary>
    [Authored] private float _lockDuration;

    [Inject] private readonly IConfigService _configService = null!;

    private bool _movementLockDisabled;

    public override ModuleLimitation Limitation => ModuleLimitation.CharacterSpecific;

    private protected virtual IEnumerable<AbstractAbilitySet> LockedSets => [AbilitySource];

    public override void Setup(Ability ability)
    {
        base.Setup(ability);
        Keep(_configService.ObserveConfig<CombatConfig>().Subscribe(config => _movementLockDisabled = config.DisableMovementLock));
    }

    public override void Activate(BaseStats[] targets)
    {
        bool anyLocked = false;
        foreach (var set in LockedSets) anyLocked |= LockMovement(set);
        if (anyLocked) StayActive(_lockDuration).Detach();
    }

    public override void Cancel()
    {
        foreach (var set in LockedSets) UnlockMovement(set);
        base.Cancel();
    }

    /// <returns>False if locks are switched off, or the set's owner cannot walk anyway.</returns>
    public bool LockMovement(AbstractAbilitySet set)
    {
        if (_movementLockDisabled || set.Object.Get<CharacterMovement>() is not { } movement) return false;
        movement.LockMovement(_lockDuration);
        return true;
    }

    public static void UnlockMovement(AbstractAbilitySet set) => set.Object.Get<CharacterMovement>()?.UnlockMovement();
}
