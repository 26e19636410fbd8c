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

    /// <summary>Not with foes that remember tricks: which card still helps is all that matters there.</summary>
    private bool IsLeftToPlayer(CombatCharacterPanelViewModel panel, Ability blow) => IsPractised && !panel.IsAsked
        && GreatBlows.WarinessOf(blow.AbilitySource.Stats!) == null && GreatBlows.FindUse(panel.Ability!, blow, Unhurried) == BlowAnswer.Stop;
}
