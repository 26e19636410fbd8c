using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using R3;
using Talvik.Fight;

namespace Talvik.Abilities;

/// <summary>
/// Fires when the player has ended a great blow early, or a card has burst what sticks to several foes. Whoever ends it late strikes twice as hard:
/// that leaves a choice. Of several heroes in a squad who have the same passive, it is only the first who stands.
/// </summary>
public sealed class AbilityPassiveWellPlayedTriggerModule : AbilityPassiveTriggerModule
{
    /// <summary>Seconds within which one card has done it all.</summary>
    private const float AtOnce = 0.2f;

    /// <summary>Late ends count in place of early ones.</summary>
    [Authored] private bool _isForDaring;

    [Inject] private readonly CombatService _combatService = null!;

    private double _lastBurst = double.NegativeInfinity, _lastStop = double.NegativeInfinity;

    internal bool IsForDaring => _isForDaring;

    public override IEnumerable<Observable<Unit>> GetObservables() =>
    [
        GreatBlows.ObserveStopped(_combatService).Where(blow => IsMeant(blow) && !IsAnother(ref _lastStop) && IsFirst())
            .AsUnitObservable(),
        _combatService.OnBurst.Where(_ => IsAnother(ref _lastBurst) && IsFirst()).AsUnitObservable(),
    ];

    private bool IsMeant(Ability blow) => _isForDaring ? GreatBlows.WasStoppedLate(blow)
        : GreatBlows.WasStoppedEarly(blow, AbilitySource.Character?.OwningParty);

    /// <summary>Whether the same has happened to another foe just before.</summary>
    private static bool IsAnother(ref double time)
    {
        double last = time;
        time = GameTime.Seconds;
        return time - last < AtOnce;
    }

    private bool IsFirst() => AbilitySource.Character is not { OwningParty: { } party } owner || owner == Array.Find(party.Members,
        hero => !hero.Stats.IsDead && hero.AbilitySet.Has(passive => passive.Guid == BaseAbility.Guid));
}
