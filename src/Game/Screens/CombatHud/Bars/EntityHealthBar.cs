using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using Engine.Objects;
using Engine.Ui;
using Engine.Values;
using R3;
using Talvik.Abilities;
using Talvik.Common.Text;
using Talvik.Config;
using Talvik.Encounters;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Parties;
using Talvik.Roster;
using Talvik.Stats;
using Talvik.StatusEffects;

namespace Talvik.Screens.CombatHud;

/// <summary>Shows a fighter's health, level, clique and status effects. The colour of a foe's bar tells how hard the room is.</summary>
public sealed class EntityHealthBar : Behaviour
{
    /// <summary>Seconds for which a hero who was hit hard, or wounded twice within as many, counts as in trouble.</summary>
    private const float Shock = 2.5f;

    /// <summary>
    /// Seconds for which no card gets through before players are told. Mostly whatever has to be seen first begins by then, and tells more than a
    /// lock.
    /// </summary>
    private const float Baffling = 2.6f;

    /// <summary>The bar's body, shown while its owner is alive and visible.</summary>
    [Authored(Required = true)] private SceneObject _root = null!;
    [Authored] private Label? _name;
    [Authored] private Label? _level;
    [Authored] private Label? _healthText;
    [Authored] private Image? _healthFill;
    [Authored] private Image? _damageFill;
    [Authored] private ComingLoss? _comingLoss;
    [Authored] private Image? _typeIcon;

    /// <summary>The owner's portrait.</summary>
    [Authored] private Image? _portrait;

    /// <summary>What makes the bar of a hero or of a foe whole. Without it there is a slender line of health, and nothing else.</summary>
    [Authored] private SceneObject? _heroLayout, _foeLayout;

    /// <summary>What sticks to a foe. It would lie under the sign of a great blow.</summary>
    [Authored] private SceneObject? _foeIcons;

    [Authored] private CanvasGroup? _canvasGroup;

    /// <summary>Seen while its owner is stunned.</summary>
    [Authored] private Image? _statusEffectImage;

    /// <summary>Shows how long the stun still lasts.</summary>
    [Authored] private Image? _stunFillBar;

    /// <summary>Along the upper edge: below it players still see how much health is left.</summary>
    [Authored] private ShieldStrip? _shield;

    /// <summary>Covers a foe's health, as much as is left, for as long as no card gets through.</summary>
    [Authored] private Image? _shelter;

    /// <summary>Tells on that what players can do meanwhile, if there is anything.</summary>
    [Authored] private Label? _shelterText;

    [Authored] private BlockCount? _blocks;

    /// <summary>The share of the bar that stays filled while its owner lives at all.</summary>
    [Authored] private float _leastFill;

    /// <summary>Seen while a hero is in danger. Then their health also has this colour, as on their card.</summary>
    [Authored] private SceneObject? _lowHealthLayout;
    [Authored] private Colour _lowHealthColour = Colour.White;

    [Inject] private readonly BlowAnswerService _blowAnswerService = null!;
    [Inject] private readonly CombatService _combatService = null!;
    [Inject] private readonly IPartyService _partyService = null!;
    [Inject] private readonly EncounterService _encounterService = null!;
    [Inject] private readonly IConfigService _configService = null!;
    [Inject] private readonly CharacterDifficultyTierConfig _characterDifficultyTierConfig = null!;
    [Inject("stunnedStatusEffect")] private readonly StatusEffect _stunnedStatusEffect = null!;

    private readonly CompositeDisposable _disposables = [];
    private TrailingBar _damage = null!;
    private StatusEffectDisplay? _statusEffectDisplay;
    private Colour _usualColour;
    private double _lastWound, _lastShock;
    private float _sheltered;

    /// <summary>The fighter whom the bar is bound to.</summary>
    public BaseStats? Owner { get; private set; }

