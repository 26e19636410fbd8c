/*
 * Plays the yard scene through its real interface: a hero is picked by a screen button, a point on
 * the ground is clicked, and game time runs on before positions are compared. Each test loads a
 * scene of its own.
 */
using Engine.Cameras;
using Engine.Sound.Mixing;

namespace Game.Tests.DebugTools;

public class YardTests
{
    [Fact]
    public void A_chosen_hero_walks_around_the_fountain_to_where_the_player_clicks()
    {
        using var play = Play.Scene("yard");
        var odell = play.Find("odell").Transform;
        var fountain = new Vector3(0, 0, 1.2f);
        var goal = new Vector3(-1, 0, 4.6f);

        play.Ui.Click("screen/odell");
        play.ClickWorld(goal);
        // Samples the distance every 0.1 seconds for 6 seconds and keeps the smallest, since the
        // end position alone would not show a path through the water.
        float nearest = float.MaxValue;
        for (int i = 0; i < 60; i++)
        {
            play.For(0.1f);
            nearest = MathF.Min(nearest, Vector3.Distance(odell.Position, fountain));
        }

        Assert.InRange(Vector3.Distance(odell.Position, goal), 0, 0.3f);
        Assert.True(nearest > 1.9f, $"Odell went through the water, {nearest} from its middle");
    }

    [Fact]
    public void An_open_panel_keeps_clicks_from_the_world_and_sets_the_volume()
    {
        using var play = Play.Scene("yard");
        var bruna = play.Find("bruna").Transform;
        var before = bruna.Position;

        play.Ui.Click("screen/settings");
        play.Ui.Drag("music/slider/line/way/knob", new Vector2(-400, 0));
        // The same point is clicked again once the panel is closed, which proves that the panel
        // and not the spot kept Bruna still.
        play.ClickWorld(new Vector3(2, 0, -5));
        play.For(1);
        Assert.Equal("0%", play.Ui.Read("music/percent"));
        Assert.InRange(Vector3.Distance(before, bruna.Position), 0, 0.05f);

        play.Ui.Click("panel/close");
        play.ClickWorld(new Vector3(2, 0, -5));
        play.For(4);
        Assert.InRange(Vector3.Distance(new Vector3(2, 0, -5), bruna.Position), 0, 0.3f);
    }

    [Fact]
    public void Things_are_heard_from_where_the_player_looks()
    {
        using var play = Play.Scene("yard");
        play.Ui.Click("screen/odell");
        play.ClickWorld(new Vector3(-8, 0, -3));
        play.For(4);
        var view = play.Service<CameraSteps>().Main!.View;
        var ears = play.Service<Mixer>().Listener.Position;
        // The dot product of two unit vectors is 1 only if they point the same way, so the
        // listener must lie straight ahead of the eye. One behind the camera would give -1.
        Assert.InRange(Vector3.Dot(Vector3.Normalize(ears - view.Eye), view.Forward), 0.999f, 1.001f);
        Assert.InRange(Vector3.Distance(ears, play.Find("odell").Transform.Position), 0, 10);
    }
}
