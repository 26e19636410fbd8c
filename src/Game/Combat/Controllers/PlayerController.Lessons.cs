using Talvik.Entities;

namespace Talvik.Controllers;

// What becomes of a press while somebody explains something, and the fight stands still.
public sealed partial class PlayerController
{
    /// <summary>The place of the card that was pressed then, and had asked for it.</summary>
    private int? _heldPress;

    /// <summary>Tells whose cards alone can be pressed, since somebody explains them. None if all can be.</summary>
    public Predicate<Character>? IsPupil { get; set; }

    /// <summary>What was pressed too early no longer counts: somebody is about to tell what it is good for.</summary>
    public void ForgetEarlyPresses()
    {
        _earlyPresses.Clear();
        _heldPress = null;
    }

    /// <summary>
    /// Whoever did what a card said just as somebody began to speak does it once that is over. All other presses were meant for the fight
    /// before it.
    /// </summary>
    public void ReleaseHeldPress()
    {
        if (_heldPress is { } slot) TriggerAbility(slot);
    }

    private void PressCard(int slot)
    {
        if (IsPupil == null || (_partyService.LocalPlayerPartyValue?.Members.ElementAtOrDefault(slot) is { } hero && IsPupil(hero)))
            TriggerAbility(slot);
        else if (_cardAdviceService.Look().ElementAtOrDefault(slot).IsOrder) _heldPress = slot;
    }

    private void PressPotion(int slot)
    {
        if (IsPupil == null) TriggerPotion(slot);
    }
}
