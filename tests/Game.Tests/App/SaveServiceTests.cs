/*
 * Runs SaveService and LocalFileHandler against real files in a PlayerGame's folder, with small
 * handlers in place of the game's services. Start makes a service and waits until it has loaded,
 * Play is one whole session that saves some coins, and Reload tells how many coins a new session
 * finds. The tests chain these to show what survives a restart, a damaged or deleted file, a
 * failing handler or saving switched off. A Purse begins with 0 coins, so 0 from Reload means that
 * nothing was loaded.
 */
using R3;
using Talvik.Config;
using Talvik.Files;
using Talvik.Inventory;
using Talvik.Saves;
using Talvik.Time;

namespace Game.Tests.App;

public class SaveServiceTests
{
    [Fact]
    public void Progress_is_there_after_a_restart()
    {
        using var game = new PlayerGame();
        var coins = new Purse { Coins = 7 };
        var saves = Start(game, coins);
        int answers = 0;
        // Both requests fall into one frame, so they share one gathering of data, yet each gets
        // its answer.
        saves.Save().Subscribe(_ => answers++);
        saves.Save().Subscribe(_ => answers++);
        // This still reaches the file, because the handlers are asked after the calls to Save and
        // not during them.
        coins.Coins = 8; // still the same frame
        game.WaitFor(() => answers == 2);
        Assert.Equal(1, coins.TimesAsked);

        var later = new Purse();
        Start(game, later);
        Assert.Equal(8, later.Coins);
    }

    [Fact]
    public void The_last_of_many_saves_stays()
    {
        using var game = new PlayerGame();
        var purse = new Purse();
        var saves = Start(game, purse);
        for (; purse.Coins < 50; purse.Coins++)
        {
            // Asks for a save in each frame without waiting for the one before, so that writes can
            // pile up. An older one must not end up on top of the 50.
            saves.Save().Subscribe();
            game.Frames(1);
        }
        saves.Save().Subscribe();
        saves.Finish();
        Assert.Equal(50, Reload(game));
    }

    [Fact]
    public void What_is_not_loaded_yet_is_not_saved()
    {
        using var game = new PlayerGame();
        Play(game, coins: 7);
        var purse = new Purse();
        // Built by hand, because Start would return only after loading, and here the save has to
        // be asked for first.
        var saves = new SaveService(new LocalFileHandler(new JSONService()), new TimeService(new ConfigService(new DefaultConfig())));
        saves.Initialise([purse]);
        bool saved = false;
        saves.Save().Subscribe(_ => saved = true);
        game.Frames(3);
        saves.Load().Subscribe();
        // Neither the three frames nor the call to Load may have asked the purse. It still holds 0
        // then, and saving that would wipe out the 7 coins on disk.
        Assert.Equal(0, purse.TimesAsked);
        game.WaitFor(() => saved);
        Assert.Equal(7, Reload(game));
    }

    /// <summary>
    /// Covers an empty file, one cut off in the middle, a part of the wrong type, another version,
    /// and foreign JSON, whose missing version is read as 0.
    /// </summary>
    [Theory]
    [InlineData("", "is empty")]
    [InlineData("{\"enabled\":true,\"version\":1,\"player\":{\"lev", "Exception loading")]
    [InlineData("{\"enabled\":true,\"version\":1,\"player\":[]}", "Exception loading")]
    [InlineData("{\"enabled\":false,\"version\":2}", "Save version (2) does not match game version (1). Resetting save.")]
    [InlineData("{\"somebody\":\"else's\"}", "Save version (0) does not match game version (1). Resetting save.")]
    public void A_file_that_cannot_be_used_is_kept_and_the_last_good_save_counts(string text, string message)
    {
        using var game = new PlayerGame();
        Play(game, coins: 7);
        // The second session leaves the save with 7 coins as the previous one. The 8 are in the
        // main file, which is overwritten next, so 7 is the best that can come back.
        Play(game, coins: 8);
        game.Write("talvik.cfg", text);

        Assert.Equal(7, Reload(game));
        Assert.Contains(message, game.Problems[0]);
        Assert.Equal(text, game.Read("talvik.cfg.aside"));
        game.Problems.Clear();

        Play(game, coins: 9);
        Assert.Equal(9, Reload(game));
        // The next good save must replace the main file without touching the copy that was set
        // aside.
        Assert.Equal(text, game.Read("talvik.cfg.aside"));
    }

    [Fact]
    public void A_useless_save_stays_until_a_good_one_takes_its_place()
    {
        using var game = new PlayerGame();
        string save = Path.Combine(game.Folder, "talvik.cfg");
        game.Write("talvik.cfg", """{"version":2}""");
        game.Write("talvik.cfg.last", """{"version":1}""");
        bool wasAlwaysThere = true;
        // The callback judges each file found: null accepts it, and a text rejects it with that
        // reason. Here version 2 is turned down, and then the last save with version 1 is taken.
        new LocalFileHandler(new JSONService()).LoadNow<SaveData>(save, found =>
        {
            wasAlwaysThere &= File.Exists(save); // the game may be closed now, and would begin anew without any
            return found.Version == 1 ? null : "too new";
        });
        Assert.True(wasAlwaysThere);
        // The accepted save has taken the main place, and the rejected one is kept beside it.
        Assert.Equal("""{"version":1}""", game.Read("talvik.cfg"));
        Assert.Equal("""{"version":2}""", game.Read("talvik.cfg.aside"));
        game.Problems.Clear();
    }

