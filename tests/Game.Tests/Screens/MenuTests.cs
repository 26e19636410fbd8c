/*
 * Drives the settings screen and the pause menu in a running scene: a test starts a Play, clicks,
 * drags or presses keys, then checks what the screen reads against the services behind it. Tests
 * in the hub load that scene directly, while those about pausing begin with InARun, which waits
 * until an encounter is on. Open clicks and then lets the panel finish moving, so a bare Click is
 * used where the moment right after it matters. GameTime and GameLoop are read statically, and
 * every Play is disposed when its test returns.
 */
using Engine.Loop;
using Engine.Sound.Mixing;
using Engine.Ui;
using R3;
using Talvik.Dialogue;
using Talvik.Encounters;
using Talvik.Haptics;
using Talvik.Quality;
using Talvik.Run;
using Talvik.Saves;
using Talvik.Settings;
using Talvik.Time;
using Talvik.Tutorials;

namespace Game.Tests.Screens;

/// <summary>The settings and the pause menu, used as a player does.</summary>
public class MenuTests
{
    /// <summary>
    /// Seconds that pass after a click so that a panel has come or gone before it is looked up.
    /// </summary>
    private const float Motion = 0.3f;

    [Fact]
    public void Settings_act_at_once_and_come_back_with_the_save()
    {
        using var play = Play.Scene("hub");
        var mixer = play.Service<Mixer>();
        Open(play, "screen/settings");
        Assert.Equal("100%", play.Ui.Read("all/percent"));

        play.Ui.Drag("music/slider/line/way/knob", new Vector2(-400, 0));
        play.Service<HapticFeedbackService>().ToggleVibration(false); // no computer has a switch for it
        play.Ui.Click("battery-saver/toggle");
        Assert.Equal("0%", play.Ui.Read("music/percent"));
        // The mixer counts from 0 at full volume down to -80 at silence, so 0% music is -80 while
        // the overall volume stays at 0.
        Assert.Equal(-80, mixer.GetVolume("MusicVolume")!.Value, 0.01f);
        Assert.Equal(0, mixer.GetVolume("AudioVolume")!.Value, 0.01f);
        Assert.Equal(30, play.Service<HostProgram>().FrameRate);

        var settings = play.Service<SettingsService>();
        settings.SetGameSpeed(1.5f);
        // The override goes on top of the player's own 1.5 and must stay out of the save, which is
        // checked for 1.5 below.
        settings.SetGameSpeedOverride(3);
        var save = new SaveData();
        settings.GetSaveData(save);
        // Loading null brings back the defaults: full music, 60 frames and vibration. What returns
        // after the next load can therefore only come from the save.
        settings.LoadSaveData(null);
        Assert.Equal("100%", play.Ui.Read("music/percent"));
        Assert.Equal(60, play.Service<HostProgram>().FrameRate);
        Assert.True(play.Service<HapticFeedbackService>().VibrationEnabled);
        settings.LoadSaveData(save);
        Assert.False(play.Service<HapticFeedbackService>().VibrationEnabled);
        Assert.Equal("0%", play.Ui.Read("music/percent"));
        Assert.Equal(1.5f, save.Settings!.GameSpeed);
        Assert.True(play.Service<QualityService>().BatterySaverEnabled);
    }

    [Fact]
    public void Volumes_are_told_in_whole_percents_that_never_say_silent_too_early()
    {
        using var play = Play.Scene("hub");
        Open(play, "screen/settings");
        // Percents round up, so 0.001 reads 1% and 0.333 reads 34%. As floats 0.15 and 0.6 lie a
        // hair above their decimal values, and a bare ceiling would give 16% and 61%.
        Assert.Equal(["1%", "15%", "34%", "60%", "100%"], new[] { 0.001f, 0.15f, 0.333f, 0.6f, 1 }.Select(volume =>
        {
            play.Service<SettingsService>().LoadSaveData(new SaveData { Settings = new SettingsSaveData { AudioVolume = volume } });
            return play.Ui.Read("all/percent");
        }));
    }

