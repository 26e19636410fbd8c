namespace Playthrough;

/// <summary>How close a fight was.</summary>
/// <param name="Lowest">The least share of health that any hero had, and who that was.</param>
/// <param name="Left">The mean share of health with which the squad goes on.</param>
public sealed record FoughtRoom(string Fight, int Power, int SquadPower, double Seconds, float Lowest, string Who, float Left)
{
    public bool IsBoss { get; init; }

    public override string ToString() =>
        $"{Fight} at {Power} against {SquadPower}: {Seconds:0} s, at worst {Who} had {Lowest:P0}, {Left:P0} left";
}

/// <param name="Name">Realm and level.</param>
/// <param name="Fights">Those that were won.</param>
public sealed record PlayedLevel(string Name, bool HadDefeat, IReadOnlyList<FoughtRoom> Fights);
