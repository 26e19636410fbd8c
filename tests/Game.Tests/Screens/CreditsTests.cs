/*
 * Opens the credits from the settings, checks that they replace the settings panel and scroll
 * without input, and closes them to get the panel back.
 */
using Engine.Ui;

namespace Game.Tests.Screens;

public class CreditsTests
{
    [Fact]
    public void Credits_open_from_the_settings_roll_by_themselves_and_lead_back()
    {
        using var play = Play.Scene("hub");
        play.Ui.Click("screen/settings");
        play.For(0.3f);
        play.Ui.Click("more/credits");
        play.For(0.5f);
        Assert.Null(play.Ui.TryFind("settings/panel"));
        Assert.Contains("The founding engineers", play.Ui.Read("credits/panel/window/list"));
        var list = play.Ui.Get<ScrollView>("credits/panel/window").Content;
        float before = list.AnchoredPosition.Y;
        play.For(1);
        // Nobody touches the list meanwhile: at least 10 shows that it rolls, at most 40 that it
        // does not jump.
        Assert.InRange(list.AnchoredPosition.Y, before + 10, before + 40);

        play.Ui.Click("credits/panel/close");
        play.For(0.3f);
        Assert.NotNull(play.Ui.TryFind("settings/panel"));
    }
}
