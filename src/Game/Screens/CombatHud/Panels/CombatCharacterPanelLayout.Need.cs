using Talvik.Abilities;

namespace Talvik.Screens.CombatHud;

// Whoever needs help is marked on their card, and what heals them asks to be pressed: one card if there is any, else a potion. A shield is not asked for
// from the last card that could stop a great blow.
public sealed partial class CombatCharacterPanelLayout
{
    private const string Shields = "Shield!";

    private void ShowNeed()
    {
        if (_partyService.LocalPlayerPartyValue is not { } party) return;
        bool asks = Array.Exists(_combatService.ActiveEnemies, static foe => !foe.IsDead) && Array.Exists(party.Members, static hero => hero.Stats.NeedsHelp)
            && !Array.Exists(party.Members, static hero => Rescue.IsUnderway(hero.AbilitySet)) && !Rescue.IsUnderway(party.PartyAbilitySet);
        var helper = asks ? FindHelper() : null;
        foreach (var panel in _spawnedViewModels)
        {
            panel.ShowNeed(panel.Ability?.AbilitySource.Stats is { NeedsHelp: true });
            panel.Say(CardTopic.Need, panel == helper ? new(_blowAnswerService.IsAnyTrap ? Harmless : HelpOf(panel.ReadyAbility)!, CardLook.Heal) : null);
        }
        foreach (var button in _spawnedPotionButtons)
            button.ShowRescue(asks && helper == null && !IsHealingAsked && button.Ability is { } potion && potion.CanCast(target: null) ? HelpOf(potion) : null);
    }

    /// <summary>A foe is after whoever looks worst, and a card is named that heals them.</summary>
    private bool IsHealingAsked => _spawnedViewModels.Index()
        .Any(card => _blowAnswerService.FindNamed(card.Index)?.Answers[card.Index] == BlowAnswer.Heal);

    /// <summary>Rather one that heals than one that shields, and whoever was asked before.</summary>
    private CombatCharacterPanelViewModel? FindHelper() => IsHealingAsked ? null : _spawnedViewModels
        .Where(panel => HelpOf(panel.ReadyAbility) is { } help && !(help == Shields && IsKeptForBlow(panel)))
        .MinBy(static panel => (HelpOf(panel.ReadyAbility) == Shields, !panel.Has(CardTopic.Need)));

    /// <summary>Whether it stops great blows, no other ready card does, and a foe may come with one.</summary>
    private bool IsKeptForBlow(CombatCharacterPanelViewModel panel) => StopsBlows(panel)
        && !_spawnedViewModels.Exists(other => other != panel && StopsBlows(other))
        && Array.Exists(_combatService.ActiveEnemies, static foe => !foe.IsDead && GreatBlows.Of(foe).Any(static blow => GreatBlows.AnswerTo(blow) != BlowAnswer.Wait));

    private static bool StopsBlows(CombatCharacterPanelViewModel panel) => panel.ReadyAbility is { } card && GreatBlows.Stuns(card);

    /// <summary>What it would do for whoever needs help, in a word.</summary>
    private static string? HelpOf(Ability? card) => card == null || !Rescue.Helps(card) ? null : Rescue.HealsWhoeverNeedsIt(card) ? WordFor(BlowAnswer.Heal) : Shields;
}
