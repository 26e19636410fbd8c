/*
 * Tries single widgets from the game's templates on a bench screen and reads what their labels
 * say. Show copies a widget there by name, and its path, such as bench/button, is then used for
 * clicks and presses. The game is booted on first use and kept for the length of one test, so the
 * plain formatting cases run without it. Waits are chosen just short of a limit and just past it.
 */
using Engine.Content;
using Engine.Objects;
using Engine.Ui;
using R3;
using Talvik.Common.UI;
using Talvik.Inventory;
using Talvik.Loot;
using Talvik.Time;
using Talvik.Tooltips;
using Talvik.UI;

namespace Game.Tests.Screens;

public sealed class WidgetTests : IDisposable
{
    /// <summary>
    /// Booted when first read, then kept: every later read within the test gets the same game.
    /// </summary>
    private Play Play => field ??= Play.Boot();

    private SceneObject? _screen;

    /// <summary>
    /// Asks for the bench and not for Play, because reading Play here would boot a game only to
    /// throw it away.
    /// </summary>
    public void Dispose()
    {
        if (_screen != null) Play.Dispose();
    }

    /// <summary>
    /// Seconds are rounded up first, so 59.2 becomes 60 and reads 1m 0s. Units beyond the limit are
    /// then dropped, not rounded: 3725 is 1h 2m 5s and reads 1h 2m. Without a limit all are
    /// written, and a zero between or at the end stays.
    /// </summary>
    [Theory]
    [InlineData(3725, 2, "1h 2m")]
    [InlineData(3605, 2, "1h 0m")]
    [InlineData(59.2, 2, "1m 0s")]
    [InlineData(90061, null, "1d 1h 1m 1s")]
    [InlineData(0, null, "0s")]
    public void Time_is_written_from_its_largest_unit_and_rounded_up(double seconds, int? units, string text) =>
        Assert.Equal(text, TimerLabel.FormatTimeSpan(TimeSpan.FromSeconds(seconds), units));

    [Fact]
    public void Prices_badges_and_odds_read_as_the_player_expects()
    {
        var gems = new InventoryItemQuantity(Play.Asset<InventoryItemDefinition>("items/gem"), 10);
        // One model reads differently by widget: the cost tells owned and needed, the price only
        // what is needed. A price of zero reads Free, unless it cannot be bought with hard
        // currency; then owned and needed return.
        Assert.Equal("5/10", Read("cost", new ItemCostModel(gems, owned: 5)));
        Assert.Equal("10", Read("price", new ItemCostModel(gems, owned: 5)));
        Assert.Equal("Free", Read("price", new ItemCostModel(gems with { Quantity = 0 }, owned: 3)));
        Assert.Equal("3/0", Read("price", new ItemCostModel(gems with { Quantity = 0 }, owned: 3, purchaseableWithHardCurrency: false)));
        Assert.Equal(["", "7", "99+", "!"], new CtaModel[] { new(0), new(7), new(100), new(true) }.Select(badge => Read("badge", badge)));
        Assert.Equal("33.33 %", Read("odds-tile", new RewardItemPreviewModel { DropRate = 1 / 3f }));

        string Read<T>(string widget, T model)
        {
            var shown = Show(widget);
            // The type of the model picks the view model on the widget, and setting it updates the
            // labels at once, as they are read without a frame in between.
            shown.Get<AbstractViewModel<T>>()!.Model = model;
            return string.Join(' ', shown.GetAllBelow<Label>().Where(label => label.Runs).Select(label => label.Text));
        }
    }

    [Fact]
    public void Money_rolls_to_its_new_number_also_when_it_is_hidden_on_the_way_and_a_timer_runs_out()
    {
        var (money, timer) = (Show("money"), Show("timer"));
        var number = money.GetBelow<Label>()!;
        int before = int.Parse(number.Text);
        timer.Get<TimerLabel>()!.SetTimer(Play.Service<TimeService>().Now.AddSeconds(1.5));

        Play.Service<InventoryService>().AddItem(new(Play.Asset<InventoryItemDefinition>("items/coin"), 400), updateSave: false);
        Play.For(0.1f);
        // After 0.1 seconds the number has left the old value and not reached the new one, which
        // proves that it rolls.
        Assert.InRange(int.Parse(number.Text), before + 1, before + 399);
        // Hiding cuts the roll short, and the full sum has to be there as soon as the widget is
        // back, not a number from halfway.
        money.Active = false;
        money.Active = true;
        // The timer has 1.4 of its 1.5 seconds left, rounded up to 2s.
        Assert.Equal(($"{before + 400}", "2s"), (number.Text, timer.GetBelow<Label>()!.Text));
        Play.For(1.5f);
        Assert.Equal("Ready!", timer.GetBelow<Label>()!.Text);
    }

