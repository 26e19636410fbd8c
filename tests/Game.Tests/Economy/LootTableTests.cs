/*
 * Checks what a loot table gives out by authoring small tables in code and drawing from them
 * against the content of a loaded "hub" scene. A test first stores its scene in `_play`, because
 * the helpers below look up items, rarities and names through that field. It then builds rows with
 * `Always`, puts them into a table with `Table` and mostly compares the text that `Drop` makes of
 * the result. Drawing does not hand anything to the player, so progress changes only where a test
 * adds tokens, unlocks or awards something itself. Claims about chance are checked by repeated
 * draws or against the table's own list of odds.
 */
using Talvik.Abilities;
using Talvik.Inventory;
using Talvik.Loot;
using Talvik.Potions;
using Talvik.Rewards;
using Talvik.Roster;
using Talvik.Summons;
using Row = Talvik.Loot.LootTableDefinition.LootTableEntry;

namespace Game.Tests.Economy;

public sealed class LootTableTests
{
    /// <summary>
    /// Set at the start of each test, before any helper is called; the local `game` beside it is
    /// what disposes the scene.
    /// </summary>
    private Play _play = null!;

    [Fact]
    public void What_can_be_owned_once_is_never_won_twice_and_turns_into_its_fallback()
    {
        using var game = _play = Play.Scene("hub");
        var bear = _play.Asset<SummonAbility>("summons/mascot-bear"); // the only rare one
        // Three are asked for but only one can be owned, so the first is the bear and the other
        // two turn into 2 Gems each.
        var named = Always(LootItemType.Summon, 3) with { Summon = bear };
        var random = Always(LootItemType.RandomSummon, 1);

        Assert.Equal("1 Mascot Bear, 2 Gems, 2 Gems", Drop(Table(named)));
        // The second row has to know what the first one gave within the same drop, although
        // nothing has been awarded yet.
        Assert.Equal("1 Mascot Bear, 2 Gems", Drop(Table(random, random)));
        // What is passed as already in the bag counts as owned, just as the real unlock on the
        // next line does.
        Assert.Equal("2 Gems", Drop(Table(random), new ItemQuantity(bear, 1)));
        _play.Service<SummonService>().UnlockSummon(bear, updateSave: false);
        // Three fallbacks come from the named row and one from the random row, each as an entry of
        // its own.
        Assert.Equal("2 Gems, 2 Gems, 2 Gems, 2 Gems", Drop(Table(named, random)));

        var recipe = _play.Asset<PotionRecipe>("recipes/protect");
        Assert.Equal("1 Protect Potion, 50 Coins", Drop(Table(Always(LootItemType.PotionRecipe, 2) with { PotionRecipe = recipe })));
    }

    [Fact]
    public void Tokens_go_only_to_heroes_who_can_use_them_and_each_row_has_its_own_element()
    {
        using var game = _play = Play.Scene("hub");
        var pim = _play.Asset<CharacterConfig>("characters/pim"); // the only rare nerd, who needs 150 for all ranks
        var nerds = Always(LootItemType.RandomCharacterToken, 10) with { ElementalType = pim.StatsConfig!.Type };
        // Copies the row with its quantity and changes the element alone, so a row that leaked its
        // element into the next would give both lots to the same hero.
        var athletes = nerds with { ElementalType = _play.Asset<ElementalType>("elements/athletes") };
        Assert.Equal("10 Pim, 10 Bruna", Drop(Table(nerds, athletes)));

        // 140 owned and 6 in the bag leave room for 4 of the 150. The other 6 of the 10 drawn come
        // out as 150 Coins, which is 25 for each token.
        _play.Service<CharacterService>().AddTokens(pim, 140, updateSave: false);
        Assert.Equal("4 Pim, 150 Coins", Drop(Table(nerds), new ItemQuantity(pim, 6)));

        // The two rare rebels are not found yet, so each needs the 10 that unlock them too.
        var rebels = Always(LootItemType.RandomCharacterToken, 321) with { ElementalType = _play.Asset<ElementalType>("elements/rebels") };
        // Each rebel takes 150 + 10 = 160, so 321 tokens fill both and leave 1, which becomes 25
        // coins. Only quantities are compared, since either rebel may come first.
        Assert.Equal([160, 160, 25], Table(rebels).DropLoot().Select(loot => loot.Quantity));
    }

