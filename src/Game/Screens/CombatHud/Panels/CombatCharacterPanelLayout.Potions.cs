/*
 * Keeps a button for each potion ability of the local party and pairs them by position. Buttons
 * authored in the layout are adopted first, and copies of the template are added when there are
 * more potions than buttons. A change of party, of its potion abilities or of the belt's slots
 * ends in ShowPotions, which hooks up the buttons anew. The same pass fills the set by which a
 * successful cast is recognised as a potion's.
 */
using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using R3;
using Talvik.Abilities;
using Talvik.Potions;

namespace Talvik.Screens.CombatHud;

// A button for each potion on the party's belt.
public sealed partial class CombatCharacterPanelLayout
{
    [Authored] private AbilityCastSuccessBanner? _potionCastSuccessBanner;
    [Authored(Required = true)] private SceneObject _potionsLayout = null!;

    /// <summary>Template of a potion's button. Without it potions are not shown.</summary>
    [Authored] private PotionButton? _potionButtonTemplate;

    [Inject] private readonly PotionsService _potionsService = null!;
    [Inject("potionAbilityKeys")] private readonly string[] _potionKeyBindings = null!;

    private readonly List<PotionButton> _spawnedPotionButtons = [];
    private readonly HashSet<Ability> _potionAbilities = [];

    public void SetupPotionButtons()
    {
        Adopt(_potionsLayout, _spawnedPotionButtons, _potionKeyBindings);
        if (_potionButtonTemplate == null) return;
        // Switch drops the old party's stream when the party changes, and no party counts as a
        // null list, which hides the buttons. The slots only trigger: their value is thrown away
        // and looked up again for each button.
        Keep(_partyService.LocalPlayerParty
            .Select(static party => party?.ObservePotionAbilities() ?? Observable.Return<IReadOnlyList<Ability>?>(null)).Switch()
            .CombineLatest(_potionsService.ObservePotionSlots, static (abilities, _) => abilities)
            .Subscribe(ShowPotions));
    }

    public void OnPartyAbilityCastSucceeded(Ability ability)
    {
        if (_potionAbilities.Contains(ability)) _potionCastSuccessBanner?.Show(ability);
    }

    private void ShowPotions(IReadOnlyList<Ability>? abilities)
    {
        _potionAbilities.Clear();
        foreach (var ability in abilities ?? []) _potionAbilities.Add(ability);
        // Buttons are added but never removed. With three buttons and two potions the third is
        // only switched off, ready for a later potion.
        while (_spawnedPotionButtons.Count < (abilities?.Count ?? 0))
            Add(_potionButtonTemplate!.Copy(_potionsLayout, Container), _spawnedPotionButtons, _potionKeyBindings);
        for (int i = 0; i < _spawnedPotionButtons.Count; i++)
        {
            var button = _spawnedPotionButtons[i];
            button.Object.Active = i < (abilities?.Count ?? 0);
            if (!button.Object.Active) continue;
            button.Hookup(abilities![i], character: null);
            button.SetPotionSlot(abilities[i].ChargeModule is PotionChargeModule potion
                ? _potionsService.GetSlotForPotion(potion.PotionItemDefinition)
                : null);
        }
    }
}
