using Talvik.Abilities;

namespace Talvik.Screens.CombatHud;

// Whoever needs help is marked on their card, and what heals them asks to be pressed: a card if there is one, else a potion.
public sealed partial class CombatCharacterPanelLayout
{
    private void ShowNeed()
    {
        if (_partyService.LocalPlayerPartyValue is not { } party) return;
        bool asks = Array.Exists(_combatService.ActiveEnemies, static foe => !foe.IsDead) && Array.Exists(party.Members, static hero => hero.Stats.NeedsHelp)
            && !Array.Exists(party.Members, static hero => Rescue.IsUnderway(hero.AbilitySet)) && !Rescue.IsUnderway(party.PartyAbilitySet);
        bool cardHelps = false;
        foreach (var panel in _spawnedViewModels)
        {
            bool helps = asks && panel.ReadyAbility is { } card && Rescue.Helps(card);
            panel.ShowNeed(panel.Ability?.AbilitySource.Stats is { NeedsHelp: true });
            panel.Say(CardTopic.Need, helps ? new(WordFor(BlowAnswer.Heal), CardLook.Heal) : null);
            cardHelps |= helps;
        }
        foreach (var button in _spawnedPotionButtons)
            button.ShowRescue(asks && !cardHelps && button.Ability is { } potion && potion.CanCast(target: null) && Rescue.Helps(potion));
    }
}
