/*
 * Awards items to a running game and checks what the services book and what the reward screens
 * then show. A test first puts its own game into _play, because the helpers and the Rewards
 * property read that field. Award books a mix of items, hero tokens, summons or recipes, and its
 * result goes to Reveal for the full sequence of screens or to ShowRewardsScreen for the summary
 * alone. Game time only passes through calls such as For and Until, so a state is read after the
 * wait that leads up to it. Screens are found by paths below their name, and their texts are
 * compared as one string.
 */
using Engine.Loop;
using Engine.Ui;
using Game.Tests.Economy;
using R3;
using Talvik.Abilities;
using Talvik.Chests;
using Talvik.Generation;
using Talvik.Inventory;
using Talvik.Player;
using Talvik.Potions;
using Talvik.Rewards;
using Talvik.Roster;
using Talvik.Run;
using Talvik.SkillTree;
using Talvik.Squad;
using Talvik.Summons;

namespace Game.Tests.Screens;

public sealed class RewardTests
{
    private const string Summary = "reward-summary", Continue = "/stage/continue";

    /// <summary>
    /// Null until the first statement of a test assigns it. The local beside it holds the same game
    /// and disposes of it when the test ends.
    /// </summary>
    private Play _play = null!;

    /// <summary>
    /// Asks the current game at every use, so nothing is kept over from before a restart.
    /// </summary>
    private RewardService Rewards => _play.Service<RewardService>();

    [Fact]
    public void An_award_sums_its_items_unlocks_who_has_enough_and_puts_the_most_exciting_hero_first()
    {
        using var game = _play = Play.Boot();
        // Gems and Rook's tokens come in two parts: only 4 + 6 make the ten that unlock Rook, so
        // the parts have to be summed before anyone is judged. The heroes are handed in in another
        // order than the one expected below.
        var awarded = Award(Tokens("pim", 1), Tokens("juno", 1), Items("gem", 2), Tokens("bruna", 10), Tokens("rook", 4), Tokens("vex", 1),
            Items("gem", 3), Tokens("rook", 6));

        Assert.Equal(["Rook", "Bruna", "Vex", "Juno", "Pim"], awarded.CharacterStatesChanged.Select(hero => hero.Character.Name));
        Assert.Equal(new CharacterStateChange(CharacterState.Default, CharacterState.DefaultUnlocked),
            awarded.CharacterStatesChanged[0].Change);
        // 2 + 3 gems, in a single entry rather than two.
        Assert.Equal(5, Assert.Single(awarded.InventoryItemsAdded).Value);
        // Award saves, so the unlocking has to be there when the game is started again and the
        // state is read afresh.
        _play.Restart();
        Assert.True(_play.Service<CharacterService>().State(_play.Asset<CharacterConfig>("characters/rook")).Unlocked);
    }

    /// <summary>
    /// With four members there is a free place: the newcomer starts at rank 0 and level 0 and is
    /// appended. With five there is none: he starts at the rank 1 and level 6 of the weakest and
    /// takes the place of one of them.
    /// </summary>
    [Theory]
    [InlineData(4, 0, 0, null)]
    [InlineData(5, 1, 6, "corin")]
    public void Who_finds_the_squad_full_is_as_far_as_its_weakest_and_can_take_a_place_at_once(
        int members, int rank, int level, string? takesThePlaceOf)
    {
        using var game = _play = Play.Boot();
        var heroes = _play.Service<CharacterService>();
        List<CharacterConfig> squad = [.. heroes.AllCharacters.Where(static hero => hero.Id != "marlo").Take(members)];
        foreach (var (place, hero) in squad.Index())
        {
            heroes.FreeUnlockCharacter(hero);
            // Only the third member gets rank 1 and 6 levels, the others 2 and 8. A result of 1
            // and 6 can therefore come from nobody but the weakest.
            heroes.DebugModifyCharacterRank(hero, place == 2 ? 1 : 2);
            heroes.DebugModifyCharacterLevel(hero, place == 2 ? 6 : 8);
        }
        _play.Service<SquadService>().SetSquadCharacters(squad, updateSave: false);

        // Previewed before the award, since awarding changes the very state that the preview
        // starts from. The card has to foretell the level and power that the hero really has
        // afterwards.
        var card = _play.Service<ChestService>().Preview(Tokens("marlo", 21));
        var marlo = Award(Tokens("marlo", 21)).CharacterStatesChanged[0];
        // Of the 21 tokens one is left over, whether or not the newcomer was raised to the level
        // of the squad.
        Assert.Equal(new CharacterState { Unlocked = true, Rank = rank, Level = level, Tokens = 1 }, marlo.Change.NewState);
        var tile = new RewardItemModel(marlo.Character, marlo.Change.PreviousState, marlo.Change.NewState);
        Assert.All([card, tile], shown => Assert.Equal((level, heroes.PowerOf(marlo.Character)), (shown.Level, shown.PowerLevel)));
        Rewards.ShowCharacterUnlockedScreen(marlo.Character, callback: null);
        _play.For(2);
        Assert.Contains($"Power Level: {heroes.PowerOf(marlo.Character)}", _play.Ui.Read("new-hero"));
        Assert.Contains("Great trick Encore", _play.Ui.Read("new-hero"));

        _play.Ui.Click("new-hero/stage/along");
        Assert.Equal(1, _play.Service<SkillTreeService>().GetSpentSkillPoints(marlo.Character)); // the supercharge
        Assert.Null(_play.Ui.TryFind("new-hero"));
        // ConvertAll swaps the newcomer in at the same index, so the order of the others must not
        // change.
        Assert.Equal(takesThePlaceOf == null ? [.. squad, marlo.Character]
            : squad.ConvertAll(hero => hero.Id == takesThePlaceOf ? marlo.Character : hero),
            _play.Service<SquadService>().CurrentSquadCharacters);
    }

