using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using Engine.Objects;
using Talvik.Controllers;
using Talvik.Presentation.Cameras;

namespace Talvik.Presentation.Entities;

/// <summary>Whom the squad has called bursts into the room: past the player's ear, and to its place.</summary>
public sealed class BurstIn : Behaviour
{
    /// <summary>Seconds that it takes.</summary>
    [Authored(Min = 0.01)] private float _time = 0.34f;

    /// <summary>Where it begins, as a share of the way to the player's eye.</summary>
    [Authored] private float _nearness = 0.7f;

    [Inject] private readonly CameraService _cameraService = null!;

    private Vector3 _from;
    private float _way = 1;

    protected override void OnStarted()
    {
        if (Object.GetAbove<SummonedEntity>() is not { IsOfSquad: true } || _cameraService.MainCamera is not { } camera) return;
        (_from, _way) = (Vector3.Lerp(Transform.Position, camera.View.Eye, _nearness), 0);
        Leap.Place(Transform, _from, _way, rise: 0);
    }

    protected override void OnFrame()
    {
        if (_way < 1) Leap.Place(Transform, _from, _way = MathF.Min(1, _way + GameTime.Delta / _time), rise: 0);
        NeedsFrames = _way < 1;
    }
}
