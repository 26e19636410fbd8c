using Engine.Content;
using Engine.Objects;
using R3;
using Talvik.Abilities;
using Talvik.Audio;
using Talvik.Chests;
using Talvik.Common.Maths;
using Talvik.Common.Objects;
using Talvik.Fight;
using Talvik.Presentation.Effects;
using Talvik.Stats;
using Talvik.StatusEffects;

namespace Talvik.Presentation.Entities;

/// <summary>Shows the visual effects of hits, heals, the shield and running status effects on a fighter.</summary>
public sealed class CombatVFX : Behaviour
{
    /// <summary>From the floor to over the head, in metres, of a fighter whom the shield's visual fits as it was made.</summary>
    private const float UsualHeight = 1.6f;

    /// <summary>As a multiple of its usual size.</summary>
    private const float SmallestShield = 0.75f;

    [Authored] private Template? _hitVfxTemplate;
    [Authored] private VfxEffectPosition _hitVfxPosition = VfxEffectPosition.Center;
    [Authored] private Template? _healVfxTemplate;
    [Authored] private VfxEffectPosition _healVfxPosition = VfxEffectPosition.Low;
    [Authored] private Transform? _vfxPositionHigh;
    [Authored] private Transform? _vfxPositionCenter;
    [Authored] private Transform? _vfxPositionLow;

    /// <summary>While the fighter has a shield that only takes blows.</summary>
    [Authored] private ShieldLook _shield = new();

    /// <summary>In its place while a great blow is wound up behind it: players are to tell at a glance which one to break.</summary>
    [Authored] private ShieldLook _hideout = new();

    /// <summary>While no card gets through, before something else has happened.</summary>
    [Authored] private ShieldLook _shelter = new();

    /// <summary>While nothing wounds a hero who was saved.</summary>
    [Authored] private ShieldLook _safety = new();

    /// <summary>Played when a status effect wears off a living fighter.</summary>
    [Authored] private AudioDefinition? _statusEndSound;

    /// <summary>How far in front of the fighter a blow is seen.</summary>
    [Authored] private float _hitVFXZOffset = 0.5f;

    private readonly Dictionary<StatusEffect, SceneObject> _currentStatusEffectsVFX = [];
    private readonly List<StatusEffect> _ended = [];
    private BaseStats _stats = null!;
    private ShieldLook? _shownShield;
    private bool _isGift;

    public EntityComponentCache ComponentCache { get; private set; } = null!;

    /// <summary>Of the body, as a multiple of the usual.</summary>
    private float Size => (_vfxPositionHigh?.LocalPosition.Y ?? UsualHeight) / UsualHeight;

    public void HealthChanged(HealthChangedEvent change)
    {
        var source = change.Source;
        if (!source.PlayHitVFX) return;
        if (change.StatusEffectAdded?.StatusEffect is { HitVfxPrefab: { } struck } effect)
        {
            if (source.Entity is { } caster) Show(struck, effect.VfxPosition, caster);
        }
        else if (source.Delta > 0)
        {
            if (!_stats.IgnoreHeal) Show(_healVfxTemplate, _healVfxPosition, from: null);
        }
        else if (change.Delta < 0 && source.Entity is { } attacker) Show(_hitVfxTemplate, _hitVfxPosition, attacker);
    }

    public Vector3 GetVfxPosition(VfxEffectPosition position) => PointAt(position).Position;

    /// <summary>A point that goes with the body. So does all that is below it.</summary>
    public Transform PointAt(VfxEffectPosition position) => position switch
    {
        VfxEffectPosition.High => _vfxPositionHigh,
        VfxEffectPosition.Center => _vfxPositionCenter,
        VfxEffectPosition.Low => _vfxPositionLow,
        _ => null,
    } ?? Transform;

