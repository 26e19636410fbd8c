using Engine.Injection;
using Engine.Streams;
using R3;
using Talvik.Fight;
using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>
/// Fires when all who fought beside its owner, a foe, have fallen, or had before it came. Whoever is dizzy then notices it afterwards. Things that
/// only stand there are no company.
/// </summary>
public sealed class AbilityPassiveLeftAloneTriggerModule : AbilityPassiveTriggerModule
{
    [Inject] private readonly CombatService _combatService = null!;

    public override IEnumerable<Observable<Unit>> GetObservables() => ObserveLeft()
        .Select(left => left.SelectMany(_ => Caster.ObservableStatValue(Stat.Stun).Where(static stun => stun <= 0).Take(1)).AsUnitObservable());

    private IEnumerable<Observable<Unit>> ObserveLeft() =>
        [_combatService.ObserveActiveEnemies.Pairwise()
            .Where(foes => HasFriend(foes.Previous) && !HasFriend(foes.Current) && foes.Current.Contains(Caster)).AsUnitObservable(),
        _combatService.ObserveActiveEnemies.Where(foes => foes.Contains(Caster)).Take(1)
            .DelayFrame(1, StreamTime.Delays).Where(_ => CameTooLate).AsUnitObservable()];

    private bool CameTooLate => !_combatService.AreMoreComing && !HasFriend(_combatService.ActiveEnemies)
        && _combatService.AllEnemies.Any(foe => foe != Caster && foe is { IsDead: true, IsThing: false });

    private bool HasFriend(BaseStats[] foes) => foes.Any(foe => foe != Caster && !foe.IsThing);
}
