namespace Fights.Comparing;

/// <summary>What is compared of one fight.</summary>
/// <param name="Row">The row of the reference that it belongs to.</param>
/// <param name="Damage">By hero, then by plain attack, own ability and supercharge; casts likewise.</param>
internal sealed record FightNumbers(int Row, bool Won, float Seconds, float Health, float Mana, int RingsStopped, int Rings, float[] Damage,
    int[] Casts, float Healed)
{
    public static FightNumbers Of(int row, Fight fight) => new(
        row, fight.IsWon, fight.Seconds, fight.Health, fight.Party.Mana, fight.Ledger.RingsStopped,
        fight.Ledger.RingsStopped + fight.Ledger.RingsLanded,
        fight.Ledger.Damage, fight.Ledger.Casts, fight.Ledger.Healed);
}
