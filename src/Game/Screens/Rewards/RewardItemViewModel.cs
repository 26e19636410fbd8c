using System.Collections;
using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Engine.Ui;
using Engine.Values;
using Talvik.Audio;
using Talvik.Common.Text;
using Talvik.Common.Tween;
using Talvik.Rewards;
using Talvik.UI;

namespace Talvik.Screens.Rewards;

/// <summary>A tile of the summary. It is slapped on in its turn; then a hero's token bar fills.</summary>
public sealed class RewardItemViewModel : AbstractViewModel<RewardItemModel>
{
    [Authored(Required = true)] private CanvasGroup _canvasGroup = null!;

    /// <summary>The size at which the entrance starts.</summary>
    [Authored] private float _initialScale = 1.3f;

    /// <summary>The entrance. Its delay is the time from one tile to the next.</summary>
    [Authored] private TweenParameters _introScaleTween = new();
    [Authored] private AudioDefinition? _introSound;

    [Authored(Required = true)] private SceneObject _characterLayout = null!;
    [Authored(Required = true)] private Image _characterIcon = null!;
    [Authored(Required = true)] private Image _characterBackground = null!;
    [Authored(Required = true)] private Label _characterName = null!;
    [Authored(Required = true)] private SceneObject _levelLayout = null!;
    [Authored(Required = true)] private Label _levelText = null!;
    [Authored(Required = true)] private SceneObject _powerLayout = null!;
    [Authored(Required = true)] private Label _powerLevelText = null!;

    /// <summary>Appear when the tokens unlock the hero, the label only until they have said hello.</summary>
    [Authored(Required = true)] private SceneObject _newCharacterLabel = null!, _newCharacterBurst = null!;

    /// <summary>The size to which the tile of a newly unlocked hero grows, and whatever else is greatest.</summary>
    [Authored] private float _greatScale = 1.12f;
    [Authored(Required = true)] private Label _tokenQuantity = null!, _tokenGain = null!;
    [Authored(Required = true)] private Image _rankProgressBar = null!;
    [Authored] private Colour _rankProgressBarColour = Colour.White;

    /// <summary>The bar's colour when it is full.</summary>
    [Authored] private Colour _rankProgressBarUpgradeColour = new(0, 1, 0);

    /// <summary>Appear when the tokens suffice for the next rank.</summary>
    [Authored] private SceneObject[] _upgradeLayout = [];

    /// <summary>Plays while the tokens suffice for the next rank.</summary>
    [Authored(Required = true)] private ComplexTweener _upgradeFrame = null!;
    [Authored] private TweenParameters _rankProgressTween = new();

    [Authored(Required = true)] private SceneObject _summonLayout = null!;
    [Authored(Required = true)] private Image _summonIcon = null!;
    [Authored(Required = true)] private Image _summonBackground = null!;
    [Authored(Required = true)] private Label _summonName = null!, _summonUse = null!;

    [Authored(Required = true)] private SceneObject _itemLayout = null!;
    [Authored(Required = true)] private Image _itemIcon = null!;
    [Authored(Required = true)] private Label _itemQuantity = null!;
    [Authored(Required = true)] private Label _itemName = null!, _itemUse = null!;

    /// <summary>Shows what an item leads to, with all that stands beside it, in place of words.</summary>
    [Authored(Required = true)] private Image _itemGoal = null!;

    /// <summary>Shown for what helps to pay for a hero's level.</summary>
    [Authored(Required = true)] private SceneObject _itemBar = null!;
    [Authored(Required = true)] private Label _itemBarText = null!;
    [Authored(Required = true)] private Image _itemBarFill = null!;

    /// <summary>Takes the rarity's colour.</summary>
    [Authored(Required = true)] private Image _itemNamePanel = null!;

    /// <summary>The panel's colour for an item without a rarity.</summary>
    [Authored] private Colour _defaultPanelColour = Colour.White;

    [Inject] private readonly RewardIconAssets _rewardIconAssets = null!;
    [Inject] private readonly AudioService _audioService = null!;
    [Inject("noElement")] private readonly Colour _noElementColour;

    private Routine? _animation;

