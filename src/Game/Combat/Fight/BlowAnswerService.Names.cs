using Talvik.Abilities;
using Talvik.Entities;

namespace Talvik.Fight;

// Which card is named for which foe. Of several that would do, the cheapest goes first.
public sealed partial class BlowAnswerService
{
    /// <summary>Cards that burst at a time: more would be no advice.</summary>
    private const int MostMarked = 2;

    /// <summary>What a card costs beside the time that it needs, as if it came so many seconds later. For each point of mana:</summary>
    private const float Mana = 0.05f;

    /// <summary>It takes most of a fight to fill.</summary>
    private const float Supercharge = 4;

    /// <summary>Somebody may need it soon.</summary>
    private const float Healing = 2;

    /// <summary>Players know at all times who stops blows, and look there first. Those are kept back if that is what comes next.</summary>
    private const float OtherHand = 3.5f;

    /// <summary>The foe knows the trick, and won't stand open.</summary>
    private const float OnlyJust = 6;

    /// <summary>Another name was just read.</summary>
    private const float Change = 3;

    /// <summary>What it gains for each other blow that the same press stops.</summary>
    private const float Together = 4;

    /// <summary>What it gains for each foe on whom ice, water or paint bursts.</summary>
    private const float Burst = 0.5f;

    /// <summary>
    /// First each danger gets a card, unless one that was chosen before stops it, too: nobody is to spend a second. Otherwise what is left is a
    /// second choice, unless that is better kept to heal somebody. All others that would help are named as well, for the first foe that they help against.
    /// </summary>
    private void Share()
    {
        int left = MostMarked;
        foreach (var danger in _dangers)
            if (left > 0 && !Enumerable.Range(0, _names.Length).Any(hero => Ends(hero, danger)) && Name(danger, isSecond: false)) left--;
        bool isOneForSeveral = Enumerable.Range(0, _names.Length).Any(hero => _dangers.Count(danger => Ends(hero, danger)) > 1);
        foreach (var danger in _dangers)
            if (left > 0 && !isOneForSeveral && Name(danger, isSecond: true)) left--;
        for (int i = 0; i < _names.Length; i++)
        {
            _areBest[i] = _names[i] != null;
            _names[i] ??= IsTrap(i) ? null : _dangers.Find(danger => danger.IsAnswerable && danger.Answers[i] != null && !IsLearned(danger))?.Blow;
        }
    }

    /// <summary>
    /// Names the best card for it that has nothing else to do, if there is any. Whoever knows what the blow asks for chooses by the red hands alone.
    /// </summary>
    private bool Name(Danger danger, bool isSecond)
    {
        if (!danger.IsAnswerable || IsLearned(danger)) return false;
        int best = -1;
        float least = float.MaxValue;
        for (int i = 0; i < _heroes.Length; i++)
        {
            if (_names[i] != null || danger.Answers[i] is not { } answer || IsTrap(i)) continue;
            if (isSecond && answer != BlowAnswer.Heal && _heroes[i].ReadyCard is { } card && IsForFriends(card) && !GreatBlows.Stuns(card)) continue;
            float cost = CostOf(_heroes[i], danger.Blow, answer);
            if (cost < least) (best, least) = (i, cost);
        }
        if (best >= 0) _names[best] = danger.Blow;
        return best >= 0;
    }

    /// <summary>Whether this hero's card ends it, by the names that were given so far.</summary>
    private bool Ends(int hero, Danger danger) => _names[hero] is { } blow && (blow == danger.Blow
        || (danger.IsAnswerable && danger.Answers[hero] != null && !IsLearned(danger) && GreatBlows.StopsBoth(_heroes[hero].ReadyCard!, blow, danger.Blow)));

    private bool IsLearned(Danger danger) => _practiceService.HasLearned(GreatBlows.CallOf(danger.Blow));

    private static bool IsForFriends(Ability card) => Rescue.Heals(card) || Rescue.Saves(card);

    private float CostOf(Character hero, Ability blow, BlowAnswer answer)
    {
        var card = hero.ReadyCard!;
        bool heals = answer == BlowAnswer.Heal;
        return GreatBlows.SecondsToStop(card, blow) + Mana * card.BaseModule.ManaCost
            + (card.Type == AbilityType.SuperchargeAbility ? Supercharge : 0)
            + (!heals && IsForFriends(card) ? Healing : 0)
            + (heals || GreatBlows.Stuns(card) == (GreatBlows.FindFollower(blow) == null) ? 0 : OtherHand)
            + (GreatBlows.OnlyJustStops(card, blow) ? OnlyJust : 0)
            - Together * _dangers.Count(other => other.IsAnswerable && GreatBlows.StopsBoth(card, blow, other.Blow))
            - Burst * _combatService.FindCombos(card).Count
            + (hero.NamedFor is { } named ? named == blow ? -Change : Change : 0);
    }
}
