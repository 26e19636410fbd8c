/*
 * Works the crafting bench through the screen and, where a disabled button would hide the answer,
 * through the screen's model. Levels, payment and the running cost label are checked against
 * amounts that each test sets first.
 */
using Talvik.Crafting;
using Talvik.Player;

namespace Game.Tests.Economy;

public sealed class CraftingBenchTests
{
    [Fact]
    public void A_job_opens_with_its_level_and_is_crafted_for_as_long_as_all_of_its_cost_is_held()
    {
        using var play = Play.Boot();
        var (bench, player) = (play.Service<CraftingService>(), play.Service<IPlayerService>());
        play.Hold(("level-notes", 8), ("coin", 39), ("level-textbook", 0));
        player.DebugModifyPlayerLevel(3);
        bench.ShowCrafting();
        play.For(0.5f);
        Assert.Equal("Player level 5", play.Ui.Read("job/locked"));
        Assert.False(play.CanClick("crafting/stage/craft"));

        // The three levels above stop one short of the job, so this single one opens it.
        player.DebugModifyPlayerLevel(1);
        play.Visit("job/craft");
        Assert.Equal((4, 19, 1), (play.Held("level-notes"), play.Held("coin"), play.Held("level-textbook")));
        Assert.False(play.CanClick("job/craft"));
        // The job took 4 notes and 20 coins, so 19 coins are one too few although the notes
        // suffice. Calling the model passes by the disabled button and shows that the craft itself
        // refuses.
        bench.ObserveCraftingScreenModel().Now()!.SelectedRecipe!.CraftItem!();
        Assert.Equal((4, 1), (play.Held("level-notes"), play.Held("level-textbook")));

        // The second recipe goes the other way: one textbook becomes three notes, 4 + 3 = 7.
        bench.ObserveCraftingScreenModel().Now()!.Recipes[1].SelectRecipe!();
        play.Visit("crafting/stage/craft");
        Assert.Equal((7, 0), (play.Held("level-notes"), play.Held("level-textbook")));
    }

    [Fact]
    public void What_is_held_counts_down_to_what_a_job_has_left()
    {
        using var play = Play.Boot();
        play.Hold(("level-notes", 8), ("coin", 820));
        play.Service<IPlayerService>().DebugModifyPlayerLevel(4);
        play.Service<CraftingService>().ShowCrafting();
        play.For(0.5f);
        Assert.Equal("Notes 8/4 Coins 820/20", play.Ui.Read("plan/drawing/costs"));
        play.Ui.Click("crafting/stage/craft");
        play.For(0.1f);
        // Matches 801 to 819 only, so the label must have left 820 and not yet reached 800.
        Assert.Matches(@"Coins 8(0[1-9]|1\d)/20", play.Ui.Read("plan/drawing/costs"));
        play.For(0.5f);
        Assert.Equal("Notes 4/4 Coins 800/20", play.Ui.Read("plan/drawing/costs"));
    }
}
