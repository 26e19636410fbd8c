using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using Engine.Objects;
using R3;
using Talvik.Config;
using Talvik.Fight;
using Talvik.Parties;
using Talvik.Presentation.Entities;
using Talvik.Stats;

namespace Talvik.Screens.CombatHud;

/// <summary>
/// Writes what became of hits and heals, as far as nothing else tells it. Texts over one target follow each other, so that each can be read.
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
    private readonly Dictionary<BaseStats, HealthChangesToDisplay> _healthChangeTargets = [];
    private DamageTextPool? _damageTextPool;

    /// <summary>Subscribes to health changes, in place of an earlier subscription.</summary>
    public void Initialise() => _textSpawnDisposable.Disposable = _combatService.OnHealthChanged.Subscribe(change =>
    {
        if (_textTemplate == null || !DamageWording.IsWorthTelling(change)) return;
        if (!_healthChangeTargets.TryGetValue(change.Target, out var waiting))
            _healthChangeTargets.Add(change.Target, waiting = new HealthChangesToDisplay());
        waiting.HealthChanges.Enqueue(change);
    });

    /// <summary>Shows the next waiting text of each target whose delay is over.</summary>
    public void DisplayText()
    {
        foreach (var waiting in _healthChangeTargets.Values)
        {
            if (waiting.Delay > 0) waiting.Delay -= GameTime.Delta;
            else if (waiting.HealthChanges.TryDequeue(out var change))
            {
                Show(change);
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

    private void Show(HealthChangedEvent change)
    {
        var text = _damageTextPool!.Rent(LayerOf(change));
        text.Order = _order;
        text.ShowText(change, () => _damageTextPool.Return(text));
    }

    private SceneObject LayerOf(HealthChangedEvent change)
    {
        if (change.Blocked) return _regDmgParent;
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
        public readonly Queue<HealthChangedEvent> HealthChanges = [];
    }
}
