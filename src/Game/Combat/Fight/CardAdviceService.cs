using Engine.Loop;
using Talvik.Abilities;
using Talvik.Entities;
using Talvik.Parties;
using Talvik.Roster;

namespace Talvik.Fight;

/// <summary>
/// Decides what the card of each hero says. Cards show that, a press does it, and foes go by it: they leave nobody without an answer who has done
/// what a card said.
/// </summary>
public sealed partial class CardAdviceService(
    CombatService combatService, IPartyService partyService, BlowAnswerService blowAnswerService, LastCardService lastCardService)
{
    /// <summary>The share of health by which a friend has to be worse off to be the one who asks to be freed.</summary>
    private const float MuchWorse = 0.15f;

    private CardAdvice[] _advice = [];
    private Character[] _heroes = [];

    /// <summary>Who gets friends out.</summary>
    private Character? _digger;

    /// <summary>
    /// Whether a foe asks for anything, or will at once. What can wait is silent meanwhile: one look at the cards tells what to press.
    /// </summary>
    private bool IsAnyAsking => _strikers.Count > 0 || IsAnyUrgent;

    /// <summary>The same, but for the call to strike whoever stands open: players may do that and still keep what the next answer needs.</summary>
    private bool IsAnyUrgent => IsAnyThreat || OpenFoe is { AwaitsCard: true } || IsAskedSoon
        || GreatBlows.IsAnyCalled(combatService);

    private bool IsAnyThreat
    {
        get
        {
            foreach (var danger in blowAnswerService.Dangers)
                if (!danger.IsGift) return true;
            return false;
        }
    }

    /// <summary>Who asks to be freed, of all who are caught. The card that does it frees all of them.</summary>
    public Character? Caught { get; private set; }

    /// <summary>Looks at all cards anew, in their order.</summary>
    public IReadOnlyList<CardAdvice> Look()
    {
        _heroes = partyService.LocalPlayerPartyValue?.Members ?? [];
        if (_advice.Length != _heroes.Length) (_advice, _elseAt) = (new CardAdvice[_heroes.Length], new double[_heroes.Length]);
        FindCaught();
        FindHelper();
        FindStrikers();
        for (int slot = 0; slot < _heroes.Length; slot++) _advice[slot] = FindUrgent(slot, _heroes[slot]);
        FindDigger();
        for (int slot = 0; slot < _heroes.Length; slot++)
            if (IsSilent(slot)) _advice[slot] = FindLess(_heroes[slot]);
        FindChoice();
        FindKept();
        FindGift();
        for (int slot = 0; slot < _heroes.Length; slot++)
            if (_advice[slot].Says != CardSays.Soon) _elseAt[slot] = GameTime.RealSeconds;
        return _advice;
    }

    private bool IsSilent(int slot) => _advice[slot].Says == CardSays.Nothing;

    private void FindChoice()
    {
        int answers = 0;
        foreach (var card in _advice)
            if (card.Says == CardSays.Answers) answers++;
        for (int slot = 0; slot < _advice.Length && answers > 1; slot++)
            if (_advice[slot] is { Says: CardSays.Answers } card)
                _advice[slot] = card with { IsChoice = true, Gain = card.Gain ?? combatService.FindLesserDeed(_heroes[slot].AbilitySet.Card) };
    }

    /// <summary>The order of <see cref="CardSays"/>: whatever is true first is said.</summary>
    private CardAdvice FindUrgent(int slot, Character hero) =>
        blowAnswerService.IsTrap(slot) ? new(CardSays.Wait)
        : GreatBlows.FindCall(hero.Stats) is { } call ? new(CardSays.Called, Call: call)
        : hero == _helper ? new(CardSays.Helps, IsShield: WouldHeal(hero.ReadyCard) == false)
        : blowAnswerService.IsAsking && blowAnswerService.FindUseNow(slot) is { } use
            ? new(CardSays.Answers, use) { IsSpare = IsTooGood(hero), Gain = GreatBlows.GainOf(use, blowAnswerService.MostUrgent!.Blow) }
        : hero.ReadyCard != null && GreatBlows.FindNextCallTo(hero, combatService) is { } next
            ? new(CardSays.Answers, next) { Gain = GreatBlows.GainOf(next, GreatBlows.FindOnlyBlow(combatService)!) }
        : default;

    /// <summary>Whether it is a great trick, and a usual card will do for all that foes ask at this moment.</summary>
    private bool IsTooGood(Character hero)
    {
        if (hero.ReadyCard is not { Type: AbilityType.SuperchargeAbility }) return false;
        Danger? asked = null;
        foreach (var danger in blowAnswerService.Dangers)
        {
            if (danger is not { IsOpen: true, IsGift: false }) continue;
            if (asked != null && !GreatBlows.AreTwins(asked.Blow, danger.Blow)) return false;
            asked = danger;
        }
        for (int slot = 0; slot < _heroes.Length && asked != null; slot++)
            if (_heroes[slot].ReadyCard?.Type.IsUsualCard() == true && asked.Answers.ElementAtOrDefault(slot) != null) return true;
        return false;
    }

    /// <summary>
    /// Rather one that is ready and not a healer's, but the same for as long as it can: players are on their way to it. It need not be ready, since
    /// nothing is cast. A supercharge always does what it looks like.
    /// </summary>
    private void FindDigger()
    {
        int best = -1, least = 0;
        for (int slot = 0; slot < _heroes.Length; slot++)
        {
            var hero = _heroes[slot];
            if (!IsSilent(slot) || hero.AbilitySet.Card is { Type: AbilityType.SuperchargeAbility } || hero.FindLoadToClear() == null) continue;
            int cost = (hero != _digger ? 4 : 0) + (hero.ReadyCard == null ? 2 : 0) + (hero.Config.Role == CharacterRole.Healer ? 1 : 0);
            if (best < 0 || cost < least) (best, least) = (slot, cost);
        }
        _digger = best < 0 ? null : _heroes[best];
        if (best >= 0) _advice[best] = new(CardSays.Frees);
    }

    private void FindCaught()
    {
        Character? worst = null;
        foreach (var hero in _heroes)
            if (hero.Load != null && (worst == null || NeedOf(hero) < NeedOf(worst))) worst = hero;
        Caught = worst;

        float NeedOf(Character hero) => hero.Stats.HealthShare - (hero == Caught ? MuchWorse : 0);
    }

    private CardAdvice FindLess(Character hero) => hero.ReadyCard is not { } card ? default
        : blowAnswerService.IsSeenThrough(card) ? new(CardSays.Known)
        : GreatBlows.IsInVain(card, combatService) ? new(CardSays.InVain)
        : _strikers.Contains(hero) ? new(CardSays.Strikes)
        : default;
}
