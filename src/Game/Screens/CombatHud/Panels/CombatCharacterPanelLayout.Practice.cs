using R3;
using Talvik.Abilities;

namespace Talvik.Screens.CombatHud;

// Whoever has stopped several great blows in a row knows how it is done, and may find the card before it says so. It still does in time, and at once
// again after one that landed, as in each new run.
public sealed partial class CombatCharacterPanelLayout
{
    /// <summary>Great blows that are stopped in a row before cards leave the next one to the player.</summary>
    private const int Practice = 3;

    /// <summary>Seconds before its last chance from which on a card speaks all the same.</summary>
    private const float Unhurried = 1.4f;

    private int _stoppedInARow;

    private bool IsPractised => _stoppedInARow >= Practice;

    private void WatchPractice()
    {
        Keep(GreatBlows.ObserveStopped(_combatService).Subscribe(blow =>
        {
            if (_partyService.LocalPlayerPartyValue is { } party && GreatBlows.IsPlayersMerit(blow, party)) _stoppedInARow++;
        }));
        Keep(GreatBlows.ObserveLanded(_combatService).Subscribe(_ => _stoppedInARow = 0));
    }

    /// <summary>
    /// All cards that stop it speak together, or the first would seem to be the best. Foes that remember tricks are another matter: there players want
    /// to know which card still helps.
    /// </summary>
    /// <param name="stops">Whether the card at this place would say so.</param>
    private bool IsLeftToPlayer(Ability blow, Func<int, bool> stops)
    {
        if (!IsPractised || GreatBlows.WarinessOf(blow.AbilitySource.Stats!) != null) return false;
        for (int i = 0; i < _spawnedViewModels.Count; i++)
            if (_spawnedViewModels[i].IsAsked || (stops(i) && GreatBlows.FindUse(_spawnedViewModels[i].Ability!, blow, Unhurried) != BlowAnswer.Stop)) return false;
        return true;
    }
}