    /// <summary>
    /// Space accepts the newcomer only where that costs nobody a place: four become five, while a
    /// full squad of five stays as it was. Sending somebody home takes a click on the button
    /// itself.
    /// </summary>
    [Theory]
    [InlineData(4, true)]
    [InlineData(5, false)]
    public void The_key_that_goes_on_takes_a_newcomer_along_and_sends_nobody_home(int members, bool joins)
    {
        using var game = _play = Play.Boot();
        List<CharacterConfig> squad = [.. ((string[])["bruna", "rook", "odell", "pim", "kez"]).Take(members).Select(_play.Student)];
        foreach (var hero in squad) _play.Service<CharacterService>().FreeUnlockCharacter(hero);
        _play.Service<SquadService>().SetSquadCharacters(squad, updateSave: false);
        var marlo = _play.Student("marlo");
        _play.Service<CharacterService>().FreeUnlockCharacter(marlo);

        Rewards.ShowCharacterUnlockedScreen(marlo, callback: null);
        _play.For(5);
        _play.Press("<Keyboard>/space");
        Assert.Null(_play.Ui.TryFind("new-hero"));
        Assert.Equal(joins ? [.. squad, marlo] : squad, _play.Service<SquadService>().CurrentSquadCharacters);
    }

    /// <summary>A rank of Pim's takes ten.</summary>
    [Theory]
    [InlineData(4, "4/10")]
    [InlineData(6, "4 to rank up")]
    [InlineData(10, "Can rank up")]
    public void Tokens_tell_how_few_are_missing_as_soon_as_as_many_again_would_do(int found, string told)
    {
        // With 4 found 6 are missing, and another 4 would not do, so the plain count is told. With
        // 6 found 4 are missing, which another 6 would cover, so the text turns to what is
        // missing.
        using var game = _play = Play.Boot();
        var tile = _play.Service<ChestService>().Preview(Tokens("pim", found));
        // The argument is how far the bar has run, from 0 at its start to 1 at its end. Both ends
        // are read from the same tile.
        Assert.Equal(("0/10", told), (tile.BarTextAt(0), tile.BarTextAt(1)));
    }

    [Fact]
    public void No_more_tokens_are_counted_than_a_rank_takes()
    {
        using var game = _play = Play.Boot();
        var tile = _play.Service<ChestService>().Preview(Tokens("pim", 12));
        // Halfway through 12 tokens the bar counts 6, and still as "6/10", for the wording about
        // missing tokens is not used on the way. At 0.92 it would be past 11, more than the ten of
        // a rank, so it tells the outcome instead.
        Assert.Equal(("6/10", "Can rank up"), (tile.BarTextAt(0.5f), tile.BarTextAt(0.92f)));
    }

