using Engine.Content;
using R3;
using Talvik.Abilities;
using Talvik.Fight;
using Talvik.Parties;
using Talvik.Stats;

namespace Talvik.Conditions;

/// <summary>Holds while a foe stands open, a card is ready that strikes it, and no other foe asks for all attention.</summary>
public sealed class FoeOpenCondition : GameCondition
{
    /// <summary>Seconds that the foe still stands so: before, the player cheers.</summary>
    [Authored] private float _mostSecondsLeft = 3.5f;

    public override Observable<bool> ObserveConditionsMet()
    {
        var (combat, party) = (Service<CombatService>(), Service<IPartyService>());
        var inFight = Observable.EveryUpdate().Select(_ => FindOpenFoe(combat) is { } foe && !GreatBlows.IsAnyWoundUp(combat)
            && IsCardReady(party.LocalPlayerPartyValue, foe));
        return combat.ObserveActiveEnemies.Select(foes => foes.Length > 0 ? inFight : Observable.Return(false)).Switch().DistinctUntilChanged();
    }

    /// <summary>Asked in every frame: it uses no memory.</summary>
    private BaseStats? FindOpenFoe(CombatService combat)
    {
        foreach (var foe in combat.ActiveEnemies)
            if (GreatBlows.FindOpening(foe)?.DurationLeft <= _mostSecondsLeft) return foe;
        return null;
    }

    private static bool IsCardReady(Party? heroes, BaseStats foe) => heroes != null && Array.Exists(heroes.Members,
        hero => hero.AbilitySet.ActionList is [_, { } ability, ..] && ability.CanCast(foe) && GreatBlows.UsesOpening(ability, foe) && !GreatBlows.CanStop(ability, foe));
}
