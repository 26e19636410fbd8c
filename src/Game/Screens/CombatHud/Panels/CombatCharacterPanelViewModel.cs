using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Engine.Streams;
using Engine.Ui;
using Engine.Values;
using R3;
using Talvik.Abilities;
using Talvik.Audio;
using Talvik.Common.Tween;
using Talvik.Config;
using Talvik.Fight;
using Talvik.Screens.Widgets;
using Talvik.UI;

namespace Talvik.Screens.CombatHud;

/// <summary>A hero's panel in a fight: portrait, health, and whether the supercharge is full.</summary>
public sealed class CombatCharacterPanelViewModel : AbstractViewModel<CombatCharacterPanelModel>
{
    [Authored(Required = true)] private Image _icon = null!;
    [Authored] private Image[] _extraIcons = [];
    [Authored] private Image? _rarityFrame;

    /// <summary>They take the colour of the hero's clique, charged or not: players find a card by it.</summary>
    [Authored(Required = true)] private Image[] _background = [];
    [Authored(Required = true)] private ElementIconViewModel _typeIcon = null!;
    [Authored(Required = true)] private Image _healthFillBar = null!;

    [Authored(Required = true)] private ComingLoss _comingLoss = null!;

    /// <summary>The health bar's fill while its hero is in danger.</summary>
    [Authored] private Sprite? _lowHealthFill;

    /// <summary>The bar that shows the health just lost.</summary>
    [Authored(Required = true)] private Image _damageBar = null!;

    /// <summary>Background of the ability button: black, except while the supercharge is full.</summary>
    [Authored(Required = true)] private Image _abilityButtonBG = null!;
    [Authored] private Colour _superchargeAbilityColor = Colour.White;

    /// <summary>Seen only with a full supercharge that can be used.</summary>
    [Authored] private SceneObject[] _superchargeLayouts = [];

    /// <summary>It says one thing at a time.</summary>
    [Authored] private Saying[] _sayings = [];

    /// <summary>What else the card does, while others answer the same foe.</summary>
    [Authored(Required = true)] private Label _deed = null!;

    /// <summary>Seen while players should be alarmed about its hero.</summary>
    [Authored] private SceneObject? _lowLayout;

    [Authored] private Button? _button;

    /// <summary>Played when a press is refused.</summary>
    [Authored] private AbstractTweener? _refusal;
    [Authored] private AudioDefinition? _refusalSound;

    /// <summary>Whoever has made the card ready at once flashes up on it.</summary>
    [Authored] private Image? _giver;
    [Authored] private AbstractTweener? _gift;

    [Inject] private readonly IConfigService _configService = null!;
    [Inject(Optional = true)] private readonly AudioService? _audioService;
    [Inject("noElement")] private readonly Colour _noElementColour;

    private readonly CurrentValue<CombatCharacterPanelModel?> _modelUpdatedSubject = new(null);
    private TrailingBar? _damage;
    private Sprite? _usualFill;
    private PlayerAbilityButton? _abilityButton;

    public Button? Button => _button;

    /// <summary>What a press on the card does now.</summary>
    public Ability? Ability => (_abilityButton ??= Object.GetBelow<PlayerAbilityButton>(withInactive: true))?.Ability;

    /// <summary>What the card says.</summary>
    public CardAdvice Advice { get; private set; }

    public Observable<CombatCharacterPanelModel?> ObserveModelUpdated => _modelUpdatedSubject;

    public void Refuse()
    {
        _refusal?.Replay();
        _audioService?.PlaySFX(_refusalSound);
    }

    public void Show(CardAdvice advice)
    {
        Advice = advice;
        var now = FindSaying(advice);
        foreach (var saying in _sayings)
            if (saying != now) saying.Hide();
        var sign = advice.Says == CardSays.Soon ? FindSaying(advice with { Says = CardSays.Answers })?.Mark : null;
        string? text = advice.Says == CardSays.Helps ? CombatCharacterPanelLayout.WordForHelp(advice.IsShield) : null;
        now?.Show(text, sign, advice.Call?.PartLeft, isFramed: !advice.IsSpare);
        _deed.Text = advice.IsChoice ? advice.Gain ?? Ability?.Deed ?? "" : "";
        _deed.Object.Parent!.Active = _deed.Text != "";
    }