    /// <summary>
    /// The offer is made in both cases. Only the sprite behind the button differs, depending on
    /// whether the squad is level with the newcomer or twelve levels ahead.
    /// </summary>
    [Theory]
    [InlineData(0, "button-go")]
    [InlineData(12, "button")]
    public void Only_a_newcomer_who_is_no_weaker_is_advised(int levelsAhead, string ground)
    {
        using var game = _play = Play.Boot();
        List<CharacterConfig> squad = [.. ((string[])["bruna", "rook", "odell", "pim", "kez"]).Select(_play.Student)];
        foreach (var hero in squad)
        {
            _play.Service<CharacterService>().FreeUnlockCharacter(hero);
            _play.Service<CharacterService>().DebugModifyCharacterLevel(hero, levelsAhead);
        }
        _play.Service<SquadService>().SetSquadCharacters(squad, updateSave: false);
        var marlo = _play.Student("marlo");
        // A squad of five with a limit of five is full, so somebody has to make room and the
        // result is not null. The power is read before the screen opens, to be compared with what
        // the button says.
        int leaves = _play.Service<CharacterService>().PowerOf(_play.Service<SquadService>().FindWhoMakesRoom(marlo, maxPartySize: 5)!);

        Rewards.ShowCharacterUnlockedScreen(marlo, callback: null);
        _play.For(5);
        Assert.Contains($"Power {leaves} → {_play.Service<CharacterService>().PowerOf(marlo)}", _play.Ui.Read("new-hero/stage/along"));
        Assert.Equal(ground, _play.Ui.Get<Button>("new-hero/stage/along").Image!.Sprite!.Name);
    }

    [Fact]
    public void Whoever_has_made_room_for_a_newcomer_is_not_the_one_to_grow_next()
    {
        using var game = _play = Play.Boot();
        // The test ends at a button that offers a level, so the game is given coins and level
        // notes to make such an offer possible.
        _play.Hold(("coin", 5000), ("level-notes", 50));
        List<CharacterConfig> squad = [.. ((string[])["bruna", "rook", "odell", "pim", "kez"]).Select(_play.Student)];
        foreach (var hero in squad) _play.Service<CharacterService>().FreeUnlockCharacter(hero);
        _play.Service<SquadService>().SetSquadCharacters(squad, updateSave: false);
        _play.TeachSquad();
        // Looked up while the squad is still complete, because the click further down changes it.
        // This hero is then deliberately passed as the one to grow, and the summary has to drop
        // them after they have left.
        var leaves = _play.Service<SquadService>().FindWhoMakesRoom(_play.Student("marlo"), maxPartySize: 5);

        Rewards.Reveal(Award(Tokens("marlo", 20)), cleared: true, hideOnComplete: true, growing: leaves).Detach();
        _play.For(5);
        HearHello();
        _play.Ui.Click("new-hero/stage/along");
        _play.For(2);
        string next = _play.Ui.Read(Summary + "/grow");
        // Checked first, so that the next assertion cannot pass merely because the button is
        // missing its text.
        Assert.StartsWith("Level up ", next);
        Assert.DoesNotContain(leaves!.Name, next);
    }

