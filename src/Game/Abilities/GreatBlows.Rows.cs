using Talvik.Stats;

namespace Talvik.Abilities;

// Towards its end a great boss calls up a storm, and strikes several times in a row.
public static partial class GreatBlows
{
    /// <summary>The blows that end this foe's storm once they are answered, in their order.</summary>
    public static IEnumerable<Ability> RowOf(BaseStats foe) => Of(foe).Where(IsOfStorm);

    /// <summary>Whether it is one of them.</summary>
    public static bool IsOfStorm(Ability blow) => blow.ChargeModule is AbilityGreatBlowChargeModule { IsOfStorm: true };
}