    [Fact]
    public void A_save_that_the_player_deletes_does_not_come_back()
    {
        using var game = new PlayerGame();
        Play(game, coins: 7);
        Play(game, coins: 8);
        // Only the main file goes, while the previous save from the first session is left. A
        // missing file has to count as a wish to begin anew, unlike a damaged one.
        File.Delete(Path.Combine(game.Folder, "talvik.cfg"));
        Assert.Equal(0, Reload(game));
    }

    [Fact]
    public void While_saves_are_off_each_start_is_a_new_game()
    {
        using var game = new PlayerGame();
        var saves = Start(game, new Purse { Coins = 7 });
        saves.SetSavesEnabled(false);
        // Finish would otherwise write the 7 coins, so the switch must hold for the last save too.
        saves.Finish();
        Assert.Equal(0, Reload(game));
    }

    [Fact]
    public void A_service_that_fails_costs_nobody_their_progress()
    {
        using var game = new PlayerGame();
        Play(game, coins: 7);
        string before = game.Read("talvik.cfg");

        var purse = new Purse();
        // Broken stands first, so its failure must not keep the purse behind it from loading.
        var saves = Start(game, new Broken(), purse);
        Assert.Equal(7, purse.Coins);
        Assert.Contains("Broken could not load", game.Problems[0]);
        // The copy may still be on its way to disk, so the writing has to end before it is read.
        LocalFileHandler.FinishWriting();
        Assert.Equal(before, game.Read("talvik.cfg.aside"));

        bool failed = false;
        // The failure arrives as the end of the stream, not as a value. One handler that throws
        // stops the whole save, because a file without its part would replace a complete one.
        saves.Save().Subscribe(_ => { }, end => failed = end.IsFailure);
        game.WaitFor(() => failed);
        Assert.Contains("Nothing is saved: Broken failed", string.Join('\n', game.Problems));
        Assert.Equal(before, game.Read("talvik.cfg"));
        game.Problems.Clear();
    }

    [Fact]
    public void The_last_save_is_made_although_a_service_cannot_settle()
    {
        using var game = new PlayerGame();
        var purse = new Purse();
        var saves = Start(game, new Unsettled(), purse);
        purse.Coins = 7;
        saves.Finish();
        // The failure to settle is reported, and the purse is saved all the same.
        Assert.Contains("No end.", Assert.Single(game.Problems));
        game.Problems.Clear();
        Assert.Equal(7, Reload(game));
    }

    /// <summary>
    /// Starts a new service with an empty purse on the same folder, so the result comes from the
    /// files alone.
    /// </summary>
    private static int Reload(PlayerGame game)
    {
        var purse = new Purse();
        Start(game, purse);
        return purse.Coins;
    }

    private static void Play(PlayerGame game, int coins)
    {
        var purse = new Purse();
        var saves = Start(game, purse);
        // Set after loading, which would otherwise overwrite it with the coins of the session
        // before.
        purse.Coins = coins;
        saves.Save().Subscribe();
        saves.Finish();
        game.Frames(2);
    }

    /// <summary>
    /// Returns only once Load has answered, so callers can read what the handlers got. The handlers
    /// are registered in the order given.
    /// </summary>
    private static SaveService Start(PlayerGame game, params ISaveHandler[] handlers)
    {
        var saves = new SaveService(new LocalFileHandler(new JSONService()), new TimeService(new ConfigService(new DefaultConfig())));
        saves.Initialise([.. handlers]);
        bool loaded = false;
        saves.Load().Subscribe(_ => loaded = true);
        game.WaitFor(() => loaded);
        return saves;
    }

    private sealed class Purse : ISaveHandler
    {
        public int Coins { get; set; }
        public int TimesAsked { get; private set; }

        public void GetSaveData(SaveData saveData)
        {
            TimesAsked++;
            saveData.Inventory = new InventorySaveData
            {
                InventoryCategories = [new InventoryCategorySaveData { Type = InventoryItemType.Items,
                    Items = [new InventoryItemSaveData { Id = "items/coin", Quantity = Coins }] }],
            };
        }

        public Observable<Unit> LoadSaveData(SaveData? saveData)
        {
            // Null means that there is no save. The coins then stay as they are, which lets a test
            // begin a new game with 7.
            if (saveData != null) Coins = saveData.Inventory!.InventoryCategories![0].Items![0].Quantity;
            return Observable.Return(Unit.Default);
        }
    }

    /// <summary>
    /// Saves and loads without trouble and fails only in Settle, which a handler need not
    /// implement, as Purse shows.
    /// </summary>
    private sealed class Unsettled : ISaveHandler
    {
        public void GetSaveData(SaveData saveData) { }
        public Observable<Unit> LoadSaveData(SaveData? saveData) => Observable.Return(Unit.Default);
        public void Settle() => throw new InvalidOperationException("No end.");
    }

    /// <summary>
    /// Fails both ways, in loading and in giving its data.
    /// </summary>
    private sealed class Broken : ISaveHandler
    {
        public void GetSaveData(SaveData saveData) => throw new InvalidOperationException("No state.");
        public Observable<Unit> LoadSaveData(SaveData? saveData) => throw new InvalidOperationException("No idea.");
    }
}
