/*
 * Waits for the panel of the authored potion and points at its whole rectangle.
 */
using Engine.Content;
using Engine.Ui;
using R3;
using Talvik.Potions;
using Talvik.Screens.Economy;
using Talvik.Tutorials;

namespace Talvik.Screens.Guidance;

/// <summary>Points at a potion in the kit bag until it is tapped.</summary>
public sealed class EquipPotionTutorialStep : AbstractPointingStep
{
    [Authored(Required = true)] private PotionRecipe _potionToEquip = null!;

    public override void Initialize()
    {
        base.Initialize();
        // The potion's own OnClicked is joined with Complete and runs before it; if it is null,
        // Complete alone is left.
        Keep(Guide.WhenShown<PotionSelectionPanelViewModel>(potion => potion.Model?.Name == _potionToEquip.Name).Subscribe(potion =>
            Ftue.ShowFingerPointer((UiRect)potion.Transform, potion.Model?.OnClicked + Complete, darkenBackground: true)));
    }
}