    [Fact]
    public void A_tooltip_finds_room_and_closes_by_a_tap_beside_it_by_its_time_or_with_its_target()
    {
        var button = Show("button");
        var target = (UiRect)button.Transform; // in the upper left corner
        var tooltips = Play.Service<TooltipService>();
        var words = new TooltipParams { Title = "Nerds", Contents = "Beat athletes.", TapToClose = true };
        // Only the first click opens the tooltip. The second one on the same button is thus purely
        // a tap beside the bubble and cannot open it again.
        using var clicks = button.Get<Button>()!.Clicked.Take(1).Subscribe(_ => tooltips.ShowTooltip(target, words));
        bool IsShown() => Play.Ui.TryFind("tooltip/area") != null;
        Engine.Rendering.Area Bubble() => UIUtils.GetScreenRect((UiRect)Play.Ui.Find("tooltip/area/bubble").Transform);

        Play.Ui.Click("bench/button");
        Assert.Equal("Nerds Beat athletes.", Play.Ui.Read("tooltip/area"));
        // Heights grow upwards: a top below the target's bottom means that the bubble hangs under
        // a target in the upper corner, where there is no room above.
        Assert.True(Bubble().Left >= 0 && Bubble().Top < UIUtils.GetScreenRect(target).Bottom);
        Play.Ui.Click("tooltip/area/bubble");
        Assert.True(IsShown());
        Play.Ui.Click("bench/button");
        Assert.False(IsShown());

        // Further down and to the right there is room above, so the bubble is now expected over
        // its target.
        target.AnchoredPosition += new Vector2(500, -400);
        tooltips.ShowTooltip(target, words with { HasCloseTimer = true, CloseTimer = 1 });
        Assert.True(Bubble().Bottom > UIUtils.GetScreenRect(target).Top);
        Play.For(1.1f);
        Assert.False(IsShown());

        tooltips.ShowTooltip(target, words);
        // No tap and no timer here: the target's disappearance alone has to close the tooltip by
        // the next frame.
        button.Active = false;
        Play.Frame();
        Assert.False(IsShown());
    }

    [Fact]
    public void A_hold_that_is_let_go_drains_and_the_next_one_goes_on_from_there()
    {
        int selected = 0;
        // The hold needs 2 seconds. After 1.5 held and 0.5 let go about 1.0 is left; 0.9 more
        // makes 1.9, too little, and another 0.2 makes 2.1. Without draining it would have fired
        // at the first check, and from zero it would not fire at the second.
        using var holds = Show("button").Add<HoldToSelect>().With("holdDuration", 2f).ObserveSelected().Subscribe(_ => selected++);
        Play.Ui.Press("bench/button");
        Play.For(1.5f);
        Play.Ui.Release();
        Play.For(0.5f);
        Play.Ui.Press("bench/button");
        Play.For(0.9f);
        Assert.Equal(0, selected);
        Play.For(0.2f);
        Assert.Equal(1, selected);
        // Holding on for longer than a whole further hold must not select again.
        Play.For(3);
        Assert.Equal(1, selected);
    }

    /// <summary>Puts a widget on a screen above all others of the courtyard.</summary>
    private SceneObject Show(string widget)
    {
        // The bench is made once per test, so several widgets can stand on it together.
        if (_screen == null)
        {
            _screen = new SceneObject("bench", Play.Place, new UiRect());
            _screen.Add(new Canvas().With("order", 1000));
        }
        var shown = Play.Asset<Template>("widgets/" + widget).Root.Copy(_screen);
        // The copy takes the plain widget name, which the paths in the tests rely on.
        shown.Name = widget;
        Play.Frame();
        return shown;
    }
}