    [Fact]
    public void The_game_stands_still_from_the_pause_button_through_the_settings_until_the_player_resumes()
    {
        using var play = InARun();
        Open(play, "pause/button");
        Assert.Equal(0, GameTime.Scale);

        Open(play, "panel/settings");
        Assert.Null(play.Ui.TryFind("panel/resume"));
        play.Ui.Click("panel/close");
        // The settings have to finish leaving while the scale is 0, so their motion cannot depend
        // on game time.
        play.For(Motion);
        Assert.Equal(0, GameTime.Scale);

        play.Ui.Click("panel/resume");
        // Time runs again on the click itself, before the panel has gone.
        Assert.Equal(1, GameTime.Scale);
        play.For(Motion);
        Assert.Null(play.Ui.TryFind("panel/resume"));
        Assert.False(play.Service<TimeService>().IsPaused);

        play.Press("<Keyboard>/escape");
        Assert.Equal(0, GameTime.Scale);
        play.For(Motion);
        play.Press("<Keyboard>/escape");
        Assert.Equal(1, GameTime.Scale);
    }

    [Fact]
    public void A_run_that_is_given_up_ends_in_the_courtyard_and_leaves_nothing_there()
    {
        using var play = InARun();
        bool fightBegun = false;
        // The callback belongs to the end of the dialogue; quitting has to drop the dialogue
        // without calling it.
        play.Service<DialogueService>()
            .SetDialogue(new DialogueGraph { Nodes = [new() { IsStartingNode = true }] }, () => fightBegun = true);
        DialogueScreenModel? line = null;
        play.Service<DialogueService>().ObserveDialogueScreenModel().Subscribe(model => line = model);
        Assert.NotNull(line);
        play.For(Motion);
        Open(play, "pause-on-top/break");
        play.Ui.Click("panel/quit");
        play.WaitFor(() => play.Ui.TryFind("screen/settings") != null);
        // Three more seconds give a late callback or a leftover line the chance to show up before
        // the checks.
        play.For(3);
        Assert.Equal(1, GameTime.Scale);
        Assert.Null(line);
        Assert.False(fightBegun);
        Assert.Equal(["scenes/hub"], GameLoop.Current.Scenes.All.Where(scene => !scene.Lasts).Select(scene => scene.Name));
    }

    [Fact]
    public void Whoever_has_won_behind_the_menu_cannot_quit_before_the_rewards()
    {
        using var play = InARun();
        var run = play.Service<DungeonService>();
        run.DungeonStarted(null);
        play.For(Motion);
        Open(play, "pause/button");
        // The win is recorded while the menu is already open, so its quit button is still there to
        // be clicked.
        run.RecordResult(cleared: true);
        play.Ui.Click("panel/quit");
        play.For(3);
        // The click ends the pause but not the run.
        Assert.Equal((true, 1), (run.IsInRun, GameTime.Scale));
    }

    [Fact]
    public void Nobody_quits_in_the_middle_of_a_lesson()
    {
        using var play = InARun();
        // The lesson lasts longer than the 0.3 seconds Open takes, and the two seconds after
        // resuming outlast it.
        play.Teach(new AwardInventoryItemStep().With("delay", 1f));
        play.Frame();
        Open(play, "pause/button");
        Assert.Null(play.Ui.TryFind("panel/quit"));

        play.Ui.Click("panel/resume");
        play.For(2);
        Open(play, "pause/button");
        Assert.NotNull(play.Ui.TryFind("panel/quit"));
    }

    [Fact]
    public void A_screen_that_leaves_lets_clicks_through_and_one_that_comes_back_meanwhile_stays()
    {
        using var play = Play.Scene("hub");
        Open(play, "screen/settings");
        play.Ui.Click("panel/close");
        // No time passes between the two clicks, so this one has to get through the panel that is
        // still leaving.
        play.Ui.Click("screen/settings");
        play.For(Motion);
        Assert.Equal(1, play.Find("screens/settings").Get<CanvasGroup>()!.Alpha);
        play.Ui.Click("panel/close");
    }

    private static Play InARun()
    {
        var play = Play.Scene("dungeon");
        play.WaitFor(() => play.Service<EncounterService>().InEvent);
        return play;
    }

    private static void Open(Play play, string button)
    {
        play.Ui.Click(button);
        play.For(Motion);
    }
}