    [Fact]
    public void A_sequence_shows_each_thing_in_its_turn_and_counts_as_running_without_a_gap()
    {
        using var game = _play = Play.Boot();
        var recipe = _play.Asset<PotionRecipe>("recipes/protect");
        // The award holds one thing for every kind of screen: coins only for the summary, a
        // recipe, a summon, and enough tokens for Rook to join.
        var awarded = Award(Items("coin", 350), new(recipe, 1), new(_play.Asset<SummonAbility>("summons/mascot-bear"), 1),
            Tokens("rook", 10));
        var running = new List<bool>();
        // The subscription delivers the present value at once, which is the first false in the
        // list. A gap between two screens would add another false and true.
        using var watch = Rewards.ObserveRewardSequenceInProgress().Subscribe(running.Add);

        // The reveal starts from the callback of the locker animation, so the change from one to
        // the other is part of what must count as running without a gap.
        Rewards.ShowChestAnimation(_play.Asset<Engine.Content.Template>("templates/locker-star"),
            () => Rewards.Reveal(awarded, cleared: true, hideOnComplete: true).Detach());
        _play.For(2);
        _play.Ui.Click("locker-opening"); // its timer must not dismiss the next screen too
        _play.For(1.5f);
        Assert.Contains("10/10", _play.Ui.Read("token-award"));
        _play.Until(() => _play.Ui.TryFind("new-hero") != null, seconds: 2);
        // The new hero's screen is up, but its button is not there yet. The waits that follow, and
        // HearHello, lead up to it.
        Assert.Null(_play.Ui.TryFind("new-hero" + Continue));
        _play.For(1.8f);
        Assert.DoesNotContain("Rebels", _play.Ui.Read("new-hero")); // first they are met
        HearHello();
        Assert.Contains("Rook Rebels", _play.Ui.Read("new-hero"));
        _play.Ui.DoubleClick("new-hero" + Continue); // the next screen has its button at the same place
        _play.For(1);
        Assert.Contains("Mascot Bear", _play.Ui.Read("new-summon"));
        _play.Ui.Click("new-summon" + Continue);
        _play.For(1);
        Assert.Contains($"{recipe.Ingredients[0].NameOf(1)} x1", _play.Ui.Read("new-recipe"));
        _play.Press("<Keyboard>/escape");
        _play.For(2);
        // The shelf names the new hero and the summon ahead of the recipe and the coins, although
        // the coins were awarded first.
        Assert.Equal("Rook 10/10 1 100 Mascot Bear Shields for all! Protect Potion Recipe x350 Coins for level-ups",
            _play.Ui.Read(Summary + "/stage/shelf"));
        _play.Press("<Keyboard>/space");

        Assert.Null(_play.Ui.TryFind(Summary));
        Assert.Equal([false, true, false], running);
    }

    [Fact]
    public void A_screen_that_fails_ends_its_sequence_so_that_lessons_go_on()
    {
        using var game = _play = Play.Boot();
        var running = new List<bool>();
        using var watch = Rewards.ObserveRewardSequenceInProgress().Subscribe(running.Add);
        var awarded = Award(Tokens("pim", 5));
        // A null among the summons makes the screen for it fail when its turn comes, which is
        // after the token card has been shown.
        awarded.SummonsUnlocked.Add(null!);
        var reveal = Rewards.Reveal(awarded, cleared: true, hideOnComplete: true);
        _play.For(0.3f);
        _play.Ui.Click("token-award/continue");
        _play.For(1);
        // The error stays in the task, and the sequence must nevertheless report its end, as the
        // last false in the list shows.
        Assert.True(reveal.IsFaulted);
        Assert.Equal([false, true, false], running);
    }

    [Fact]
    public void A_second_summon_can_take_the_place_of_the_first_right_where_it_is_won()
    {
        using var game = _play = Play.Boot();
        foreach (string summon in (string[])["mascot-bear", "walking-locker"])
        {
            // Award books the summon before its screen is shown. In the second round the player
            // therefore already has one, and the button for changing over appears.
            Rewards.Reveal(Award(new ItemQuantity(_play.Asset<SummonAbility>("summons/" + summon), 1)), cleared: true, hideOnComplete: true)
                .Detach();
            _play.For(1);
            Assert.Equal(summon == "mascot-bear", _play.Ui.TryFind("new-summon/stage/equip") == null); // the first one comes along anyway
            _play.Ui.Click(summon == "mascot-bear" ? "new-summon" + Continue : "new-summon/stage/equip");
            _play.For(1);
            Assert.Null(_play.Ui.TryFind(Summary)); // which would show the same once more
        }
        // Started again to prove that the choice made on the screen was saved, and not just held
        // in memory.
        _play.Restart();
        Assert.Equal("Walking Locker", _play.Service<SummonService>().PlayerSummon?.Name);
    }

    [Fact]
    public void One_click_turns_the_token_cards_of_all_heroes_but_no_reveal()
    {
        using var game = _play = Play.Boot();
        Begin();
        // No time passes before the next assertion, so this one click must have turned the cards
        // of the other heroes too. Rook's ten tokens still bring up the screen of a new hero,
        // which may not be skipped.
        _play.Ui.Click("token-award/continue");
        Assert.NotNull(_play.Ui.TryFind("new-hero"));
        _play.For(2);
        HearHello();
        _play.Ui.Click("new-hero" + Continue);
        // The cards passed over do not come back after the new hero either: the summary follows
        // directly.
        Assert.Null(_play.Ui.TryFind("token-award"));
        Assert.NotNull(_play.Ui.TryFind(Summary));
        _play.For(1);
        _play.Ui.Click(Summary + Continue);

        Begin(); // the next award is shown again
        Assert.NotNull(_play.Ui.TryFind("token-award"));

        void Begin()
        {
            var awarded = Award(Tokens("rook", 10), Tokens("pim", 1), Tokens("bruna", 1), Tokens("vex", 1));
            Rewards.Reveal(awarded, cleared: true, hideOnComplete: true).Detach();
            // Long enough for the first token card to be up, but short enough that it has not
            // moved on by itself.
            _play.For(0.3f);
        }
    }

