using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Engine.Ui;
using Talvik.Audio;
using Talvik.Common.Text;
using Talvik.Common.Tween;
using Talvik.Screens.Widgets;
using Talvik.UI;
using Talvik.Worlds;

namespace Talvik.Screens.Realms;

/// <summary>A world's page, with what its realm asks for before it rises. The world that was chosen last offers Enter.</summary>
public sealed class WorldSelectPanelViewModel : AbstractViewModel<WorldSelectPanelModel>
{
    /// <summary>Covers a world that is not even the next to open.</summary>
    [Authored(Required = true)] private SceneObject _hiddenOverlay = null!;
    [Authored(Required = true)] private Label _nameText = null!;
    [Authored(Required = true)] private SceneObject _lockedLayout = null!;
    [Authored(Required = true)] private Label _lockedText = null!;
    [Authored(Required = true)] private Label _lockedLevelLabel = null!;
    [Authored(Required = true)] private SceneObject _unlockedLayout = null!;
    [Authored(Required = true)] private Label _evolutionText = null!;

    /// <summary>
    /// Shown until the player has seen the realm's new level in the preview, and only where they have just been: on every page it says nothing.
    /// </summary>
    [Authored(Required = true)] private SceneObject _readyToLevelUp = null!;

    /// <summary>Shown until the first run in a realm that has opened.</summary>
    [Authored(Required = true)] private SceneObject _new = null!;
    [Authored] private CtaViewModel? _cta;

    /// <summary>Lie over the picture while the world is locked, and while it is open.</summary>
    [Authored] private SceneObject? _lockedVisuals;
    [Authored] private SceneObject? _unlockedVisuals;

    /// <summary>Played when the world opens before the player's eyes.</summary>
    [Authored] private AbstractTweener? _unlockAnim;
    [Authored] private AudioDefinition? _unlockSound;
    [Authored(Required = true)] private Button _button = null!;
    [Authored(Required = true)] private Button _enterButton = null!;
    [Authored(Required = true)] private SceneObject _questLayout = null!;
    [Authored(Required = true)] private Label _questText = null!;
    [Authored(Required = true)] private Label _questValue = null!;
    [Authored(Required = true)] private Image _questBar = null!;

    /// <summary>Says all of the quest in one line, above Enter.</summary>
    [Authored(Required = true)] private Label _questLine = null!;

    /// <summary>The scale of the chosen page.</summary>
    [Authored] private float _chosenScale = 1.05f;

    [Inject(Optional = true)] private readonly AudioService? _audioService;

    private bool? _locked;
    private bool _isChosen;

    public Button Button => _button;

    public void ShowChosen(bool chosen)
    {
        _isChosen = chosen;
        ShowNewLevel();
        _button.Image?.Chosen = chosen;
        _button.Transform.LocalScale = Vector3.One * (chosen ? _chosenScale : 1);
        _enterButton.Object.Active = _questLine.Object.Active = chosen;
        _questLayout.Active = !chosen;
    }

    protected override void OnStarted()
    {
        OnClick(_button, model => model.OnClicked);
        OnClick(_enterButton, model => model.OnClicked);
    }

    protected override void OnModelChanged()
    {
        if (Model is not { } model) return;
        _hiddenOverlay.Active = model.Hidden;
        _nameText.Text = model.WorldName;
        _nameText.SetGradient(model.NameGradientTop, model.NameGradientBottom);
        _lockedText.Text = model.PlayerLevel > model.PlayerLevelRequired ? "Ready to unlock!" : "Unlocks at player level";
        _lockedLevelLabel.Text = NumberTexts.Of(model.PlayerLevelRequired + 1);
        _evolutionText.Text = $"Realm Level: {model.EvolutionLevel + 1}";
        ShowNewLevel();
        _new.Active = model.New;
        _cta?.Model = model.QuestCta;
        _questText.Text = model.Quest.HasQuest ? model.Quest.Objective : "All quests handed in";
        _questValue.Text = model.Quest.HasQuest ? model.Quest.ProgressText : "Done!";
        _questBar.FillAmount = model.Quest.HasQuest ? model.Quest.CurrentValue / model.Quest.TargetValue : 1;
        _questLine.Text = model.Quest.HasQuest
            ? $"For level {model.EvolutionLevel + 2}: {model.Quest.Objective} {model.Quest.ProgressText}" : _questText.Text;
        ShowLock(model.Locked);
    }

    private void ShowNewLevel() => _readyToLevelUp.Active = _isChosen && Model?.LastSeenEvolutionLevel < Model?.EvolutionLevel;

    private void ShowLock(bool locked)
    {
        _button.Enabled = _unlockedLayout.Active = !locked;
        _lockedLayout.Active = locked;
        _lockedVisuals?.Active = locked;
        _unlockedVisuals?.Active = !locked;
        if (_locked == true && !locked)
        {
            _unlockAnim?.Play();
            _audioService?.PlaySFX(_unlockSound);
        }
        _locked = locked;
    }
}
