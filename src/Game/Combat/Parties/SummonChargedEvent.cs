namespace Talvik.Parties;

/// <summary>The charge of the party's summon has changed from one share to another.</summary>
public sealed record SummonChargedEvent(float PrevChargePercentage, float NewChargePercentage);
