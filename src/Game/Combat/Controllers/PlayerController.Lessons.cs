using Talvik.Entities;
using Talvik.Fight;

namespace Talvik.Controllers;

// What becomes of a press while somebody explains something, and the fight stands still: it is done once that is over.
public sealed partial class PlayerController
{
    /// <summary>What was pressed meanwhile, and in which place its card lies if it has one.</summary>
    private (Action Press, int? Card)? _heldPress;

    /// <summary>
    /// Hears of each press while somebody explains something, with the hero whose card it was, if any, and tells whether it counts. None at other
    /// times.
    /// </summary>
    public Predicate<Character?>? Listener { get; set; }

    /// <summary>What was pressed too early no longer counts.</summary>
    public void ForgetEarlyPresses()
    {
        _earlyPresses.Clear();
        _heldPress = null;
    }

    /// <summary>
    /// The explanation is over. Nobody has a card set off a trap, or spends what they were just told to keep, by a press that came before.
    /// </summary>
    /// <param name="wasToKeep">It told what a card is to be kept for.</param>
    public void ReleaseHeldPress(bool wasToKeep)
    {
        if (_heldPress is not var (press, card)) return;
        _heldPress = null;
        var says = card is { } slot ? _cardAdviceService.Look().ElementAtOrDefault(slot).Says : CardSays.Nothing;
        if (says != CardSays.Wait && !(wasToKeep && says == CardSays.Soon)) press();
    }

    private void Hear(Action press, int? card = null)
    {
        if (Listener == null) press();
        else if (Listener(card is { } slot ? _partyService.LocalPlayerPartyValue?.Members.ElementAtOrDefault(slot) : null))
            _heldPress = (press, card);
    }
}
