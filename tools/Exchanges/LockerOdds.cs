using Engine.Content;
using Talvik.Config;
using Talvik.Counters;
using Talvik.Gacha;
using Talvik.Host;
using Talvik.Roster;

namespace Exchanges;

/// <summary>How one locker's openings compare with its popup.</summary>
/// <param name="Worst">The thing whose amount is furthest from what the popup promises.</param>
/// <param name="Deviation">How far that is, in standard errors. Infinite for a thing that is only listed or only drawn.</param>
public sealed record OddsComparison(string Locker, int Pulls, int Things, string Worst, double Promised, double Drawn, double Deviation)
{
    /// <summary>Among a hundred things, chance alone passes this limit in about one run of 1,500.</summary>
    public bool Agrees => Deviation < 4.5;

    public override string ToString() =>
        $"{Locker}: {Pulls} pulls, {Things} things, {(Agrees ? "agree" : "DISAGREE")}. "
        + $"Furthest off: {Worst}, {Drawn:0.0000} a pull for {Promised:0.0000} ({Deviation:0.0} standard errors)";
}

/// <summary>Opens every locker again and again as a new player, and counts what really arrives.</summary>
public static class LockerOdds
{
    public static List<OddsComparison> Compare(string content, int pulls, int seed)
    {
        using var game = new WindowlessGame(new WindowlessOptions(content) { Seed = seed });
        var config = Customer.Current(game.Service<IConfigService>().ObserveConfig<GachaConfig>());
        var customer = new Customer(game);
        customer.Lockers.PullGacha(config.FreeContainer!); // the first opening of all has odds of its own
        customer.TakeRewards();
        List<GachaContainerDefinition> lockers = [config.FreeContainer!, .. config.Containers!];
        return lockers.ConvertAll(locker => Compare(game, locker, pulls));
    }

    private static OddsComparison Compare(WindowlessGame game, GachaContainerDefinition locker, int pulls)
    {
        BeNew(game, locker);
        var promised = Promise(game, locker);
        var sums = new Dictionary<Asset, (double Amounts, double Squares)>();
        for (int i = 0; i < pulls; i++)
        {
            foreach (var (thing, amount) in Pull(game, locker))
            {
                var (amounts, squares) = sums.GetValueOrDefault(thing);
                sums[thing] = (amounts + amount, squares + (double)amount * amount);
            }
        }

        var things = promised.Keys.Union(sums.Keys).ToList();
        return things.Select(thing =>
        {
            var (amounts, squares) = sums.GetValueOrDefault(thing);
            double mean = amounts / pulls, expected = promised.GetValueOrDefault(thing);
            double error = Math.Sqrt((squares / pulls - mean * mean) / pulls), off = Math.Abs(mean - expected);
            double deviation = expected == 0 ? double.PositiveInfinity : off < 1e-5 ? 0 : off / error;
            return new OddsComparison(locker.Name, pulls, things.Count, thing.AssetName, expected, mean, deviation);
        }).MaxBy(comparison => comparison.Deviation)!;
    }

    /// <summary>The mean amount of each thing in one opening: chances from the popup, amounts from the rows that it lists.</summary>
    private static Dictionary<Asset, double> Promise(WindowlessGame game, GachaContainerDefinition locker)
    {
        var lockers = game.Service<GachaService>();
        lockers.ShowGachaPopupScreen(locker);
        var tiles = Customer.Current(lockers.ObserveGachaPopupModel())!.TableEntries;
        var rows = locker.LootTable.CalculateEntries(unrollRandomItems: true).OrderByDescending(row => row.DropChance);

        var promised = new Dictionary<Asset, double>();
        foreach (var (tile, row) in tiles.Zip(rows))
        {
            Asset thing = row.Character ?? (Asset?)row.InventoryDefinition
                ?? throw new NotSupportedException($"{row.ItemType} is not counted.");
            if (tile.Icon != (row.Character?.Icon ?? row.InventoryDefinition!.Icon))
                throw new InvalidDataException($"No tile shows {thing}.");

            double amount = (row.MinQuantity + row.MaxQuantity) / 2.0;
            promised[thing] = promised.GetValueOrDefault(thing) + locker.NumTableRolls * tile.DropRate!.Value * amount;
        }

        return promised;
    }

    /// <summary>Whom the player waits for, who needs no more tokens, and whom the last opening brought would change the odds.</summary>
    private static void BeNew(WindowlessGame game, GachaContainerDefinition locker)
    {
        game.Service<CharacterService>().LoadSaveData(null);
        string missed = TrackerKeyConstants.MissNewcomer + locker.Name;
        var counters = game.Service<ValueTrackerService>();
        counters.UpdateValue(missed, -counters.GetValue(missed), updateSave: false);
    }

    private static List<(Asset Thing, int Amount)> Pull(WindowlessGame game, GachaContainerDefinition locker)
    {
        BeNew(game, locker);
        var (customer, heroes) = (new Customer(game), game.Service<CharacterService>());
        var (items, states) = (customer.Inventory.Items(), heroes.AllStates.ToDictionary());

        customer.Lockers.PullGacha(locker);
        customer.TakeRewards();

        List<(Asset Thing, int Amount)> gains =
            [.. customer.Inventory.Items().Select(held => (held.Key, held.Value - items.GetValueOrDefault(held.Key)))];
        foreach (var (hero, now) in heroes.AllStates)
        {
            int spentOnUnlocking = now.Unlocked == states[hero].Unlocked ? 0 : hero.StatsConfig!.RankConfig!.GetRank(0)?.TokenCost ?? 0;
            gains.Add((hero, now.Tokens - states[hero].Tokens + spentOnUnlocking));
        }

        return gains.FindAll(gain => gain.Amount != 0);
    }
}
