using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Engine.Ui;
using Talvik.Audio;
using Talvik.Common.Text;
using Talvik.Common.Tween;
using Talvik.Roster;
using Talvik.Squad;
using Talvik.UI;

namespace Talvik.Screens.Heroes;

/// <summary>The squad's power, and how well it suits the realm.</summary>
public sealed class SquadRatingViewModel : AbstractViewModel<SquadRatingModel>
{
    [Authored(Required = true)] private Label _powerLevelText = null!;
    [Authored] private Label? _ratingText, _foesPowerText;

    /// <summary>Says from which power on the rating is better, once a few levels of its members lead there.</summary>
    [Authored] private Label? _nextRatingText;
    [Authored] private int _fewLevelsPower = 100;

    /// <summary>Plays when the rating changes before the player's eyes.</summary>
    [Authored] private AbstractTweener? _ratingTweener;

    /// <summary>Shows the rating among all the others.</summary>
    [Authored] private RatingStepPoolViewModel? _steps;

    /// <summary>Shown while the squad has too many of one role, or nobody of one that it needs.</summary>
    [Authored] private SceneObject? _warning;
    [Authored] private Label? _warningText;
    [Authored] private Image? _warningIcon;

    /// <summary>Exchanges a member for somebody on the bench who would do better, and takes the warning's place: it says why.</summary>
    [Authored] private Button? _swapButton;
    [Authored] private Label? _swapText, _swapReason;
    [Authored] private Button? _elementsButton;

    /// <summary>Opens the poster that explains power.</summary>
    [Authored] private Button? _powerInfoButton;

    /// <summary>How the number rolls to a new power.</summary>
    [Authored] private TweenParameters _rollTween = new(TweenCurve.Quadratic, EaseEnd.Out, 0.4f, 0, useScaledTime: false);
    [Authored] private AudioDefinition? _rollSound;

    [Inject] private readonly CharacterRoleVisuals _characterRoleVisuals = null!;
    [Inject] private readonly SquadService _squadService = null!;
    [Inject(Optional = true)] private readonly AudioService? _audioService;

    private Routine? _roll;
    private RollSound _ticks;
    private int? _power;
    private string? _rating;

    protected override void OnStarted()
    {
        OnClick(_elementsButton, model => model.OnElementsClicked);
        OnClick(_swapButton, static model => model.Swap is { } swap ? () => model.OnSwapClicked?.Invoke(swap) : null);
        OnClick(_powerInfoButton, model => () => _squadService.ShowPowerLevelInfoPopup(model));
    }

    protected override void OnDisabled() => (_power, _rating) = (null, null);

    protected override void OnModelChanged()
    {
        if (Model is not { } model) return;
        RollTo(model.PowerLevel);
        if (_rating != null && _rating != model.Rating) _ratingTweener?.Replay();
        _rating = model.Rating;
        _ratingText?.Text = model.Rating ?? "";
        _ratingText?.Colour = model.RatingColour;
        _foesPowerText?.Text = NumberTexts.Of(model.FoesPowerLevel);
        bool isNear = model.NextRating != null && model.NextPowerLevel <= model.PowerLevel + _fewLevelsPower;
        _nextRatingText?.ShowUnlessEmpty(isNear ? $"{model.NextRating} from {model.NextPowerLevel}" : "");
        _steps?.Model = model.Steps;
        bool offersSwap = _swapButton != null && model.Swap != null;
        _swapButton?.Object.Active = offersSwap;
        _swapText?.Text = $"{model.Swap?.Comes.Name} for {model.Swap?.Leaves.Name}";
        _swapReason?.Text = model.Swap?.Reason ?? "";
        var troubling = offersSwap ? null : model.MissingRole ?? model.RoleWarning;
        _warning?.Active = troubling != null;
        if (troubling is not { } role) return;
        _warningText?.Text = model.MissingRole != null ? $"No {role}" : $"Too many {role}s";
        _warningIcon?.Sprite = _characterRoleVisuals.GetVisuals(role).Icon;
    }

    private void RollTo(int power)
    {
        if (_power == power) return;
        _roll?.Stop();
        if (_power is { } former && Runs) _roll = Run(TweenUtils.Tween(_rollTween, former, power, Roll));
        else ShowPower(power);
        _power = power;
    }

    private void Roll(float power)
    {
        _ticks.Tick(_audioService, _rollSound);
        ShowPower(power);
    }

    private void ShowPower(float power) => _powerLevelText.Text = NumberTexts.Of((int)MathF.Round(power));
}
