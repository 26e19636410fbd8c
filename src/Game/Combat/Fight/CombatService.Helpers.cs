using Talvik.Stats;

namespace Talvik.Fight;

public sealed partial class CombatService
{
    /// <summary>
    /// Whoever helps this boss gives up: from now on the fight is between that and the squad. Things break by themselves, and players get what was
    /// in them.
    /// </summary>
    internal void HaveHelpersGiveUp(BaseStats boss)
    {
        foreach (var helper in AliveEnemies.Where(foe => foe != boss).ToArray())
        {
            helper.ModifyShield(-helper.Shield);
            helper.ModifyHealth(new HealthChangedSource(helper.IsThing ? helper : boss, -100 * helper.GetMaxHealth())
            {
                IgnoreDefence = true,
                IgnoreEvasion = true,
                DrawText = false,
                PlayHitVFX = false,
            });
        }
    }
}
