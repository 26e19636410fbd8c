using Engine.Content;
using Engine.Objects;
using Engine.Ui;
using Engine.Values;
using Talvik.Common.Tween;
using Talvik.SkillTree;
using Talvik.UI;

namespace Talvik.Screens.Heroes;

/// <summary>The round sign of one skill.</summary>
public sealed class SkillTreeNodeViewModel : AbstractViewModel<SkillTreeNodeModel>
{
    [Authored(Required = true)] private Image _displayImage = null!;

    /// <summary>Shown for a skill that has no icon, such as a modifier.</summary>
    [Authored] private Sprite? _fallbackIcon;
    [Authored(Required = true)] private SceneObject _padlockImage = null!;
    [Authored] private Button? _button;
    [Authored] private Label? _levelText;

    /// <summary>Names the skill, so that players find the one that they came for.</summary>
    [Authored] private Label? _name;

    /// <summary>On the board it takes the place of the level, which is seen beside it.</summary>
    [Authored] private Label? _price;

    /// <summary>Shows the skill level by level.</summary>
    [Authored] private SkillTreeBranchViewModel? _levels;

    /// <summary>The rim, which takes the skill's own colours.</summary>
    [Authored(Required = true)] private Image _background = null!;

    /// <summary>The disc inside the rim, and its colours from no level learnt to all.</summary>
    [Authored(Required = true)] private Image _face = null!;
    [Authored] private Colour _openColour = Colour.White;
    [Authored] private Colour _learntColour = Colour.White;
    [Authored] private Colour _masteredColour = Colour.White;

    /// <summary>The chalk line that leads here. It is shown once the skill can be learnt.</summary>
    [Authored] private SceneObject? _openLine;

    /// <summary>Played when a level is bought, and when the padlock comes off.</summary>
    [Authored] private AbstractTweener? _purchaseAnimClip;
    [Authored] private AbstractTweener? _unlockAnimClip;

    private bool? _wasUnlocked;

    /// <summary>Its note is open, and its rim says so.</summary>
    public bool IsChosen
    {
        get => _background.Chosen;
        set => _background.Chosen = value;
    }

    public void PlayPurchaseAnim() => Play(_purchaseAnimClip);

    protected override void OnStarted() => OnClick(_button, model => model.ButtonClicked);

    /// <summary>The next model may be another hero's, whose open skills have not just opened.</summary>
    protected override void OnDisabled() => _wasUnlocked = null;

    protected override void OnModelChanged()
    {
        bool wasLocked = _wasUnlocked == false;
        _wasUnlocked = Model?.IsUnlocked;
        if (!ShowOrHide()) return;
        _displayImage.Sprite = (Model.Level > 0 ? Model.ActiveIcon : Model.InactiveIcon) ?? _fallbackIcon;
        _padlockImage.Active = !Model.IsUnlocked;
        _name?.Text = Model.Name;
        _levelText?.Text = $"{Model.Level}/{Model.MaxLevel}";
        bool hasPrice = _price != null && Model.Price != null;
        _price?.Text = $"{(Model.Level > 0 ? "Next costs" : "Costs")} {Model.Price}";
        _price?.Object.Parent!.Active = Model.IsUnlocked && hasPrice;
        _levelText?.Object.Active = Model.IsUnlocked && !hasPrice;
        _levels?.Model = Model.Levels;
        _background.Colour = Model.IsUnlocked ? Model.ActiveColor : Model.InactiveColor;
        _face.Colour = Model.Level == 0 ? _openColour : Model.Level < Model.MaxLevel ? _learntColour : _masteredColour;
        _openLine?.Active = Model.IsUnlocked;
        _button?.Enabled = Model.ButtonClicked != null;
        Play(wasLocked && Model.IsUnlocked ? _unlockAnimClip : null);
    }

    /// <summary>None puts the sign back at rest.</summary>
    private void Play(AbstractTweener? clip)
    {
        _purchaseAnimClip?.Rewind();
        _unlockAnimClip?.Rewind();
        clip?.Play();
    }
}
