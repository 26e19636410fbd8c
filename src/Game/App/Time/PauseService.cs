using Engine.Streams;
using R3;
using Talvik.Barks;
using Talvik.Dialogue;
using Talvik.Potions;
using Talvik.Run;
using Talvik.Scenes;
using Talvik.Settings;
using Talvik.Tutorials;

namespace Talvik.Time;

/// <summary>Stops the game for a menu.</summary>
/// <param name="hubSceneName">Where a run that was given up ends.</param>
public sealed class PauseService(string hubSceneName, TimeService timeService, SceneLoaderService sceneLoaderService,
    DungeonService dungeonService, BarkService barkService, DialogueService dialogueService, SettingsService settingsService,
    FtueService ftueService, PotionsService potionsService)
{
    private readonly CurrentValue<bool> _isPauseMenuVisible = new(false), _isClosing = new(false);

    public void ShowPauseScreen()
    {
        timeService.PauseGame();
        _isPauseMenuVisible.Value = true;
    }

    public void HidePauseScreen()
    {
        _isPauseMenuVisible.Value = false;
        _isClosing.Value = false;
        timeService.ResumeGame();
    }

    /// <summary>
    /// The player closes the window. On the way through a realm the menu tells first what that costs; whoever closes it once more means it.
    /// </summary>
    /// <returns>Whether the game ends now.</returns>
    public bool Close()
    {
        if (_isClosing.Value || !dungeonService.IsOnTheWay) return true;
        _isClosing.Value = true;
        ShowPauseScreen();
        return false;
    }

    public Observable<PauseMenuModel?> ObservePauseModel() => _isPauseMenuVisible.CombineLatest(
        _isClosing, ftueService.ObserveActiveTutorial(),
        (visible, closing, tutorial) => !visible ? null : new PauseMenuModel
        {
            CanQuit = tutorial == null || closing,
            IsClosing = closing,
            ResumeClicked = HidePauseScreen,
            SettingsClicked = ShowSettings,
            QuitClicked = closing ? sceneLoaderService.QuitGame : QuitRun,
        });

    /// <summary>Opens the settings in place of the pause menu. The game stays paused.</summary>
    private void ShowSettings()
    {
        _isPauseMenuVisible.Value = false;
        settingsService.ShowSettingsScreen(canReplayIntroCutscene: false, callback: () => _isPauseMenuVisible.Value = true);
    }

    /// <summary>
    /// The menu stays until the loading screen covers it. Who has won or lost behind it is shown the end of the run instead, and what it
    /// paid.
    /// </summary>
    private void QuitRun()
    {
        if (dungeonService.IsResultRecorded)
        {
            HidePauseScreen();
            return;
        }
        potionsService.GiveBackDrunk();
        if (dungeonService.IsInRun) dungeonService.DungeonFinished(cleared: false); // not in the tower, and not twice
        barkService.ClearBarks();
        dialogueService.SetDialogue(null); // its last line would begin the fight of a room that is gone
        sceneLoaderService.ChangeGameEnvironmentScene(hubSceneName, persistState: true, preloadAction: HidePauseScreen);
    }
}
