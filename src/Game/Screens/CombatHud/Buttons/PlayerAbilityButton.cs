using Engine.Content;
using Engine.Objects;
using Engine.Ui;
using R3;
using Talvik.Abilities;
using Talvik.Common.Text;
using Talvik.Common.Tween;
using Talvik.Entities;

namespace Talvik.Screens.CombatHud;

/// <summary>
/// Shows whether an ability is ready, recharging, short of mana or disabled. It casts nothing: a press acts as its owner's key.
/// </summary>
public partial class PlayerAbilityButton : Behaviour
{
    private static readonly string[] Activates = ["Active"], Casts = ["ActiveTrigger"], Recharges = ["ActiveToCooldown", "Inactive"],
        Rests = ["Inactive"], Fails = ["Disabled"];

    /// <summary>Objects that are shown only in some phases.</summary>
    [Authored] private List<VisibilityVisualData> _visibilityData = [];

    /// <summary>Display of the seconds, uses or points until the ability is ready again.</summary>
    [Authored] private CooldownData _cooldownData = new();

    /// <summary>Display of the seconds that a summoned ally still stays.</summary>
    [Authored] private CooldownData _timeRemainingData = new();
    [Authored] private ButtonData _buttonData = new();

    /// <summary>How the bar shows the progress.</summary>
    [Authored] private PlayerAbilityButtonParams _params = new();
    [Authored] private Image? _abilityProgressBar;
    [Authored] private SceneObject? _abilityReadyLayout;
    [Authored] private SceneObject? _abilityDisabledLayout;

    /// <summary>Shown while the party has too little mana.</summary>
    [Authored] private SceneObject? _abilityNoManaLayout;

    /// <summary>What that covers: it need not be painted meanwhile.</summary>
    [Authored] private List<Image> _coveredByNoMana = [];

    /// <summary>The images that show the ability's icon.</summary>
    [Authored] private List<Image> _abilityIcon = [];

    /// <summary>The phases in which the inactive icon is shown.</summary>
    [Authored] private AbilityPhaseUI _iconInactiveStates;

    /// <summary>Shows the remaining charges, for abilities that have them.</summary>
    [Authored] private SceneObject? _remainingChargeContainer;
    [Authored] private Label? _remainingChargeText;

    [Authored, TweenerCollection.Validate("Active", "ActiveTrigger", "ActiveToCooldown", "Inactive", "Disabled")]
    private TweenerCollection _tweenerCollection = new();

    private readonly CompositeDisposable _disposables = [];
    private AbilityPhaseUI _lastVisualState;
    private AbilityPhaseUI? _visibleLook;
    private bool _isCalled;

    public Ability? Ability { get; private set; }

    /// <param name="character">The hero whose party's mana is watched; none for potions.</param>
    public void Hookup(Ability? ability, Character? character)
    {
        _disposables.Clear();
        Ability = ability;
        if (ability == null)
        {
            ShowNothing();
            return;
        }
        PlayInitialTween();
        var ownerIsDead = ability.AbilitySource.Stats?.ObserveIsDead() ?? Observable.Return(false);
        _disposables.Add(ability.ObserveState()
            .CombineLatest(ability.ObserveIsDisabled, ownerIsDead, static (state, disabled, dead) => (state, disabled, dead))
            .Subscribe(now => UpdateUI(ability, now.disabled, now.dead, now.state)));
        _disposables.Add(ability.ObserveState().Subscribe(state => ShowProgress(ability, state)));
        _disposables.Add(ability.ObserveIsDisabled.Subscribe(SetAbilityDisabled));
        if (character?.OwningParty is not { } party) return;
        var isPaidFor = ability.ObserveState().Select(static state => state.Phase == AbilityPhase.Casting).DistinctUntilChanged();
        _disposables.Add(party.ObserveFreeMana().CombineLatest(isPaidFor, static (mana, isPaid) => isPaid ? float.MaxValue : mana)
            .Subscribe(mana => OnManaChanged(mana, ability)));
    }

    /// <summary>0 while the ability is being cast, and while a creature that it summoned is still there.</summary>
    public static float GetAbilityDisplayProgress(Ability ability, AbilityState state) => state.Phase switch
    {
        AbilityPhase.Casting => 0,
        AbilityPhase.Cooldown => ability.TimeRemaining > 0 ? 0 : ability.Progress,
        _ => 1,
    };

