using System.Collections;
using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using Engine.Navigation;
using Engine.Objects;
using Engine.Physics;
using Engine.Streams;
using R3;
using Talvik.Audio;
using Talvik.Common.Maths;
using Talvik.Common.Objects;
using Talvik.Encounters;
using Talvik.Presentation.Entities;
using Talvik.Stats;

namespace Talvik.Entities;

/// <summary>Moves a fighter at the speed of their stats. Does nothing while no navigation mesh is active.</summary>
public sealed partial class CharacterMovement : Behaviour, IPathfind
{
    private const float TurnRate = 5;
    private const float WarpTime = 2;

    /// <summary>The share of its radius that a body keeps clear among friends.</summary>
    private const float Slimness = 0.5f;

    /// <summary>How many times faster somebody runs who is needed elsewhere.</summary>
    private const float Haste = 1.6f;
    private const float SamePlace = 1e-10f; // squared

    /// <summary>Shown while a warp is on its way.</summary>
    [Authored] private SceneObject? _warpVFX;
    [Authored] private AudioDefinition? _warpSFX;

    /// <summary>Look directions shorter than this are ignored.</summary>
    [Authored] private float _lookOnlyDeadZone = 0.05f;

    /// <summary>A walk ends at this distance from its goal.</summary>
    [Authored] private float _navigationThreshold = 0.1f;

    /// <summary>The speed that counts as full for the animations while there is no navigation target.</summary>
    [Authored] private float _animationFullSpeed = 5;

    /// <summary>Turns the collider off on death, so that the dead block nobody.</summary>
    [Authored] private bool _disableCollisionOnDeath = true;

    [Inject] private readonly NavMeshService _navMeshService = null!;

    private readonly CurrentValue<Vector2> _normalizedVelocity = new(Vector2.Zero);
    private Walker _navMeshAgent = null!;
    private RigidBody? _rigidbody;
    private BaseStats _stats = null!;
    private NavigationPath? _reusablePath;
    private Vector3 _navigationTarget;
    private float _agentTurnSpeed, _radius, _usualSpeed;
    private float _movementLockDuration;
    private bool _navMeshSurfaceActive;
    private bool _stunned;

    public EntityComponentCache ComponentCache { get; private set; } = null!;
    public bool HasNavigationTarget { get; private set; }
    public Vector3? NavigationTarget => HasNavigationTarget ? _navigationTarget : null;

    /// <summary>It is on its way and looks there, and not at whom it fights.</summary>
    public bool FacesItsWay => HasNavigationTarget && _navMeshAgent.TurnsBody;
    public float Speed => _navMeshAgent.Speed;
    public float Radius => _navMeshAgent.Radius;

    /// <summary>It slips between others who stand in its way. In a fight that would look crowded.</summary>
    public bool SlipsThrough { set => _navMeshAgent.Radius = value ? Slimness * _radius : _radius; }

    /// <summary>Nobody stops it on its way, and it runs faster than ever.</summary>
    public bool Rushes
    {
        set
        {
            if (_navMeshAgent.MindsNobody == value) return;
            _navMeshAgent.MindsNobody = value;
            _navMeshAgent.Speed = value ? RushSpeed : _usualSpeed;
        }
    }

    public float RushSpeed => Haste * _usualSpeed;
    public Transform AgentTransform => _navMeshAgent.Transform;
    public NavigationPath ReusablePath => _reusablePath ??= new NavigationPath();

    /// <summary>How fast the body goes to the side and ahead, as a share of its full speed.</summary>
    public Observable<Vector2> ObserveNormalizedVelocity => _normalizedVelocity;

    public void NavigateTo(Vector3 target, bool rotateToFaceDirection = true)
    {
        _navMeshAgent.TurnsBody = rotateToFaceDirection;
        _navigationTarget = target;
        HasNavigationTarget = true;
    }

    public void CancelNavigation()
    {
        HasNavigationTarget = false;
        _navMeshAgent.ResetPath();
    }

    public PathStatus? GetPathfindingStatus() => _navMeshAgent.PathStatus;

    public Vector3[]? GetPath() => _navMeshAgent.HasPath ? _navMeshAgent.Corners.ToArray() : null;

    /// <summary>The path to a position; empty while there is no navigation mesh.</summary>
    /// <param name="path">The path object to fill. Left out, the reusable one is filled.</param>
    public NavigationPath GetPathTo(Vector3 position, NavigationPath? path = null)
    {
        path ??= ReusablePath;
        _navMeshAgent.CalculatePath(position, path);
        return path;
    }

    public void WarpTo(Vector3 position) => _navMeshAgent.Warp(position);

    public void WarpToWithVFX(Vector3 position) => Run(Warp(position));

