using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Engine.Ui;
using R3;
using Talvik.Time;
using Talvik.UI;

namespace Talvik.Screens.Menus;

public sealed class PauseMenuViewModel : AbstractViewModel<PauseMenuModel>
{
    [Authored(Required = true)] private Button _resumeButton = null!;

    /// <summary>The area around the panel, which resumes the game too.</summary>
    [Authored(Required = true)] private Button _backgroundButton = null!;
    [Authored(Required = true)] private Button _settingsButton = null!;
    [Authored(Required = true)] private Button _quitLevelButton = null!;
    [Authored(Required = true)] private Label _quitText = null!;

    /// <summary>To look things up in. Whoever closes the game has only one thing to read.</summary>
    [Authored] private SceneObject[] _reference = [];

    [Inject] private readonly PauseService _pauseService = null!;

    protected override void OnStarted()
    {
        OnClick(_resumeButton, model => model.ResumeClicked);
        OnClick(_backgroundButton, model => model.ResumeClicked);
        OnClick(_settingsButton, model => model.SettingsClicked);
        OnClick(_quitLevelButton, Quit);
        Keep(_pauseService.ObservePauseModel().Subscribe(model => Model = model));
    }

    protected override void OnDestroyed() => _pauseService.HidePauseScreen();

    protected override void OnModelChanged()
    {
        if (!ShowOrHide()) return;
        _quitLevelButton.Object.Active = Model.CanQuit;
        _quitLevelButton.Interactable = true;
        foreach (var page in _reference) page.Active = !Model.IsClosing;
        _quitText.Text = Model.IsClosing ? "Quit game" : "Quit run";
    }

    /// <summary>Leaving takes a moment, in which nobody shall leave twice.</summary>
    private Action? Quit(PauseMenuModel model)
    {
        _quitLevelButton.Interactable = false;
        return model.QuitClicked;
    }
}
