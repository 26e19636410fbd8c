using Engine.Ui;
using Talvik.Abilities;
using Talvik.Fight;

namespace Talvik.Screens.CombatHud;

// Between the great blows players make plans of their own: one card covers foes in ice, water or paint, and another makes that burst. The first kind wears the
// sign of what it leaves, and the card that would break most of it now tells on how many foes.
public sealed partial class CombatCharacterPanelLayout
{
    private const string Bursts = "Burst";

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
            if (panel.ReadyAbility is not { } card) continue;
            bool isSeen = panel.Has(CardTopic.Burst);
            var (combo, count) = _combatService.FindCombos(card, later: isSeen ? 0 : BlowAnswerService.Readable);
            if (combo == null || (isSeen ? count < most : count <= most)) continue;
            (best, most) = ((panel, new(count > 1 ? $"{Bursts} x{count}" : Bursts, CardLook.Burst, Sign: combo.RequiredStatusEffect!.EffectIcon)), count);
        }
        return best;
    }

    private Sprite? FindCover(CombatCharacterPanelViewModel panel) =>
        panel.Ability is { AbilitySource.Stats.IsDead: false } card ? _combatService.FindCover(card)?.EffectIcon : null;
}
