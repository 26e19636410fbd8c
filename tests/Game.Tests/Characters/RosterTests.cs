/*
 * Checks how characters are unlocked, levelled, ranked up, recommended for growth and restored
 * from a save. The constructor builds one hero with a small table of levels and ranks inside a
 * Skirmish; tests that need several heroes open a second one. CharacterService holds the state of
 * the heroes, while notes, coins and diplomas lie in InventoryService, so most tests fill the
 * inventory first and then compare what both services hold.
 */
using R3;
using Talvik.Counters;
using Talvik.Inventory;
using Talvik.Roster;
using Talvik.Saves;
using Talvik.Stats;

namespace Game.Tests.Characters;

public sealed class RosterTests : IDisposable
{
    private readonly InventoryItemDefinition _notes = new() { Id = "notes", ItemName = "Notes", SingleName = "Note" },
        _diploma = new() { Id = "diploma" };
    private readonly Skirmish _game;
    private readonly CharacterConfig _hero;

    public RosterTests()
    {
        // Nine levels, 0 to 8, cost one note each. Rank 0 costs 5 tokens and allows level 2; rank
        // 1 costs 10, which diplomas may make up, and allows level 4.
        _hero = new CharacterConfig
        {
            Id = "hero",
            Role = CharacterRole.Healer,
            StatsConfig = new StatsConfig
            {
                LevelConfig = new CharacterLevelConfig().With("levels",
                    Enumerable.Range(0, 9).Select(_ => new CharacterLevelDefinition { LevelCost = [new(_notes, 1)] }).ToList()),
                RankConfig = new CharacterRankConfig().With("ranks", new List<CharacterRankDefinition>
                {
                    new() { TokenCost = 5, LevelCap = 2, SkillPointsAwarded = 1 },
                    new() { TokenCost = 10, TokenAlternative = _diploma, LevelCap = 4, SkillPointsAwarded = 2 },
                }),
            },
        };
        _game = new Skirmish(_hero);
    }

    private CharacterService Roster => _game.Get<CharacterService>();
    private InventoryService Inventory => _game.Get<InventoryService>();
    /// <summary>
    /// Asks the service anew at each use, so an assertion sees the state after the latest call.
    /// </summary>
    private CharacterState State => Roster.State(_hero);

    public void Dispose() => _game.Dispose();

    [Fact]
    public void Enough_tokens_win_a_hero_once()
    {
        Roster.AddTokens(_hero, 4, updateSave: false);
        Assert.False(Roster.UnlockCharacter(_hero, updateSave: false));
        // 4 + 3 tokens make 7, and unlocking takes 5. The second attempt must fail without
        // touching the remaining 2.
        Roster.AddTokens(_hero, 3, updateSave: false);
        Assert.True(Roster.UnlockCharacter(_hero, updateSave: false));
        Assert.False(Roster.UnlockCharacter(_hero, updateSave: false));
        Assert.Equal(new CharacterState { Unlocked = true, Tokens = 2 }, State);
    }

    [Fact]
    public void Nobody_has_too_much_for_a_rank()
    {
        Roster.FreeUnlockCharacter(_hero);
        Roster.AddTokens(_hero, 3, updateSave: false);
        // Three tokens plus this many diplomas exceed the range of int; a plain sum would turn
        // negative and refuse the rank.
        Inventory.AddItem(new(_diploma, int.MaxValue), updateSave: false);
        Assert.True(Roster.RankUpCharacter(_hero));

        Roster.AddTokens(_hero, int.MaxValue, updateSave: false);
        // One more token on a full count must leave it at the maximum instead of wrapping to a
        // negative number.
        Roster.AddTokens(_hero, 1, updateSave: false);
        Assert.Equal(int.MaxValue, State.Tokens);
    }

    [Fact]
    public void A_rank_allows_so_many_levels_and_is_paid_with_tokens_first()
    {
        int upgrades = 0;
        // The counter's key carries the hero's role, so it counts the level-ups of healers.
        using var watch = _game.Get<ValueTrackerService>().ObserveValue("levelUpHealer").Subscribe(count => upgrades = count);
        Inventory.AddItem(new(_notes, 10), updateSave: false);
        Assert.False(Roster.LevelUpCharacter(_hero)); // still locked
        Roster.FreeUnlockCharacter(_hero);

        // The level cap of rank 0 ends this loop, not the purse: two of ten notes are spent and 8
        // remain.
        while (Roster.LevelUpCharacter(_hero)) { }
        Assert.Equal((2, 8, 2), (State.Level, Inventory.GetItemQuantity(_notes), upgrades));

        // 3 tokens and 6 diplomas are one short of 10. With 8 diplomas the rank takes all 3 tokens
        // and 7 diplomas, leaving 1; the level stays at 2 but may now rise.
        Roster.AddTokens(_hero, 3, updateSave: false);
        Inventory.AddItem(new(_diploma, 6), updateSave: false);
        Assert.False(Roster.RankUpCharacter(_hero));
        Inventory.AddItem(new(_diploma, 2), updateSave: false);
        Assert.True(Roster.RankUpCharacter(_hero));
        Assert.Equal((0, 1, 2, 1), (State.Tokens, State.Rank, State.Level, Inventory.GetItemQuantity(_diploma)));
        Assert.True(Roster.CanLevelUpCharacter(_hero));
        // Skill points add up over the ranks reached: 1 for rank 0 and 2 for rank 1.
        Assert.Equal(3, Roster.GetTotalSkillPointsOfCharacter(_hero));
    }

