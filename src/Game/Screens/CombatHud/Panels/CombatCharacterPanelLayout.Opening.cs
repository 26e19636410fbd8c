using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Talvik.Abilities;
using Talvik.Fight;
using Talvik.Stats;
using Talvik.StatusEffects;

namespace Talvik.Screens.CombatHud;

// Whose great blow was stopped stands open for some seconds. The cards that strike it then say so, and the foe wears their keys, if there are any.
public sealed partial class CombatCharacterPanelLayout
{
    /// <summary>Seconds for which "Stopped!" stands over a foe before its opening does. That has to come while the player's pulse is still up.</summary>
    private const float Cheer = 0.8f;

    /// <summary>Over a foe that was stopped, and on the cards that make use of it. Its edge is yellow if it was stopped late: then they hit twice as hard.</summary>
    private const string Uses = "Hit hard!";

    [Authored] private StopSign? _openSign;

    /// <summary>Cheers over whoever was just stopped. No other word stands beside it.</summary>
    [Authored] private SceneObject? _cheer;

    [Inject("offGuard")] private readonly StatusEffectConfig _offGuard = null!;

    private bool _isOpeningShown;

    /// <summary>The one that was stopped last: more than one moment at a time would be none.</summary>
    private BaseStats? FindOpenFoe()
    {
        BaseStats? open = null;
        float longest = 0;
        foreach (var foe in _combatService.ActiveEnemies)
            if (!foe.IsDead && GreatBlows.FindOpening(foe) is { } opening && opening.DurationLeft > longest) (open, longest) = (foe, opening.DurationLeft);
        return open;
    }

    private void ShowOpening(BaseStats? foe)
    {
        if (foe == null && !_isOpeningShown) return;
        _isOpeningShown = foe != null;
        List<string> keys = [];
        bool isWide = foe != null && GreatBlows.WeaknessOf(foe) > 1;
        bool isLearned = _practiceService.HasLearned(BlowAnswer.Stop); // with each stop comes an opening
        for (int i = 0; i < _spawnedViewModels.Count; i++)
        {
            var panel = _spawnedViewModels[i];
            bool strikes = foe != null && panel.ReadyAbility is { } ability
                && GreatBlows.UsesOpening(ability, foe, _combatService, later: panel.Has(CardTopic.Opening) ? 0 : BlowAnswerService.Readable);
            panel.Say(CardTopic.Opening, strikes ? new(Uses, CardLook.Chance, isWide, isLearned) : null);
            if (strikes) keys.AddRange(KeyOf(i));
        }
        float left = foe != null ? GreatBlows.FindOpening(foe)!.DurationLeft / (_offGuard.Duration - Cheer) : 0;
        _openSign?.Show(keys.Count > 0 && left <= 1 && _cheer is not { Active: true } ? foe : null, left, Uses, isLearned ? null : keys,
            lastPart: isWide ? 1 : 0);
    }
}
