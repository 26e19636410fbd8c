using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using Engine.Objects;
using Engine.Ui;
using R3;
using Talvik.Abilities;
using Talvik.Common.Objects;
using Talvik.Common.Streams;
using Talvik.Common.Tween;
using Talvik.Entities;
using Talvik.Presentation.Entities;
using Talvik.Stats;
using Talvik.StatusEffects;

namespace Talvik.Screens.CombatHud;

/// <summary>
/// Announces each status effect of somebody as it lands, one after the other, and shows those by which the player plans the next press.
/// </summary>
public sealed class StatusEffectDisplay : Behaviour
{
    /// <summary>Hold the icons, if there are any.</summary>
    [Authored] private SceneObject? _positiveEffectsContainer, _negativeEffectsContainer;
    [Authored] private StatusEffectViewModel? _statusEffectViewModelTemplate;

    /// <summary>
    /// The effects that have an icon. What nobody can do anything about would only be one more thing to look at. All of these burst in the same way,
    /// so only the first one that runs is shown.
    /// </summary>
    [Authored] private StatusEffect[] _icons = [];
    [Authored] private StatusEffectDef _appliedStatusEffectDef = new();

    /// <summary>Bodies say enough of what runs: only effects that do not take hold are put into words.</summary>
    [Authored] private bool _tellsOnlyFailures;

    [Inject] private readonly DamageDisplayConfig _damageDisplayConfig = null!;

    private readonly HashSet<StatusEffectInstance> _seen = [];

    private (StatusEffect Effect, StatusEffectViewModel View)? _icon;
    private readonly Queue<(StatusEffect Effect, bool Blocked, Sprite? Maker)> _statusEffectsApplied = [];
    private readonly CompositeDisposable _disposables = [];
    private List<StatusEffectInstance> _running = [];
    private InjectAwareObjectPool<StatusEffectViewModel>? _pool;
    private CancellationTokenSource? _cancellationTokenSource = new(); // holds announcements back until the first Setup
    private bool _isPlayer;

    public bool HasIcons => _icon != null;

    /// <summary>Binds the display to a fighter; none empties it.</summary>
    public void Setup(BaseStats? stats)
    {
        _disposables.Clear();
        StopAnnouncing();
        _statusEffectsApplied.Clear();
        _isPlayer = stats?.IsPlayer() == true;
        if (stats?.StatusEffects is not { } effects)
        {
            Follow([]);
            return;
        }
        _disposables.Add(effects.ObserveStatusEffectBlocked()
            .Subscribe(effect => EnqueueAppliedStatusEffectToDisplay(effect, blocked: true)));
        _disposables.Add(effects.ObserveActiveEffectInstances().Subscribe(Follow));
    }

    /// <param name="maker">The foe whose work it is, if it is one.</param>
    public void EnqueueAppliedStatusEffectToDisplay(StatusEffect effect, bool blocked, Sprite? maker = null)
    {
        _statusEffectsApplied.Enqueue((effect, blocked, maker));
        if (_cancellationTokenSource == null) ShowAppliedStatusEffects().Detach();
    }

    public async Task ShowAppliedStatusEffects()
    {
        _appliedStatusEffectDef.Root?.Active = true;
        while (_statusEffectsApplied.TryDequeue(out var next))
        {
            ThreadingUtils.Restart(ref _cancellationTokenSource);
            Announce(next.Effect, next.Blocked, next.Maker);
            if (_appliedStatusEffectDef.Tweener is { } tweener) await tweener.PlayTask(_cancellationTokenSource!);
        }
        StopAnnouncing();
    }

    protected override void OnCreated()
    {
        if (_statusEffectViewModelTemplate != null)
            _pool = new InjectAwareObjectPool<StatusEffectViewModel>(Container, _statusEffectViewModelTemplate, Object);
        _appliedStatusEffectDef.Root?.Active = false;
    }

    protected override void OnEnabled() => Follow(_running);

    protected override void OnDestroyed()
    {
        ThreadingUtils.CancelAndDispose(_cancellationTokenSource);
        _disposables.Dispose();
    }

