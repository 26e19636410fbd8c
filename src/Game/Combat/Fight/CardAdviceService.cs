using Engine.Loop;
using Talvik.Abilities;
using Talvik.Entities;
using Talvik.Parties;
using Talvik.StatusEffects;

namespace Talvik.Fight;

/// <summary>
/// Decides what the card of each hero says. Cards show that, a press does it, and foes go by it: they leave nobody without an answer who has done
/// what a card said.
/// </summary>
public sealed partial class CardAdviceService(
    CombatService combatService, IPartyService partyService, BlowAnswerService blowAnswerService, FinishService finishService, LastCardService lastCardService)
{
    private CardAdvice[] _advice = [];

    /// <summary>When each card last said anything but "Soon".</summary>
    private double[] _elseAt = [];
    private Character[] _heroes = [];

    /// <summary>Looks at all cards anew, in their order.</summary>
    public IReadOnlyList<CardAdvice> Look()
    {
        _heroes = partyService.LocalPlayerPartyValue?.Members ?? [];
        if (_advice.Length != _heroes.Length) (_advice, _elseAt) = (new CardAdvice[_heroes.Length], new double[_heroes.Length]);
        FindHelper();
        FindStrikers();
        FindOffer();
        for (int slot = 0; slot < _heroes.Length; slot++)
        {
            _advice[slot] = Find(slot, _heroes[slot]);
            if (_advice[slot].Says != CardSays.Soon) _elseAt[slot] = GameTime.RealSeconds;
        }
        return _advice;
    }

    /// <summary>
    /// Whether the card in this slot asks to be kept, and has done so for long enough to be read: whoever had begun to press because of something
    /// else does not lose by it.
    /// </summary>
    public bool AsksToKeep(int slot) => Look()[slot].Says == CardSays.Soon && GameTime.RealSeconds - _elseAt[slot] > BlowAnswerService.Press;

    /// <summary>The order of <see cref="CardSays"/>: whatever is true first is said.</summary>
    private CardAdvice Find(int slot, Character hero)
    {
        var ready = hero.ReadyCard;
        return blowAnswerService.IsTrap(slot) ? new(CardSays.Wait)
            : FindCall(hero) is { } call ? new(CardSays.Called, Call: call)
            : blowAnswerService.FindUse(slot) is { } use ? new(CardSays.Answers, use)
            : hero == _helper ? new(CardSays.Helps, IsShield: WouldHeal(ready) == false)
            : hero.FindLoadToClear() != null ? new(CardSays.Frees)
            : IsKnown(hero, ready) ? new(CardSays.Known)
            : ready != null && GreatBlows.IsInVain(ready, combatService) ? new(CardSays.InVain)
            : hero == _offer.By && _offer.Advice.Count > 1 ? _offer.Advice with { Says = CardSays.Crowd }
            : _strikers.Contains(hero) ? new(CardSays.Strikes)
            : FindForetoldFor(hero) is { } next ? new(CardSays.Soon, GreatBlows.CallTo(hero, next)!.Value)
            : hero == _offer.By ? _offer.Advice
            : blowAnswerService.FindLack(slot) is { } lack ? new(CardSays.Lacks, lack)
            : default;
    }

    /// <summary>The foe who asks to be stopped has learnt this trick, or the only one left will do so next.</summary>
    private bool IsKnown(Character hero, Ability? ready) => (ready != null && blowAnswerService.IsSeenThrough(ready))
        || (!_strikers.Contains(hero) && !GreatBlows.IsAnyWoundUp(combatService) && !combatService.IsAnySheltered
            && hero.AbilitySet.Card is { } card && GreatBlows.IsUsedUp(card, combatService));

    /// <summary>Without an enumerator: it is asked all the time.</summary>
    private static StatusEffectInstance? FindCall(Character hero)
    {
        if (hero.Stats.StatusEffects?.ActiveEffectInstancesValue is not { } running) return null;
        for (int i = 0; i < running.Count; i++)
            if (running[i].StatusEffect.CallsHero) return running[i];
        return null;
    }

    /// <summary>What it would answer of all that foes have announced, whatever else is ready.</summary>
    private Ability? FindForetoldFor(Character hero)
    {
        if (hero.ReadyCard == null) return null;
        foreach (var foe in combatService.ActiveEnemies)
            if (GreatBlows.FindForetold(foe) is { } blow && GreatBlows.IsMeantFor(hero, blow)) return blow;
        return null;
    }
}