    /// <summary>Also those that were meant for them. Only where nobody else can use any does a full bar fill again.</summary>
    [Fact]
    public void Whoever_can_rank_up_already_leaves_tokens_to_others()
    {
        using var game = _play = Play.Scene("hub");
        var (bruna, pim) = (_play.Student("bruna"), _play.Student("pim"));
        var athletes = Always(LootItemType.RandomCharacterToken, 3) with { ElementalType = bruna.StatsConfig!.Type };
        var hers = Always(LootItemType.CharacterToken, 3) with { Character = bruna };
        // The limit lies at 10 tokens: with 9 Bruna still gets her own row, with 10 the same row
        // goes to somebody else.
        Assert.Equal("3 Bruna", Drop(Table(hers), new ItemQuantity(bruna, 9)));
        Assert.DoesNotContain("Bruna", Drop(Table(hers), new ItemQuantity(bruna, 10)));
        // The element leaves no other rare hero to take these, so Bruna gets them although she is
        // ready.
        Assert.Equal("3 Bruna", Drop(Table(athletes), new ItemQuantity(bruna, 10)));
        Assert.Contains("Pim", Drop(Table(Always(LootItemType.CharacterToken, 3) with { Character = pim }), new ItemQuantity(bruna, 10)));
    }

    /// <summary>Whether the last tokens came from a locker or lie in the bag, and even if all others can rank up already.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Nobody_has_random_tokens_twice_in_a_row_while_others_could(bool othersAreReady)
    {
        using var game = _play = Play.Scene("hub");
        var heroes = _play.Service<CharacterService>();
        // With everybody unlocked, no missing hero can be favoured and distort who is drawn.
        foreach (var hero in heroes.AllCharacters) heroes.FreeUnlockCharacter(hero);
        var rook = _play.Student("rook");
        // In the second case everyone but Rook gets 12 tokens, above the 10 that make a hero
        // ready. Rook is then the one who would otherwise be preferred, and still must not come
        // twice in a row.
        foreach (var hero in heroes.AllCharacters.Where(hero => othersAreReady && hero != rook)) heroes.AddTokens(hero, 12, updateSave: false);
        var table = Table(Always(LootItemType.RandomCharacterToken, 1));
        var lastToKez = new ItemQuantity(_play.Student("kez"), 1);

        // Rook is named first and Juno after him, so a hero is barred even when his tokens were
        // not the last entry of the reward.
        _play.Service<RewardService>().AwardItems([new(rook, 7), new(_play.Student("juno"), 3)], updateSave: false);
        for (int i = 0; i < 40; i++) Assert.NotEqual("1 Rook", Drop(table));
        // The bag now ends with Kez, so it is Kez who has to wait; the order of these two
        // arguments matters.
        for (int i = 0; i < 40; i++) Assert.NotEqual("1 Kez", Drop(table, new ItemQuantity(rook, 1), lastToKez));
        // A bag with newer tokens replaces the awarded ones as the last, which frees Rook again. A
        // thousand draws make it very unlikely that he is missed by chance.
        Assert.Contains("1 Rook", Enumerable.Range(0, 1000).Select(_ => Drop(table, lastToKez)));
    }

    [Fact]
    public void The_missing_come_home_one_after_another_however_rare_they_are()
    {
        using var game = _play = Play.Scene("hub");
        var (heroes, dom) = (_play.Service<CharacterService>(), _play.Student("dom"));
        // Two tokens put Dom ahead of the others who are missing.
        heroes.AddTokens(dom, 2, updateSave: false);
        // Equal weights let each of the three rarities come up often, so Dom's own rarity cannot
        // be the reason why he alone is found.
        var table = Table(Always(LootItemType.RandomCharacterToken, 1)).With("rarityWeight", Weights(("rare", 1), ("epic", 1), ("legendary", 1)));
        // Heroes who are unlocked may appear as well and are filtered out. Nothing is awarded
        // between draws, so Dom stays missing for all 300 and must be the only missing hero seen.
        Assert.Equal([dom], Enumerable.Range(0, 300).SelectMany(_ => table.DropLoot()).Select(static loot => loot.Item.Character!)
            .Where(hero => !heroes.State(hero).Unlocked).Distinct());
    }

