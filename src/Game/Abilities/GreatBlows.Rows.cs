using Talvik.Stats;

namespace Talvik.Abilities;

// Towards their end great bosses strike several times in a row.
public static partial class GreatBlows
{
    /// <summary>The blows that this foe does in a row, in their order.</summary>
    public static IEnumerable<Ability> RowOf(BaseStats foe) => Of(foe).Where(static blow => blow.ChargeModule is AbilityGreatBlowChargeModule { IsInRow: true });
}
