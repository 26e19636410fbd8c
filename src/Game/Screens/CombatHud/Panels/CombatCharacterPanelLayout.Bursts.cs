using Talvik.Abilities;
using Talvik.Fight;
using Talvik.Roster;

namespace Talvik.Screens.CombatHud;

// Between the great blows players make plans of their own: one card covers foes in ice, water or paint, and another makes that burst. One card at a time says
// what comes next: the first what it leaves, and then the second on how many foes it would burst.
public sealed partial class CombatCharacterPanelLayout
{
    /// <summary>Seconds for which a card may still recharge that is to burst what another one leaves now.</summary>
    private const float Foresight = 3;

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
            (best, most) = ((panel, new(count > 1 ? $"{combo.EffectName} x{count}" : combo.EffectName, CardLook.Burst, Sign: combo.RequiredStatusEffect!.EffectIcon)), count);
        }
        return best.Card == null && !_isOpeningShown ? FindPreparation() : best;
    }

    /// <summary>Not with a healer's card, which somebody may need, and only while there is mana for both. The word stays where it is for as long as it is true.</summary>
    private (CombatCharacterPanelViewModel? Card, CardWord Word) FindPreparation()
    {
        (CombatCharacterPanelViewModel? Card, CardWord Word) first = default;
        foreach (var by in _spawnedViewModels)
        {
            if (by.Ability is not { AbilitySource.Stats.IsDead: false, RemainingChargeValue: < Foresight } second || !GreatBlows.Stuns(second)) continue;
            foreach (var panel in _spawnedViewModels)
            {
                if (panel == by || panel.ReadyAbility is not { AbilitySource.Character: { Config.Role: not CharacterRole.Healer, OwningParty: { } party } } card
                    || party.Mana < card.BaseModule.ManaCost + second.BaseModule.ManaCost || GreatBlows.IsInVain(card, _combatService) || _combatService.FindPrepared(card, second) is not { } combo) continue;
                if (first.Card == null || panel.Has(CardTopic.Burst)) first = (panel, new(combo.CoverName, CardLook.Burst, Sign: combo.RequiredStatusEffect!.EffectIcon));
            }
        }
        return first;
    }
}