    public void UpdateAbilityProgress(float progress)
    {
        if (_abilityProgressBar != null) _params.Show(_abilityProgressBar, progress);
        _abilityReadyLayout?.Active = progress >= 1;
    }

    /// <summary>Whoever is about to cast a ready ability looks as if they did already.</summary>
    public void ShowCalled(bool isCalled)
    {
        if (isCalled == _isCalled) return;
        _isCalled = isCalled;
        if (Ability is not { Phase: AbilityPhase.Idle } ability) return;
        ShowProgress(ability, ability.State);
        PlayNextTween(AbilityPhaseUI.Idle);
    }

    public void SetAbilityDisabled(bool disabled)
    {
        _abilityDisabledLayout?.Active = disabled;
        if (disabled) _tweenerCollection.StopAll();
    }

    public void OnManaChanged(float mana, Ability ability)
    {
        bool isShort = mana < ability.ManaCost;
        _abilityNoManaLayout?.Active = isShort;
        foreach (var image in _coveredByNoMana) image.Enabled = !isShort;
    }

    public void UpdateUI(Ability ability, bool disabled, bool dead, AbilityState state)
    {
        var look = dead ? AbilityPhaseUI.Dead : disabled ? AbilityPhaseUI.Disabled : LookOf(state.Phase);
        PlayNextTween(look);
        UpdateObjectsVisibility(look);
        _buttonData.SetState(look);
        _cooldownData.SetState(look, ability.ShownCharge, 0);
        _timeRemainingData.SetState(look, ability.TimeRemaining, ability.LittleTimeRemainingValue);
        _remainingChargeContainer?.Active = ability.AlwaysShowRemainingCharge;
        _remainingChargeText?.Text = NumberTexts.Up(ability.RemainingChargeValue);
        var icon = (look & _iconInactiveStates) != 0 ? ability.IconInactive : ability.Icon;
        foreach (var image in _abilityIcon) image.Sprite = icon;
    }

    public void PlayInitialTween()
    {
        _tweenerCollection.PlayNextTweens(Rests);
        _lastVisualState = AbilityPhaseUI.Cooldown;
    }

    public void PlayNextTween(AbilityPhaseUI look)
    {
        if (look == AbilityPhaseUI.Idle && _isCalled) look = AbilityPhaseUI.Casting;
        if (look == _lastVisualState) return;
        _lastVisualState = look;
        _tweenerCollection.PlayNextTweens(look switch
        {
            AbilityPhaseUI.Disabled or AbilityPhaseUI.Dead => Fails,
            AbilityPhaseUI.Idle => Activates,
            AbilityPhaseUI.Casting => Casts,
            AbilityPhaseUI.Cooldown => Recharges,
            _ => throw new ArgumentOutOfRangeException(nameof(look), look, null),
        });
    }

    public void UpdateObjectsVisibility(AbilityPhaseUI look)
    {
        if (look == _visibleLook) return; // a cooldown tells its progress in every frame
        _visibleLook = look;
        foreach (var row in _visibilityData) row.SetState(look);
    }

    protected override void OnDestroyed()
    {
        _tweenerCollection.Dispose();
        _disposables.Dispose();
    }

    private static AbilityPhaseUI LookOf(AbilityPhase phase) => phase switch
    {
        AbilityPhase.Idle => AbilityPhaseUI.Idle,
        AbilityPhase.Casting or AbilityPhase.InProgress => AbilityPhaseUI.Casting,
        AbilityPhase.Cooldown => AbilityPhaseUI.Cooldown,
        AbilityPhase.Disabled => AbilityPhaseUI.Disabled,
        _ => throw new ArgumentOutOfRangeException(nameof(phase), phase, null),
    };

    private void ShowProgress(Ability ability, AbilityState state) =>
        UpdateAbilityProgress(_isCalled && state.Phase == AbilityPhase.Idle ? 0 : GetAbilityDisplayProgress(ability, state));

    private void ShowNothing()
    {
        UpdateAbilityProgress(0);
        _abilityDisabledLayout?.Active = false;
        UpdateObjectsVisibility(AbilityPhaseUI.Disabled);
        _buttonData.SetState(AbilityPhaseUI.Disabled);
        _cooldownData.SetState(AbilityPhaseUI.Disabled, 0, 0);
    }
}
