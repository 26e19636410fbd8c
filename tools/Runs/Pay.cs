using R3;
using Talvik.Generation;
using Talvik.Host;
using Talvik.Inventory;
using Talvik.Potions;
using Talvik.Rewards;

namespace Runs;

/// <summary>What a cleared run pays on the main way: the loot of its chests and the realm's completion rewards, drawn as for a real run.</summary>
internal static class Pay
{
    public static void Print(string content, int runs)
    {
        using var game = new WindowlessGame(new WindowlessOptions(content) { Seed = 1 });
        game.BootUp();
        var recipes = game.Assets.All<PotionRecipe>().Select(static recipe => new ItemQuantity(recipe, 1));
        game.Service<RewardService>().AwardItems(recipes, updateSave: false); // they drop once, and coins in their place from then on
        var coin = game.Asset<InventoryItemDefinition>("items/coin");
        foreach (string name in (string[])["haunted-house", "crypt", "frozen-mountain", "wild-desert"])
            foreach (int level in (int[])[3, 5])
            {
                var realm = RunPlayer.Choose(game, name, level - 1);
                var loot = Enumerable.Range(0, runs).SelectMany(_ => Draw(realm)).ToList();
                Console.WriteLine($"{name} {level}: {Mean(item => item.InventoryItem == coin):0} coins, " +
                    $"{Mean(item => item.Type == ItemType.PlayerXp):0} experience, {Mean(item => item.Type == ItemType.CharacterToken):0.0} tokens");

                double Mean(Func<Item, bool> counts) => loot.Where(entry => counts(entry.Item)).Sum(entry => (double)entry.Quantity) / runs;
            }
    }

    private static List<ItemQuantity> Draw(DungeonInstanceDefinition realm)
    {
        realm.ClearGeneratedLevel();
        realm.PrerollLoot();
        List<ItemQuantity> loot = [];
        for (var room = realm.Encounter; room != null; room = room.Transitions.FirstOrDefault()) loot.AddRange(room.EncounterReward.Loot ?? []);
        return [.. loot, .. realm.CompletionRewards?.DropLoot(loot) ?? []];
    }
}
