using Engine.Loop;
using Talvik.Abilities;
using Talvik.Entities;

namespace Talvik.Fight;

// What comes next, also while a foe asks for something else. Only the best card for it says "Soon": if all did that would do, players could not tell
// what to keep. Where no card does yet what a foe asks for, the first that will says it in their place. Beside a call to strike and one for help
// it is silent: nobody reads three things at once.
public sealed partial class CardAdviceService
{
    /// <summary>
    /// Mana by which another card has to be cheaper to take that word over, and what a supercharge counts for, or the worse of two answers.
    /// </summary>
    private const float Loyalty = 10, Worse = 50, Supercharge = 100;

    private Character? _kept;

    /// <summary>When each card last said anything but "Soon".</summary>
    private double[] _elseAt = [];

    /// <summary>
    /// Whether the card in this slot asks to be kept, and has done so for long enough to be read: whoever had begun to press because of
    /// something else does not lose by it.
    /// </summary>
    public bool AsksToKeep(int slot) => !IsAnyThreat && Look()[slot].Says == CardSays.Soon
        && GameTime.RealSeconds - _elseAt[slot] > BlowAnswerService.Press;

    /// <summary>Whether any did so at the last look.</summary>
    public bool IsAnyKeptFor(BlowAnswer use) => Array.Exists(_advice, card => card.Says == CardSays.Soon && card.Answer == use);

    /// <summary>It uses no memory, as all that is asked in each frame.</summary>
    private void FindKept()
    {
        if (blowAnswerService.FindFirstToAnswer() is { } first && IsSilent(first))
        {
            _kept = _heroes[first];
            _advice[first] = new(CardSays.Soon, blowAnswerService.MostUrgent!.Lacks[first]!.Value);
            return;
        }
        var next = IsAnyThreat ? blowAnswerService.Next?.Blow ?? FindNext()
            : IsAnyUrgent || (_helper != null && _strikers.Count > 0) ? null : FindNext();
        int best = -1;
        float least = 0;
        for (int slot = 0; slot < _heroes.Length && next != null; slot++)
        {
            var hero = _heroes[slot];
            if (!IsSilent(slot) || hero.ReadyCard is not { } card || !GreatBlows.IsMeantFor(hero, next)
                || GreatBlows.IsUsedUp(card, next)) continue;
            float cost = CostOf(hero, card, next) - (hero == _kept ? Loyalty : 0);
            if (best < 0 || cost < least) (best, least) = (slot, cost);
        }
        _kept = best < 0 ? null : _heroes[best];
        if (best >= 0) _advice[best] = new(CardSays.Soon, GreatBlows.CallTo(_kept!, next!)!.Value);
    }

    /// <summary>The soonest of all that foes have announced.</summary>
    private Ability? FindNext()
    {
        Ability? next = null;
        foreach (var foe in combatService.ActiveEnemies)
            if (GreatBlows.FindForetold(foe) is { } blow && !(blow.RemainingChargeValue >= next?.RemainingChargeValue)) next = blow;
        return next;
    }

    private float CostOf(Character hero, Ability card, Ability next) => card.ManaCost
        + (card.Type == AbilityType.SuperchargeAbility ? Supercharge : 0)
        + (GreatBlows.CallOf(next) == BlowAnswer.Either && GreatBlows.CallTo(hero, next) != GreatBlows.FindBetter(next, combatService) ? Worse : 0);
}
