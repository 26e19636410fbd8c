/*
 * Moves a projectile along a straight line or an arc and hands the ability its targets on arrival
 * or on contact. SetupProjectile stores the flight settings and takes off; UpdateTarget takes off
 * again with the same settings, so setup has to come first. From then on OnFrame drives Fly, which
 * ends in Arrive or, once the flight time is spent, in plain removal. Arrive and OnContact both
 * lead to TriggerAbility, where Triggered limits a projectile that does not persist to one hit per
 * launch.
 */
using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using Engine.Physics;
using R3;
using Talvik.Allegiance;
using Talvik.Audio;
using Talvik.Common.Maths;
using Talvik.Config;
using Talvik.Fight;
using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>Flies to its target and delivers the ability there, once.</summary>
public sealed class AbilityVisualEffectProjectile : AbilityVisualEffectContact
{
    [Authored] private AudioDefinition? _initialSFX;
    [Authored] private AudioDefinition? _impactSFX;

    /// <summary>The impact sound plays only if somebody is hit.</summary>
    [Authored] private bool _requiresTarget;

    [Inject] private readonly IConfigService _configService = null!;

    private ProjectileConfig _config;
    private Vector3 _startPoint, _storedTargetPosition;
    private float _lifetime, _maxLifetime, _showtimeTimeScale = 1;
    private bool _canMove = true;

    /// <summary>Has delivered its hit.</summary>
    public bool Triggered { get; private set; }

    /// <summary>Whether the projectile is removed after its hit. A ricochet switches this off.</summary>
    public bool AutoDestroyOnTrigger { get; set; } = true;

    /// <summary>Launches the projectile, which must already be placed, turned and bound.</summary>
    public void SetupProjectile(ProjectileConfig config)
    {
        _config = config;
        Keep(_configService.ObserveConfig<CombatConfig>().Subscribe(rules => _showtimeTimeScale = rules.ShowtimeSlowDownValue));
        TakeOff();
        _initialSFX?.CreateSourceAndPlay(Transform);
    }

    /// <summary>Launches the projectile again from where it is, towards a new target.</summary>
    public override void UpdateTarget(BaseStats? target)
    {
        base.UpdateTarget(target);
        Triggered = false;
        TakeOff();
    }

    public void DestroyProjectile() => Object.Destroy();

    /// <summary>Delivers the hit to the target, and to everybody within the trigger radius.</summary>
    public void TriggerAbility(BaseStats? target)
    {
        if (Triggered) return;
        if (Ability is not { IsDestroyed: false } ability)
        {
            DestroyProjectile();
            return;
        }
        var hit = FindHit(ability, target);
        if (_impactSFX != null && (hit.Length > 0 || !_requiresTarget))
            _impactSFX.CreateSourceAndPlay().Transform.Position = Transform.Position;
        // Set before the ability reacts, because a reaction that calls UpdateTarget clears
        // Triggered and allows movement again. The check below then spares the relaunched
        // projectile.
        if (!_config.PersistAfterHit) (Triggered, _canMove) = (true, false);
        ability.OnTriggerBehaviour(hit);
        if (Triggered && AutoDestroyOnTrigger) DestroyProjectile();
    }

    protected override void OnFrame()
    {
        if (!_canMove || IsHalted) return;
        // Scaling the time slows movement and ageing alike, so being held up does not shorten the
        // flight.
        Fly(GameTime.Delta * (IsHeldUp ? _showtimeTimeScale : 1));
    }

    private protected override void OnContact(Ability ability, Collider other)
    {
        // Unless intervening targets count, only the target's own object gets past this check, and
        // walls are passed over as well.
        if (!_canMove || (!_config.HitInterveningTargets && other.Object != AbilityTarget?.Object)) return;
        if (other.Object.Get<BaseStats>() is { } touched)
        {
            if (ability.TargetModule.TargetMatchesAttitude(touched, Attitudes.Friendly)) return;
            if (ability.IsValidTarget(touched)) TriggerAbility(touched);
        }
        if (!_config.IgnoreWorldCollisions) TriggerAbility(null);
    }

    private void TakeOff()
    {
        _startPoint = Transform.Position;
        // Without a target it aims straight ahead, as far as the ability's range, so the object
        // must already be turned.
        _storedTargetPosition = AbilityTarget?.Transform.Position ?? _startPoint + Transform.Forward * (Ability?.MaxRange ?? 0);
        if (_config.LockToCasterHeight && AbilitySource is { IsDestroyed: false } source)
        {
            float height = source.Transform.Position.Y;
            Transform.Position = _startPoint.WithY(height);
            _storedTargetPosition.Y = height;
        }
        // At 5 metres a second, a target 10 metres away gives 10 / 5 + 0.1 = 2.1 seconds.
        _maxLifetime = _config.OverrideDuration
            ? _config.ProjectileDuration
            : _config.LongestFlight(Vector3.Distance(_startPoint, _storedTargetPosition));
        _lifetime = 0;
        _canMove = true;
    }

    private void Fly(float seconds)
    {
        _lifetime += seconds;
        float step = _config.ProjectileSpeed * seconds;
        var aim = _config.Homing && AbilityTarget is { } target ? target.Transform.Position : _storedTargetPosition;
        if (_config.TrackingStyle == TargetTrackingStyle.Bezier)
            Transform.Position = _config.OnArc(_startPoint, aim, Math.Clamp(_lifetime / _maxLifetime, 0, 1));
        else
        {
            // Levelling the aim keeps LookAt from tilting the flight and makes the arrival check
            // below ignore differences in height.
            aim.Y = Transform.Position.Y;
            if (_config is { TrackingStyle: TargetTrackingStyle.LookAt, Homing: true }) Transform.LookAt(aim);
            Transform.Position += Transform.Forward * step;
        }
        // Arrival counts within one step of the aim, so a fast projectile does not jump past it:
        // 20 metres a second over 0.02 seconds gives 0.4 metres. This is checked before the time
        // limit, because an arc reaches its aim just as its time runs out.
        if (!_config.PersistAfterHit && Vector3.Distance(Transform.Position, aim) < step) Arrive(aim);
        else if (_lifetime >= _maxLifetime) DestroyProjectile();
    }

    private void Arrive(Vector3 aim)
    {
        Transform.Position = aim;
        TriggerAbility(AbilityTarget);
    }

    /// <summary>
    /// The given target comes first and is not checked for validity here; others nearby must be
    /// valid and are added once. Without a target or a radius the result is empty, and the ability
    /// is still triggered with it.
    /// </summary>
    private BaseStats[] FindHit(Ability ability, BaseStats? target)
    {
        var hit = new List<BaseStats>();
        if (target is { IsDestroyed: false }) hit.Add(target);
        if (_config.TriggerRadius > 0)
        {
            var touched = new List<Collider>();
            GameLoop.Current.Contacts.Overlap(Transform.Position, _config.TriggerRadius, touched);
            foreach (var body in touched)
                if (body.Object.Get<BaseStats>() is { } near && !hit.Contains(near) && ability.IsValidTarget(near)) hit.Add(near);
        }
        return [.. hit];
    }
}
