using Talvik.Abilities;

namespace Talvik.Controllers;

// In a great boss's last acts players know what it will ask for. Whoever does that a moment too early is not told off: their hero waits for it.
public sealed partial class PlayerController
{
    private bool IsAskedNext(int slot) => _encounterService.InEvent && GetPartyMemberAbility(slot) is var (member, _)
        && !member.Stats.IsDead && GreatBlows.FindNextCallTo(member, _combatService) != null;

    private bool AnswerNext(int slot, bool reportFailure)
    {
        if (IsAskedNext(slot)) return false;
        TriggerAbility(slot);
        return true;
    }
}
