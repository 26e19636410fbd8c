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
/// Shows a text for every hit and heal. Texts over one target follow each other, so that each can be read. What takes much of a hero's health
/// is written at once, and alone for a while.
/// </summary>
public sealed class DamageTextUISystem : Behaviour
{
    private const int KeptIdle = 5, FewWaiting = 2;

    /// <summary>Seconds between two texts over the same head, at least.</summary>
    [Authored] private float _sameTargetDisplayDelay = 0.1f;

    /// <summary>The same while few wait: then each gets room enough not to touch the next.</summary>
    [Authored] private float _calmDisplayDelay = 0.1f;

    /// <summary>Seconds for which a great hit on a hero keeps the smaller ones waiting.</summary>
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
        if (_textTemplate == null || !change.Source.DrawText) return;
        if (!_healthChangeTargets.TryGetValue(change.Target, out var waiting))
            _healthChangeTargets.Add(change.Target, waiting = new HealthChangesToDisplay());
        bool isGreat = IsGreat(change);
        (isGreat ? waiting.GreatHits : waiting.HealthChanges).Enqueue(change);
        if (isGreat) waiting.Delay = 0;
    });

    /// <summary>Shows the next waiting text of each target whose delay is over.</summary>
    public void DisplayText()
    {
        foreach (var waiting in _healthChangeTargets.Values)
        {
            if (waiting.Delay > 0) waiting.Delay -= GameTime.Delta;
            else if (waiting.GreatHits.TryDequeue(out var great))
            {
                Show(great);
                waiting.Delay = _greatHitDisplayDelay;
            }
            else if (waiting.HealthChanges.TryDequeue(out var change))
            {
                Show(change);
                waiting.Delay = waiting.HealthChanges.Count > FewWaiting ? _sameTargetDisplayDelay : _calmDisplayDelay;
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

    private static bool IsGreat(HealthChangedEvent change) => change.IsGreatHit && change.Target.IsPlayer();

    private void Show(HealthChangedEvent change)
    {
        var text = _damageTextPool!.Rent(LayerOf(change));
        text.ShowText(change, () => _damageTextPool.Return(text));
    }

    private SceneObject LayerOf(HealthChangedEvent change)
    {
        if (change.Blocked || change.Dodged) return _regDmgParent;
        if (DamageWording.StandsOut(change, change.Target.IsPlayer())) return _critDmgParent;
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
        public readonly Queue<HealthChangedEvent> GreatHits = [], HealthChanges = [];
    }
}
