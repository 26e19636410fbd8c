using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Engine.Streams;
using Engine.Ui;
using Engine.Values;
using R3;
using Talvik.Abilities;
using Talvik.Audio;
using Talvik.Common.Text;
using Talvik.Common.Tween;
using Talvik.Config;
using Talvik.Fight;
using Talvik.Screens.Widgets;
using Talvik.Stats;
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
    [Authored(Required = true)] private Label _healthText = null!;
    [Authored(Required = true)] private Image _healthFillBar = null!;

    /// <summary>The health bar's fill while health is low.</summary>
    [Authored] private Sprite? _lowHealthFill;

    /// <summary>The bar that shows the health just lost.</summary>
    [Authored(Required = true)] private Image _damageBar = null!;

    /// <summary>Background of the ability button: black, except while the supercharge is full.</summary>
    [Authored(Required = true)] private Image _abilityButtonBG = null!;
    [Authored] private Colour _superchargeAbilityColor = Colour.White;

    /// <summary>Seen only with a full supercharge that can be used.</summary>
    [Authored] private SceneObject[] _superchargeLayouts = [];

    /// <summary>Seen while the ability stops a great blow that is on its way.</summary>
    [Authored] private SceneObject[] _stopLayouts = [];

    /// <summary>What the ability does about it.</summary>
    [Authored] private Label? _stopWord;

    /// <summary>The ground of that word.</summary>
    [Authored] private Image? _stopGround;

    /// <summary>Seen instead while it heals whom one is aimed at, or stops one that only heals foes.</summary>
    [Authored] private SceneObject[] _healLayouts = [];
    [Authored] private Label? _healWord;

    /// <summary>Seen instead while it would set off a trap.</summary>
    [Authored] private SceneObject[] _waitLayouts = [];

    /// <summary>Seen while foes beat the hero down.</summary>
    [Authored] private SceneObject? _needLayout;

    /// <summary>Seen while the ability would strike a foe that stands open.</summary>
    [Authored] private SceneObject[] _openingLayouts = [];
    [Authored] private Label? _openingWord;

    /// <summary>Seen while the ability would set off a combo.</summary>
    [Authored] private SceneObject? _comboLayout;

    /// <summary>What the combo needs, which sticks to the foes.</summary>
    [Authored] private Image? _comboIcon;
    [Authored] private Label? _comboCount;

    /// <summary>Tells why an ability that would stop one cannot be used.</summary>
    [Authored] private Label? _stopObstacle;
    [Authored] private Button? _button;

    /// <summary>Played when a press is refused.</summary>
    [Authored] private AbstractTweener? _refusal;
    [Authored] private AudioDefinition? _refusalSound;

    [Inject] private readonly IConfigService _configService = null!;
    [Inject(Optional = true)] private readonly AudioService? _audioService;
    [Inject("noElement")] private readonly Colour _noElementColour;

    private readonly CurrentValue<CombatCharacterPanelModel?> _modelUpdatedSubject = new(null);
    private TrailingBar? _damage;
    private Sprite? _usualFill;
    private bool _rescues;
    private PlayerAbilityButton? _abilityButton;

    public Button? Button => _button;

    /// <summary>What a press on the card does now.</summary>
    public Ability? Ability => (_abilityButton ??= Object.GetBelow<PlayerAbilityButton>(withInactive: true))?.Ability;
    public Observable<CombatCharacterPanelModel?> ObserveModelUpdated => _modelUpdatedSubject;

    /// <summary>It says what to do about a great blow.</summary>
    public bool IsAsked { get; private set; }

    /// <summary>It says why it can do nothing about one.</summary>
    public bool IsExcused { get; private set; }

    /// <summary>It says that a foe stands open.</summary>
    public bool UsesOpening { get; private set; }

    public void Refuse()
    {
        _refusal?.Replay();
        _audioService?.PlaySFX(_refusalSound);
    }

    /// <param name="look">That of what the card does about a great blow that is on its way, if it does anything.</param>
    /// <param name="word">What it does.</param>
    /// <param name="obstacle">Why it cannot. An opening that the ability would use is better news and takes its place.</param>
    /// <param name="isLate">It is the best moment. The word gets the same edge as the sign over the foe.</param>
    public void ShowAnswer(BlowAnswer? look, string? word, string? obstacle, bool isLate)
    {
        (IsAsked, IsExcused) = (word != null, obstacle != null);
        foreach (var layout in _stopLayouts) layout.Active = look is BlowAnswer.Stop or BlowAnswer.Strike;
        foreach (var layout in _healLayouts) layout.Active = look == BlowAnswer.Heal || (_rescues && look == null);
        foreach (var layout in _waitLayouts) layout.Active = look == BlowAnswer.Wait;
        _stopWord?.Text = word ?? "";
        _healWord?.Text = word ?? CombatCharacterPanelLayout.Heals;
        _stopGround?.Chosen = isLate;
        _stopObstacle?.Object.Active = obstacle != null && !UsesOpening && !_rescues;
        _stopObstacle?.Text = obstacle ?? "";
    }

    /// <param name="needsHelp">This hero.</param>
    /// <param name="rescues">Whether the card heals somebody who does. What it would do about a great blow goes first.</param>
    public void ShowNeed(bool needsHelp, bool rescues)
    {
        _needLayout?.Active = needsHelp;
        if (rescues == _rescues) return;
        _rescues = rescues;
        foreach (var layout in _healLayouts) layout.Active = rescues;
    }

    /// <param name="count">On how many foes the card would set off a combo.</param>
    public void ShowCombo(Sprite? icon, int count)
    {
        _comboLayout?.Active = count > 0;
        if (count == 0) return;
        _comboIcon?.Sprite = icon;
        _comboCount?.Text = $"x{count}";
    }

    /// <summary>Keeps the card down from the press until its hero is free to act.</summary>
    public void ShowCalled(bool isCalled) => _abilityButton?.ShowCalled(isCalled);

    /// <param name="word">What the card says while it would strike a foe that stands open. None if it would not.</param>
    public void ShowOpening(string? word)
    {
        UsesOpening = word != null;
        foreach (var layout in _openingLayouts) layout.Active = UsesOpening;
        _openingWord?.Text = word ?? "";
    }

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
        ShowHealth(model.Health, model.MaxHealth > 0 ? model.Health / model.MaxHealth : 0);
        _abilityButtonBG.Colour = model.SuperchargeActive ? _superchargeAbilityColor : Colour.Black;
        foreach (var layout in _superchargeLayouts) layout.Active = model.SuperchargeActive && model.Health > 0;
        _modelUpdatedSubject.Value = model;
    }

    private void ShowHealth(float health, float share)
    {
        _healthText.Text = NumberTexts.Up(health);
        (_healthFillBar.FillAmount, _healthFillBar.Sprite) = (share, share < BaseStats.LowHealth ? _lowHealthFill ?? _usualFill : _usualFill);
        _damage?.Follow(_damageBar, share);
    }
}
