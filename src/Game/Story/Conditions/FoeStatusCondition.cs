using Engine.Content;
using R3;
using Talvik.Abilities;
using Talvik.Fight;
using Talvik.Parties;
using Talvik.Roster;
using Talvik.Stats;
using Talvik.StatusEffects;

namespace Talvik.Conditions;

/// <summary>
/// Holds while a foe has a status of which somebody in the squad can make use, once its sign has been seen for a moment, as long as there is time to try
/// it, and while no great blow is wound up.
/// </summary>
public sealed class FoeStatusCondition : GameCondition
{
    /// <summary>Seconds after which somebody may speak of it, and that must be left.</summary>
    private const float From = 0.4f, Left = 2.5f;

    [Authored(Required = true)] private StatusEffect _status = null!;

    /// <summary>Whoever can make use of it. One of them has to be there.</summary>
    [Authored(Required = true)] private List<CharacterConfig> _usedBy = [];

    public override Observable<bool> ObserveConditionsMet()
    {
        var (combat, party) = (Service<CombatService>(), Service<IPartyService>());
        return Observable.EveryUpdate().Select(_ => Array.Exists(combat.ActiveEnemies, Shows)
            && party.LocalPlayerPartyValue is { } heroes && Array.Exists(heroes.Members, hero => !hero.Stats.IsDead && _usedBy.Contains(hero.Config))
            && MayBreakIn() && !GreatBlows.IsAnyWoundUp(combat)).DistinctUntilChanged();
    }

    private bool Shows(BaseStats foe) => !foe.IsDead && foe.StatusEffects?.ActiveEffectInstancesValue
        .Any(running => running.StatusEffect == _status && running is { Age: >= From, DurationLeft: >= Left }) == true;
}
