using Engine.Loop;
using Talvik.Abilities;
using Talvik.Entities;

namespace Talvik.Fight;

// What comes next: whatever foes have announced, and of several that ask at once all but the first. For each of these only the best card says "Soon".
// If all did that would do, players could not tell what to keep.
public sealed partial class CardAdviceService
{
    /// <summary>
    /// Mana by which another card has to be cheaper to take that word over, and what a supercharge counts for, or the worse of two answers:
    /// those are worth saving.
    /// </summary>
    private const float Loyalty = 10, Worse = 50, Supercharge = 100;

    /// <summary>What each card is kept for, if it is.</summary>
    private Ability?[] _kept = [];

    /// <summary>When each card last said anything but "Soon".</summary>
    private double[] _elseAt = [];
    private float[] _costs = [];

    /// <summary>
    /// Whether the card in this slot asks to be kept, and has done so for long enough to be read: whoever had begun to press because of
    /// something else does not lose by it.
    /// </summary>
    public bool AsksToKeep(int slot) => Look()[slot].Says == CardSays.Soon && GameTime.RealSeconds - _elseAt[slot] > BlowAnswerService.Press
        && blowAnswerService.FindUse(slot) == null;

    /// <summary>Whether it said so at the last look. Without a new one, for whoever asks in each frame.</summary>
    public bool IsKept(int slot) => slot < _advice.Length && _advice[slot].Says == CardSays.Soon;

    /// <summary>Whether nothing comes of a press, at that look. Then it costs nothing either.</summary>
    public bool IsLocked(int slot) => slot < _advice.Length && _advice[slot].Says == CardSays.InVain;

    /// <summary>The same for any card that is kept for this.</summary>
    public bool IsAnyKeptFor(BlowAnswer use) => Array.Exists(_advice, card => card.Says == CardSays.Soon && card.Answer == use);

    /// <summary>It uses no memory, as all that is asked in each frame.</summary>
    private void FindKept()
    {
        for (int slot = 0; slot < _heroes.Length; slot++)
        {
            bool wasKept = _kept[slot] != null;
            _kept[slot] = _advice[slot].Says == CardSays.Nothing ? FindNext(slot, _heroes[slot]) : null;
            _costs[slot] = _kept[slot] is { } next ? CostOf(_heroes[slot], next) - (wasKept ? Loyalty : 0) : 0;
        }
        for (int slot = 0; slot < _heroes.Length; slot++)
            for (int other = 0; other < _heroes.Length; other++)
                if (other != slot && _kept[slot] != null && _kept[other] == _kept[slot] && _costs[other] <= _costs[slot]) _kept[slot] = null;
    }

    /// <summary>What a press is good for was decided a moment ago: since then its hero may have been knocked over.</summary>
    private Ability? FindNext(int slot, Character hero) => hero.ReadyCard == null ? null
        : blowAnswerService.FindUse(slot) != null ? hero.BlowToStop : FindForetoldFor(hero);

    /// <summary>What it would answer of all that foes have announced, whatever else is ready.</summary>
    private Ability? FindForetoldFor(Character hero)
    {
        foreach (var foe in combatService.ActiveEnemies)
            if (GreatBlows.FindForetold(foe) is { } blow && GreatBlows.IsMeantFor(hero, blow)) return blow;
        return null;
    }

    private float CostOf(Character hero, Ability next) => hero.ReadyCard!.ManaCost
        + (hero.ReadyCard.Type == AbilityType.SuperchargeAbility ? Supercharge : 0)
        + (GreatBlows.CallOf(next) == BlowAnswer.Either && GreatBlows.CallTo(hero, next) != GreatBlows.FindBetter(next, combatService) ? Worse : 0);
}