    [Fact]
    public void After_a_run_whoever_joins_says_hello_at_once_and_no_tokens_are_shown_again_before_the_summary()
    {
        using var game = _play = Play.Boot();
        // With onlyNews the token cards are left out, so the new hero is the first screen,
        // although two other heroes stand before Rook in the award.
        Rewards.Reveal(Award(Tokens("pim", 1), Tokens("vex", 1), Tokens("rook", 10)), cleared: true, hideOnComplete: true, onlyNews: true)
            .Detach();
        _play.For(2);
        HearHello();
        _play.Ui.Click("new-hero" + Continue);
        _play.For(1);
        // Vex has one token and is not unlocked, so the summary hints at a painter instead of
        // giving the name. That tile shows that tokens left out of the sequence are still listed
        // here.
        Assert.Contains("A painter?", _play.Ui.Read(Summary));
    }

    [Fact]
    public void What_the_quest_asks_for_says_so_until_there_is_enough_and_its_pay_is_named_only_under_the_photo()
    {
        using var game = _play = Play.Boot();
        var (dungeons, house) = (_play.Service<DungeonService>(), _play.Asset<DungeonInstanceDefinition>("realms/haunted-house"));
        for (int level = 0; level < 2; level++) dungeons.DebugIncreaseRealmLevel(house); // borrow three embers
        dungeons.DungeonStarted(house);
        // Three are asked for and they come in twos. Before the finds 0, 2 and 4 are held, so the
        // first two finds are still for the quest and the third is for potions.
        foreach (string shown in (string[])["for the quest", "for the quest", "for potions"])
        {
            var found = Items("ember", 2);
            // The preview has to precede the collecting, as it judges the find by what is held
            // already. Only the find for potions carries a goal.
            var tile = _play.Service<ChestService>().Preview(found);
            Assert.Equal((shown, shown == "for potions"), (tile.Use, tile.Goal != null));
            _play.Service<ChestService>().LootCollected(found);
            _play.For(0.1f);
        }

        var chests = _play.Service<ChestService>();
        // Finishes the photo as soon as it is published, so that the result goes on to the summary
        // without a screen to wait for. Both subscriptions have to exist before the dungeon ends.
        using var photo = chests.ObserveDungeonResultAnimationModel().WhereNotNull().Subscribe(static photo => photo.OnFinished!());
        RewardSummaryModel? rewards = null;
        using var summary = Rewards.ObserveRewardsModel().WhereNotNull().Subscribe(model => rewards = model);
        chests.DungeonFinished(cleared: true);
        chests.ShowDungeonResult().Detach();
        _play.Until(() => rewards != null, seconds: 5);
        // The pay for the quest does not appear in the reason, and by now no tile says that it is
        // for the quest.
        Assert.DoesNotContain("300 Coins", rewards!.Reason);
        Assert.DoesNotContain("for the quest", rewards.Rewards.ConvertAll(static tile => tile.Use));
    }

    /// <summary>The same squad stood there pose for pose.</summary>
    [Fact]
    public void Everybody_stands_elsewhere_on_the_photo_of_the_next_victory()
    {
        using var game = _play = Play.Boot();
        var (dungeons, chests) = (_play.Service<DungeonService>(), _play.Service<ChestService>());
        List<int> arrangements = [];
        using var photo = chests.ObserveDungeonResultAnimationModel().WhereNotNull().Subscribe(photo =>
        {
            arrangements.Add(photo.Arrangement);
            photo.OnFinished!();
        });
        for (int run = 0; run < 2; run++)
        {
            dungeons.DungeonStarted(_play.Asset<DungeonInstanceDefinition>("realms/haunted-house"));
            chests.DungeonFinished(cleared: true);
            chests.ShowDungeonResult().Detach();
            // The first round waits for one entry and the second for two, so that a round never
            // goes on with the photo of the last one.
            _play.Until(() => arrangements.Count > run, seconds: 5);
            _play.For(1);
            // Clears the summary away before the next run, which would otherwise begin beneath it.
            chests.HideRewardSummary();
        }
        // The arrangement moves on by one with each victory, so two in a row cannot be alike.
        Assert.Equal(arrangements[0] + 1, arrangements[1]);
    }

