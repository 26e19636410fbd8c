/*
 * Answers every charge query from one timer that Charge advances; starting it is left to
 * subclasses.
 */
namespace Talvik.Abilities;

/// <summary>Recharges with time alone.</summary>
public abstract class AbilityTimedChargeModule : AbilityChargeModule
{
    public override bool IsDone => Timer.IsDone;
    public override float Progress => Timer.Progress;
    public override float RemainingCharge => Timer.RemainingSeconds;

    private protected Timer Timer { get; } = new();

    public override void Charge(float multiplier) => Timer.Update(multiplier);

    /// <summary>
    /// Skips exactly the seconds that are left.
    /// </summary>
    public override void FullyCharge() => Timer.Skip(Timer.RemainingSeconds);
}
