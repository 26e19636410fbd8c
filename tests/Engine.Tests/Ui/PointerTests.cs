/*
 * Settles who gets a click, a hover or a key when things lie over each other. Most tests build
 * Card, a button within a button, and put further screens on layers above it. Input goes through
 * screen.Probe, which refuses to click what a player could not reach, and the tests record which
 * Clicked or Started events follow. Keys obey the same covering as the pointer, so a popup takes
 * them from what is behind it.
 */
using Engine.Input;
using Engine.Objects;
using Engine.Ui;
using R3;

namespace Engine.Tests.Ui;

public class PointerTests
{
    /// <summary>
    /// "buy" lies in the lower right corner of "card", away from its middle, so aiming at "card"
    /// does not hit "buy".
    /// </summary>
    private const string Card = """
        "/card": { "UiRect": "left 100 300, top 100 200", "Image": { }, "Button": { },
            "/buy": { "UiRect": "right 10 100, bottom 10 60", "Image": { }, "Button": { }, "/text": { "Label": { "text": "Buy" } } } }
        """;

    [Fact]
    public void A_click_tells_everybody_in_order_and_only_the_topmost_button()
    {
        using var screen = new ScreenFixture(Card);
        var calls = new List<string>();
        screen.Get<Button>("card").Clicked.Subscribe(_ => calls.Add("card"));
        screen.Get<Button>("buy").Clicked.Subscribe(_ => calls.Add("first"));
        screen.Get<Button>("buy").Clicked.Subscribe(_ => calls.Add("second"));

        // The label is no button, so the click goes up to "buy", the nearest one that holds it,
        // and stops there without reaching "card".
        screen.Probe.Click("buy/text");
        Assert.Equal(["first", "second"], calls);

        // Pressed on one button and released over another: neither may count it as a click, so the
        // count stays at 2.
        screen.Probe.Press("buy");
        screen.Probe.MoveTo("card");
        screen.Probe.Release();
        Assert.Equal(2, calls.Count);
    }

    /// <summary>After a page that a click closed, some button below seemed to be recommended.</summary>
    [Fact]
    public void What_comes_under_a_resting_pointer_looks_pointed_at_only_when_that_moves()
    {
        using var screen = new ScreenFixture(Card);
        var page = screen.Show("page", """ "/close": { "UiRect": "left 100 300, top 100 200", "Image": { }, "Button": { } } """, "Pause");
        screen.Frames(1);
        // "close" has the same rectangle as "card", so the pointer rests over "card" as soon as
        // the page is gone.
        screen.Probe.Click("close");
        Assert.True(screen.Get<Button>("close").IsHovered);
        page.Active = false;
        screen.Frames(1);
        var (card, buy) = (screen.Get<Button>("card"), screen.Get<Button>("buy"));
        Assert.False(card.IsHovered || buy.IsHovered);
        screen.Probe.MoveTo("buy");
        screen.Frames(1);
        Assert.True(buy.IsHovered);
    }

    [Fact]
    public void A_grey_button_swallows_clicks_and_one_that_is_not_enabled_lets_them_through()
    {
        using var screen = new ScreenFixture(Card);
        var calls = new List<string>();
        var buy = screen.Get<Button>("buy");
        screen.Get<Button>("card").Clicked.Subscribe(_ => calls.Add("card"));
        buy.Clicked.Subscribe(_ => calls.Add("buy"));

        buy.Interactable = false;
        // A grey button still takes the click, so "card" behind it hears nothing. Click() called
        // from code does not ask whether the button is interactable.
        screen.Probe.Click("buy");
        Assert.Empty(calls);
        buy.Click();
        Assert.Equal(["buy"], calls);

        (buy.Interactable, buy.Enabled) = (true, false);
        // Switched off altogether, "buy" no longer takes the pointer, and the click falls to the
        // card that holds it.
        screen.Probe.Click("buy");
        Assert.Equal(["buy", "card"], calls);
    }

    [Fact]
    public void What_lies_on_top_takes_the_pointer_even_when_it_is_clear_unless_its_group_lets_it_through()
    {
        using var screen = new ScreenFixture(Card);
        int clicks = 0;
        screen.Get<Button>("buy").Clicked.Subscribe(_ => clicks++);
        var cover = screen.Show("cover", """ "/veil": { "UiRect": "fill", "CanvasGroup": { "alpha": 0 }, "/glass": { "Image": { } } } """, "Pause");
        screen.Frames(1);

        // An alpha of 0 hides the glass from the eye but not from the pointer. The probe names the
        // full path of what is in the way, so that a failing test tells its cause.
        var failure = Assert.Throws<InvalidOperationException>(() => screen.Probe.Click("buy"));
        Assert.Equal("The player cannot reach 'buy': 'cover/veil/glass' covers it.", failure.Message);
        screen.Probe.MoveTo(new Vector2(5, 5));
        Assert.True(GameUi.Current.IsPointerOver);

        screen.Get<CanvasGroup>("veil").BlocksPointer = false;
        screen.Probe.Click("buy");
        cover.Active = false;
        screen.Probe.Click("buy");
        Assert.Equal(2, clicks);
        // "buy" goes with the card that holds it. With the cover hidden too, nothing is left under
        // the pointer.
        screen.Get<Button>("card").Object.Active = false;
        Assert.False(GameUi.Current.IsPointerOver);
    }

