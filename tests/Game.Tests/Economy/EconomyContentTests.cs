using Engine.Content;
using Realms;
using Talvik.Challenges;
using Talvik.DailyRewards;
using Talvik.Generation;
using Talvik.Inventory;
using Talvik.Loot;
using Talvik.Potions;
using Talvik.Roster;
using Talvik.Shop;

namespace Game.Tests.Economy;

public class EconomyContentTests
{
    [Fact]
    public void The_authored_economy_keeps_the_rules_that_its_services_rely_on()
    {
        using var play = Play.Services();

        // A challenge that the database lacks is lost at a restart, with its progress.
        var daily = play.Service<DailyChallengeConfig>();
        var known = play.Service<DailyChallengeDatabase>().GetAllContents();
        Assert.Empty(daily.AuthoredChallenges.SelectMany(day => day.Challenges).Concat(daily.RandomChallengePool).Except(known));
        Assert.Distinct(known.Select(challenge => challenge.Id));

        var targets = play.Service<WeeklyChallengeConfig>().Stages.ConvertAll(stage => stage.Target);
        Assert.Equal(targets.Order(), targets);

        // The round of gifts would stop for good at a missing day.
        var gifts = play.Service<DailyRewardConfig>().Rewards;
        Assert.Equal(Enumerable.Range(0, gifts.Count), gifts.Select(gift => gift.Day));

        // An offer without a price could be taken without end.
        var offers = play.Service<ShopDefinition>().Items;
        Assert.All(offers, offer => Assert.True(offer.IAPPurchase || offer.ItemCost is { Item: not null, Quantity: > 0 }, offer.Id));
        Assert.Distinct(offers.Select(offer => offer.Id));

        // Lessons find a recipe's button by the name of its potion.
        Assert.All(play.Service<PotionRecipeDatabase>().GetAllContents(), recipe => Assert.Equal(recipe.Result.ItemName, recipe.Name));

        // A row that names nothing logs an error, which fails the game.
        var tables = play.Service<ContentLibrary>().All<LootTableDefinition>().ToList();
        Assert.NotEmpty(tables);
        Assert.All(tables, table =>
        {
            Assert.All(table.CalculateEntries(unrollRandomItems: true), row => Assert.InRange(row.MinQuantity, 1, row.MaxQuantity));
            for (int i = 0; i < 50; i++) table.DropLoot();
        });
    }

    /// <summary>What is brought home after a first evening must not depend on a chest that somebody has left closed.</summary>
    [Fact]
    public void Great_bosses_give_a_thing_of_their_own_when_they_are_first_beaten_and_the_Landlord_gives_back_Rook()
    {
        using var play = Play.Services();
        int tokens = TokensOfRook(play.Asset<LootTableDefinition>("loot/opening-run/sir-rattle").DropLoot());
        foreach (string name in (string[])["haunted-house", "crypt", "frozen-mountain", "wild-desert"])
        {
            var realm = play.Asset<DungeonInstanceDefinition>($"realms/{name}");
            realm.PrerollLoot();
            var loot = Layouts.MainWay(realm.Encounter).Last().EncounterReward.Loot!;
            Assert.Contains(loot, static found => found.Item.Type is ItemType.Summon or ItemType.PotionRecipe);
            tokens += TokensOfRook(loot);
            if (name == "haunted-house") tokens += TokensOfRook(realm.CompletionRewards!.DropLoot(loot));
        }
        var rook = play.Asset<CharacterConfig>("characters/rook");
        Assert.True(tokens >= rook.StatsConfig!.RankConfig!.GetRank(0)!.TokenCost, $"only {tokens} tokens");

        static int TokensOfRook(List<ItemQuantity> loot) =>
            loot.Where(static found => found.Item.Character?.Id == "rook").Sum(static found => found.Quantity);
    }
}
