using Engine.Injection;
using Engine.Loop;
using R3;
using Talvik.Fight;

namespace Talvik.Abilities;

/// <summary>
/// Fires when patience has paid: a great blow was stopped late, or a card has burst what sticks to several foes. Of several heroes in a squad who
/// have the same passive, it is only the first who stands.
/// </summary>
public sealed class AbilityPassiveWellPlayedTriggerModule : AbilityPassiveTriggerModule
{
    /// <summary>Seconds within which one card has burst it all.</summary>
    private const float AtOnce = 0.2f;

    [Inject] private readonly CombatService _combatService = null!;

    private double _lastBurst = double.NegativeInfinity;

    public override IEnumerable<Observable<Unit>> GetObservables() =>
    [
        GreatBlows.ObserveStopped(_combatService).Where(blow => GreatBlows.WasStoppedLate(blow) && IsFirst()).AsUnitObservable(),
        _combatService.OnBurst.Where(_ => IsAnother() && IsFirst()).AsUnitObservable(),
    ];

    /// <summary>Whether another foe's has burst just before.</summary>
    private bool IsAnother()
    {
        double last = _lastBurst;
        _lastBurst = GameTime.Seconds;
        return _lastBurst - last < AtOnce;
    }

    private bool IsFirst() => AbilitySource.Character is not { OwningParty: { } party } owner || owner == Array.Find(party.Members,
        hero => !hero.Stats.IsDead && hero.AbilitySet.Has(passive => passive.Guid == BaseAbility.Guid));
}