    /// <summary>Whether the player has to look at it now.</summary>
    public bool IsWhole
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            _heroLayout?.Active = value && Owner?.IsPlayer() == true;
            _foeLayout?.Active = value && Owner?.IsPlayer() == false;
        }
    }

    /// <summary>Whether players see how its owner loses the last of its health. Then somebody else puts the bar away.</summary>
    public bool EmptiesInSight { get; set; }

    /// <summary>Whether it tells that no card gets through.</summary>
    public bool IsLocked => Owner is { IsSheltered: true } && (Owner.StormLeft > 0 || _sheltered > Baffling);

    /// <summary>Whether something sticks to its owner that players make plans with.</summary>
    public bool HasIcons => _statusEffectDisplay is { HasIcons: true };

    public bool ShowsIcons
    {
        set => _foeIcons?.Active = value;
    }

    public float Opacity
    {
        set => _canvasGroup?.Alpha = value;
    }

    /// <summary>The owner needs help, or loses health fast.</summary>
    public bool IsInTrouble => Owner is { NeedsHelp: true } || GameTime.Seconds - _lastShock < Shock;

    /// <summary>Binds the bar to a fighter; none hides it.</summary>
    public void Configure(BaseStats? stats)
    {
        _disposables.Clear();
        IsWhole = false;
        Owner = stats;
        Object.Active = stats != null;
        SetupStatusEffects(stats);
        if (stats == null) return;
        _lastWound = _lastShock = double.NegativeInfinity;
        _portrait?.Sprite = stats.ComponentCache.GetCachedComponent<EntityConfig>()?.Icon;
        _disposables.Add(stats.ObserveHealth
            .CombineLatest(stats.ObservableStatValue(Stat.MaxHealth), stats.ObservableStatValue(Stat.Visibility), stats.ObserveLevel,
                ObserveFillColour(stats), static (health, max, visibility, level, colour) => (health, max, visibility, level, colour))
            .Subscribe(now =>
            {
                _root.Active = now.visibility > 0 && (now.health > 0 || EmptiesInSight);
                if (_root.Active) Layout(now.health, now.max, now.colour, stats.Name, now.level, stats.Type);
            }));
        _shield?.Setup(stats);
        _blocks?.Setup(stats);
        _disposables.Add(stats.OnHealthChanged.Where(static change => change.IsWound).Subscribe(wound =>
        {
            if (wound.IsGreatHit || GameTime.Seconds - _lastWound < Shock) _lastShock = GameTime.Seconds;
            _lastWound = GameTime.Seconds;
        }));
        if (stats.StatusEffects is { } effects)
            _disposables.Add(effects.ObserveActiveEffectInstances().Select(LongestStun).Switch().Subscribe(ShowStun));
    }

    /// <param name="share">Of full health, that the owner is about to lose.</param>
    /// <param name="isLater">Something else is asked for before that.</param>
    public void ShowThreat(float share, bool isLater) => _comingLoss?.Show(share, isLater);

    /// <summary>How much of the bar is filled at this share of health.</summary>
    public float PlaceOf(float share) => share > 0 ? float.Lerp(_leastFill, 1, share) : 0;

    public void SetupStatusEffects(BaseStats? stats) => _statusEffectDisplay?.Setup(stats);

    public void Layout(float health, float maxHealth, Colour colour, string name, int level, ElementalType? type)
    {
        float fill = maxHealth > 0 ? PlaceOf(Math.Clamp(health / maxHealth, 0, 1)) : 0;
        _shelter?.FillAmount = fill;
        _healthText?.Text = $"{NumberTexts.Up(health)}/{NumberTexts.Up(maxHealth)}";
        _usualColour = colour;
        _healthFill?.FillAmount = fill;
        ShowDanger();
        _name?.Text = name;
        _level?.Text = NumberTexts.Of(level + 1);
        if (_typeIcon != null) (_typeIcon.Sprite, _typeIcon.Object.Active) = (type?.Icon, type != null);
        _damage.Follow(_damageFill, fill);
    }

    protected override void OnCreated()
    {
        _damage = new TrailingBar(Run);
        _statusEffectDisplay = Object.Get<StatusEffectDisplay>();
        Keep(_configService.ObserveConfig<CombatUIConfig>().Subscribe(config => _damage.Motion = config.DamageAnimCurve));
        ShowStun(0);
    }

    protected override void OnFrame()
    {
        ShowDanger();
        _sheltered = Owner is { IsSheltered: true } ? _sheltered + GameTime.Delta : 0;
        _shelter?.Object.Active = IsLocked;
        if (IsLocked) _shelterText?.Text = FindWayOut(Owner!);
    }

    protected override void OnDestroyed() => _disposables.Dispose();

    /// <summary>Whatever holds its owner's health waits until nobody asks for anything else. It uses no memory.</summary>
    private string FindWayOut(BaseStats boss)
    {
        if (GreatBlows.FindSoonest(boss) is { } blow) return GreatBlows.WordFor(GreatBlows.CallOf(blow));
        foreach (var foe in _combatService.ActiveEnemies)
            if (foe != boss && foe is { IsDead: false, IsThing: false }) return "Beat the others first";
        return "Can't be hurt yet";
    }

    private void ShowDanger()
    {
        bool isHero = Owner?.IsPlayer() == true;
        _lowHealthLayout?.Active = isHero && _blowAnswerService.IsAlarming(Owner!);
        _healthFill?.Colour = isHero && _blowAnswerService.IsInDanger(Owner!) ? _lowHealthColour : _usualColour;
    }

    /// <summary>It stays the same when heroes fall: players would take that for something that the foe does.</summary>
    private Observable<Colour> ObserveFillColour(BaseStats stats)
    {
        if (stats.GetAllegiance()?.IsPlayerAllegiance == true) return Observable.Return(_characterDifficultyTierConfig.PlayerHealthColour);
        return _partyService.ObserveFullPowerLevel().CombineLatest(_encounterService.CurrentEncounter,
            (power, room) => _characterDifficultyTierConfig.GetDifficultyTier(power, room?.ThreatLevel ?? 0))
            .Select(static tier => tier.HealthColour ?? tier.TierColour).DistinctUntilChanged();
    }

    /// <summary>The share that is left of the longest stun; 0 without one.</summary>
    private Observable<float> LongestStun(List<StatusEffectInstance> running)
    {
        var stuns = running.FindAll(instance => instance.StatusEffect == _stunnedStatusEffect);
        if (stuns.Count == 0) return Observable.Return(0f);
        return stuns.Count == 1 ? stuns[0].ObserveDurationPercentLeft()
            : Observable.CombineLatest(stuns.Select(static stun => stun.ObserveDurationPercentLeft())).Select(static left => left.Max());
    }

    private void ShowStun(float left)
    {
        if (_stunFillBar != null) (_stunFillBar.FillAmount, _stunFillBar.Object.Active) = (left, left > 0);
        if (_statusEffectImage != null)
            (_statusEffectImage.Sprite, _statusEffectImage.Object.Active) = (_stunnedStatusEffect.EffectIcon, left > 0);
    }
}
