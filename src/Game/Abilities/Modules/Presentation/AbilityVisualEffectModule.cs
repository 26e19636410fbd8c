using Engine.Content;
using Engine.Loop;
using Engine.Objects;
using R3;
using Talvik.Common.Objects;
using Talvik.Entities;
using Talvik.Presentation.Entities;
using Talvik.Stats;
using Talvik.StatusEffects;

namespace Talvik.Abilities;

/// <summary>Shows an effect where the ability lands, on its targets or on its caster.</summary>
public sealed class AbilityVisualEffectModule : AbilityModule
{
    [Authored(Required = true)] private AbilityVisualEffect _vfx = null!;

    /// <summary>Where the effect appears. By default the ability decides.</summary>
    [Authored] private VfxPositionOverrides _overridePosition;

    /// <summary>The bone at which the effect appears on its fighter. Left out, it is the fighter's position.</summary>
    [Authored] private SkeletonReference? _selfSkeletonPosition;

    /// <summary>The effect moves with the fighter that it is shown on.</summary>
    [Authored] private bool _parentToTarget;

    /// <summary>The effect stays when the caster dies.</summary>
    [Authored] private bool _persistAfterDeath = true;

    /// <summary>Seconds before the effect appears, at the caster's pace.</summary>
    [Authored] private float _spawnDelay;

    /// <summary>Replaces the time that the effect stays visible after its end.</summary>
    [Authored] private bool _overrideLingerTime;
    [Authored] private float _overrideLingerDuration;

    private readonly List<AbilityVisualEffect> _effects = [];

    public AbilityVisualEffect Effect => _vfx;

    /// <summary>Its signs step back, for the player is asked about something more urgent.</summary>
    public bool IsQuiet
    {
        set
        {
            foreach (var effect in _effects)
                if (effect is AbilityVisualEffectSign { IsDestroyed: false } sign) sign.IsQuiet = value;
        }
    }

    public override void Setup(Ability ability)
    {
        base.Setup(ability);
        if (!_persistAfterDeath && AbilitySource.Stats is { } caster)
            Keep(caster.ObserveIsDead().Where(static dead => dead).Subscribe(_ => Cancel()));
    }

    public override void Activate(BaseStats[] targets) => Show(targets).Detach();

    public override float SecondsTo(BaseStats foe) => _spawnDelay;

    public override void Cancel()
    {
        base.Cancel();
        foreach (var effect in _effects)
            if (!effect.IsDestroyed) effect.Object.Destroy();
        _effects.Clear();
    }

    private async Task Show(BaseStats[] targets)
    {
        var work = Begin();
        await WaitAtOwnPace(_spawnDelay, work);
        if (work.IsCancelled) return;
        try
        {
            _effects.Clear();
            Spawn(targets);
        }
        finally
        {
            work.End();
        }
    }

    private void Spawn(BaseStats[] targets)
    {
        var targeting = BaseAbility.TargetModule;
        switch (_overridePosition == VfxPositionOverrides.Auto ? Usual : _overridePosition)
        {
            case VfxPositionOverrides.Target:
                foreach (var target in targets)
                    if (target.Exists()) ShowOn(target.Object, target.ComponentCache, targeting.TargetRotation, target);
                break;
            case VfxPositionOverrides.AbilityPosition:
                Add(_vfx.Copy(targeting.TargetPosition, targeting.TargetRotation), targets.FirstOrDefault());
                break;
            default:
                ShowOn(AbilitySource.Object, AbilitySource.ComponentCache, AbilitySource.Transform.Rotation, AbilitySource.Stats);
                break;
        }
    }

    private VfxPositionOverrides Usual => BaseAbility.CastType switch
    {
        AbilityCastType.Target => VfxPositionOverrides.Target,
        AbilityCastType.AbilityPosition => VfxPositionOverrides.AbilityPosition,
        _ => VfxPositionOverrides.Self,
    };

    private void ShowOn(SceneObject body, EntityComponentCache parts, Quaternion rotation, BaseStats? target)
    {
        var bone = parts.FindBone(_selfSkeletonPosition);
        var effect = _vfx.Copy(bone?.Position ?? body.Transform.Position, bone?.Rotation ?? rotation);
        if (_parentToTarget) effect.Object.SetParent((bone ?? parts.GetCachedComponent<CombatVFX>()?.PointAt(VfxEffectPosition.Low))?.Object ?? body);
        Add(effect, target);
    }

    private void Add(AbilityVisualEffect effect, BaseStats? target)
    {
        effect.CreateVFX(BaseAbility, AbilitySource, target);
        if (_overrideLingerTime) effect.SetLingerTime(_overrideLingerDuration);
        effect.Object.Get<BlowRing>()?.Begin(BaseAbility, effect.AbilityPlace());
        effect.SetupVFX();
        _effects.Add(effect);
    }
}

/// <summary>Where an effect is shown.</summary>
public enum VfxPositionOverrides
{
    Auto = 0,
    AbilityPosition = 1,
    Target = 2,
    Self = 3,
}
