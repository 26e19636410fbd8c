using Engine.Content;
using Talvik.Challenges;
using Talvik.DailyRewards;
using Talvik.Loot;
using Talvik.Potions;
using Talvik.Shop;

namespace Game.Tests.Economy;

public class EconomyContentTests
{
    [Fact]
    public void The_authored_economy_keeps_the_rules_that_its_services_rely_on()
    {
        using var play = Spending.Services();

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
}
