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
    [Authored] private Label? _powerLevelText, _foesPowerText, _ratingText;

    /// <summary>Says from which power on the rating is better.</summary>
    [Authored] private Label? _nextRatingText;

    /// <summary>A bar that fills with each level that is bought, up to the better rating.</summary>
    [Authored] private SceneObject? _goal;
    [Authored] private Image? _goalBar;

    /// <summary>On that bar: the power that is still missing, and for what. Even a small step makes it fall.</summary>
    [Authored] private Label? _goalPowerText;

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

    /// <summary>How the number and the bar roll to a new power.</summary>
    [Authored] private TweenParameters _rollTween = new(TweenCurve.Quadratic, EaseEnd.Out, 0.4f, 0, useScaledTime: false);
    [Authored] private AudioDefinition? _rollSound;

    [Inject] private readonly CharacterRoleVisuals _characterRoleVisuals = null!;
    [Inject] private readonly SquadService _squadService = null!;
    [Inject(Optional = true)] private readonly AudioService? _audioService;

    private Routine? _roll;
    private RollSound _ticks;
    private (float Power, float Reached)? _shown;
    private string? _rating;

    protected override void OnStarted()
    {
        OnClick(_elementsButton, model => model.OnElementsClicked);
        OnClick(_swapButton, static model => model.Swap is { } swap ? () => model.OnSwapClicked?.Invoke(swap) : null);
        OnClick(_powerInfoButton, model => () => _squadService.ShowPowerLevelInfoPopup(model));
    }

    protected override void OnDisabled() => (_shown, _rating) = (null, null);

    protected override void OnModelChanged()
    {
        if (Model is not { } model) return;
        bool hasChanged = _rating != null && _rating != model.Rating;
        if (hasChanged) _ratingTweener?.Replay();
        RollTo((model.PowerLevel, model.Reached), fromEmpty: hasChanged);
        _rating = model.Rating;
        _ratingText?.Text = model.Rating ?? "";
        _ratingText?.Colour = model.RatingColour;
        _foesPowerText?.Text = NumberTexts.Of(model.FoesPowerLevel);
        _nextRatingText?.ShowUnlessEmpty(model.NextRating == null ? "" : $"{model.NextRating} from {model.NextPowerLevel}");
        _goal?.Active = model.NextRating != null;
        _goalBar?.Colour = model.RatingColour;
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

    /// <param name="fromEmpty">The bar belongs to another rating now.</param>
    private void RollTo((float Power, float Reached) next, bool fromEmpty)
    {
        if (_shown == next) return;
        _roll?.Stop();
        if (_shown is { } former && Runs)
        {
            float reached = fromEmpty ? 0 : former.Reached;
            _roll = Run(TweenUtils.Tween(_rollTween, 0, 1, share =>
            {
                _ticks.Tick(_audioService, _rollSound);
                Show(float.Lerp(former.Power, next.Power, share), float.Lerp(reached, next.Reached, share));
            }));
        }
        else Show(next.Power, next.Reached);
        _shown = next;
    }

    private void Show(float power, float reached)
    {
        _powerLevelText?.Text = NumberTexts.Of((int)MathF.Round(power));
        _goalBar?.FillAmount = reached;
        _goalPowerText?.Text = $"{Model?.NextPowerLevel - MathF.Round(power):0} power to {Model?.NextRating}";
    }
}
