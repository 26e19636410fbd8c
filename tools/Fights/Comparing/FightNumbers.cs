namespace Fights.Comparing;

/// <summary>What is compared of one fight.</summary>
/// <param name="Damage">By hero, then by plain attack, own ability and supercharge; casts likewise.</param>
internal sealed record FightNumbers(bool Won, float Seconds, float Health, float Mana, int RingsStopped, int Rings, float[] Damage,
    int[] Casts, float Healed)
{
    public static FightNumbers Of(Fight fight) => new(
        fight.IsWon, fight.Seconds, fight.Health, fight.Party.Mana, fight.Ledger.RingsStopped,
        fight.Ledger.RingsStopped + fight.Ledger.RingsLanded,
        fight.Ledger.Damage, fight.Ledger.Casts, fight.Ledger.Healed);
}