    [Fact]
    public void A_row_that_is_wrongly_authored_is_reported_and_the_others_go_on()
    {
        using var game = _play = Play.Scene("hub");
        // The first row names no item and the second has a kind that cannot be dropped, so only
        // the experience of the third is left.
        var table = Table(Always(LootItemType.InventoryItem, 1), Always(LootItemType.WorldUnlockCurrency, 1),
            Always(LootItemType.PlayerXp, 7));
        Assert.Equal("7 Experience", Drop(table));
        // Naming one rarity twice makes the whole table invalid: nothing drops, and only the
        // rarities are reported this time, not the two bad rows again.
        Assert.Equal("", Drop(table.With("rarityWeight", Weights(("rare", 1), ("rare", 0)))));
        Assert.Collection(_play.Problems,
            problem => Assert.Contains("Missing item definition in ", problem),
            problem => Assert.Contains("Unhandled item type WorldUnlockCurrency", problem),
            problem => Assert.Contains("Invalid rarities in Loot Table: ", problem));
        // Empties the list of the expected reports before the scene is disposed.
        _play.Problems.Clear();
    }

    [Theory]
    [InlineData(1, false)]
    [InlineData(8, false)]
    [InlineData(1, true)]
    public void The_odds_that_are_listed_are_the_odds_that_are_drawn(float callForMissing, bool rareHeroesAreDone)
    {
        using var game = _play = Play.Scene("hub");
        var heroes = _play.Service<CharacterService>();
        // A thousand tokens are far more than the 150 a rare hero such as Pim can use, so these
        // heroes have no room left and the listed odds must allow for it.
        foreach (var hero in heroes.AllCharacters.Where(hero => rareHeroesAreDone && hero.Rarity == RarityOf("rare")))
            heroes.AddTokens(hero, 1000, updateSave: false);
        const int Draws = 20_000;
        InventoryItemQuantity Items(string name, int quantity) => new(Named(name), quantity);
        // "level-notes" lies in both bundles with 10 and with 30. The list has to merge them into
        // one line that runs from 10 to 30.
        var bundles = new RarityItemTable().With("rarityItems", new List<RarityItemTable.RarityItems>
        {
            new() { Rarity = RarityOf("rare"), Items = [Items("level-notes", 10)] },
            new() { Rarity = RarityOf("epic"), Items = [Items("level-notes", 30), Items("gem", 1)] },
        });
        var table = Table(
            Always(LootItemType.InventoryItemTable, 1) with { RarityItemTable = bundles, DropChance = 0.5f },
            Always(LootItemType.RandomPotionIngredient, 2) with { MaxQuantity = 4 },
            Always(LootItemType.RandomCharacterToken, 5) with { DropChance = 0.8f },
            Always(LootItemType.RandomSummon, 1) with { DropChance = 0.3f }).With("rarityWeight", Weights(("rare", 3), ("epic", 1)))
            .With("callForMissing", callForMissing);

        // Grouping by item relies on two items with the same content being equal, since the check
        // below builds its keys anew.
        var drawn = Enumerable.Range(0, Draws).SelectMany(_ => table.DropLoot()).ToLookup(loot => loot.Item, loot => loot.Quantity);
        var listed = table.CalculateEntries(unrollRandomItems: true);

        Assert.Equal(drawn.Count, listed.Count);
        Assert.All(listed, line =>
        {
            // A line holds a hero, a summon or an inventory item; whichever is set becomes the
            // key. A listed item that was never drawn gives an empty group, and `Min` then throws.
            var won = drawn[line.Character != null ? new(line.Character) : line.Summon != null
                ? new(line.Summon) : new Item(line.InventoryDefinition!)];
            // For a chance of one half, 20,000 draws scatter by about 0.0035, so 0.015 is some
            // four times the usual error. Fewer draws would need a wider margin.
            Assert.Equal(line.DropChance, won.Count() / (float)Draws, 0.015f);
            Assert.Equal((line.MinQuantity, line.MaxQuantity), (won.Min(), won.Max()));
        });
        // Four rows still make five lines here, so even the short list is not simply one line for
        // each row.
        Assert.Equal(5, table.CalculateEntries(unrollRandomItems: false).Count);
    }

