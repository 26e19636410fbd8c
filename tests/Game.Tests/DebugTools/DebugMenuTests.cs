/*
 * Works the debug menu in a booted game: how it opens, how its panels stack, what its pages do,
 * and whether any control does harm. Tester makes the menu available, opens pages by name and
 * gives access to the rows of the current one. EnterRun takes the game into a dungeon for pages
 * that need a party and foes. The broad test goes through the pages with NextControl and Use, then
 * restarts the game to see that the save can still be read.
 */
using Engine.Diagnostics;
using Engine.Ui;
using R3;
using Talvik.DebugTools.Menu;
using Talvik.Fight;
using Talvik.Generation;
using Talvik.Roster;
using Talvik.Scenes;
using Talvik.Settings;
using Talvik.Time;
using Talvik.Worlds;

namespace Game.Tests.DebugTools;

public class DebugMenuTests
{
    [Fact]
    public void Three_quick_clicks_in_the_corner_open_the_menu_but_only_for_testers()
    {
        using var play = Play.Boot();
        // No Tester exists yet, so the three clicks must open nothing.
        Tester.Tap(play, 3);
        Assert.DoesNotContain("Debug Menu", play.Ui.Texts());

        var tester = new Tester(play);
        // Three near misses: too few clicks, too long a pause between them, and the wrong place.
        // They follow one another, so clicks left over from one must not count towards the next.
        Tester.Tap(play, 2);
        Tester.Tap(play, 3, pause: 0.35f);
        Tester.Tap(play, 3, x: 0.7f);
        Assert.Null(tester.Page);
        Tester.Tap(play, 3);
        Assert.Equal("Debug Menu", tester.Page?.TitleText);

        tester.Open("Build");
        // Minimising keeps the place in the menu: the next three clicks lead back to Build.
        // Closing is tried further down.
        play.Ui.Click("Panel/head/minimise");
        play.For(0.2f);
        Assert.Null(tester.Page);
        Tester.Tap(play, 3);
        Assert.Equal("Build", tester.Page?.TitleText);
        play.Ui.Click("Panel/head/back");
        play.For(0.4f);
        Assert.Equal("Debug Menu", tester.Page?.TitleText);

        tester.Open("Build");
        Assert.Single(play.Ui.Texts(), "FPS");
        // Once this is switched and the menu closed, three clicks no longer open it and FPS is
        // gone from the screen.
        play.Ui.Click("Toggle");
        play.Ui.Click("Panel/head/close");
        Tester.Tap(play, 3);
        Assert.Null(tester.Page);
        Assert.DoesNotContain("FPS", play.Ui.Texts());
    }

    [Fact]
    public void Panels_stack_and_leave_with_their_owner()
    {
        using var play = Play.Boot();
        var menu = new Tester(play).Menu;
        // The id that comes back is that of the panel, so it can serve as the parent of the next.
        // All elements are added in the name of this test, which is how they are removed together
        // below.
        int first = menu.AddButtonAndPanel(menu.RootPanelId, "First", this), second = menu.AddButtonAndPanel(first, "Second", this);
        int slider = menu.AddSlider(second, 0, 1, 10, 2, null, this);
        string typed = "";
        menu.AddInputField(second, "Name", (_, text) => typed = text, this);
        // A slider can neither hold a label nor be treated as one. Both calls say so by their
        // result and add nothing.
        Assert.Equal(DebugMenu.InvalidId, menu.AddLabel(slider, "A slider is no panel.", this));
        Assert.False(menu.ConfigureLabel(slider, "Nor is it a label."));

        menu.ShowRootPanel();
        menu.PushPanel(first, menu.RootPanelId);
        // The second argument names the panel that has to be on top. First already covers the
        // root, so this push is turned down; the same push from First works.
        menu.PushPanel(second, menu.RootPanelId);
        Assert.True(menu.IsOnlyPanelShowing(first));
        menu.PushPanel(second, first);
        play.For(0.3f);
        Assert.Equal(3, menu.SyncSliderValue(slider, 3));
        play.Ui.Click("Slider/slider");
        // After the click the slider stands at 5. Syncing with 3 returns 5, so the player's choice
        // wins over the value passed in.
        Assert.Equal(5, menu.SyncSliderValue(slider, 3), 0.1f);
        play.Ui.Click("Input Field");
        play.Ui.Type("Pim");
        Assert.Equal("Pim", typed);

        menu.PopPanelToFirst(second);
        Assert.True(menu.IsOnlyPanelShowing(menu.RootPanelId));
        // Two buttons with two panels, a slider and an input field make six; the refused label is
        // not among them.
        Assert.Equal(6, menu.RemoveAllElementsCreatedBy(this));
        play.For(0.3f);
        Assert.False(menu.IsPanelShowing(second));
    }

