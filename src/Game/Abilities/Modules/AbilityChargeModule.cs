using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>Tells when an ability is ready again.</summary>
public abstract class AbilityChargeModule : AbilityModule
{
    /// <summary>The charge can be used up from outside while the ability is idle, as a potion's by another potion.</summary>
    public virtual bool IsShared => false;

    /// <summary>The ability can be cast again.</summary>
    public abstract bool IsDone { get; }

    /// <summary>How far it has recharged: 1 is ready.</summary>
    public abstract float Progress { get; }

    /// <summary>Seconds left, uses left or points missing.</summary>
    public abstract float RemainingCharge { get; }

    /// <summary>The button shows what is left all the time, as a number of uses.</summary>
    public virtual bool AlwaysShowRemainingCharge => false;

    /// <summary>Seconds by which a cast that begins now takes longer than usual.</summary>
    public virtual float LongerBy => 0;

    /// <summary>Consumes the charge and begins to recharge.</summary>
    public abstract void StartCharging();

    /// <summary>Recharges for one frame. The multiplier is the owner's cooldown speed.</summary>
    public virtual void Charge(float multiplier)
    {
    }

    public abstract void FullyCharge();

    public override void Activate(BaseStats[] targets)
    {
    }
}
