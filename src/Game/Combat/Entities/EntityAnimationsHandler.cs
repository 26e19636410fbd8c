/*
 * Turns a fighter's stats, health changes and movement into parameters and states of their
 * animator. OnStarted subscribes to these streams, and from then on the callbacks do the work:
 * Flinch adds up damage until a hit reaction is due, and FollowDeath plays the end animation or
 * goes back to movement. Both paths meet in `_wasDead`, which makes CanStartAnimation refuse, so
 * that a dead fighter does not flinch.
 */
using Engine.Animation;
using Engine.Content;
using Engine.Loop;
using Engine.Streams;
using R3;
using Talvik.Abilities;
using Talvik.Common.Objects;
using Talvik.Fight;
using Talvik.Stats;

namespace Talvik.Entities;

/// <summary>Shows how a fighter is: walking, stunned, hit, fallen, risen again.</summary>
public sealed class EntityAnimationsHandler : BaseAnimationsHandler
{
    public const string MOVEMENT_ANIM_NAME = "Movement";
    public const string COMBO_ANIM_NAME = "Combo";
    public const string HIT_ANIM_TRIGGER = "HitTrigger";
    public const string HIT_ANIM_INTEGER = "HitAnimation";

    public static readonly int BlendX = NameHash.Of("BlendX"), BlendY = NameHash.Of("BlendY");
    public static readonly int ParamStunned = NameHash.Of("Stunned");
    public static readonly int MovementAnim = NameHash.Of(MOVEMENT_ANIM_NAME), DieAnim = NameHash.Of("Die"), LeaveAnim = NameHash.Of("Leave");

    private static readonly int ComboAnim = NameHash.Of(COMBO_ANIM_NAME);

    /// <summary>Number of hit animations that the body has.</summary>
    [Authored] private int _numHitAnimations = 4;

    /// <summary>What it takes to make the fighter flinch.</summary>
    [Authored] private DamageAnimationTrigger _damageAnimationTrigger;
    [Authored] private int _numHitToTake = 3;
    [Authored] private float _cumulativeDmgToTake = 50;

    private readonly Event<Unit> _onDeathAnimFinished = new();
    private BaseStats _stats = null!;
    private AbilitySet? _abilitySet;
    private int _numHitTaken;
    private float _cumulativeDmgTaken;
    /// <summary>
    /// Set at the end of Fall and cleared on revival; it also tells a revival from a first report
    /// that the fighter is alive.
    /// </summary>
    private bool _wasDead;

    /// <summary>The death animation has ended.</summary>
    public Observable<Unit> OnDeathAnimFinished => _onDeathAnimFinished;

    /// <summary>False also while the fighter is dead.</summary>
    public override bool CanStartAnimation() => !_wasDead && base.CanStartAnimation();

    /// <summary>Plays a hit reaction, unless an ability is being cast.</summary>
    public void PlayHitAnimation()
    {
        if (IsFiring() || !CanStartAnimation()) return;
        // A reaction may break into walking or the combo state, but into no other state. A request
        // that comes at another time is dropped, not kept for later.
        int shown = Animator!.States.Current.Hash;
        if (shown != MovementAnim && shown != ComboAnim) return;
        SetTrigger(HIT_ANIM_TRIGGER);
        SetInteger(HIT_ANIM_INTEGER, GameRandom.Below(_numHitAnimations));
    }

    /// <param name="x">To the side.</param>
    /// <param name="y">Ahead.</param>
    public void SetMovementValues(float x, float y)
    {
        SetFloat(BlendX, x);
        SetFloat(BlendY, y);
    }

    protected override void OnStarted()
    {
        base.OnStarted();
        _stats = Object.Get<BaseStats>()!;
        _abilitySet = Object.Get<AbilitySet>();
        Keep(_stats.ObservableStatValue(Stat.Stun).Subscribe(stun => SetBool(ParamStunned, stun > 0)));
        Keep(_stats.ObserveIsDead().Subscribe(FollowDeath));
        // Playback follows the same stat by which CharacterMovement multiplies walking and turning
        // speed, so steps and ground speed slow down together.
        Keep(_stats.ObservableStatValue(Stat.TimeScale).Subscribe(pace => Animator?.Speed = pace));
        Keep(_stats.OnHealthChanged.Subscribe(Flinch));
        if (Object.Get<CharacterMovement>() is { } movement)
            Keep(movement.ObserveNormalizedVelocity.Subscribe(velocity => SetMovementValues(velocity.X, velocity.Y)));
    }

    private void FollowDeath(bool isDead)
    {
        if (isDead) Fall();
        else if (_wasDead)
        {
            _wasDead = false;
            Play(MovementAnim);
        }
    }

    /// <summary>Plays the death animation. Without one it counts as ended at once, since fights wait for its end.</summary>
    private void Fall()
    {
        // A fighter can die while stunned, so the flag is lowered here without waiting for the
        // stat to change.
        SetBool(ParamStunned, false);
        int end = _stats.IsOffWithLoot ? LeaveAnim : DieAnim;
        // Has to be asked before `_wasDead` is set below: afterwards CanStartAnimation is false,
        // the animator would be null, and the death would count as ended without being watched.
        var animator = CanStartAnimation() && Animator!.States.Has(end) ? Animator : null;
        AnimationUtils.StartMonitoringAnimation(animator, end, null, () => _onDeathAnimFinished.Publish(Unit.Default)).Detach();
        Play(end);
        _wasDead = true;
    }

    private void Flinch(HealthChangedEvent change)
    {
        if (change.Delta >= 0) return;
        if (_damageAnimationTrigger == DamageAnimationTrigger.NumHitToTake) _numHitTaken++;
        // Delta is negative here, so subtracting it adds the damage: with 40 taken, a Delta of -20
        // gives 60, which reaches the default threshold of 50.
        if (_damageAnimationTrigger == DamageAnimationTrigger.CumulativeDamage) _cumulativeDmgTaken -= change.Delta;
        // Just the counter of the chosen trigger grows; the other stays at 0, below its threshold
        // as long as that is positive. With the default of 3 hits, the third one passes.
        if (_numHitTaken < _numHitToTake && _cumulativeDmgTaken < _cumulativeDmgToTake) return;
        PlayHitAnimation();
        // Both counts start over even when PlayHitAnimation has refused, for instance during a
        // cast, so the next reaction has to be earned anew.
        _numHitTaken = 0;
        _cumulativeDmgTaken = 0;
    }

    private bool IsFiring()
    {
        if (_abilitySet == null) return false;
        foreach (var ability in _abilitySet.Abilities)
            if (ability.IsFiring) return true;
        return false;
    }
}

/// <summary>What makes a fighter flinch.</summary>
public enum DamageAnimationTrigger
{
    None = 0,
    NumHitToTake = 1,
    CumulativeDamage = 2,
}
