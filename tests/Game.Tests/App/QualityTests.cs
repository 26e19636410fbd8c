/*
 * Checks two things about how the game looks and runs: when the average frame rate is reported,
 * and how overrides of the ambient light are stacked and undone. The first plays the hub scene and
 * collects matching log lines, while the second needs only a Stage and a RenderingService.
 */
using Engine.Diagnostics;
using Engine.Rendering;
using Talvik.Analytics;
using Talvik.Encounters;
using Talvik.Quality;
using Talvik.Roster;

namespace Game.Tests.App;

public class QualityTests
{
    [Fact]
    public void The_frame_rate_is_reported_after_a_fresh_room_unless_a_screen_with_heroes_comes_first()
    {
        using var play = Play.Scene("hub");
        play.Service<AnalyticsService>().Initialise();
        var reports = new List<string>();
        // Written outlives this test, so Note has to be taken off again at the end.
        Log.Written += Note;
        play.Service<EncounterService>().TriggerPortalInEvent();
        play.For(4);
        play.Service<CharacterService>().ShowUpgradeScreen(play.Service<CharacterConfigDB>().GetAllConfigs()[0]);
        // The first report is there about seven seconds after the portal, because the upgrade
        // screen was opened on the way.
        play.For(3.1f);
        string report = "SendDevicePerformanceAction - HUB Average FPS: 60";
        Assert.Equal([report], reports);

        play.Service<EncounterService>().TriggerPortalInEvent();
        // Without such a screen the second report comes later, between 24.9 and 25.2 seconds after
        // the portal.
        play.For(24.9f);
        Assert.Single(reports);
        play.For(0.3f);
        Assert.Equal([report, report], reports);
        Log.Written -= Note;

        void Note(LogEntry entry)
        {
            if (entry.Text.StartsWith("SendDevicePerformanceAction", StringComparison.Ordinal)) reports.Add(entry.Text);
        }
    }

    [Fact]
    public void The_light_of_a_place_returns_when_nobody_changes_it_any_more_and_the_next_place_has_its_own()
    {
        var stage = new Stage(new Lighting { Sky = new Vector3(0.2f, 0.4f, 0.6f), Ground = new Vector3(0.3f, 0.1f, 0) });
        var service = new RenderingService(stage);
        var (red, blue) = (new Vector3(1, 0, 0), new Vector3(0, 0, 1));
        service.OverrideAmbientLighting("boss", new AmbientLightingSettings { AmbientColour = red });
        service.OverrideAmbientLighting("moon", new AmbientLightingSettings { AmbientColour = blue, AmbientIntensity = 0.5f });
        // The latest override wins, and its intensity scales the colour: blue at 0.5 gives (0, 0,
        // 0.5) for both sky and ground.
        Assert.Equal((blue / 2, blue / 2), (stage.Light.Sky, stage.Light.Ground));

        service.ClearAmbientLightingOverride("moon");
        // Clearing the same key twice must do no harm, and "boss" stays in force.
        service.ClearAmbientLightingOverride("moon");
        Assert.Equal((red, red), (stage.Light.Sky, stage.Light.Ground));

        var place = stage.Light;
        // A new place brings its own Lighting. Clearing "boss" must restore the old object, still
        // held in place, and leave this one alone.
        stage.Light = new Lighting { Sky = blue };
        service.ClearAmbientLightingOverride("boss");
        Assert.Equal(blue, stage.Light.Sky);
        Assert.InRange(Vector3.Distance(new Vector3(0.2f, 0.4f, 0.6f), place.Sky), 0, 1e-6f);
        Assert.InRange(Vector3.Distance(new Vector3(0.3f, 0.1f, 0), place.Ground), 0, 1e-6f);
    }
}
