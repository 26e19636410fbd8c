using Engine.Content;
using R3;
using Talvik.Abilities;
using Talvik.Fight;
using Talvik.Parties;

namespace Talvik.Conditions;

/// <summary>Holds while a foe stands open, a card is ready that strikes it, and no other foe asks for all attention.</summary>
public sealed class FoeOpenCondition : GameCondition
{
    /// <summary>Seconds that the foe still stands so: before, the player cheers.</summary>
    [Authored] private float _mostSecondsLeft = 3.5f;

    public override Observable<bool> ObserveConditionsMet()
    {
        var (combat, party) = (Service<CombatService>(), Service<IPartyService>());
        return Observable.EveryUpdate().Select(_ => Array.Exists(combat.ActiveEnemies, foe => GreatBlows.FindOpening(foe)?.DurationLeft <= _mostSecondsLeft
            && party.LocalPlayerPartyValue is { } heroes
            && Array.Exists(heroes.Members, hero => hero.AbilitySet.ActionList is [_, { } ability, ..] && ability.CanCast(foe) && GreatBlows.UsesOpening(ability, foe)))
            && !GreatBlows.IsAnyWoundUp(combat)).DistinctUntilChanged();
    }
}
