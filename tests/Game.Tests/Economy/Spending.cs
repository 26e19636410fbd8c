/*
 * Shortcuts on a running game with which the economy tests set up stock and time and read counters
 * and buttons, each fetching the service it needs from the game.
 */
using Engine.Ui;
using Talvik.Counters;
using Talvik.Inventory;
using Talvik.Time;

namespace Game.Tests.Economy;

/// <summary>What the tests of lockers, shop, lab and bench have in common.</summary>
internal static class Spending
{
    /// <summary>Makes the player hold exactly so many.</summary>
    public static void Hold(this Play play, params (string Item, int Count)[] stock)
    {
        var inventory = play.Service<InventoryService>();
        foreach (var (item, count) in stock)
        {
            // All that is held goes first, so the count asked for is exact: with 7 held and 3
            // wanted, 7 are removed and 3 added, and a count of 0 leaves none.
            if (play.Held(item) > 0) inventory.RemoveItem(new(play.Item(item), play.Held(item)), updateSave: false);
            if (count > 0) inventory.AddItem(new(play.Item(item), count), updateSave: false);
        }
    }

    public static int Counted(this Play play, string key) => play.Service<ValueTrackerService>().GetValue(key);

    public static void MoveClock(this Play play, double seconds)
    {
        var time = play.Service<TimeService>();
        // The step is added to the offset already set, so two calls with 10 and 5 seconds move the
        // clock by 15.
        time.SetDebugTimeOffset(time.DebugTimeOffset + TimeSpan.FromSeconds(seconds));
    }

    public static bool CanClick(this Play play, string path) => play.Ui.Get<Button>(path).Interactable;
}
