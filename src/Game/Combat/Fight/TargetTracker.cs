/*
 * Holds one fighter's current target as an observable value, and is registered with the combat
 * service only while enabled. Others set the target through SetTarget; the frame check drops it
 * once it is destroyed.
 */
using Engine.Injection;
using Engine.Objects;
using Engine.Streams;
using R3;
using Talvik.Common.Objects;
using Talvik.Stats;

namespace Talvik.Fight;

/// <summary>Remembers whom its owner aims at.</summary>
public sealed class TargetTracker : Behaviour
{
    private readonly CurrentValue<BaseStats?> _target = new(null);

    [Inject] private readonly CombatService _combatService = null!;

    /// <summary>None also when the target has left the scene.</summary>
    public BaseStats? Target => EngineObjectUtils.IsNull(_target.Value) ? null : _target.Value;

    /// <summary>Told on changes only.</summary>
    public Observable<BaseStats?> ObserveTarget => _target;

    public void SetTarget(BaseStats? target)
    {
        // A target that the engine counts as gone is stored as plain null, so it clears the aim.
        if (EngineObjectUtils.IsNull(target)) target = null;
        if (target != _target.Value) _target.Value = target;
    }

    protected override void OnEnabled() => _combatService.RegisterTargetTracker(this);

    protected override void OnFrame()
    {
        // Target already hides a lost fighter, but observers hear of the loss only through this
        // write.
        if (_target.Value is { IsDestroyed: true }) _target.Value = null;
    }

    protected override void OnDisabled() => _combatService.UnregisterTargetTracker(this);
}
