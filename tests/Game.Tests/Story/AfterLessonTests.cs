using Engine.Rendering;

namespace Game.Tests.Story;

public class AfterLessonTests
{
    [Theory]
    [InlineData("thirteenth-stroke", false)]
    [InlineData("twelve", true)]
    public void Whoever_has_seen_the_ending_comes_home_to_a_mended_college_at_night(string lastLesson, bool isOver)
    {
        using var play = Play.Boot(save:
            $$"""{ "enabled": true, "version": 1, "tutorials": { "completedTutorials": ["{{lastLesson}}"] } }""");
        Assert.Equal(isOver, play.Ui.TryFind("labels/greenhouse") == null); // it says that the greenhouse is boarded up
        var light = play.Asset<Lighting>(isOver ? "lights/animatics/homecoming" : "lights/courtyard");
        Assert.Equal(light.RoomSun, play.Service<Stage>().Light.RoomSun);
    }

    [Fact]
    public void Whoever_has_come_to_the_gate_stays_in_the_courtyard_and_so_does_what_was_found()
    {
        using var play = Play.Boot(save:
            """{ "enabled": true, "version": 1, "tutorials": { "completedTutorials": ["landlord-at-the-gate", "crypt-case-1"] } }""");
        Assert.Equal(["landlord", "crypt-case-1"],
            play.Find("guests").Children.Where(static guest => guest.Active).Select(static guest => guest.Name));
    }
}