    [Fact]
    public void What_arrives_while_the_bag_is_open_is_put_into_it()
    {
        using var game = _play = Play.Services();
        var chests = _play.Service<ChestService>();
        CurrentDungeonLootScreenModel? bag = null;
        using var watch = chests.ObserveCurrentLootScreenModel().Subscribe(model => bag = model);
        // Opened while it is still empty, so both finds reach the model only after it was first
        // published.
        chests.ShowCurrentLootScreen();
        foreach (var item in (ItemQuantity[])[Items("coin", 3), Items("gem", 1)]) chests.LootCollected(item);
        _play.For(0.1f);
        // Reads the model published last, which lists the finds in the order in which they were
        // collected.
        Assert.Equal([3, 1], bag!.CurrentLoot.Select(static entry => entry.Quantity));
    }

    [Fact]
    public void A_summary_that_arrives_during_another_waits_and_each_is_answered_once()
    {
        using var game = _play = Play.Boot();
        var answered = new List<string>();
        // An empty award with showIfEmpty false is answered without a screen, and so it does not
        // hold up the next one.
        Rewards.ShowRewardsScreen(Award(), cleared: true, hideOnComplete: true, showIfEmpty: false, () => answered.Add("nothing"));
        Rewards.ShowRewardsScreen(Award(Items("gem", 1), Items("dust", 1)), true, true, true, () => answered.Add("shop"));
        // Arrives while the shop's summary is open and has to wait for it. As hideOnComplete is
        // false, it stays up even after it has been answered.
        Rewards.ShowRewardsScreen(Award(Tokens("vex", 1)), cleared: false, hideOnComplete: false, true, () => answered.Add("run"));
        _play.For(1);
        Assert.Equal("x1 Gem for the shop x1 Dust Continue Rewards", _play.Ui.Read(Summary));

        _play.Ui.Click(Summary + Continue);
        _play.For(2);
        // The number of tokens needed is left open by the pattern, as this test is only about the
        // one found.
        Assert.Matches(@"^A painter\? 1/\d+ found \+1$", _play.Ui.Read(Summary + "/stage/shelf"));
        Assert.Equal("Time to Regroup", _play.Ui.Read(Summary + "/title"));
        Assert.NotEmpty(_play.Ui.Read("hints"));
        _play.Ui.Click(Summary + Continue);
        // A second click with no time in between must not answer again: "run" stands in the list
        // once.
        _play.Ui.Click(Summary + Continue);
        Assert.Equal(["nothing", "shop", "run"], answered);

        Rewards.HideRewardScreens();
        Assert.Null(_play.Ui.TryFind(Summary));
    }

    /// <summary>
    /// The find comes last in the award, so its rank in the list cannot stem from the order given.
    /// The bell is itself the greatest news, while the ember is not, and so Bruna, who can grow,
    /// comes first.
    /// </summary>
    [Theory]
    [InlineData("ember", "Bruna Can level up 1 100 Bruna's level 2 brings")]
    [InlineData("clock-bell", "Bell for the clock Bruna's level 2 brings")]
    public void A_long_list_begins_with_what_is_new_or_else_with_whoever_can_grow_by_it(string find, string greatest)
    {
        using var game = _play = Play.Boot();
        _play.TeachSquad();
        string[] others = ["level-notes", "gem", "dust", "feather", "potion-health", find];
        var awarded = Award([Items("coin", 900), .. others.Select(item => Items(item, 9))]);
        Rewards.ShowRewardsScreen(awarded, cleared: true, hideOnComplete: true, showIfEmpty: true,
            growing: _play.Asset<CharacterConfig>("characters/bruna"));
        _play.For(3);
        // Joined like this, the texts match only if nothing else stands on the shelf between the
        // greatest news and the reason. The remaining finds, such as the 900 coins, must then be
        // elsewhere on the stage.
        Assert.StartsWith(greatest, _play.Ui.Read(Summary + "/stage/shelf") + " " + _play.Ui.Read(Summary + "/reason"));
        Assert.Contains("900", _play.Ui.Read(Summary + "/stage"));
    }

