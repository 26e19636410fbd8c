using Engine.Injection;
using Engine.Ui;
using Talvik.Counters;
using Talvik.Host;
using Talvik.Inventory;
using Talvik.Time;

namespace Game.Tests.Economy;

/// <summary>What the tests of lockers, shop, lab and bench have in common.</summary>
internal static class Spending
{
    /// <summary>A game with its save loaded and no scene: only the services.</summary>
    public static Play Services(Action<Bindings>? rebind = null, string? save = null)
    {
        var play = new Play(new WindowlessOptions(Play.Content) { Seed = 1, Rebind = rebind, Save = save });
        play.LoadSave();
        return play;
    }

    /// <summary>A game in the courtyard.</summary>
    public static Play Courtyard()
    {
        var play = new Play(new WindowlessOptions(Play.Content) { Seed = 1 });
        play.BootUp();
        return play;
    }

    /// <summary>Makes the player hold exactly so many.</summary>
    public static void Hold(this Play play, params (string Item, int Count)[] stock)
    {
        var inventory = play.Service<InventoryService>();
        foreach (var (item, count) in stock)
        {
            if (play.Held(item) > 0) inventory.RemoveItem(new(play.Item(item), play.Held(item)), updateSave: false);
            if (count > 0) inventory.AddItem(new(play.Item(item), count), updateSave: false);
        }
    }

    public static int Counted(this Play play, string key) => play.Service<ValueTrackerService>().ObserveValue(key).Now();

    public static void MoveClock(this Play play, double seconds)
    {
        var time = play.Service<TimeService>();
        time.SetDebugTimeOffset(time.DebugTimeOffset + TimeSpan.FromSeconds(seconds));
    }

    /// <summary>Clicks, and waits until what the click moves is at rest.</summary>
    public static void Tap(this Play play, string path)
    {
        play.Ui.Click(path);
        play.For(0.5f);
    }

    public static bool CanClick(this Play play, string path) => play.Ui.Get<Button>(path).Interactable;

    private static InventoryItemDefinition Item(this Play play, string name) => play.Asset<InventoryItemDefinition>("items/" + name);
}
