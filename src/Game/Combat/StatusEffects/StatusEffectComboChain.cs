/*
 * Setup hands over the flight, the target and the callback; until then frames and contacts do
 * nothing. OnFrame moves the object through Fly, and arrival there or a contact ends in Trigger,
 * which calls back and destroys the object. If OnFrame finds the target destroyed, the flight ends
 * without the callback.
 */
using Engine.Injection;
using Engine.Loop;
using Engine.Objects;
using Engine.Physics;
using R3;
using Talvik.Abilities;
using Talvik.Config;
using Talvik.Cutscenes;
using Talvik.Fight;
using Talvik.Stats;

namespace Talvik.StatusEffects;

/// <summary>Leaps from one fighter to another and calls back on arrival. It waits in cutscenes and is slow in showtimes.</summary>
public sealed class StatusEffectComboChain : Behaviour, IContactListener
{
    [Inject] private readonly CombatService _combatService = null!;
    [Inject] private readonly CutsceneService _cutsceneService = null!;
    [Inject] private readonly IConfigService _configService = null!;

    private ProjectileConfig _config;
    private Vector3 _startPoint;
    private BaseStats? _target;
    private Action? _callback;
    private float _lifetime, _showtimeTimeScale;
    private bool _triggered;

    public void Setup(ProjectileConfig config, Vector3 startPoint, BaseStats target, Action? callback)
    {
        (_config, _startPoint, _target, _callback) = (config, startPoint, target, callback);
        Transform.Position = startPoint;
        Keep(_configService.ObserveConfig<CombatConfig>().Subscribe(rules => _showtimeTimeScale = rules.ShowtimeSlowDownValue));
    }

    void IContactListener.OnEntered(Collider other)
    {
        // Unless world collisions are ignored, touching anything ends the flight, and the callback
        // runs as if the target were reached.
        if (_target != null && (other.Object == _target.Object || !_config.IgnoreWorldCollisions)) Trigger();
    }

    void IContactListener.OnLeft(Collider other)
    {
    }

    protected override void OnFrame()
    {
        if (_target == null || _triggered || _cutsceneService.IsCutsceneActive) return;
        if (_target.IsDestroyed) Object.Destroy();
        else Fly(_target.Transform.Position, GameTime.Delta * (_combatService.ShowTimeInstance.Ability != null ? _showtimeTimeScale : 1));
    }

    private void Fly(Vector3 aim, float seconds)
    {
        _lifetime += seconds;
        float step = _config.ProjectileSpeed * seconds;
        if (_config.TrackingStyle == TargetTrackingStyle.Bezier)
        {
            // The path counts as a half circle: 10 units apart make about 15.7, flown in 1.57
            // seconds at speed 10. No distance means arrival, not a division by zero.
            float way = Vector3.Distance(_startPoint, aim) * MathF.PI / 2;
            Transform.Position = _config.OnArc(_startPoint, aim, way > 0 ? MathF.Min(1, _lifetime * _config.ProjectileSpeed / way) : 1);
        }
        else
        {
            // The flight stays level, so only horizontal distance counts until the final snap.
            aim.Y = Transform.Position.Y;
            float left = Vector3.Distance(Transform.Position, aim);
            if (left > 0) Transform.LookAt(aim);
            Transform.Position += Transform.Forward * MathF.Min(step, left);
        }
        // With a step of 0.5 and 0.8 to go, 0.3 remains after a level move, so it arrives this
        // frame.
        if (Vector3.Distance(Transform.Position, aim) >= step) return;
        Transform.Position = aim;
        Trigger();
    }

    private void Trigger()
    {
        if (_triggered) return;
        // Set before the callback, so that a contact during it cannot call back again.
        _triggered = true;
        _callback?.Invoke();
        Object.Destroy();
    }
}