    [Fact]
    public void A_badge_calls_for_as_many_ranks_as_the_shared_diplomas_pay_for()
    {
        var other = new CharacterConfig { Id = "other", StatsConfig = _hero.StatsConfig };
        using var game = new Skirmish(_hero, other);
        var (roster, inventory) = (game.Get<CharacterService>(), game.Get<InventoryService>());
        foreach (var hero in roster.AllCharacters) roster.FreeUnlockCharacter(hero);
        roster.AddTokens(other, 1, updateSave: false); // who so takes fewer
        // One hero needs 10 diplomas and the other, holding a token, 9. The cheaper rank is served
        // first, so 18 still calls for one hero, and both are called from 9 + 10 = 19 on.
        foreach (var (diplomas, called) in ((int, string)[])[(8, ""), (9, "other"), (18, "other"), (19, "hero other")])
        {
            // Adds only the difference, so the inventory holds exactly the number under test.
            inventory.AddItem(new(_diploma, diplomas - inventory.GetItemQuantity(_diploma)), updateSave: false);
            List<CharacterConfig> squad = [_hero, other];
            Assert.Equal(called, string.Join(' ', squad.Where(hero => roster.IsWorthARank(hero, squad)).Select(static hero => hero.Id)));
        }
    }

    [Theory]
    [InlineData(0, 0, "100 more Coins and 1 more Note, and Ada levels up", "Ada")]
    [InlineData(70, 1, "30 more Coins, and Ada levels up", "Ada")]
    [InlineData(500, 0, "1 more Note, and Ada levels up", "Ada")]
    [InlineData(100, 1, "Ada", null)]
    public void A_purse_tells_who_can_grow_and_finds_lead_to_what_it_does_not_pay_for_yet(int coins, int notes, string told, string? goal)
    {
        InventoryItemDefinition coin = new() { Id = "coin", ItemName = "Coins", Currency = true };
        var stats = new StatsConfig
        {
            LevelConfig = new CharacterLevelConfig().With("levels",
                Enumerable.Range(0, 9).Select(_ => new CharacterLevelDefinition { LevelCost = [new(coin, 100), new(_notes, 1)] }).ToList()),
            RankConfig = _hero.StatsConfig!.RankConfig,
        };
        CharacterConfig[] squad =
            [.. ((string[])["Dan", "Cem", "Ben", "Ada"])
                .Select(name => new CharacterConfig { Id = name, Name = name, StatsConfig = stats })];
        using var game = new Skirmish(squad);
        var (roster, inventory) = (game.Get<CharacterService>(), game.Get<InventoryService>());
        foreach (var hero in squad) roster.FreeUnlockCharacter(hero);
        // Dan is two levels ahead, so he is not the one to be named; the guest added below is
        // never unlocked and must not be named either.
        roster.DebugModifyCharacterLevel(squad[0], 2);

        inventory.AddItem(new(coin, coins), updateSave: false);
        inventory.AddItem(new(_notes, notes), updateSave: false);
        List<CharacterConfig> all = [.. squad, new CharacterConfig { Id = "guest", StatsConfig = stats }];
        // The expected text is either the name of a hero who can grow now or, when nobody can, the
        // sentence about what is missing. With 70 coins and 1 note, 30 coins are missing.
        Assert.Equal(told, roster.FindWhoCanGrow(all)?.Name ?? roster.TellNextGoal(all));
        // There is a goal only while something is missing; a purse that pays for the level gives
        // null.
        Assert.Equal(goal, roster.FindGoal(all, inventory.GetItemQuantity)?.Hero.Name);
    }

    /// <summary>
    /// Rank and level are each held within their own table: 7 becomes 1, 99 becomes 8, and negative
    /// values become 0. The cap of the rank is not applied, since level 4 survives at rank 0.
    /// </summary>
    [Theory]
    [InlineData(1, 3, 1, 3)]
    [InlineData(7, 99, 1, 8)]
    [InlineData(0, 4, 0, 4)]
    [InlineData(-3, -8, 0, 0)]
    public void A_saved_hero_fits_into_the_tables_that_there_are_now(int rank, int level, int rankNow, int levelNow)
    {
        Roster.LoadSaveData(new SaveData
        {
            Characters = new CharacterSaveData
            {
                CharacterStates = [new() { ConfigId = "gone" }, new()
                { ConfigId = "hero", Unlocked = true, Rank = rank, Level = level, Tokens = 4, HasHealthValue = true, Health = 12 }]
            },
        });
        Assert.Equal(new CharacterState { Unlocked = true, Rank = rankNow, Level = levelNow, Tokens = 4, Health = 12 }, State);

        var saved = new SaveData();
        Roster.GetSaveData(saved);
        // Clears the state first, so that the values compared below can come only from the save.
        Roster.LoadSaveData(null);
        Assert.Equal(default, State);
        Roster.LoadSaveData(saved);
        Assert.Equal((rankNow, 12), (State.Rank, State.Health));
    }
}
