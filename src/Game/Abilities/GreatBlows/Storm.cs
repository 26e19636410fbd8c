using Engine.Values;
using R3;
using Talvik.Fight;
using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>What a great boss throws at all heroes towards its end, with several great blows in a row, as far as it has come.</summary>
/// <param name="Colour">Of its name.</param>
/// <param name="Blows">Each of them comes until it is answered, and then the next one. The last answer ends it.</param>
/// <param name="Answers">How many of them were answered.</param>
public sealed record Storm(string Name, Colour Colour, Ability[] Blows, int Answers)
{
    public bool IsOver => Answers == Blows.Length;

    /// <summary>The blow that it asks to answer now.</summary>
    public Ability Next => Blows[Answers];

    /// <summary>Whether it is over as soon as this blow has been answered.</summary>
    public bool EndsWith(Ability blow) => Blows[^1] == blow;

    /// <summary>The one of the present fight; none before it begins.</summary>
    public static Observable<Storm?> Observe(CombatService combat) => combat.ObserveActiveEnemies
        .Select(static foes => foes.Select(FindMaker).FirstOrDefault(static maker => maker != null)?.ObserveStorm
            ?? Observable.Return<Storm?>(null))
        .Switch().DistinctUntilChanged();

    /// <summary>That of this foe, if it has begun.</summary>
    public static Storm? Of(BaseStats foe) => FindMaker(foe)?.Storm;

    /// <summary>The blows that have to be answered to end the storm of this foe, in their order.</summary>
    public static IEnumerable<Ability> BlowsOf(BaseStats foe) => GreatBlows.Of(foe).Where(Has);

    /// <summary>Whether a storm begins with it: its name stands in the picture.</summary>
    public static bool BeginsWith(Ability ability) => ability.OnCastModules.Exists(static module => module is AbilityStormModule);

    /// <summary>Whether this blow is one of a storm's.</summary>
    public static bool Has(Ability blow) => blow.ChargeModule is AbilityGreatBlowChargeModule { IsOfStorm: true };

    private static AbilityStormModule? FindMaker(BaseStats foe) =>
        foe.ComponentCache.GetCachedComponent<AbilitySet>()?.Abilities.SelectMany(static ability => ability.OnCastModules)
            .OfType<AbilityStormModule>().FirstOrDefault();
}
