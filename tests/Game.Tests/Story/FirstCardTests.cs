/*
 * Plays the lessons until Pim's line is on screen, lets some time pass, presses his key once, and
 * checks that his card goes off, time runs at full speed again and no finger is left pointing.
 */
using Engine.Loop;
using Lessons;
using Talvik.Abilities;

namespace Game.Tests.Story;

/// <summary>The first time that a new player presses Pim.</summary>
public class FirstCardTests
{
    [Theory]
    [InlineData(0.1f)]
    [InlineData(2)]
    public void Pim_throws_what_he_holds_as_soon_as_he_asks_for_that_and_no_finger_asks_again(float seconds)
    {
        using var play = Play.Boot(lessons: true);
        new Pupil(play) { UsesCards = false }
            .PlayUntil(() => play.Ui.Texts().Any(static text => text.Contains("I'll throw this", StringComparison.Ordinal)));
        // The press has to count whether it comes 0.1 s after the line or 2 s after it.
        play.For(seconds);
        play.Press("<Keyboard>/2");
        var flask = play.Party().Members[1].AbilitySet.UsualCard!;
        play.Until(() => flask.Phase is AbilityPhase.Casting or AbilityPhase.InProgress, seconds: 2);
        play.Until(() => GameTime.Scale == 1, seconds: 1);
        Assert.Null(play.Lessons().FingerPointer);
    }
}
