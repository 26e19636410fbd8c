using Talvik.Fight;
using Talvik.Stats;

namespace Talvik.DebugTools.RoomTest;

internal static class Recovery
{
    /// <summary>Makes somebody as good as new, the fallen too. It is neither seen nor heard.</summary>
    public static void Recover(this BaseStats stats) =>
        stats.ModifyHealth(new HealthChangedSource(null, stats.GetMaxHealth()) { Resurrect = true, DrawText = false, PlayHitVFX = false });
}