    /// <summary>The chests have said so of both.</summary>
    [Fact]
    public void Everybody_who_can_rank_up_is_marked_and_not_only_whoever_the_button_names()
    {
        using var game = _play = Play.Boot();
        _play.TeachSquad();
        _play.Service<CharacterService>().FreeUnlockCharacter(_play.Student("pim"));
        var awarded = Award([Tokens("bruna", 10), Tokens("pim", 10)]);
        Rewards.ShowRewardsScreen(awarded, cleared: true, hideOnComplete: true, showIfEmpty: true, growing: _play.Student("bruna"));
        _play.For(3);
        // Splitting gives one piece more than there are marks, so two marks make three pieces. Pim
        // is marked although only Bruna is passed as growing.
        Assert.Equal(2, _play.Ui.Read(Summary + "/stage/shelf").Split("Can rank up").Length - 1);
    }

    /// <summary>
    /// With 3 tokens neither hero can rank up, and the next step is a level for Bruna. With 10 Pim
    /// can, and this goes before the level although he is not in the squad.
    /// </summary>
    [Theory]
    [InlineData(3, "Level up Bruna", "Bruna Can level up 1 100 +3")]
    [InlineData(10, "Rank up Pim", "Pim Can rank up 1 100 +10")] // who is at home
    public void Whoever_grows_next_stands_there_once_and_a_new_rank_is_bigger_news_than_a_level(int tokens, string next, string greatest)
    {
        using var game = _play = Play.Boot();
        _play.TeachSquad();
        var (bruna, pim) = (_play.Student("bruna"), _play.Student("pim"));
        _play.Service<CharacterService>().FreeUnlockCharacter(pim);
        string[] others = ["level-notes", "gem", "dust", "feather", "potion-health"];
        var awarded = Award([Items("coin", 900), Tokens("bruna", 3), Tokens("pim", tokens), .. others.Select(item => Items(item, 9))]);
        // Asked after the award, because the tokens and coins just received decide what the next
        // step is. Pim counts only as one who was helped.
        var growing = _play.Service<CharacterService>().FindNextStep([bruna], helped: [bruna, pim]);
        Rewards.ShowRewardsScreen(awarded, cleared: true, hideOnComplete: true, showIfEmpty: true, growing: growing);
        _play.For(3);
        Assert.Equal(next, _play.Ui.Read(Summary + "/grow"));
        string tiles = _play.Ui.Read(Summary + "/stage/shelf");
        Assert.StartsWith(greatest, tiles);
        // Two pieces mean that the name occurs once: the hero must not have a tile for growing and
        // another for the tokens.
        Assert.Equal(2, tiles.Split(growing!.Name).Length);
    }

    /// <summary>
    /// A rank takes ten. With 7 tokens the missing 3 are made up by diplomas and have to be named,
    /// although 5 are held. With 10 tokens none are needed, and none are mentioned.
    /// </summary>
    [Theory]
    [InlineData(7, "Rank up Bruna with 3 diplomas for \"")]
    [InlineData(10, "Rank up Bruna for \"")]
    public void A_bar_that_is_filled_up_with_diplomas_does_not_seem_to_fill_by_itself(int tokens, string told)
    {
        using var game = _play = Play.Boot();
        _play.TeachSquad();
        _play.Give("diploma-rare", 5);
        _play.Service<CharacterService>().AddTokens(_play.Student("bruna"), tokens, updateSave: false);
        Assert.StartsWith(told, _play.Service<CharacterService>().TellGainOfGrowth(_play.Student("bruna")));
    }