    [Fact]
    public void The_pages_change_the_game_and_follow_it()
    {
        using var play = Play.Boot();
        var tester = new Tester(play);

        tester.Open("Characters");
        tester.Click("Unlock all characters");
        // The hero is unlocked at the lowest level, so there is nothing to take away until it has
        // been raised.
        Assert.False(tester.Row<Button>("Decrease level").Interactable);
        tester.Click("Increase level");
        Assert.Contains("Rank 1 Level 2, Tokens 0", tester.Texts);

        tester.Open("Party");
        Assert.False(tester.Row<Button>("Kill member").Interactable);

        tester.Open("Inventory");
        tester.Rows.GetBelow<Slider>()!.Value = 7;
        tester.Click("Add Item");
        // Seven were added, and far more are asked for now. Removing must stop at 0.
        tester.Rows.GetBelow<Slider>()!.Value = 1000;
        Assert.DoesNotContain("CurrentAmount: 0", tester.Texts);
        tester.Click("Remove Item");
        Assert.Contains("CurrentAmount: 0", tester.Texts);

        tester.Open("Realms");
        tester.Click("Unlock all realms");
        Assert.Null(play.Service<WorldService>().NextWorld);
        tester.Click("Increase Realm Level");
        Assert.Contains(tester.Texts, text => text.StartsWith("Realm level: 2/", StringComparison.Ordinal));

        tester.Open("Time");
        // Moving the slider is just a choice; Update applies it, here as two days.
        tester.Row<Slider>("Day Offset").Value = 2;
        tester.Click("Update");
        Assert.Equal(TimeSpan.FromDays(2), play.Service<TimeService>().DebugTimeOffset);

        tester.Open("Logs");
        // The page shows the log as it was when opened, so the new line appears after Refresh.
        Log.Info("a new line");
        Assert.DoesNotContain("a new line", tester.Texts[^1]);
        tester.Click("Refresh");
        Assert.Contains("a new line", tester.Texts[^1]);

        EnterRun(play);
        tester.Open("Combat");
        // Gives one foe a shield, so that killing all has to get through it.
        play.Foe("landlord").ModifyShield(500);
        var foes = play.Service<CombatService>().AllEnemies;
        tester.Click("Kill All Enemies");
        Assert.All(foes, foe => Assert.True(foe.IsDead));

        tester.Open("Party");
        // The stats are fetched before the kill, so the same hero is looked at dead and alive.
        var hero = play.Party().Members[0].Stats;
        tester.Click("Kill member");
        Assert.True(hero.IsDead);
        tester.Click("Resurrect member");
        Assert.False(hero.IsDead);
    }

    /// <summary>
    /// Runs once from the start and once within a dungeon, where other controls can be used. In the
    /// order of pages, a name missing from the short list has index -1 and so comes first; the four
    /// listed pages follow in the order given.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void No_control_breaks_the_game_or_its_save(bool inRun)
    {
        using var play = Play.Boot();
        var tester = new Tester(play);
        if (inRun) EnterRun(play);
        tester.Menu.ShowRootPanel();
        play.For(0.1f);
        // The names are read before a page is opened, since opening replaces the rows. The count
        // is fixed so that a page that is added or lost gets noticed.
        var pages = tester.Rows.GetAllBelow<Button>().ConvertAll(button => button.Object.GetBelow<Label>()!.Text);
        Assert.Equal(24, pages.Count);

        // The pages that end the fight or leave the scene come last, so that the others meet the game as it was.
        foreach (string page in pages.OrderBy(page => Array.IndexOf(["Combat", "Party", "Animatics", "Tutorials"], page)))
        {
            tester.Open(page);
            // Using a control can rebuild the rows or enable others, so the next one is looked up
            // afresh each time until no unused one is left.
            var used = new HashSet<Control>();
            while (NextControl(tester, used) is { } control) Use(play, control);
            // One control raises this error on purpose. Its popup has to be closed, as it stops
            // the game.
            if (play.Problems.Remove("Test Error")) play.Ui.Click("error/panel/buttons/continue");
            play.Problems.RemoveAll(IsExpected);
            play.FailOnProblems();
        }
        // Leaves time for late effects of the last page, so that their problems are still caught.
        play.For(4);
        play.Problems.RemoveAll(IsExpected);

        // Starts again from the save. The heroes unlocked on the Characters page must still be so,
        // which shows that it was written and read in full.
        play.Restart();
        var heroes = play.Service<CharacterService>();
        Assert.All(heroes.AllCharacters, hero => Assert.True(heroes.State(hero).Unlocked));
    }

    /// <summary>Warnings that say why a control did nothing: an event's value is not known, or the scene cannot change now.</summary>
    private static bool IsExpected(string problem) => problem.StartsWith("Analytics: Couldn't find delegate", StringComparison.Ordinal)
        || problem.StartsWith("Tried to ", StringComparison.Ordinal);

    /// <summary>
    /// Add returns true for a control not seen before, so FirstOrDefault picks it and marks it as
    /// used in one go. "Kill party" sorts last because false comes before true, which lets the
    /// other controls meet a living party.
    /// </summary>
    private static Control? NextControl(Tester tester, HashSet<Control> used) => tester.Rows.GetAllBelow<Control>()
        .Where(control => control is not ProxySelectable && control.Interactable)
        .OrderBy(control => control.Object.GetBelow<Label>()?.Text == "Kill party").FirstOrDefault(used.Add);

    private static void Use(Play play, Control control)
    {
        (control as Button)?.Click();
        // Three quarters of the way, for example 7.5 between 0 and 10, so the value is at neither
        // end.
        if (control is Slider slider) slider.Value = (slider.Min + 3 * slider.Max) / 4;
        if (control is Dropdown dropdown) dropdown.Index = dropdown.Options.Count - 1;
        // Switches twice, so both directions are tried and the setting ends as it was.
        for (int i = 0; i < 2 && control is Toggle toggle; i++) toggle.On = !toggle.On;
        play.Frame();
        play.Frame();
    }

    /// <summary>
    /// Waits for the scene at hand before entering, because a scene cannot be changed while another
    /// is loading. It returns once foes have appeared, so callers can use them at once.
    /// </summary>
    private static void EnterRun(Play play)
    {
        play.WaitFor(() => !play.Service<SceneLoaderService>().IsLoading);
        play.Service<LevelEntryService>().EnterDungeon(play.Asset<DungeonInstanceDefinition>("realms/haunted-house"));
        play.WaitFor(() => !play.Service<SceneLoaderService>().IsLoading);
        play.Service<SettingsService>().SetAutoPlayActive(true); // it chooses the doors
        play.WaitFor(() => play.Foes().Length > 0);
    }
}