    [Fact]
    public void The_star_locker_has_whoever_is_missing_and_closest_more_often_than_all_others()
    {
        using var game = _play = Play.Scene("hub");
        var heroes = _play.Service<CharacterService>();
        // Leaves Dom and Vex as the missing heroes; the 12 tokens below then make Dom the closer
        // one.
        foreach (var hero in heroes.AllCharacters.Where(static hero => hero.Name is not ("Dom" or "Vex"))) heroes.FreeUnlockCharacter(hero);
        heroes.AddTokens(heroes.AllCharacters.First(static hero => hero.Name == "Dom"), 12, updateSave: false);
        var odds = _play.Asset<LootTableDefinition>("loot/lockers/star").CalculateEntries(unrollRandomItems: true);
        // The lower bound gives Dom at least even odds against everyone else together, and the
        // upper one keeps him from being a certainty.
        Assert.InRange(odds.Single(static row => row.Character?.Name == "Dom").DropChance, 0.5f, 0.8f);
    }

    [Fact]
    public void Rows_group_by_what_they_give_and_sort_by_rarity_and_then_by_chance()
    {
        using var game = _play = Play.Scene("hub");
        Row Of(string item, float chance) =>
            new() { ItemType = LootItemType.InventoryItem, InventoryDefinition = Named(item), DropChance = chance };
        // One object serves both as equality for `Distinct` and as order for `Order`, so the two
        // must agree on what belongs together.
        var grouper = new LootEntryGrouper(_play.Service<RewardIconAssets>());
        Row[] rows = [Of("gem", 0.1f), Of("coin", 0.9f), Of("coin", 0.2f), Of("dust", 0.5f)];
        // Of the two coin rows the first one met, with 0.9, stands for the group. Dust comes
        // before it with a chance of only 0.5, so rarity is compared before chance.
        Assert.Equal([rows[3], rows[1], rows[0]], rows.Distinct(grouper).Order(grouper));
    }

    /// <summary>
    /// Chance 1 and equal bounds make the row give exactly `quantity`; tests loosen single values
    /// through `with`.
    /// </summary>
    private static Row Always(LootItemType kind, int quantity) =>
        new() { ItemType = kind, DropChance = 1, MinQuantity = quantity, MaxQuantity = quantity };

    private InventoryItemDefinition Named(string name) => _play.Asset<InventoryItemDefinition>("items/" + name);

    private Rarity RarityOf(string name) => _play.Asset<Rarity>("rarities/" + name);

    private List<LootTableDefinition.RarityWeight> Weights(params (string Rarity, float Weight)[] weights) =>
        [.. weights.Select(entry => new LootTableDefinition.RarityWeight { Rarity = RarityOf(entry.Rarity), Weight = entry.Weight })];

    /// <summary>
    /// Only "rare" has a weight, so random rows can pick nothing of another rarity. That is why
    /// tests can expect the one rare summon or the one rare nerd by name. The fields are set by
    /// name, so renaming them would not be caught when compiling.
    /// </summary>
    private LootTableDefinition Table(params Row[] rows) =>
        new LootTableDefinition().With("rarityWeight", Weights(("rare", 5))).With("table", rows.ToList());

    /// <summary>
    /// `current` is what the player has already won but not yet been given. Entries keep the order
    /// of the drop, as in "10 Pim, 10 Bruna", and an empty drop is an empty text.
    /// </summary>
    private string Drop(LootTableDefinition table, params ItemQuantity[] current) =>
        string.Join(", ",
            table.DropLoot(current).Select(loot => $"{loot.Quantity} {loot.Item.GetName(_play.Service<RewardIconAssets>(), loot.Quantity)}"));
}
