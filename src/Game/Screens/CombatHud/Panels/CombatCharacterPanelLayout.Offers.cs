using Engine.Injection;
using Talvik.Abilities;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Stats;

namespace Talvik.Screens.CombatHud;

// Between the great blows players choose for themselves when to strike. One card at a time shows what a press would be worth now, by a picture: the
// face of a foe who would fall, or the ice, water or paint that would burst, and on how many. It stays for as long as it is true, also while another
// card would help somebody: then players choose between the two. A card that a foe will ask for next offers nothing: whoever takes that has no answer
// left.
public sealed partial class CombatCharacterPanelLayout
{
    [Inject] private readonly FinishService _finishService = null!;

    private bool _isFinishShown;

    /// <summary>Whether a card shows that it would fell this foe.</summary>
    public bool ShowsEndOf(BaseStats foe) => _isFinishShown && _finishService.Foes.Contains(foe);

    private void ShowOffer(bool isAsked)
    {
        var (best, word) = isAsked ? default : FindOffer();
        _isFinishShown = word.Look == CardLook.Fells;
        foreach (var panel in _spawnedViewModels) panel.Say(CardTopic.Offer, panel == best ? word : null);
    }

    /// <summary>Several who fall come before several on whom something bursts, and those before a single one.</summary>
    private (CombatCharacterPanelViewModel? Card, CardWord Word) FindOffer()
    {
        var (burst, count) = FindBurst();
        if (_finishService.Foes is not [var foe, ..] foes || (foes.Count == 1 && count > 1)) return burst;
        foreach (var panel in _spawnedViewModels)
            if (panel.ReadyAbility?.AbilitySource.Character == _finishService.By && MayOffer(panel))
                return (panel, new(TextFor(foes.Count), CardLook.Fells, Sign: foe.ComponentCache.GetCachedComponent<EntityConfig>()?.Icon));
        return burst;
    }

    /// <summary>
    /// One card alone, and the same for as long as no other breaks more. While a foe stands open, only a crowd is worth looking away from it.
    /// </summary>
    private ((CombatCharacterPanelViewModel? Card, CardWord Word) Offer, int Count) FindBurst()
    {
        (CombatCharacterPanelViewModel? Card, CardWord Word) best = default;
        // What is under way is about to burst.
        foreach (var panel in _spawnedViewModels)
            if (panel.Ability is { Phase: AbilityPhase.Casting or AbilityPhase.InProgress } card && GreatBlows.Stuns(card)) return default;
        int most = _isOpeningShown ? 1 : 0;
        foreach (var panel in _spawnedViewModels)
        {
            if (panel.ReadyAbility is not { } card || !MayOffer(panel) || GreatBlows.IsInVain(card, _combatService)) continue;
            bool isSeen = panel.Has(CardTopic.Offer);
            var (combo, count) = _combatService.FindCombos(card, later: BlowAnswerService.Press + (isSeen ? 0 : BlowAnswerService.Readable));
            if (combo == null || (isSeen ? count < most : count <= most)) continue;
            (best, most) = ((panel, new(TextFor(count), CardLook.Bursts, Sign: combo.RequiredStatusEffect!.EffectIcon)), count);
        }
        return (best, most);
    }

    private bool MayOffer(CombatCharacterPanelViewModel panel) => !panel.Has(CardTopic.Need) && FindForetoldFor(panel) == null;

    private static string TextFor(int count) => count > 1 ? $"x{count}" : "";
}
