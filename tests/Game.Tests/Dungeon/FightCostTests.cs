/*
 * Compares the written costs of fights with the fights among the assets and with fresh
 * measurements. Both tests share one game for each test instance, which Dispose closes.
 */
using Fights;
using Fights.Balance;
using Talvik.Encounters;

namespace Game.Tests.Dungeon;

/// <summary>Doors call a fight easy or hard by what was once measured. `Fights costs-true` plays all of them; this is its short form.</summary>
public sealed class FightCostTests : IDisposable
{
    private readonly FightGame _game = new(Play.Content);

    private IReadOnlyDictionary<string, float> Written => _game.Service<FightCosts>().All;

    private IEnumerable<EncounterEvent> Fights => _game.Assets.All<EncounterEvent>().Where(static fight => fight.AssetName.StartsWith("fights/"));

    public void Dispose() => _game.Dispose();

    /// <summary>
    /// Comparing both sorted lists catches a fight without a cost as well as a cost whose fight no
    /// longer exists.
    /// </summary>
    [Fact]
    public void Doors_know_every_fight() =>
        Assert.Equal(Fights.Select(static fight => fight.AssetName).Order(StringComparer.Ordinal), Written.Keys.Order(StringComparer.Ordinal));

    [Fact]
    public void What_doors_call_hard_takes_more_out_of_a_squad_than_what_they_call_easy()
    {
        // Fights with a leader are left out, and the rest are sorted from the lowest written cost
        // to the highest.
        var fights = Fights.Where(static fight => !fight.AllEnemies().Any(static foe => foe.LeadsFight))
            .OrderBy(fight => Written[fight.AssetName]).ToArray();
        float easy = Cost(fights[..15]), hard = Cost(fights[^15..]);
        Assert.True(hard > 1.7f * easy, $"{hard} is not much more than {easy}. Write down what fights cost now: `Fights costs 12`");

        // The seed follows the position, 100 to 114, so both groups use the same seeds.
        float Cost(EncounterEvent[] some) => some.Index().Sum(fight => Costs.Measure(_game, fight.Item, seed: 100 + fight.Index));
    }
}