    protected override void OnModelChanged()
    {
        _animation?.Stop();
        if (Model is not { } model) return;
        _characterLayout.Active = model.Layout == RewardItemModel.RewardLayout.Character;
        _newCharacterBurst.Active = model.IsGreatest;
        _summonLayout.Active = model.Layout == RewardItemModel.RewardLayout.Summon;
        _itemLayout.Active = model.Layout == RewardItemModel.RewardLayout.Item;
        _characterIcon.Sprite = _summonIcon.Sprite = _itemIcon.Sprite = _rewardIconAssets.GetIcon(model.IconType, model.Icon);
        _summonName.Text = _itemName.Text = model.Name;
        bool isPictured = model.Goal != null && model.NextRankCost == 0;
        _itemUse.ShowUnlessEmpty(isPictured ? null : model.Use);
        _summonUse.ShowUnlessEmpty(model.Use);
        _itemGoal.Object.Parent!.Active = isPictured;
        _itemGoal.Sprite = model.Goal;
        (_levelText.Text, _powerLevelText.Text) = (NumberTexts.Of(model.Level + 1), NumberTexts.Of(model.PowerLevel));
        _tokenGain.Text = $"+{model.GainedTokens}";
        _summonBackground.Colour = model.Element?.Colour ?? _noElementColour;
        _itemQuantity.ShowUnlessEmpty(model.Quantity > 0 ? $"x{model.Quantity}" : null);
        _itemBar.Active = model.NextRankCost > 0;
        _itemNamePanel.Colour = model.RarityColour ?? _defaultPanelColour;
        _animation = Run(Animate(model));
    }

    protected override void OnDisabled() => ShowUpgrade(false);

    private IEnumerator Animate(RewardItemModel model)
    {
        ShowEntrance(0);
        Fill(model, model.IsIntroduced ? 1 : 0);
        if (model.RewardIndex > 0) yield return new Pause(_introScaleTween.Delay * model.RewardIndex, _introScaleTween.UseScaledTime);
        _audioService.PlaySFX(_introSound);
        yield return TweenUtils.Tween(_introScaleTween.WithDelay(0), ShowEntrance);
        if (!model.IsIntroduced) yield return TweenUtils.Tween(_rankProgressTween, progress => Fill(model, progress));
        if (model.IsGreatest || (_characterLayout.Active && _newCharacterBurst.Active))
            yield return TweenUtils.Tween(_introScaleTween.WithDelay(0), progress => SetScale(float.Lerp(1, _greatScale, progress)));
    }

    private void ShowEntrance(float progress)
    {
        float part = Math.Clamp(progress, 0, 1);
        _canvasGroup.Alpha = part;
        SetScale(float.Lerp(_initialScale, 1, part));
    }

    private void SetScale(float scale) => Transform.LocalScale = new Vector3(scale, scale, 1);

    private void Fill(RewardItemModel model, float progress)
    {
        float fill = model.FillAt(progress);
        bool isFull = fill >= 1, isFound = model.Unlocked || (isFull && !model.IsSecret), isCalled = model.IsCalled && progress >= 1;
        _tokenQuantity.Text = _itemBarText.Text = model.BarTextAt(progress);
        _rankProgressBar.FillAmount = _itemBarFill.FillAmount = isCalled ? 1 : fill;
        _rankProgressBar.Colour = _itemBarFill.Colour = isCalled || isFull ? _rankProgressBarUpgradeColour : _rankProgressBarColour;
        if (!_characterLayout.Active) return;
        if (!isFound && !isFull) _tokenQuantity.Text += " found"; // or the outline of somebody would seem to be a thing that is collected
        _characterIcon.Colour = isFound ? Colour.White : Colour.Black;
        _characterName.Text = model.ShownName;
        _characterBackground.Colour = (isFound ? model.Element?.Colour : null) ?? _noElementColour;
        _levelLayout.Active = _powerLayout.Active = isFound;
        bool isNew = isFull && !model.Unlocked;
        _newCharacterLabel.Active = isNew && !model.IsIntroduced;
        _newCharacterBurst.Active = isNew || model.IsGreatest;
        _tokenGain.Object.Parent!.Active = !isNew && model.GainedTokens > 0; // both stand on the same corner
        ShowUpgrade(isCalled || (isFull && !model.IsMaxRank && model.Unlocked));
    }

    private void ShowUpgrade(bool canRankUp)
    {
        foreach (var mark in _upgradeLayout) mark.Active = canRankUp;
        _upgradeFrame.Object.Active = canRankUp;
        if (canRankUp == _upgradeFrame.Playing) return;
        if (canRankUp) _upgradeFrame.Play();
        else _upgradeFrame.Rewind();
    }
}
