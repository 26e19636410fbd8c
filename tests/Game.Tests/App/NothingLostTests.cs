/*
 * Damages a save, blocks a write or distorts the clock, and checks that progress or the date
 * survives. The save tests boot a whole game through Play, whose Restart ends one session and
 * begins the next on the same file, so what is read afterwards has been through the disk. The last
 * test needs no game and steps a bare GameLoop.
 */
using Engine.Loop;
using R3;
using Talvik.Files;
using Talvik.Inventory;
using Talvik.Settings;
using Talvik.Time;

namespace Game.Tests.App;

public class NothingLostTests
{
    [Fact]
    public void A_save_with_a_flipped_key_is_kept_aside_and_saving_stays_on()
    {
        // Two top-level keys are misspelt, while version and player are intact, so level 3 can
        // still be read and must reach the new file.
        const string Flipped = """{ "enablee": true, "version": 1, "inventorx": { }, "player": { "level": 3 } }""";
        using var play = Play.Boot(save: Flipped);
        Assert.Contains("has keys that this game does not know", Assert.Single(play.Problems));
        play.Problems.Clear();
        play.Restart();
        play.Restart();
        // After two restarts the copy still holds the first text, so later saves must not write
        // over it.
        Assert.Equal(Flipped, File.ReadAllText(play.SaveFile + ".aside"));
        Assert.Matches("""^\{"enabled":true.*"level":3""", File.ReadAllText(play.SaveFile));
    }

    [Fact]
    public void A_failed_save_is_told_and_quitting_makes_up_for_it_and_keeps_what_nobody_saved()
    {
        using var play = Play.Boot();
        var coin = play.Asset<InventoryItemDefinition>("items/coin");
        // Writes still under way from the start have to end first, or the directory below could
        // get in their way instead.
        LocalFileHandler.FinishWriting();
        // A directory at the path of the ".new" file makes the next write fail.
        var inTheWay = Directory.CreateDirectory(play.SaveFile + ".new");
        play.Service<InventoryService>().AddItem(new InventoryItemQuantity(coin, 7777), updateSave: true);
        play.WaitFor(() => play.Ui.Texts().Contains("Not saved"));
        inTheWay.Delete();
        int coins = play.Service<InventoryService>().GetItemQuantity(coin);
        // Nothing asks for a save after this change, so only quitting can bring the speed to disk.
        play.Service<SettingsService>().SetGameSpeed(2);

        play.Restart();
        play.Problems.Clear();
        float speed = 0;
        play.Service<SettingsService>().ObserveGameSpeed().Subscribe(saved => speed = saved);
        Assert.Equal((coins, 2),
            (play.Service<InventoryService>().GetItemQuantity(play.Asset<InventoryItemDefinition>("items/coin")), speed));
    }

    [Fact]
    public void An_absurd_clock_offset_counts_as_none()
    {
        // Ten million days parse as a TimeSpan but are some 27,000 years, far past the last year a
        // DateTime can hold.
        using var play = Play.Boot(save: """{ "version": 1, "debugTime": { "timeOffset": "9999999.00:00:00" } }""");
        Assert.Equal(2030, play.Service<TimeService>().Now.Year);
    }

    [Fact]
    public void The_date_is_that_of_the_device_however_long_the_frames_stood_still()
    {
        using var loop = new GameLoop(start: null);
        loop.Step(realSeconds: 3600);
        Assert.InRange((loop.Clock.UtcNow - DateTime.UtcNow).TotalSeconds, -5, 5);
    }
}
