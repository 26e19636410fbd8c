using Engine.Loop;
using Talvik.Abilities;
using Talvik.Config;
using Talvik.Player;
using Talvik.Saves;
using Talvik.Settings;
using Talvik.Tutorials;

namespace Game.Tests.Story;

/// <summary>The lesson about the best moment of a fight, as players meet it.</summary>
public class FirstRingTests
{
    [Theory]
    [InlineData(false, false)]
    [InlineData(false, true)]
    [InlineData(true, false)]
    public void A_great_blow_stands_still_until_the_player_has_read_how_to_stop_it_and_then_it_is_stopped_and_cheered(bool isAuto, bool byKey)
    {
        using var play = Play.Scene("tests/story");
        play.Service<SettingsService>().SetAutoPlayActive(isAuto);
        play.Hero("Bruna");
        Learn(play);
        var blow = play.Foe("keepers/family-trunk/level-1").Ability(1);

        play.Until(() => play.IsTeaching() && GameTime.Scale == 0, seconds: 40);
        Assert.Equal(AbilityPhase.Casting, blow.State.Phase);
        float left = blow.RemainingCharge;
        play.For(3);
        Assert.Equal((0, left), (GameTime.Scale, blow.RemainingCharge));
        while (play.Lessons().FingerPointer == null)
        {
            play.Press("<Keyboard>/space");
            play.For(0.3f);
        }
        Assert.Equal(0, GameTime.Scale);
        Assert.True(left - blow.RemainingCharge < 0.5f);

        if (byKey) play.Press("<Keyboard>/2");
        else play.TapFinger();
        play.Until(() => blow.WasCalledOff, seconds: 2);
        play.For(0.2f);
        Assert.Contains("Stopped!", play.Ui.Texts());
        Assert.False(play.IsTeaching());
    }

    /// <summary>As in a journey that began before there was this lesson.</summary>
    [Fact]
    public void Whoever_has_seen_many_rings_is_not_taught_about_them()
    {
        using var play = Play.Scene("tests/story");
        play.Service<IPlayerService>().DebugModifyPlayerLevel(9);
        play.Hero("Bruna");
        Learn(play);
        var blow = play.Foe("keepers/family-trunk/level-1").Ability(1);
        play.Until(() => blow.State.Phase == AbilityPhase.Casting, seconds: 40);
        while (blow.State.Phase == AbilityPhase.Casting)
        {
            Assert.False(play.IsTeaching());
            play.Frame();
        }
    }

    /// <summary>As in the first run of one's own.</summary>
    private static void Learn(Play play)
    {
        var lessons = play.Service<TutorialsDatabase>().GetAllContents();
        lessons.RemoveAll(static lesson => lesson.Id != "first-ring");
        play.Lessons().SetAssetsInitialised(true);
        play.Lessons().LoadSaveData(new SaveData { Tutorials = new TutorialsSaveData { CompletedTutorials = ["first-run"] } });
        play.Service<IConfigService>().UpsertConfig(new TutorialConfig { TutorialsEnabled = true });
    }
}