    [Fact]
    public void Nobody_is_promised_a_skill_that_they_have()
    {
        using var game = _play = Play.Boot();
        _play.TeachSquad();
        var (heroes, skills, bruna) = (_play.Service<CharacterService>(), _play.Service<SkillTreeService>(), _play.Student("bruna"));
        // Plenty of tokens, so that the loop ends at the last rank and not for lack of them.
        heroes.AddTokens(bruna, 1000, updateSave: false);
        List<string> told = [];
        while (heroes.CanRankUpCharacter(bruna))
        {
            // The promise is noted before the rank is taken. Afterwards every lesson on offer is
            // learnt, so a later promise of the same skill would be one that Bruna already has.
            told.Add(heroes.TellGainOfGrowth(bruna));
            heroes.RankUpCharacter(bruna);
            // Each pass unlocks the first locked node of the skill that the lesson is about, until
            // no lesson is left. A lesson without a locked node would break this.
            while (skills.TellLesson(bruna, earned: 0) is { } lesson)
                skills.UnlockNode(bruna, lesson.NodeModel.Skill.Nodes.Find(static node => !node.Unlocked)!.Node);
        }
        Assert.Contains(told, static gain => gain.StartsWith("Rank up Bruna to improve \""));
        // Takes what stands between the first two quotation marks, which is the name of the skill.
        // Promises to improve a skill are left out, since these may well name one that is known.
        var promised = told.Where(static gain => gain.StartsWith("Rank up Bruna for \"")).Select(static gain => gain.Split('"')[1]).ToList();
        // Without a single promise the comparison below would hold for an empty list and prove
        // nothing.
        Assert.NotEmpty(promised);
        Assert.Equal(promised.Distinct(), promised);
        Assert.StartsWith("Bruna's level 2 brings ", heroes.TellGainOfGrowth(bruna)); // there is no other rank
    }

    [Fact]
    public void What_health_and_defence_bring_a_tank_together_is_not_put_down_to_health_alone()
    {
        using var game = _play = Play.Boot();
        _play.TeachSquad();
        var heroes = _play.Service<CharacterService>();
        var told = new List<string>();
        // Each level is told before it is reached. One of the six has to speak of toughness, and
        // which one is left open.
        for (int level = 0; level < 6; level++)
        {
            told.Add(heroes.TellGainOfGrowth(_play.Student("bruna")));
            heroes.DebugModifyCharacterLevel(_play.Student("bruna"), delta: 1);
        }
        Assert.Contains(told, static gain => gain.Contains("brings toughness: survives "));
    }

    [Fact]
    public void The_experience_bar_passes_each_level_up_to_the_very_last()
    {
        using var game = _play = Play.Boot();
        var levels = _play.Asset<PlayerLevelConfig>("levels/player").Levels;
        // Enough for level 2 with 40 left over. The text below shows 150 in all, so the level
        // itself takes 110. The screen appears even with showIfEmpty false, so experience alone
        // counts as a reward.
        Rewards.ShowRewardsScreen(Award(new ItemQuantity(Item.PlayerXp(), levels[1].XPRequired + 40)), true, true, showIfEmpty: false);
        // Read early, while the bar still shows the level from before the award.
        _play.For(0.3f);
        Assert.StartsWith("1 Player level", _play.Ui.Read("experience"));
        _play.For(2.5f);
        Assert.Equal($"2 Player level +150 XP 40/{levels[2].XPRequired} Lockers unlocked", _play.Ui.Read(Summary + "/stage/experience"));
        _play.Ui.Click(Summary + Continue);

        // The player is at level 2, so adding the count less 3 leads to one below the last. The
        // next award covers exactly the last step, after which there is no further level for the
        // bar to run towards.
        _play.Service<IPlayerService>().DebugModifyPlayerLevel(levels.Count - 3);
        Rewards.ShowRewardsScreen(Award(new ItemQuantity(Item.PlayerXp(), levels[^1].XPRequired)), true, true, true);
        _play.For(2);
        Assert.Equal($"{levels.Count}", _play.Ui.Read(Summary + "/stage/experience/star"));
    }

    /// <summary>And looks at the newcomer's page until its buttons are there.</summary>
    private void HearHello()
    {
        // Clicks through however many lines there are. If nobody speaks, only the wait at the end
        // remains.
        while (_play.Ui.TryFind("dialogue/continue") != null)
        {
            _play.Ui.Click("dialogue/continue");
            _play.For(0.3f);
        }
        _play.For(2);
    }

    /// <summary>
    /// Saves at once, which the tests that restart the game depend on. Without arguments it yields
    /// an empty award.
    /// </summary>
    private ItemsAwarded Award(params ItemQuantity[] rewards) => Rewards.AwardItems(rewards, updateSave: true);

    private ItemQuantity Items(string name, int quantity) => new(_play.Asset<InventoryItemDefinition>("items/" + name), quantity);

    /// <summary>
    /// A quantity of a hero stands for that many of their tokens, not for the hero as such.
    /// </summary>
    private ItemQuantity Tokens(string hero, int quantity) => new(_play.Asset<CharacterConfig>("characters/" + hero), quantity);
}
