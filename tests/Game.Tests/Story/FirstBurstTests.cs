using Lessons;
using R3;
using Talvik.Fight;

namespace Game.Tests.Story;

/// <summary>What players try first once Odell has poured tea, in the second fight of the opening run.</summary>
public class FirstBurstTests
{
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_first_tea_is_spilt_on_foes_and_the_door_that_Mrs_Pell_asks_for_lets_it_burst(bool usesCards)
    {
        using var play = Play.Boot(lessons: true);
        int bursts = 0;
        using var watch = play.Service<CombatService>().OnBurst.Subscribe(_ => bursts++);
        new Pupil(play) { UsesCards = usesCards }
            .PlayUntil(() => play.Ui.Texts().Any(static text => text.Contains("all wet or icy foes burst", StringComparison.Ordinal)));
        bursts = 0; // door and flask may have met by chance
        play.Press("<Keyboard>/1");
        play.Until(() => bursts > 0, seconds: 5);
        play.Until(() => play.Ui.Texts().Any(static text => text.StartsWith("Burst! ", StringComparison.Ordinal)), seconds: 1);
    }
}
