using Engine.Loop;
using Talvik.Abilities;
using Talvik.Entities;
using Talvik.Parties;

namespace Talvik.Fight;

/// <summary>
/// Decides what the card of each hero says. Cards show that, a press does it, and foes go by it: they leave nobody without an answer who has done
/// what a card said.
/// </summary>
public sealed partial class CardAdviceService(
    CombatService combatService, IPartyService partyService, BlowAnswerService blowAnswerService, FinishService finishService, LastCardService lastCardService)
{
    /// <summary>The share of health by which a friend has to be worse off to be the one who asks to be freed.</summary>
    private const float MuchWorse = 0.15f;

    private CardAdvice[] _advice = [];
    private Character[] _heroes = [];

    /// <summary>Who asks to be freed, of all who are caught. The card that does it frees all of them.</summary>
    public Character? Caught { get; private set; }

    /// <summary>Looks at all cards anew, in their order.</summary>
    public IReadOnlyList<CardAdvice> Look()
    {
        _heroes = partyService.LocalPlayerPartyValue?.Members ?? [];
        if (_advice.Length != _heroes.Length)
        {
            (_advice, _elseAt) = (new CardAdvice[_heroes.Length], new double[_heroes.Length]);
            (_kept, _costs) = (new Ability?[_heroes.Length], new float[_heroes.Length]);
        }
        FindCaught();
        FindHelper();
        FindStrikers();
        FindOffer();
        for (int slot = 0; slot < _heroes.Length; slot++) _advice[slot] = Find(slot, _heroes[slot]);
        FindKept();
        for (int slot = 0; slot < _heroes.Length; slot++)
        {
            if (_kept[slot] is { } next)
                _advice[slot] = new(CardSays.Soon, (blowAnswerService.FindUse(slot) ?? GreatBlows.CallTo(_heroes[slot], next))!.Value);
            else if (_advice[slot].Says == CardSays.Nothing) _advice[slot] = FindLeast(slot, _heroes[slot]);
            if (_advice[slot].Says != CardSays.Soon) _elseAt[slot] = GameTime.RealSeconds;
        }
        return _advice;
    }

    /// <summary>The order of <see cref="CardSays"/> up to what asks to be pressed: whatever is true first is said.</summary>
    private CardAdvice Find(int slot, Character hero)
    {
        var ready = hero.ReadyCard;
        return blowAnswerService.IsTrap(slot) ? new(CardSays.Wait)
            : GreatBlows.FindCall(hero.Stats) is { } call ? new(CardSays.Called, Call: call)
            : blowAnswerService.IsAsking && blowAnswerService.FindUseNow(slot) is { } use ? new(CardSays.Answers, use)
            : ready != null && GreatBlows.FindNextCallTo(hero, combatService) is { } next ? new(CardSays.Answers, next)
            : hero == _helper ? new(CardSays.Helps, IsShield: WouldHeal(ready) == false)
            : hero.FindLoadToClear() != null ? new(CardSays.Frees)
            : IsKnown(hero, ready) ? new(CardSays.Known)
            : ready != null && GreatBlows.IsInVain(ready, combatService) ? new(CardSays.InVain)
            : hero == _offer.By && _offer.Advice.Count > 1 ? _offer.Advice with { Says = CardSays.Crowd }
            : _strikers.Contains(hero) ? new(CardSays.Strikes)
            : blowAnswerService.FindUseNow(slot) != null ? new(CardSays.Offers, Sign: FaceOf(hero.BlowToStop!.AbilitySource.Stats!)) // a gift
            : default;
    }

    private void FindCaught()
    {
        Character? worst = null;
        foreach (var hero in _heroes)
            if (hero.Load != null && (worst == null || NeedOf(hero) < NeedOf(worst))) worst = hero;
        Caught = worst;

        float NeedOf(Character hero) => hero.Stats.HealthShare - (hero == Caught ? MuchWorse : 0);
    }

    /// <summary>What a card says that need neither be pressed nor kept.</summary>
    private CardAdvice FindLeast(int slot, Character hero) => hero == _offer.By ? _offer.Advice
        : blowAnswerService.FindLack(slot) is { } lack ? new(CardSays.Lacks, lack)
        : default;

    /// <summary>The foe who asks to be stopped has learnt this trick, or the only one left will do so next.</summary>
    private bool IsKnown(Character hero, Ability? ready) => (ready != null && blowAnswerService.IsSeenThrough(ready))
        || (!_strikers.Contains(hero) && !GreatBlows.IsAnyWoundUp(combatService) && !combatService.IsAnySheltered
            && hero.AbilitySet.Card is { } card && GreatBlows.IsUsedUp(card, combatService));
}
