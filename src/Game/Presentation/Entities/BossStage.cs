using Engine.Content;
using Engine.Figures;
using Engine.Injection;
using Engine.Loop;
using Engine.Objects;
using R3;
using Talvik.Abilities;
using Talvik.Audio;
using Talvik.Fight;
using Talvik.Presentation.Cameras;
using Talvik.Stats;
using Talvik.Time;

namespace Talvik.Presentation.Entities;

/// <summary>Where a great boss receives the squad. From here it leaps to its place in the fight, which its body alone had left.</summary>
public sealed class BossStage : Behaviour
{
    /// <summary>How far it rises on its way, in metres.</summary>
    [Authored] private float _rise = 2.2f;

    /// <summary>How tall great bosses are, in metres.</summary>
    [Authored] private float _height = 3;

    /// <summary>How hard the landing squashes it, and how much the picture shakes.</summary>
    [Authored] private float _squash = 9, _shake = 0.9f;
    [Authored] private AbilityVisualEffect? _landing;
    [Authored] private AudioDefinition? _leapSound, _landingSound;

    [Inject] private readonly BossEntranceService _bossEntranceService = null!;
    [Inject] private readonly CameraService _cameraService = null!;
    [Inject] private readonly TimeService _timeService = null!;

    private StageTurn? _body;
    private IDisposable? _sight;
    private bool _isLeaping;
    private float _way;

    protected override void OnStarted() => Keep(_bossEntranceService.ObserveOnStage.Subscribe(boss =>
    {
        if (boss != null) Receive(boss);
        else if (_body != null) _leapSound?.CreateSourceAndPlay();
        NeedsFrames = _body != null;
        _isLeaping = boss == null;
    }));

    protected override void OnFrame()
    {
        if (_body is not { IsDestroyed: false })
        {
            NeedsFrames = false;
            return;
        }
        if (_isLeaping && !_timeService.IsPaused) _way = MathF.Min(1, _way + GameTime.RealDelta / BossEntranceService.LeapTime);
        Leap.Place(_body.Transform, Transform.Position, _way, _rise);
        if (_way >= 1) Land(_body);
    }

    protected override void OnDestroyed() => _sight?.Dispose();

    /// <summary>Whoever talks with the squad is in the picture with it.</summary>
    private void Receive(BaseStats boss)
    {
        _sight?.Dispose();
        (_body, _way) = (boss.Object.GetAllBelow<StageTurn>().FirstOrDefault(), 0);
        _sight = _cameraService.KeepInSight(_body?.Transform, height: _height);
    }

    private void Land(StageTurn body)
    {
        _sight?.Dispose();
        (_body, NeedsFrames) = (null, false);
        body.Object.Get<Animator>()?.Push(-_squash);
        _landing?.Copy(body.Transform.Position, Quaternion.Identity).SetupVFX();
        _landingSound?.CreateSourceAndPlay();
        _cameraService.ShakeCamera(_shake);
    }
}
