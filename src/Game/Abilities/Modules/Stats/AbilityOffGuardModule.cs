using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>
/// Its caster, a foe, stands open for some seconds, as if a great blow had been stopped. One that is on its way comes first: nobody is told to strike
/// and to answer at once.
/// </summary>
public sealed class AbilityOffGuardModule : AbilityModule
{
    private const float Pause = 0.1f;

    public override void Activate(BaseStats[] targets) => Repeat(0, Pause, _ =>
    {
        if (Caster.IsDead) return false;
        if (GreatBlows.WindsUp(Caster) || GreatBlows.FindOpening(Caster) != null) return true;
        GreatBlows.Tire(Caster, isWornOut: false);
        return false;
    });
}
