using Fights.Players;

namespace Fights.Balance;

/// <summary>
/// Single runs of the squads that journeys bring, room by room, by somebody who thinks before each press: whether a run wears them down.
/// </summary>
internal sealed class Wear : ITask
{
    public bool Run(int first, int count)
    {
        if (Slope.FindSaves() is not { } saves) return false;
        Console.WriteLine("Room by room: what its door said, the squad's health before > after it in %, the least that anybody had, - for each who lay at its end, ! for each potion");
        foreach (var run in Slope.PlayAll(saves, first, count, Skill.Thorough))
            Console.WriteLine($"{run.Level,-18} {run.Rating,-5} {run.SquadPower,4} against {run.Power,4}  {(run.IsWon ? "won " : "lost")} | "
                + string.Join(" | ", run.Rooms.Select(Tell)));
        return true;
    }

    private static string Tell(JourneyRoom room) => $"{room.Word,-4} {100 * room.Before,3:f0} >{100 * room.Left,3:f0}, {100 * room.Lowest,3:f0} "
        + $"{new string('-', room.Fallen)}{new string('!', room.Potions)}";
}
