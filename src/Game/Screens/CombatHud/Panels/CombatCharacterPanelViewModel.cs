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

    [Authored(Required = true)] private ComingLoss _comingLoss = null!;

    /// <summary>The health bar's fill while health is low.</summary>
    [Authored] private Sprite? _lowHealthFill;

    /// <summary>The bar that shows the health just lost.</summary>
    [Authored(Required = true)] private Image _damageBar = null!;

    /// <summary>Background of the ability button: black, except while the supercharge is full.</summary>
    [Authored(Required = true)] private Image _abilityButtonBG = null!;
    [Authored] private Colour _superchargeAbilityColor = Colour.White;

    /// <summary>Seen only with a full supercharge that can be used.</summary>
    [Authored] private SceneObject[] _superchargeLayouts = [];

    /// <summary>Calls for it besides, if it would be of use now.</summary>
    [Authored] private SceneObject? _superchargeCall;

    /// <summary>How the card says something, in the order of <see cref="CardLook"/>.</summary>
    [Authored] private WordLayout[] _words = [];

    /// <summary>Seen while health is low.</summary>
    [Authored] private SceneObject? _lowLayout;

    /// <summary>In the order of <see cref="CardMark"/>, without none.</summary>
    [Authored] private UiRect[] _marks = [];

    /// <summary>How much larger the mark of the best card is.</summary>
    [Authored] private float _bestMarkSize = 1;

    /// <summary>How much larger "Soon" is, and the mark smaller, on a card of use now that will be asked for: players choose.</summary>
    [Authored] private float _choiceSize = 1;

    /// <summary>On the mark of a card that strikes twice as hard now.</summary>
    [Authored] private SceneObject? _double;

    /// <summary>Tells that a foe will ask for the card, with the mark that it will wear then.</summary>
    [Authored] private Image? _soon;

    [Authored] private Button? _button;

    /// <summary>Played when a press is refused.</summary>
    [Authored] private AbstractTweener? _refusal;
    [Authored] private AudioDefinition? _refusalSound;

    [Inject] private readonly IConfigService _configService = null!;
    [Inject(Optional = true)] private readonly AudioService? _audioService;
    [Inject("noElement")] private readonly Colour _noElementColour;

    private readonly CurrentValue<CombatCharacterPanelModel?> _modelUpdatedSubject = new(null);
    private readonly CardWord?[] _topics = new CardWord?[Enum.GetValues<CardTopic>().Length];
    private TrailingBar? _damage;
    private Sprite? _usualFill;
    private PlayerAbilityButton? _abilityButton;

    public Button? Button => _button;

    /// <summary>What a press on the card does now.</summary>
    public Ability? Ability => (_abilityButton ??= Object.GetBelow<PlayerAbilityButton>(withInactive: true))?.Ability;

    /// <summary>The same, if its hero is free to use it.</summary>
    public Ability? ReadyAbility => Ability?.AbilitySource.Character?.ReadyCard;

    /// <summary>What the card wears. A pale one does not count.</summary>
    public CardMark Mark { get; private set; }

    /// <summary>The most important that the card has to say now. What is no order waits until it has been said.</summary>
    private CardWord? Said => Array.Find(_topics, static said => said != null);

    public Observable<CombatCharacterPanelModel?> ObserveModelUpdated => _modelUpdatedSubject;

    public void Refuse()
    {
        _refusal?.Replay();
        _audioService?.PlaySFX(_refusalSound);
    }

    /// <summary>Whether the card has something to say about this. It need not be seen, for there may be something more important.</summary>
    public bool Has(CardTopic topic) => _topics[(int)topic] != null;

    /// <param name="word">None if there is nothing to say about it any more.</param>
    public void Say(CardTopic topic, CardWord? word)
    {
        if (_topics[(int)topic] == word) return;
        _topics[(int)topic] = word;
        var seen = Said;
        for (int look = 0; look < _words.Length; look++)
            if (look != (int?)seen?.Look) _words[look].Hide();
        if (seen is { } now) _words[(int)now.Look].Show(now); // last, since looks share some objects
    }

    /// <summary>The bar of a hero with little health is red, and so is the alarm around it.</summary>
    public void ShowLow(bool isLow, bool isAlarming)
    {
        _lowLayout?.Active = isAlarming;
        _healthFillBar.Sprite = isLow ? _lowHealthFill ?? _usualFill : _usualFill;
    }

    /// <param name="share">Of full health, that the hero is about to lose.</param>
    /// <param name="call">What saves it.</param>
    public void ShowThreat(float share, BlowAnswer? call) => _comingLoss.Show(share, call);

    /// <param name="isBest">Of all cards that wear it.</param>
    /// <param name="isPale">The card would do it, but is not ready.</param>
    /// <param name="soon">What a foe will ask of the card next. Players may still spend it on something else, and should know what that costs
    /// them.</param>
    /// <param name="isDouble">It strikes twice as hard.</param>
    public void ShowMark(CardMark mark, bool isBest = false, bool isPale = false, CardMark soon = CardMark.None, bool isDouble = false)
    {
        bool isChoice = soon != CardMark.None && mark != CardMark.None;
        _double?.Active = isDouble && !isChoice;
        Mark = isPale ? CardMark.None : mark;
        if (_soon?.Object.Parent is { } sign)
        {
            sign.Active = soon != CardMark.None && Said == null;
            sign.Transform.LocalScale = isChoice ? new Vector3(_choiceSize, _choiceSize, 1) : Vector3.One;
        }
        if (soon != CardMark.None) _soon?.Sprite = _marks[(int)soon - 1].Object.GetBelow<Image>(withInactive: true)?.Sprite;
        float size = isChoice ? 1 / _choiceSize : isBest ? _bestMarkSize : 1;
        for (int i = 0; i < _marks.Length; i++)
        {
            _marks[i].LocalScale = new Vector3(size, size, 1);
            _marks[i].Object.Active = i + 1 == (int)mark && (mark != CardMark.Known || Said == null);
            _marks[i].Object.Get<CanvasGroup>()?.Alpha = isPale ? StopSign.Pale : 1;
        }
    }

    /// <summary>A full supercharge stays calm until there is something for it to do.</summary>
    public void ShowSuperchargeCall(bool isOfUse) =>
        _superchargeCall?.Active = isOfUse && Model is { SuperchargeActive: true, Health: > 0 };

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
        ShowHealth(model.Health, model.MaxHealth > 0 ? model.Health / model.MaxHealth : 0);
        _abilityButtonBG.Colour = model.SuperchargeActive ? _superchargeAbilityColor : Colour.Black;
        foreach (var layout in _superchargeLayouts) layout.Active = model.SuperchargeActive && model.Health > 0;
        _modelUpdatedSubject.Value = model;
    }

    private void ShowHealth(float health, float share)
    {
        _healthText.Text = NumberTexts.Up(health);
        _healthFillBar.FillAmount = share;
        _damage?.Follow(_damageBar, share);
    }

    /// <summary>What is seen while the card says something in one of its looks.</summary>
    public sealed class WordLayout
    {
        [Authored] private SceneObject[] _objects = [];
        [Authored(Required = true)] private Label _text = null!;

        [Authored] private Image? _sign;

        /// <summary>What is left of the time. It lies on the face of its clock.</summary>
        [Authored] private Image? _clock;

        public void Show(CardWord word)
        {
            foreach (var part in _objects) part.Active = true;
            _text.Text = word.Text;
            _sign?.Sprite = word.Sign;
            _clock?.Object.Parent!.Active = word.TimeLeft != null;
            _clock?.FillAmount = word.TimeLeft ?? 0;
        }

        public void Hide()
        {
            foreach (var part in _objects) part.Active = false;
        }
    }
}
