using Talvik.Abilities;
using Talvik.Fight;

namespace Talvik.Screens.CombatHud;

// Between the great blows players make plans of their own: one card covers foes in ice, water or paint, and another makes that burst. One card at a time shows
// what comes next by the picture that those foes wear: the first that it leaves that, and then the second on how many it would burst.
public sealed partial class CombatCharacterPanelLayout
{
    private void ShowBurst(bool isAsked)
    {
        var (best, word) = isAsked ? default : FindBurst();
        foreach (var panel in _spawnedViewModels) panel.Say(CardTopic.Burst, panel == best ? word : null);
    }

    /// <summary>One card alone, and the same for as long as no other breaks more. While a foe stands open, only a crowd is worth looking away from it.</summary>
    private (CombatCharacterPanelViewModel? Card, CardWord Word) FindBurst()
    {
        (CombatCharacterPanelViewModel? Card, CardWord Word) best = default;
        foreach (var panel in _spawnedViewModels)
            if (panel.Ability is { Phase: AbilityPhase.Casting or AbilityPhase.InProgress } card && GreatBlows.Stuns(card)) return best; // it is about to burst
        int most = _isOpeningShown ? 1 : 0;
        foreach (var panel in _spawnedViewModels)
        {
            if (panel.ReadyAbility is not { } card || GreatBlows.IsInVain(card, _combatService)) continue;
            bool isSeen = panel.Has(CardTopic.Burst);
            var (combo, count) = _combatService.FindCombos(card, later: BlowAnswerService.Press + (isSeen ? 0 : BlowAnswerService.Readable));
            if (combo == null || (isSeen ? count < most : count <= most)) continue;
            (best, most) = ((panel, new(count > 1 ? $"x{count}" : "", CardLook.Bursts, Sign: combo.RequiredStatusEffect!.EffectIcon)), count);
        }
        return best.Card == null && !_isOpeningShown ? FindPreparation() : best;
    }

    /// <summary>The picture stays where it is for as long as it is true.</summary>
    private (CombatCharacterPanelViewModel? Card, CardWord Word) FindPreparation()
    {
        (CombatCharacterPanelViewModel? Card, CardWord Word) first = default;
        foreach (var panel in _spawnedViewModels)
            if ((first.Card == null || panel.Has(CardTopic.Burst)) && panel.ReadyAbility is { } card && _combatService.FindPrepared(card) is { } combo)
                first = (panel, new("", CardLook.Covers, Sign: combo.RequiredStatusEffect!.EffectIcon));
        return first;
    }
}
