using Talvik.Generation;
using Talvik.Host;
using Talvik.Inventory;
using Talvik.Potions;
using Talvik.Run;
using Talvik.Summons;

namespace Realms;

/// <summary>What the chests of the main way and the end of a cleared run pay, beside what they were planned to pay.</summary>
public static class Pay
{
    /// <summary>Realm levels count from 1 here. Each run also brings 8 gems.</summary>
    private static readonly (string Realm, int Level, int Coins, int Experience, int Tokens)[] Planned =
    [
        ("haunted-house", 3, 403, 110, 15), ("haunted-house", 5, 866, 175, 13),
        ("crypt", 3, 596, 181, 13), ("crypt", 5, 1160, 246, 13),
        ("frozen-mountain", 3, 848, 252, 14), ("frozen-mountain", 5, 1333, 272, 13),
        ("wild-desert", 3, 1182, 275, 18), ("wild-desert", 5, 1613, 345, 19),
    ];

    public static List<Figure> Measure(WindowlessGame game, int runs)
    {
        OwnAllSummonsAndRecipes(game);
        var dungeons = game.Service<DungeonService>();
        var (coin, gem) = (game.Asset<InventoryItemDefinition>("items/coin"), game.Asset<InventoryItemDefinition>("items/gem"));
        List<Figure> figures = [];
        foreach (var plan in Planned)
        {
            var realm = game.Asset<DungeonInstanceDefinition>($"realms/{plan.Realm}");
            while (dungeons.GetDungeonState(realm).EvolutionLevel < plan.Level - 1) dungeons.DebugIncreaseRealmLevel(realm);
            var loot = Enumerable.Range(0, runs).SelectMany(_ => LootOfRun(realm)).ToList();
            Add("coins", plan.Coins, item => item.InventoryItem == coin);
            Add("experience", plan.Experience, item => item.Type == ItemType.PlayerXp);
            Add("tokens", plan.Tokens, item => item.Type == ItemType.CharacterToken);
            Add("gems", 8, item => item.InventoryItem == gem);

            void Add(string what, int planned, Func<Item, bool> counts) => figures.Add(new Figure($"{plan.Realm} {plan.Level} {what}",
                planned, (double)loot.Where(found => counts(found.Item)).Sum(found => found.Quantity) / runs));
        }
        return figures;
    }

    /// <summary>The plan is that of a player who has played a realm before: finds that are won only once turn into money.</summary>
    private static void OwnAllSummonsAndRecipes(WindowlessGame game)
    {
        var summons = game.Service<SummonService>();
        foreach (var summon in summons.GetAllSummonAbilities()) summons.UnlockSummon(summon, updateSave: false);
        foreach (var recipe in game.Assets.All<PotionRecipe>()) game.Service<PotionCraftingService>().UnlockPotionRecipe(recipe, false);
    }

    private static List<ItemQuantity> LootOfRun(DungeonInstanceDefinition realm)
    {
        realm.ClearGeneratedLevel();
        realm.PrerollLoot();
        var loot = Layouts.MainWay(realm.Encounter).SelectMany(room => room.EncounterReward.Loot ?? []).ToList();
        return [.. loot, .. realm.CompletionRewards!.DropLoot(loot)];
    }

    public sealed record Figure(string Name, int Planned, double Measured)
    {
        /// <summary>Within 3 %, once the plan's rounding to whole numbers is allowed for.</summary>
        public bool Agrees => Math.Abs(Measured - Planned) <= 0.03 * Planned + 0.5;

        public override string ToString() =>
            $"{Name,-32} planned {Planned,5}  measured {Measured,8:F1}  {Measured / Planned - 1,7:P1}{(Agrees ? "" : "  OFF")}";
    }
}
