using Engine.Loop;
using R3;
using Talvik.Abilities;
using Talvik.Encounters;
using Talvik.Fight;
using Talvik.Parties;
using Talvik.Tutorials;

namespace Talvik.Conditions;

/// <summary>
/// Holds in a quiet moment of a fight in which two cards that are ready would make a combo on several foes, for players who have left such
/// moments unused since the fight before. Not in the fight behind one in which something was taught: that belongs to the player alone.
/// </summary>
public sealed class ComboReadyCondition : GameCondition
{
    public override Observable<bool> ObserveConditionsMet()
    {
        var (lessons, rooms, combat, parties) = (Service<FtueService>(), Service<EncounterService>(),
            Service<CombatService>(), Service<IPartyService>());
        var latestBurst = combat.OnBurst.Select(static _ => GameTime.Seconds).Prepend(GameTime.Seconds);
        var arrivals = rooms.ObserveEncounterPartyInitialised.Select(_ => rooms.ArrivedAt).Prepend(double.NegativeInfinity).Pairwise();
        return arrivals.CombineLatest(latestBurst, (arrived, burst) => Observable.EveryUpdate()
                .Select(_ => Math.Max(lessons.LastEnd, burst) <= arrived.Previous && MayBreakIn() && IsQuiet(combat)
                    && parties.LocalPlayerPartyValue is { } party && IsComboReady(party, combat)))
            .Switch().Prepend(false).DistinctUntilChanged();
    }

    private static bool IsQuiet(CombatService combat) =>
        combat.ActiveEnemies.Length > 1 && !GreatBlows.IsAnyWoundUp(combat) && !GreatBlows.IsAnyOpen(combat);

    private static bool IsComboReady(Party party, CombatService combat) =>
        Array.Exists(party.Members, hero => hero.ReadyCard is { } card && combat.FindPrepared(card) != null);
}
