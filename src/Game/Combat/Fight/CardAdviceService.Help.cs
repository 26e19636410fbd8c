using Engine.Loop;
using Talvik.Abilities;
using Talvik.Entities;
using Talvik.Stats;

namespace Talvik.Fight;

// What helps somebody in need asks to be pressed: one card if there is any, else a potion. A shield is not asked for from the last card that could
// stop a great blow. While a foe asks for something, calls a hero or stands open, that is only for whoever is nearly down, and if the mana is enough
// for both; a potion keeps out of a call altogether. The same holds while one has announced that it will ask for healing, which heals them as well:
// one card cannot say both "Help!" and "Soon". While nothing but answers hurts a boss cards are silent, since the same word would mean two things,
// and only a potion calls. Help also comes before a blow that nothing stops any more.
public sealed partial class CardAdviceService
{
    /// <summary>The share of health below which it pays to heal somebody who is about to be hit.</summary>
    private const float Scratched = 0.85f;

    /// <summary>
    /// The share of health that plain hits hardly take before a healer's card is back. Whoever has more needs no potion meanwhile.
    /// </summary>
    private const float NearlyDown = 0.25f;

    /// <summary>Seconds for which a card keeps asking at least, as long as it would help: whoever has read it is on the way.</summary>
    private const float AsksFor = 2;

    private Character? _helper;
    private bool _isHealingNext;
    private double _askedSince;

    /// <summary>Whether a potion is worth drinking, since no card helps whoever is nearly down.</summary>
    public bool IsPotionNeeded { get; private set; }

    /// <summary>
    /// Nothing hurts a great boss before it has asked for something, which it does at once. Until then no card has anything to say, unless that was
    /// announced.
    /// </summary>
    private bool IsAskedSoon => combatService.IsAnySheltered && !GreatBlows.IsAnyWoundUp(combatService)
        && GreatBlows.FindForetold(combatService) == null;

    /// <summary>Whether this would heal somebody who needs help, and not only shield them. None if it does neither.</summary>
    public bool? WouldHeal(Ability? help) => help == null ? null
        : Rescue.Heals(help, hero => IsInNeed(hero) && hero.HealthShare < Scratched) ? true
        : Rescue.Shields(help, IsInNeed) ? false : null;

    private void FindHelper()
    {
        IsPotionNeeded = false;
        _isHealingNext = FindNext() is { } next && GreatBlows.CallOf(next) == BlowAnswer.Heal;
        bool isNeeded = Array.Exists(combatService.ActiveEnemies, static foe => !foe.IsDead)
            && !Array.Exists(combatService.ActiveEnemies, static foe => foe.AwaitsCard) // the next card ends the fight
            && partyService.LocalPlayerPartyValue is { } squad && IsAnyInNeed() && !Rescue.IsHealingUnderway(squad);
        bool isUnderway = isNeeded && Rescue.IsUnderway(partyService.LocalPlayerPartyValue!);
        var helper = isNeeded && !combatService.IsAnySheltered ? FindHelper(onlyHealers: isUnderway) : null;
        if (helper != _helper) (_helper, _askedSince) = (helper, GameTime.RealSeconds);
        IsPotionNeeded = isNeeded && !isUnderway && helper == null && !GreatBlows.IsAnyCalled(combatService)
            && Array.Exists(_heroes, hero => IsNearlyDown(hero.Stats));
    }

    private bool IsAnyInNeed()
    {
        foreach (var hero in _heroes)
            if (IsInNeed(hero.Stats)) return true;
        return false;
    }

    private bool IsInNeed(BaseStats hero) =>
        blowAnswerService.IsAsking || _isHealingNext || _strikers.Count > 0 || GreatBlows.IsAnyCalled(combatService) ? IsNearlyDown(hero)
        : hero.NeedsHelp || blowAnswerService.IsExposed(hero);

    /// <summary>Potions are few, and missed at the boss: nobody is asked for one only because a hero has just been beaten hard.</summary>
    private bool IsNearlyDown(BaseStats hero) => !hero.IsDead && (hero.HealthShare < NearlyDown || blowAnswerService.IsExposed(hero));

    /// <summary>Rather one that heals than one that shields, a usual card than a great trick, and whoever was asked before.</summary>
    private Character? FindHelper(bool onlyHealers)
    {
        if (_helper != null && GameTime.RealSeconds < _askedSince + AsksFor && MayAsk(_helper)) return _helper;
        return _heroes.Where(hero => MayAsk(hero) && !(WouldHeal(hero.ReadyCard) == false && IsKeptForBlow(hero)))
            .MinBy(hero => (WouldHeal(hero.ReadyCard) == false, hero.ReadyCard!.Type == AbilityType.SuperchargeAbility, hero != _helper));

        bool MayAsk(Character hero) => CanHelp(hero) && !(onlyHealers && WouldHeal(hero.ReadyCard) == false);
    }

    private bool CanHelp(Character hero) => Array.IndexOf(_heroes, hero) is var slot and >= 0 && !blowAnswerService.IsTrap(slot)
        && hero.ReadyCard is { } card && card.CanCast(target: null) && card.TargetModule.CheckForTarget() != null && WouldHeal(card) != null
        && (!blowAnswerService.IsAsking || FindSpoilt(hero) == null);

    /// <summary>Whether it stops great blows, no other ready card does, and a foe may come with one.</summary>
    private bool IsKeptForBlow(Character hero) => StopsBlows(hero) && !Array.Exists(_heroes, other => other != hero && StopsBlows(other))
        && Array.Exists(combatService.ActiveEnemies, static foe =>
            !foe.IsDead && GreatBlows.Of(foe).Any(static blow => GreatBlows.AnswerTo(blow) != BlowAnswer.Wait));

    private static bool StopsBlows(Character hero) => hero.ReadyCard is { } card && GreatBlows.Stuns(card);
}