    private void StopAnnouncing()
    {
        ThreadingUtils.Stop(ref _cancellationTokenSource);
        _appliedStatusEffectDef.Root?.Active = false;
    }

    /// <summary>Also says what did not take hold: without it players ask what somebody is immune to, or think of another card.</summary>
    private void Announce(StatusEffect effect, bool blocked, Sprite? maker)
    {
        var (image, name) = (_appliedStatusEffectDef.StatusEffectImage, _appliedStatusEffectDef.StatusEffectName);
        if (image != null) (image.Object.Active, image.Sprite) = (maker == null, effect.EffectIcon);
        if (_appliedStatusEffectDef.Maker is { } portrait) (portrait.Object.Active, portrait.Sprite) = (maker != null, maker);
        if (_appliedStatusEffectDef.Stuff is { } stuff) (stuff.Object.Active, stuff.Text) = (blocked && effect.Stuff != "", $"to {effect.Stuff}");
        if (name != null)
            (name.Text, name.Colour) = blocked
                ? ("IMMUNE", _damageDisplayConfig.GetFactionColourConfig(_isPlayer).BlockedColour)
                : (effect.EffectName, effect.TextColor);
    }

    /// <summary>A list that arrives while the display is hidden waits until it is seen again.</summary>
    private void Follow(List<StatusEffectInstance> running)
    {
        _running = running;
        if (!Object.ActiveInScene) return;
        foreach (var instance in running)
            if (instance.StatusEffect.DisplayOnStatusBar && _seen.Add(instance) && !_tellsOnlyFailures && IsWorthWords(instance.StatusEffect))
                EnqueueAppliedStatusEffectToDisplay(instance.StatusEffect, blocked: false, FindMaker(instance));
        _seen.IntersectWith(running);
        ShowIcon(Array.Find(_icons, effect => _seen.Any(instance => instance.StatusEffect == effect)));
    }

    /// <summary>However many cards have set it, it tells the time of whichever lasts longest.</summary>
    private void ShowIcon(StatusEffect? effect)
    {
        if (_icon is { } former && former.Effect != effect)
        {
            _icon = null;
            if (former.View.Exists())
            {
                former.View.Release();
                _pool!.Return(former.View);
            }
        }
        if (effect == null || _pool == null) return;
        if (_icon is not { View: var view })
        {
            _icon = (effect, view = _pool.Rent());
            bool helps = effect.StatusEffectType == StatusEffectType.Positive;
            view.Object.SetParent(helps ? _positiveEffectsContainer : _negativeEffectsContainer, keepWorld: false);
        }
        view.Setup(_seen.Where(instance => instance.StatusEffect == effect)
            .MaxBy(static instance => instance.DurationLeft < 0 ? float.MaxValue : instance.DurationLeft)!);
    }

    /// <summary>
    /// Who is a little stronger or weaker looks like it. Words are for what holds somebody, drains them or keeps their card waiting.
    /// </summary>
    private static bool IsWorthWords(StatusEffect effect) => effect.StatusEffectGroup != StatusEffectGroup.StatAlteration
        || effect is { EffectingStat: Stat.AbilityCooldownSpeed, StatusEffectType: StatusEffectType.Negative };

    /// <summary>The portrait of the foe who has set it on a hero.</summary>
    private Sprite? FindMaker(StatusEffectInstance instance) =>
        _isPlayer && (instance.Source as AbilityModule)?.AbilitySource.Stats is { IsDestroyed: false } maker && !maker.IsPlayer()
            ? maker.ComponentCache.GetCachedComponent<EntityConfig>()?.Icon : null;

    /// <summary>Where effects are announced.</summary>
    public sealed class StatusEffectDef
    {
        public SceneObject? Root;
        public Image? StatusEffectImage;

        /// <summary>The portrait of the foe whose work it is, in place of the effect's icon.</summary>
        public Image? Maker;
        public Label? StatusEffectName;

        /// <summary>Behind that: what the fighter is immune to.</summary>
        public Label? Stuff;
        public ComplexTweener? Tweener;
    }
}
