using Talvik.Abilities;

namespace Talvik.Screens.CombatHud;

// Not only great blows bring heroes down. Whoever is falling is marked on their card, and what heals them asks to be pressed: a card if there is
// one, else a potion.
public sealed partial class CombatCharacterPanelLayout
{
    private void ShowFalling()
    {
        if (_partyService.LocalPlayerPartyValue is not { } party) return;
        bool asks = Array.Exists(party.Members, static hero => hero.Stats.IsFalling)
            && !Array.Exists(party.Members, static hero => Rescue.IsUnderway(hero.AbilitySet)) && !Rescue.IsUnderway(party.PartyAbilitySet);
        bool cardHelps = false;
        foreach (var panel in _spawnedViewModels)
        {
            bool helps = asks && panel.Ability is { AbilitySource.Stats.IsDead: false } card && FindObstacle(card) == null && Rescue.Helps(card);
            panel.ShowFalling(panel.Ability?.AbilitySource.Stats is { IsFalling: true }, helps);
            cardHelps |= helps;
        }
        foreach (var button in _spawnedPotionButtons)
            button.ShowRescue(asks && !cardHelps && button.Ability is { } potion && potion.CanCast(target: null) && Rescue.Helps(potion));
    }
}
