using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Talvik.Abilities;
using Talvik.Fight;
using Talvik.Stats;
using Talvik.StatusEffects;

namespace Talvik.Screens.CombatHud;

// Whose great blow was stopped stands open for some seconds. It says so, and the cards that strike it then wear a mark.
public sealed partial class CombatCharacterPanelLayout
{
    /// <summary>
    /// Seconds for which "Stopped!" stands over a foe before its opening does. That has to come while the player's pulse is still up.
    /// </summary>
    private const float Cheer = 0.8f;

    /// <summary>
    /// Seconds that are left at least when the call to strike appears, or comes back after a hit: nobody answers the last sliver of a clock.
    /// </summary>
    private const float Answerable = 2;

    /// <summary>Over a foe that was stopped. If that was done late, cards hit twice as hard, and both say so.</summary>
    private const string Uses = "Hit hard!";

    /// <summary>
    /// The same for a great boss that has next to nothing left. Plain blows do nothing more, and nobody is to think that its bar is stuck.
    /// </summary>
    private const string Ends = "Finish it!";

    [Authored] private StopSign? _openSign;

    /// <summary>Cheer over whoever was just stopped, or struck then. No other word stands beside them.</summary>
    [Authored] private SceneObject[] _cheers = [];

    [Inject] private readonly LastCardService _lastCardService = null!;
    [Inject("offGuard")] private readonly StatusEffectConfig _offGuard = null!;

    private readonly HashSet<CombatCharacterPanelViewModel> _strikers = [];
    private bool _isOpeningShown, _isOpenWide, _isStrikeAsked;

    /// <summary>
    /// Whoever falls to a card, or else the one that was stopped last: more than one moment at a time would be none. Nobody is told to hit
    /// hard what nothing hurts, or a helper while its boss stands beside it.
    /// </summary>
    private BaseStats? FindOpenFoe()
    {
        BaseStats? open = null;
        float longest = 0;
        foreach (var foe in _combatService.ActiveEnemies)
            if (foe.AwaitsCard) return foe;
            else if (GreatBlows.InvitesCards(foe, _combatService)
                && GreatBlows.FindOpening(foe)!.DurationLeft is var left && left > longest)
                (open, longest) = (foe, left);
        return open;
    }

    /// <summary>What a card offers is larger, and takes its place. When any card ends the fight none offers anything.</summary>
    private static bool WearsFist(CombatCharacterPanelViewModel striker) => !striker.Has(CardTopic.Offer);

    private void ShowOpening(BaseStats? foe)
    {
        if (foe == null && !_isOpeningShown) return;
        _isOpeningShown = foe != null;
        bool isLast = foe is { AwaitsCard: true };
        _isOpenWide = foe != null && !isLast && GreatBlows.WeaknessOf(foe) > 1;
        // What a foe asks for would take its place at once.
        bool isLeft = GreatBlows.FindForetold(_combatService) is not { RemainingChargeValue: < BlowAnswerService.Readable };
        foreach (var panel in _spawnedViewModels)
        {
            bool isSeen = _isStrikeAsked && _strikers.Contains(panel);
            float later = isSeen ? 0 : Answerable; // a press counts until the clock has run out
            if ((isSeen || isLast || isLeft) && foe != null && !_lastCardService.IsTooEarly && panel.ReadyAbility is { } ability
                && GreatBlows.UsesOpening(ability, foe, _combatService, later))
                _strikers.Add(panel);
            else _strikers.Remove(panel);
        }
        float left = foe != null && !isLast ? GreatBlows.FindOpening(foe)!.DurationLeft / (_offGuard.Duration - Cheer) : 0;
        _isStrikeAsked = isLast ? !_lastCardService.IsTooEarly
            : _strikers.Any(WearsFist) && left <= 1 && !_cheers.Any(static cheer => cheer.Active);
        _openSign?.Show(_isStrikeAsked ? foe : null, timeLeft: left, word: isLast ? Ends : Uses, lastPart: _isOpenWide ? 1 : 0);
    }
}
