/*
 * Tries views without a screen of their own by building small objects around them in a booted
 * game, setting their fields by name through With, and letting time pass. The countdown bar is
 * begun three times on the same instance, so each start also proves that nothing of the previous
 * one is left. The other test puts several views on one holder and reads what they did to objects,
 * heading and text.
 */
using Engine.Cameras;
using Engine.Objects;
using Engine.Ui;
using Engine.Values;
using Talvik.Encounters;
using Talvik.Entities;
using Talvik.GameContexts;
using Talvik.Presentation.Cameras;
using Talvik.Screens.Run;
using Talvik.UI;

namespace Game.Tests.Screens;

/// <summary>Views that authors may put into a scene, tried in the courtyard.</summary>
public class SmallViewTests
{
    [Fact]
    public void A_countdown_bar_drains_turns_red_on_the_way_and_starts_afresh_when_it_is_begun_again()
    {
        using var play = Play.Boot();
        var (red, root) = (new Colour(1, 0, 0), Panel(play));
        var (image, label, group) = (root.Add<Image>(), root.Add<Label>(), root.Add<CanvasGroup>());
        // Time is a share of the delay: with 4 seconds and 0.5 the bar is still white after 1
        // second and red after 3, when a single second is left.
        DelayedActionBar.IntervalData[] intervals = [new() { Time = 0.5f, GraphicColors = [new() { Graphic = image, Color = red }] }];
        var bar = new AutoDialogContinueBar().With("bar", image).With("timeRemainingText", label).With("canvasGroup", group)
            .With("intervalDatas", intervals);
        root.Add(bar);
        play.Frame();
        Assert.Equal(0, group.Alpha);

        bar.BeginShowingDelay(4, useScaledTime: false);
        play.For(1);
        // One second of four has gone, so the label reads 3 and the group, hidden until now, is
        // fully visible.
        Assert.Equal((1, "3", Colour.White), (group.Alpha, label.Text, image.Colour));
        play.For(2);
        Assert.Equal(("1", red), (label.Text, image.Colour));
        Assert.Equal(0.25, image.FillAmount, 0.02);

        // Begun while the last countdown still has a second to go: the colour and the fill must
        // both return, not go on from red and 0.25.
        bar.BeginShowingDelay(4, useScaledTime: false);
        play.For(1);
        Assert.Equal(Colour.White, image.Colour);
        Assert.Equal(0.75, image.FillAmount, 0.02);
        // The waits come to 4.5 seconds, past the delay of 4. Running out empties the bar and
        // hides the group.
        play.For(3.5f);
        Assert.Equal((0, 0), (image.FillAmount, group.Alpha));

        bar.BeginShowingDelay(4, useScaledTime: false);
        play.For(1);
        // Ending it by hand empties the bar too, but leaves the group visible, unlike a countdown
        // that runs out.
        bar.EndShowingDelay();
        play.For(1);
        Assert.Equal((0, 1), (image.FillAmount, group.Alpha));
    }

    [Fact]
    public void Switches_follow_the_scene_a_billboard_the_camera_and_the_banner_the_room()
    {
        using var play = Play.Boot();
        // Each of the three starts in the opposite state to the one asserted below, so a view that
        // does nothing fails the test.
        var (inHub, inFights, ending) = (new SceneObject("in-hub")
        { Active = false }, new SceneObject("in-fights"), new SceneObject("ending"));
        // The holder stays inactive until its views, their fields and its angle are set; switching
        // it on then starts them with everything in place.
        var holder = new SceneObject("holder", play.Place) { Active = false };
        SceneObjectHandler.SceneObjectsGroup[] groups =
        [
            new() { SceneTypes = [SceneType.Combat], ObjectsToEnable = [inFights] },
            new() { SceneTypes = [SceneType.HUB], ObjectsToEnable = [inHub], ObjectsToDisable = [inFights] },
        ];
        holder.Add(new SceneObjectHandler().With("sceneObjectsGroups", groups));
        holder.Add(new OverrideGameOverScreen().With("gameOverScreenRoot", ending));
        holder.Add<Script_Billboard>();
        holder.Transform.EulerAngles = new Vector3(30, 140, 0);
        holder.Active = true;
        play.For(0.1f);

        Assert.Equal((true, false, false), (inHub.Active, inFights.Active, ending.Active));
        // The camera's direction is flattened before comparing, so the billboard must take its
        // heading only and lose the tilt of 30 degrees given above.
        var ahead = Vector3.Normalize(play.Service<CameraSteps>().Main!.View.Forward with { Y = 0 });
        Assert.True(Vector3.Distance(ahead, holder.Transform.Forward) < 0.01f);

        var title = Panel(play).Add<Label>();
        var banner = new WaveCompletedBanner().With("titleText", title).With("regularWaveCompleteTitle", "Won")
            .With("bossWaveCompleteTitle", "Beaten");
        // The foe in the back row alone decides the title, and the second round also shows that
        // Setup replaces the words of the first.
        foreach (var (foe, words) in ((string, string)[])[("dust-bunny", "Won"), ("landlord", "Beaten")])
        {
            banner.Setup(new EncounterConfig { Event = new EncounterEvent { BackRowObjects = [play.Asset<EnemyConfig>("foes/" + foe)] } });
            Assert.Equal(words, title.Text);
        }
    }

    private static SceneObject Panel(Play play) => new("panel", play.Place, transform: new UiRect());
}
