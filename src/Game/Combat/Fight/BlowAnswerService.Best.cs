using Talvik.Abilities;
using Talvik.Entities;

namespace Talvik.Fight;

// Which of several cards that would do is the best: the cheapest.
public sealed partial class BlowAnswerService
{
    /// <summary>What a card costs beside the time that it needs, as if it came so many seconds later. For each point of mana:</summary>
    private const float Mana = 0.05f;

    /// <summary>It takes most of a fight to fill.</summary>
    private const float Supercharge = 4;

    /// <summary>Somebody may need it soon.</summary>
    private const float Shield = 2;

    /// <summary>Another one was just marked.</summary>
    private const float Change = 3;

    /// <summary>What it gains for each other blow that the same press stops.</summary>
    private const float Together = 4;

    /// <summary>What it gains for each foe on whom ice, water or paint bursts.</summary>
    private const float Burst = 0.5f;

    /// <summary>Whoever knows what the blow asks for chooses by themselves, and so does everybody whom it leaves the choice.</summary>
    private int? FindBest() =>
        MostUrgent is { IsAnswerable: true, Call: var call and not BlowAnswer.Either } danger && !_practiceService.HasLearned(call)
        ? Enumerable.Range(0, _heroes.Length).Where(hero => danger.Answers[hero] != null && !IsTrap(hero)).Select(static hero => (int?)hero)
            .MinBy(hero => CostOf(_heroes[hero!.Value], danger) - (hero == Best ? Change : 0))
        : null;

    private float CostOf(Character hero, Danger danger)
    {
        var (card, blow) = (hero.ReadyCard!, danger.Blow);
        return GreatBlows.SecondsToStop(card, blow) + Mana * card.ManaCost
            + (card.Type == AbilityType.SuperchargeAbility ? Supercharge : 0)
            + (danger.Call != BlowAnswer.Heal && Rescue.Saves(card) ? Shield : 0)
            - Together * _dangers.Count(other => other.IsAnswerable && GreatBlows.StopsBoth(card, blow, other.Blow))
            - Burst * _combatService.FindCombos(card).Count;
    }
}