    /// <summary>The bar of a hero in danger is red, and so is the alarm around it.</summary>
    public void ShowLow(bool isInDanger, bool isAlarming)
    {
        _lowLayout?.Active = isAlarming;
        _healthFillBar.Sprite = isInDanger ? _lowHealthFill ?? _usualFill : _usualFill;
    }

    /// <param name="share">Of full health, that the hero is about to lose.</param>
    /// <param name="isLater">Something else is asked for before that.</param>
    public void ShowThreat(float share, bool isLater) => _comingLoss.Show(share, isLater);

    public void ShowGiver(Sprite? face)
    {
        _giver?.Sprite = face;
        _gift?.Replay();
    }

    /// <summary>Keeps the card down from the press until its hero is free to act.</summary>
    public void ShowCalled(bool isCalled) => _abilityButton?.ShowCalled(isCalled);

    protected override void OnCreated()
    {
        _usualFill = _healthFillBar.Sprite;
        _damage = new TrailingBar(Run);
        Keep(_configService.ObserveConfig<CombatUIConfig>().Subscribe(config => _damage.Motion = config.DamageAnimCurve));
    }

    protected override void OnStarted() => OnClick(_button, static model => model.OnClicked);

    protected override void OnModelChanged()
    {
        if (Model is not { } model) return;
        _icon.Sprite = model.CharacterIcon;
        foreach (var icon in _extraIcons) icon.Sprite = model.CharacterIcon;
        _rarityFrame?.Sprite = model.RarityFrame;
        foreach (var ground in _background) ground.Colour = model.Type?.Colour ?? _noElementColour;
        _typeIcon.Model = model.Type;
        ShowHealth(model.MaxHealth > 0 ? model.Health / model.MaxHealth : 0);
        _abilityButtonBG.Colour = model.SuperchargeActive ? _superchargeAbilityColor : Colour.Black;
        foreach (var layout in _superchargeLayouts) layout.Active = model.SuperchargeActive && model.Health > 0;
        _modelUpdatedSubject.Value = model;
    }

    private void ShowHealth(float share)
    {
        _healthFillBar.FillAmount = share;
        _damage?.Follow(_damageBar, share);
    }

    private Saying? FindSaying(CardAdvice advice)
    {
        foreach (var saying in _sayings)
            if (saying.Fits(advice)) return saying;
        return null;
    }

    /// <summary>
    /// How the card says one thing: in a word, or in the mark that foes have too.
    /// </summary>
    public sealed class Saying
    {
        [Authored] private CardSays _says;

        /// <summary>What it does about a foe, if it answers one.</summary>
        [Authored] private BlowAnswer _answer;

        /// <summary>What it says, and a frame around the card for what is to be pressed now.</summary>
        [Authored] private SceneObject[] _objects = [];

        /// <summary>What changes of it.</summary>
        [Authored] private Label? _text;
        [Authored] private Image? _sign;

        /// <summary>What is left of the time. It lies on the face of its clock.</summary>
        [Authored] private Image? _clock;

        /// <summary>The picture of a mark.</summary>
        public Sprite? Mark => _objects[0].GetBelow<Image>(withInactive: true)?.Sprite;

        public bool Fits(CardAdvice advice) =>
            advice.Says == _says && (_says != CardSays.Answers || advice.Answer == _answer);

        public void Show(string? text, Sprite? sign, float? timeLeft, bool isFramed)
        {
            foreach (var part in _objects) part.Active = isFramed || part == _objects[0];
            if (text != null) _text?.Text = text;
            if (sign != null) _sign?.Sprite = sign;
            _clock?.FillAmount = timeLeft ?? 0;
        }

        public void Hide()
        {
            foreach (var part in _objects) part.Active = false;
        }
    }
}
