using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using Engine.Objects;
using R3;
using Talvik.Abilities;
using Talvik.Config;
using Talvik.Fight;
using Talvik.Parties;
using Talvik.Presentation.Entities;
using Talvik.Stats;

namespace Talvik.Screens.CombatHud;

/// <summary>
/// Writes what hits and heals did, as far as that tells the player something. Texts over one target follow each other, so that each can be read. What
/// a card takes from several foes is one number, beside the first.
/// </summary>
public sealed class DamageTextUISystem : Behaviour
{
    private const int KeptIdle = 5;

    /// <summary>Seconds between two texts over the same head, at least.</summary>
    [Authored] private float _sameTargetDisplayDelay = 0.1f;

    /// <summary>The same after one that stays longer, as all do over heroes.</summary>
    [Authored] private float _greatHitDisplayDelay = 0.1f;

    /// <summary>Seconds after which unused texts are destroyed.</summary>
    [Authored] private int _secondsBeforeClean = 10;

    /// <summary>Parent of the unused texts.</summary>
    [Authored(Required = true)] private SceneObject _damageTextParent = null!;

    /// <summary>Parents of the shown texts. Later ones lie on top.</summary>
    [Authored(Required = true)] private SceneObject _regDmgParent = null!;
    [Authored(Required = true)] private SceneObject _ineffectiveDmgParent = null!;
    [Authored(Required = true)] private SceneObject _effectiveDmgParent = null!;
    [Authored(Required = true)] private SceneObject _critDmgParent = null!;

    /// <summary>Template of a damage text. Without it none are shown.</summary>
    [Authored] private DamageTextUI? _textTemplate;

    /// <summary>Texts make way for all that stands in it.</summary>
    [Authored] private ReadingOrder? _order;

    [Inject] private readonly BossFallService _bossFallService = null!;
    [Inject] private readonly CombatService _combatService = null!;
    [Inject] private readonly IConfigService _configService = null!;
    [Inject] private readonly DamageDisplayConfig _damageDisplayConfig = null!;
    [Inject] private readonly IPartyService _partyService = null!;

    private readonly SerialDisposable _textSpawnDisposable = new();
    private readonly Dictionary<(BaseStats Who, bool IsByCard), HealthChangesToDisplay> _healthChangeTargets = [];
    private DamageTextPool? _damageTextPool;

    /// <summary>Subscribes to health changes, in place of an earlier subscription.</summary>
    public void Initialise() => _textSpawnDisposable.Disposable = _combatService.OnHealthChanged.Subscribe(change =>
    {
        if (_textTemplate == null) return;
        var about = change is { IsCardHit: true, Source.Maker: { } maker } ? (maker, true) : (change.Target, false);
        bool isKnown = _healthChangeTargets.TryGetValue(about, out var waiting);
        if ((isKnown && waiting!.TryAdd(change)) || !DamageWording.IsWorthTelling(change) || CanBeMissed(change)) return;
        if (!isKnown) _healthChangeTargets.Add(about, waiting = new HealthChangesToDisplay());
        waiting!.HealthChanges.Add(change);
        if (DamageWording.ShieldsPartOf(change) is { } kept) waiting.HealthChanges.Add(kept);
    });

    /// <summary>Shows the next waiting text of each target whose delay is over.</summary>
    public void DisplayText()
    {
        foreach (var waiting in _healthChangeTargets.Values)
        {
            if (waiting.Delay > 0) waiting.Delay -= GameTime.Delta;
            else if (waiting.HealthChanges.Count > 0)
            {
                var change = waiting.HealthChanges[0];
                waiting.HealthChanges.RemoveAt(0);
                Show(change, waiting);
                waiting.Delay = change.Target.IsPlayer() || DamageWording.StandsOut(change) ? _greatHitDisplayDelay : _sameTargetDisplayDelay;
            }
        }
    }

    protected override void OnStarted()
    {
        Keep(_configService.ObserveConfig<CombatUIConfig>().Subscribe(_ => Initialise()));
        Keep(_bossFallService.ObserveFalling.Subscribe(_ => _healthChangeTargets.Clear()));
        if (_textTemplate == null) return;
        var pool = _damageTextPool = new DamageTextPool(Container, _textTemplate, _damageTextParent);
        Keep(pool.StartShrinkTimer(TimeSpan.FromSeconds(_secondsBeforeClean), keepRatio: 0, KeptIdle));
        pool.SetPowerBracketFontSize(_damageDisplayConfig.GetPowerBracketFontSize(0));
        Keep(_partyService.ObservePlayerPowerLevel()
            .Subscribe(power => pool.SetPowerBracketFontSize(_damageDisplayConfig.GetPowerBracketFontSize(power))));
    }

    protected override void OnFrame() => DisplayText();

    protected override void OnDestroyed() => _textSpawnDisposable.Dispose();

    /// <summary>What a storm or a poison drains from heroes is seen on their bars. While a great blow asks for a card, that has to do.</summary>
    private bool CanBeMissed(HealthChangedEvent change) =>
        change.Delta < 0 && change.Source.StatusEffect != null && change.Target.IsPlayer() && GreatBlows.IsAnyWoundUp(_combatService);

    private void Show(HealthChangedEvent change, HealthChangesToDisplay waiting)
    {
        var text = _damageTextPool!.Rent(LayerOf(change));
        (text.Order, waiting.Seen) = (_order, (text, change));
        text.ShowText(change, () =>
        {
            if (waiting.Seen?.Text == text) waiting.Seen = null;
            _damageTextPool.Return(text);
        });
    }

    private SceneObject LayerOf(HealthChangedEvent change)
    {
        if (change.Blocked || change.Dodged) return _regDmgParent;
        if (DamageWording.StandsOut(change)) return _critDmgParent;
        return change.DamageTypeResult switch
        {
            DamageTypeResult.Ineffective => _ineffectiveDmgParent,
            DamageTypeResult.Effective => _effectiveDmgParent,
            _ => _regDmgParent,
        };
    }

    /// <summary>What is still to be written over one head.</summary>
    private sealed class HealthChangesToDisplay
    {
        public float Delay;
        public readonly List<HealthChangedEvent> HealthChanges = [];

        /// <summary>The latest text, while it can be seen.</summary>
        public (DamageTextUI Text, HealthChangedEvent Change)? Seen;

        /// <summary>What one blow or card does is one number, however many parts it comes in.</summary>
        public bool TryAdd(HealthChangedEvent part)
        {
            int begun = HealthChanges.FindLastIndex(change => change.GoesOnWith(part));
            if (begun >= 0) HealthChanges[begun] = HealthChanges[begun].With(part);
            else if (Seen is var (text, change) && change.GoesOnWith(part))
            {
                var whole = change.With(part);
                Seen = (text, whole);
                text.Grow(whole);
            }
            else return false;
            return true;
        }
    }
}