    /// <summary>Keeps one visual for each running status effect, however many instances of it run.</summary>
    public void UpdateStatusEffects(IReadOnlyList<StatusEffectInstance> instances)
    {
        _ended.Clear();
        _ended.AddRange(_currentStatusEffectsVFX.Keys);
        foreach (var instance in instances)
        {
            var effect = instance.StatusEffect;
            _ended.Remove(effect);
            if (effect.VfxPrefab is not { } look || _currentStatusEffectsVFX.ContainsKey(effect)) continue;
            var point = PointAt(effect.VfxPosition);
            var shown = look.Root.Copy(point.Position, Quaternion.Identity, point.Object);
            // What lies around great feet is great too.
            if (effect.VfxPosition == VfxEffectPosition.Low) shown.Transform.LocalScale *= MathF.Max(1, Size);
            _currentStatusEffectsVFX.Add(effect, shown);
        }
        foreach (var effect in _ended)
            if (_currentStatusEffectsVFX.Remove(effect, out var worn)) End(worn);
        if (_ended.Count > 0 && !_stats.IsDead) _statusEndSound?.CreateSourceAndPlay(Transform);
    }

    protected override void OnStarted()
    {
        ComponentCache = EntityComponentCache.CreateCache(this);
        _stats = ComponentCache.GetCachedComponent<BaseStats>()!;
        _isGift = Object.GetBelow<Offer>(withInactive: true) != null;
        Keep(_stats.OnHealthChanged.Subscribe(HealthChanged));
        if (ComponentCache.GetCachedComponent<EntityStatusEffects>() is { } effects)
            Keep(effects.ObserveActiveEffectInstances().Subscribe(UpdateStatusEffects));
    }

    protected override void OnFrame()
    {
        var shield = FindShield();
        if (shield != _shownShield) ShowShield(shield);
    }

    private ShieldLook? FindShield() => _stats.IsSafe ? _safety : _isGift || !_stats.LooksShielded || _stats.GetStatValue(Stat.Visibility) <= 0 ? null
        : GreatBlows.IsBarricaded(_stats) ? _hideout : _stats.IsSheltered ? _shelter : _shield;

    /// <summary>It fits the body: inside of a great one it would be lost.</summary>
    private void ShowShield(ShieldLook? look)
    {
        if (_shownShield is { } former)
        {
            former.Visual?.Active = false;
            if (!_stats.IsOffWithLoot && (!_stats.LooksShielded || former == _hideout)) Show(former.End, VfxEffectPosition.Center, from: null);
        }
        _shownShield = look;
        if (look?.Visual is not { } visual) return;
        float size = MathF.Max(SmallestShield, Size);
        visual.Transform.LocalPosition = visual.Transform.LocalPosition with { Y = size * UsualHeight / 2 };
        visual.Transform.LocalScale = new Vector3(size);
        visual.Active = true;
    }

    private static void End(SceneObject shown)
    {
        foreach (var part in shown.GetAllBelow<EffectPart>()) part.DieAway();
        shown.Destroy(EffectPart.EndTime);
    }

    /// <param name="from">The attacker, towards whom the effect is shifted.</param>
    private void Show(Template? template, VfxEffectPosition position, BaseStats? from)
    {
        if (template == null) return;
        var point = PointAt(position);
        var place = point.Position;
        if (from != null)
            place += _hitVFXZOffset
                * (from.IsDestroyed ? Transform.Forward : (from.Transform.Position - Transform.Position).SafeNormalise());
        var shown = template.Root.Copy(place, Quaternion.Identity, point.Object);
        float longest = 0;
        foreach (var part in shown.GetAllBelow<EffectPart>()) longest = MathF.Max(longest, part.WholeTime);
        shown.Destroy(longest);
    }

    /// <summary>What is seen of a shield.</summary>
    public sealed class ShieldLook
    {
        [Authored] private SceneObject? _visual;

        /// <summary>Played when it is broken.</summary>
        [Authored] private Template? _end;

        public SceneObject? Visual => _visual;
        public Template? End => _end;
    }
}
