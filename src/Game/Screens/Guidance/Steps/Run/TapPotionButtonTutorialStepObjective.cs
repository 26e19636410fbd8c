using Engine.Content;
using Talvik.Abilities;

namespace Talvik.Screens.Guidance;

/// <summary>Has the player press a potion's button. The potion is used if the party has it ready; the step ends in any case.</summary>
public sealed class TapPotionButtonTutorialStepObjective : AbstractDungeonButtonStep
{
    [Authored(Required = true)] private Ability _potionAbility = null!;

    private protected override void OnClicked()
    {
        PartyService.LocalPlayerPartyValue?.PotionAbilitiesValue?.FirstOrDefault(potion => potion.Guid == _potionAbility.Guid)
            ?.TryToStartChanneling(null);
        Complete();
    }
}
