namespace Fights;

/// <summary>Who meets whom on the bare floor, by the names of their files.</summary>
/// <param name="Heroes">In battle order: two in front, the others behind them.</param>
/// <param name="FrontRow">Foes. The room's power is shared among the places of both rows.</param>
/// <param name="Charged">The first skill of everybody's tree is learnt, and the supercharge is full.</param>
public sealed record Lineup(string[] Heroes, string[] FrontRow, string[] BackRow, int Power, bool Charged = false);