    /// <summary>Keeps the body in place for so many seconds at least. Its goal stays.</summary>
    public void LockMovement(float duration) => _movementLockDuration = MathF.Max(_movementLockDuration, duration);

    public void UnlockMovement() => _movementLockDuration = 0;

    /// <summary>Jumps for joy after a moment, and stays in place meanwhile.</summary>
    public void Cheer(bool atLength) => Object.GetBelow<Celebration>()?.Celebrate(atLength, hold: LockMovement).Detach();

    /// <summary>Hangs their head for a moment, and stays in place meanwhile.</summary>
    public void Mope() => Object.GetBelow<Celebration>()?.Mope(hold: LockMovement).Detach();

    public bool CanMove() => _movementLockDuration <= 0 && !_stunned;

    /// <summary>Turns a little further to where the direction points. To be called in every frame.</summary>
    public void TurnTowardsDirection(Vector3 direction)
    {
        if (direction.Length() < _lookOnlyDeadZone) return;
        float pace = GameTime.Delta * _stats.GetStatValue(Stat.TimeScale);
        Transform.Rotation = Quaternion.Slerp(Transform.Rotation, Angles.LookRotation(direction, Vector3.UnitY),
            1 - MathF.Exp(-TurnRate * pace));
    }

    protected override void OnCreated()
    {
        _rigidbody = Object.Get<RigidBody>();
        _navMeshAgent = Object.Get<Walker>() ?? throw new InvalidOperationException($"'{Object}' has no walker to move it.");
        (_agentTurnSpeed, _radius) = (_navMeshAgent.TurnSpeed, _navMeshAgent.Radius);
        ComponentCache = EntityComponentCache.CreateCache(this);
        _stats = ComponentCache.GetCachedComponent<BaseStats>()!;
    }

    protected override void OnStarted()
    {
        Keep(_navMeshService.ObserveNavMeshSurfaceActive.DistinctUntilChanged().Subscribe(active => _navMeshSurfaceActive = active));
        Keep(_stats.ObserveIsDead().Subscribe(FollowDeath));
        Keep(_stats.ObservableStatValue(Stat.Stun).CombineLatest(_stats.ObserveIsDead(), static (stun, _) => stun > 0).Subscribe(stunned =>
        {
            _stunned = stunned;
            if (stunned) CancelNavigation();
        }));
        Keep(_stats.ObservableStatValue(Stat.MoveSpeed)
            .CombineLatest(_stats.ObservableStatValue(Stat.TimeScale), static (speed, pace) => (speed, pace)).Subscribe(now =>
        {
            _usualSpeed = now.speed * now.pace;
            _navMeshAgent.Speed = _navMeshAgent.MindsNobody ? RushSpeed : _usualSpeed;
            _navMeshAgent.TurnSpeed = _agentTurnSpeed * now.pace;
            if (now.pace == 0) CancelNavigation();
        }));
    }

    protected override void OnFrame()
    {
        if (!_navMeshSurfaceActive) return;
        if (_movementLockDuration > 0) _movementLockDuration -= GameTime.Delta;
        if (!HasNavigationTarget) Stand();
        else if (!CanMove()) HoldStill();
        else Walk();
    }

    private void FollowDeath(bool isDead)
    {
        _navMeshAgent.Enabled = !isDead;
        _rigidbody?.DetectCollisions = !isDead || !_disableCollisionOnDeath;
    }

    private void Stand()
    {
        _navMeshAgent.Velocity = Vector3.Zero;
        ShowVelocity(Share(_animationFullSpeed));
    }

    private void HoldStill()
    {
        _navMeshAgent.ResetPath();
        ShowVelocity(Vector2.Zero);
    }

    private void Walk()
    {
        if (Vector3.DistanceSquared(Transform.Position, _navigationTarget) < _navigationThreshold * _navigationThreshold)
            CancelNavigation();
        else if (_navMeshAgent.IsOnMesh && Vector3.DistanceSquared(_navMeshAgent.Destination, _navigationTarget) >= SamePlace)
            _navMeshAgent.Destination = _navigationTarget;
        ShowVelocity(Vector2.Abs(Share(_navMeshAgent.Speed)));
    }

    private void ShowVelocity(Vector2 share)
    {
        if (share != _normalizedVelocity.Value) _normalizedVelocity.Value = share;
    }

    private Vector2 Share(float fullSpeed) =>
        fullSpeed > 0 && _navMeshAgent.Velocity != Vector3.Zero ? Transform.DirectionToLocal(_navMeshAgent.Velocity).ToVector2XZ() / fullSpeed : Vector2.Zero;

    private IEnumerator Warp(Vector3 position)
    {
        _warpSFX?.CreateSourceAndPlay(Transform);
        _warpVFX?.Active = true;
        yield return new Pause(WarpTime);
        _warpVFX?.Active = false;
        WarpTo(position);
    }
}
