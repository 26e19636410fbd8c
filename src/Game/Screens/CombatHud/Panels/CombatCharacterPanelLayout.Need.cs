using Talvik.Abilities;

namespace Talvik.Screens.CombatHud;

// Whoever needs help is marked on their card, and what heals them asks to be pressed: a card if there is one, else a potion. A shield is not asked for
// from the last card that could stop a great blow.
public sealed partial class CombatCharacterPanelLayout
{
    private const string Shields = "Shield!";

    private void ShowNeed()
    {
        if (_partyService.LocalPlayerPartyValue is not { } party) return;
        bool asks = Array.Exists(_combatService.ActiveEnemies, static foe => !foe.IsDead) && Array.Exists(party.Members, static hero => hero.Stats.NeedsHelp)
            && !Array.Exists(party.Members, static hero => Rescue.IsUnderway(hero.AbilitySet)) && !Rescue.IsUnderway(party.PartyAbilitySet);
        bool cardHelps = false;
        foreach (var panel in _spawnedViewModels)
        {
            string? help = asks ? HelpOf(panel.ReadyAbility) : null;
            if (help == Shields && IsKeptForBlow(panel)) help = null;
            panel.ShowNeed(panel.Ability?.AbilitySource.Stats is { NeedsHelp: true });
            panel.Say(CardTopic.Need, help != null ? new(help, CardLook.Heal) : null);
            cardHelps |= help != null;
        }
        foreach (var button in _spawnedPotionButtons)
            button.ShowRescue(asks && !cardHelps && button.Ability is { } potion && potion.CanCast(target: null) ? HelpOf(potion) : null);
    }

    /// <summary>Whether it stops great blows, no other ready card does, and a foe may come with one.</summary>
    private bool IsKeptForBlow(CombatCharacterPanelViewModel panel) => StopsBlows(panel)
        && !_spawnedViewModels.Exists(other => other != panel && StopsBlows(other))
        && Array.Exists(_combatService.ActiveEnemies, static foe => !foe.IsDead && GreatBlows.Of(foe).Any(static blow => GreatBlows.AnswerTo(blow) != BlowAnswer.Wait));

    private static bool StopsBlows(CombatCharacterPanelViewModel panel) => panel.ReadyAbility is { } card && GreatBlows.Stuns(card);

    /// <summary>What it would do for whoever needs help, in a word.</summary>
    private static string? HelpOf(Ability? card) => card == null || !Rescue.Helps(card) ? null : Rescue.HealsWhoeverNeedsIt(card) ? WordFor(BlowAnswer.Heal) : Shields;
}
