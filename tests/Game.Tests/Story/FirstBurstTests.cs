using Lessons;
using R3;
using Talvik.Counters;
using Talvik.Fight;

namespace Game.Tests.Story;

/// <summary>What players try first once Odell has poured tea, in the second fight of the opening run.</summary>
public class FirstBurstTests
{
    [Fact]
    public void The_first_tea_is_spilt_on_foes_and_the_door_that_Mrs_Pell_asks_for_lets_it_burst()
    {
        using var play = Play.Boot(lessons: true);
        int bursts = 0;
        using var watch = play.Service<CombatService>().OnBurst.Subscribe(_ => bursts++);
        new Pupil(play) { UsesCards = false }.PlayUntil(() => IsAsked(play));
        Assert.DoesNotContain("Hit hard!", play.Ui.Texts()); // nobody can do two things at once
        play.Press("<Keyboard>/1");
        play.Until(() => bursts > 0, seconds: 5);
        play.Until(() => play.Ui.Texts().Any(static text => text.StartsWith("Burst! ", StringComparison.Ordinal)), seconds: 1);
    }

    /// <summary>They had just done it by themselves, and the fight stood still until they did it again.</summary>
    [Fact]
    public void Whoever_has_made_foes_burst_unasked_is_not_asked_for_it()
    {
        using var play = Play.Boot(lessons: true);
        play.Service<ValueTrackerService>().UpdateValue(TrackerKeyConstants.Burst, 1);
        bool isAsked = false;
        var pupil = new Pupil(play) { UsesCards = false };
        pupil.PlayUntil(() => (isAsked |= IsAsked(play)) || pupil.HasLearnt("opening-run"));
        Assert.False(isAsked);
    }

    private static bool IsAsked(Play play) =>
        play.Ui.Texts().Any(static text => text.Contains("all wet or icy foes burst", StringComparison.Ordinal));
}
