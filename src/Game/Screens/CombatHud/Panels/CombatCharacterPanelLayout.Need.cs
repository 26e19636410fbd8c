using Engine.Loop;
using Talvik.Abilities;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Stats;

namespace Talvik.Screens.CombatHud;

// Whoever has little health left has a red card. What helps somebody in need asks to be pressed: one card if there is any, else a potion. A
// shield is not asked for from the last card that could stop a great blow, and nothing from the last one that answers what a foe has
// announced, unless somebody would fall before that. Healers ask for as long as somebody needs them, whatever else goes on: no other word is
// theirs. All others are silent while a foe asks for something. Help also comes before a blow that nothing stops any more.
public sealed partial class CombatCharacterPanelLayout
{
    private const string Shields = "Shield!";

    /// <summary>The share of health below which it pays to heal somebody who is about to be hit.</summary>
    private const float Scratched = 0.85f;

    /// <summary>
    /// The share of health that plain hits hardly take before a healer's card is back. Whoever has more needs no potion meanwhile.
    /// </summary>
    private const float NearlyDown = 0.25f;

    /// <summary>Seconds for which a card keeps asking at least, as long as it would help: whoever has read it is on the way.</summary>
    private const float AsksFor = 2;

    private CombatCharacterPanelViewModel? _helper;
    private double _askedSince;

    private void ShowNeed()
    {
        if (_partyService.LocalPlayerPartyValue is not { } party) return;
        bool isNeeded = Array.Exists(_combatService.ActiveEnemies, static foe => !foe.IsDead)
            && !Array.Exists(_combatService.ActiveEnemies, static foe => foe.AwaitsCard) // the next card ends the fight
            && IsAnyInNeed(party.Members) && !Rescue.IsHealingUnderway(party);
        bool mayAsk = isNeeded && !IsAskedSoon && !Rescue.IsUnderway(party), asks = mayAsk && !_blowAnswerService.IsAsking;
        var helper = isNeeded ? FindHelper(onlyHealers: !asks) : null;
        if (helper != _helper) (_helper, _askedSince) = (helper, GameTime.RealSeconds);
        foreach (var panel in _spawnedViewModels)
        {
            string? help = panel == helper ? HelpOf(panel.ReadyAbility) : null;
            var hero = panel.Ability?.AbilitySource.Stats;
            panel.ShowLow(hero is { IsLow: true }, hero != null && party.IsAlarming(hero));
            panel.Say(CardTopic.Need, help != null ? new(help, CardLook.Heal) : null);
        }
        bool mayDrink = asks || (mayAsk && _blowAnswerService.MostUrgent is { Call: BlowAnswer.Wait }); // that forbids only to hit
        bool isWorthPotion = mayDrink && helper == null && !IsHealingAsked && Array.Exists(party.Members, IsNearlyDown);
        foreach (var button in _spawnedPotionButtons)
            button.ShowRescue(isWorthPotion && button.Ability is { } potion && potion.CanCast(target: null) ? HelpOf(potion) : null);
    }

    /// <summary>Asked all the time, so it uses no memory.</summary>
    private bool IsAnyInNeed(Character[] heroes)
    {
        foreach (var hero in heroes)
            if (hero.Stats.NeedsHelp || _blowAnswerService.IsExposed(hero.Stats)) return true;
        return false;
    }

    /// <summary>Potions are few, and missed at the boss: nobody is asked for one only because a hero has just been beaten hard.</summary>
    private bool IsNearlyDown(Character hero) =>
        !hero.Stats.IsDead && (hero.Stats.HealthShare < NearlyDown || _blowAnswerService.IsExposed(hero.Stats));

    /// <summary>A foe is after whoever looks worst, and a marked card heals them.</summary>
    private bool IsHealingAsked => _blowAnswerService.Dangers.Any(static danger => danger.Answers.Contains(BlowAnswer.Heal));

    /// <summary>Rather one that heals than one that shields, and whoever was asked before.</summary>
    private CombatCharacterPanelViewModel? FindHelper(bool onlyHealers)
    {
        if (IsHealingAsked) return null;
        if (_helper != null && GameTime.RealSeconds < _askedSince + AsksFor && MayAsk(_helper)) return _helper;
        bool isAnyFalling = _partyService.LocalPlayerPartyValue!.Members.Any(static hero => BlowAnswerService.IsAsGoodAsBeaten(hero.Stats));
        return _spawnedViewModels
            .Where(panel => MayAsk(panel) && !(HelpOf(panel.ReadyAbility) == Shields && IsKeptForBlow(panel))
                && (isAnyFalling || !IsLastForForetold(panel)))
            .MinBy(panel => (HelpOf(panel.ReadyAbility) == Shields, !panel.Has(CardTopic.Need)));

        bool MayAsk(CombatCharacterPanelViewModel panel) => CanHelp(panel) && !(onlyHealers && HelpOf(panel.ReadyAbility) == Shields);
    }

    private bool CanHelp(CombatCharacterPanelViewModel panel) => !_blowAnswerService.IsTrap(_spawnedViewModels.IndexOf(panel))
        && panel.ReadyAbility is { } card && card.CanCast(target: null) && card.TargetModule.CheckForTarget() != null
        && HelpOf(card) != null;

    /// <summary>Whether it stops great blows, no other ready card does, and a foe may come with one.</summary>
    private bool IsKeptForBlow(CombatCharacterPanelViewModel panel) => StopsBlows(panel)
        && !_spawnedViewModels.Exists(other => other != panel && StopsBlows(other))
        && Array.Exists(_combatService.ActiveEnemies, static foe =>
            !foe.IsDead && GreatBlows.Of(foe).Any(static blow => GreatBlows.AnswerTo(blow) != BlowAnswer.Wait));

    /// <summary>
    /// Whether a foe has announced that it will ask for this card, and no other that does it is ready. Nobody is told to spend it then.
    /// </summary>
    private bool IsLastForForetold(CombatCharacterPanelViewModel panel) =>
        FindForetoldFor(panel) is { } next && !_spawnedViewModels.Exists(other => other != panel && Answers(other, next));

    /// <summary>What it would answer of all that foes have announced, whatever else is ready.</summary>
    private Ability? FindForetoldFor(CombatCharacterPanelViewModel panel)
    {
        foreach (var foe in _combatService.ActiveEnemies)
            if (GreatBlows.FindForetold(foe) is { } blow && Answers(panel, blow)) return blow;
        return null;
    }

    private static bool Answers(CombatCharacterPanelViewModel panel, Ability blow) =>
        panel.ReadyAbility?.AbilitySource.Character is { } hero && GreatBlows.IsMeantFor(hero, blow);

    private static bool StopsBlows(CombatCharacterPanelViewModel panel) => panel.ReadyAbility is { } card && GreatBlows.Stuns(card);

    /// <summary>What it would do for whoever needs help, in a word.</summary>
    /// <param name="whom">None for anybody.</param>
    private string? HelpOf(Ability? card, BaseStats? whom = null)
    {
        if (card == null) return null;
        return Rescue.Heals(card, hero => IsInNeed(hero) && hero.HealthShare < Scratched) ? WordFor(BlowAnswer.Heal)
            : Rescue.Shields(card, IsInNeed) ? Shields : null;

        bool IsInNeed(BaseStats hero) => (whom == null || whom == hero) && (hero.NeedsHelp || _blowAnswerService.IsExposed(hero));
    }
}