    /// <summary>
    /// Each entry takes "high" out of the way differently. The first argument is "high", the second
    /// the place to move it to; its parent "holder" lies above "low" by order alone, so Order = 0
    /// puts it below.
    /// </summary>
    public static TheoryData<string, Action<SceneObject, SceneObject>> WaysToGo => new()
    {
        { "hidden", static (top, _) => top.Active = false },
        { "hidden with what it lies in", static (top, _) => top.Parent!.Active = false },
        { "destroyed", static (top, _) => top.DestroyNow() },
        { "moved elsewhere", static (top, place) => top.SetParent(place, keepWorld: false) },
        { "put below the other", static (top, _) => top.Parent!.Order = 0 },
        { "switched off", static (top, _) => top.Get<Image>()!.Enabled = false },
    };

    [Theory]
    [MemberData(nameof(WaysToGo))]
    public void What_went_is_out_of_the_pointers_way_at_once(string way, Action<SceneObject, SceneObject> go)
    {
        using var screen = new ScreenFixture("""
            "/elsewhere": { "UiRect": "right 0 100, bottom 0 100" },
            "/low": { "UiRect": "left 0 100, bottom 0 100", "Image": { "takesPointer": true } },
            "/holder": { "UiRect": "left 0 100, bottom 0 100", "/high": { "UiRect": "fill", "Image": { "takesPointer": true } } }
            """);
        var point = new Vector2(50);
        Assert.Equal("high", GameUi.Current.TopHit(point)?.Object.Name);

        // No frame runs between the change and the question, so the hit test must not answer from
        // what it knew in the last frame. The name of the way is the message when it fails.
        go(screen.Probe.Find("holder/high"), screen.Probe.Find("elsewhere"));
        Assert.True(GameUi.Current.TopHit(point)?.Object.Name == "low", way);
    }

    [Fact]
    public void A_group_that_is_not_interactable_greys_all_its_controls()
    {
        using var screen = new ScreenFixture(""" "/all": { "UiRect": "fill", "CanvasGroup": { "interactable": false }, """ + Card + " }");
        int clicks = 0;
        screen.Get<Button>("buy").Clicked.Subscribe(_ => clicks++);
        // The button's own Interactable is untouched; the group alone makes it ignore this click.
        // Once the group is interactable again the next click counts, which makes one.
        screen.Probe.Click("buy");
        screen.Get<CanvasGroup>("all").Interactable = true;
        screen.Probe.Click("buy");
        Assert.Equal(1, clicks);
    }

    [Fact]
    public void Pressing_a_card_of_the_fight_is_pressing_its_key()
    {
        using var screen = new ScreenFixture(Card);
        screen.Probe.Find("card").Add<OnScreenControl>().ControlPath = "<Keyboard>/1";
        var action = new InputAction("Ability 1", "<Keyboard>/1") { Enabled = true };
        int casts = 0;
        action.Started.Subscribe(_ => casts++);

        screen.Probe.Press("buy"); // a button inside has the click, the key is pressed all the same
        Assert.True(action.InProgress);
        screen.Probe.Release();
        Assert.False(action.InProgress);
        // The real key starts the action a second time, after the press on the card.
        screen.Probe.Key("<Keyboard>/1");
        Assert.Equal(2, casts);

        // The menu now covers the card, and its key is held back as well, so the count stays at 2.
        screen.Show("menu", """ "/cover": { "Image": { } } """, "Pause");
        screen.Frames(1);
        screen.Probe.Key("<Keyboard>/1");
        Assert.Equal(2, casts);
    }

    [Fact]
    public void A_shortcut_belongs_to_the_popup_before_the_screen_behind_it()
    {
        using var screen = new ScreenFixture("""
            "/back": { "UiRect": "left 0 60, top 0 60", "Image": { }, "Button": { }, "Shortcut": { "controlPath": "<Keyboard>/escape" } }
            """);
        var popup = screen.Show("popup", """
            "/dimmer": { "Image": { } },
            "/close": { "UiRect": "right 0 60, top 0 60", "Image": { }, "Button": { }, "Shortcut": { "controlPath": "<Keyboard>/escape" } }
            """);
        screen.Frames(1);
        var calls = new List<string>();
        screen.Get<Button>("back").Clicked.Subscribe(_ => calls.Add("back"));
        screen.Get<Button>("close").Clicked.Subscribe(_ => calls.Add("close"));

        screen.Probe.Key(ControlPaths.Escape);
        // A grey "close" still keeps Escape from "back", as the popup lies over it. That is why
        // three presses make two calls, and "back" answers only after the popup is gone.
        screen.Get<Button>("close").Interactable = false;
        screen.Probe.Key(ControlPaths.Escape);
        popup.Active = false;
        screen.Probe.Key(ControlPaths.Escape);
        Assert.Equal(["close", "back"], calls);
    }

    [Fact]
    public void The_finger_of_a_tutorial_takes_the_key_of_the_card_that_it_points_at()
    {
        using var screen = new ScreenFixture(Card);
        screen.Probe.Find("card").Add<OnScreenControl>().ControlPath = "<Keyboard>/1";
        screen.Show("finger", """ "/area": { "Image": { }, "Button": { "takesKeys": true } } """, "Pointer");
        screen.Frames(1);
        int taps = 0;
        screen.Get<Button>("area").Clicked.Subscribe(_ => taps++);

        // Key 1 belongs to the card under the finger's area and counts as a tap on that area. Key
        // 2 belongs to no card there and is ignored.
        screen.Probe.Key("<Keyboard>/1");
        screen.Probe.Key("<Keyboard>/2");
        Assert.Equal(1, taps);
    }
}
