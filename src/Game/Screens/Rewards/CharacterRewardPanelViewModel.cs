using System.Collections;
using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Engine.Ui;
using Engine.Values;
using Talvik.Audio;
using Talvik.Common.Tween;
using Talvik.Rewards;
using Talvik.Screens.Widgets;
using Talvik.UI;

namespace Talvik.Screens.Rewards;

/// <summary>A hero's card above a token bar that fills. A while after that the panel asks to be dismissed.</summary>
public sealed class CharacterRewardPanelViewModel : AbstractViewModel<CharacterRewardPanelModel>
{
    [Authored(Required = true)] private CharacterPanelViewModel _characterPanel = null!;
    [Authored(Required = true)] private Label _tokenText = null!, _gainText = null!;
    [Authored(Required = true)] private Image _tokenProgressBar = null!;
    [Authored] private Colour _rankProgressBarColour = Colour.White;

    /// <summary>The bar's colour when it is full.</summary>
    [Authored] private Colour _rankProgressBarUpgradeColour = new(0, 1, 0);

    /// <summary>Appears with the card's arrow, when the tokens suffice for the next rank.</summary>
    [Authored(Required = true)] private SceneObject _readyForUpgradeText = null!;

    /// <summary>The pictures on the tokens, which show the hero.</summary>
    [Authored] private Image[] _tokenFaces = [];

    /// <summary>Describes a hero who is not found yet, so that the tokens are somebody's.</summary>
    [Authored(Required = true)] private Label _hint = null!;
    [Authored(Required = true)] private SceneObject _hintSlip = null!;

    /// <summary>What the tokens show while their hero is not found yet.</summary>
    [Authored] private Sprite? _unknownFace;

    /// <summary>The grounds of the tokens, which take the clique's colour.</summary>
    [Authored] private Image[] _tokenGrounds = [];
    [Authored] private TweenParameters _progressCurve = new();

    /// <summary>Seconds from the end of the fill to the dismissal.</summary>
    [Authored] private float _closeDelay = 2;

    /// <summary>Seconds that it takes longer while there is a hint to read.</summary>
    [Authored] private float _readingTime;

    [Inject] private readonly AudioService _audioService = null!;
    [Inject("fillSfx")] private readonly AudioDefinition _fillSfx = null!;
    [Inject("noElement")] private readonly Colour _noElementColour;

    private Routine? _animation;

    protected override void OnModelChanged()
    {
        _animation?.Stop();
        if (!ShowOrHide()) return;
        _characterPanel.Model = Model.Character;
        _gainText.Text = $"+{Model.GainedTokens}";
        _readyForUpgradeText.Active = false;
        _hint.Text = Model.Hint ?? "";
        _hintSlip.Active = !string.IsNullOrEmpty(Model.Hint);
        foreach (var face in _tokenFaces) face.Sprite = Model.Locked ? _unknownFace : Model.Character.Icon;
        foreach (var ground in _tokenGrounds) ground.Colour = (Model.Locked ? null : Model.Character.Element.Colour) ?? _noElementColour;
        _animation = Run(Fill(Model));
    }

    private IEnumerator Fill(CharacterRewardPanelModel model)
    {
        ShowBar(model, 0);
        yield return new Pause(_progressCurve.Delay, _progressCurve.UseScaledTime);
        _audioService.PlaySFX(_fillSfx);
        yield return TweenUtils.Tween(_progressCurve.WithDelay(0), progress => ShowBar(model, progress));
        yield return new Pause(_closeDelay + (model.Hint == null ? 0 : _readingTime));
        model.Dismiss?.Invoke();
    }

    private void ShowBar(CharacterRewardPanelModel model, float progress)
    {
        float fill = model.FillAt(progress);
        _tokenText.Text = model.TextAt(progress);
        (_tokenProgressBar.FillAmount, _tokenProgressBar.Colour) =
            (fill, fill >= 1 ? _rankProgressBarUpgradeColour : _rankProgressBarColour);
        if (fill < 1 || model.Locked || model.IsMaxRank || model.Character.CanUpgrade) return;
        model.Character.CanUpgrade = true;
        _characterPanel.Model = model.Character;
        _readyForUpgradeText.Active = true;
    }
}
