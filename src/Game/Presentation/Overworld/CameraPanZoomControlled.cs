using Engine.Content;
using Engine.Objects;
using Engine.Physics;
using R3;
using Talvik.Common.Tween;
using Talvik.Presentation.Cameras;

namespace Talvik.Presentation.Overworld;

/// <summary>The courtyard's camera, which the player drags over the ground.</summary>
public class CameraPanZoomControlled : CameraVirtualBase
{
    [Authored] private OverworldInput? _overworldInput;

    /// <summary>The box that the followed point stays in. A step that would leave it is dropped whole.</summary>
    [Authored] private BoxCollider? _levelBounds;

    /// <summary>The view moves only forwards and backwards.</summary>
    [Authored] private bool _lockRightAxis;

    /// <summary>This object, moved by the same step, has to lie in the bounds too.</summary>
    [Authored] private bool _keepCameraInBounds = true;

    private CancellationTokenSource _autoPanCancelToken = new();

    /// <summary>Does nothing: this camera keeps the point that it was authored with.</summary>
    public override void SetFollowTarget(Transform? target)
    {
    }

    /// <param name="delta">Metres to the right and ahead.</param>
    public virtual void PanCamera(Vector2 delta)
    {
        _autoPanCancelToken.Cancel();
        if (Camera is not { Follow: { } target } rig) return;
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(rig.Yaw));
        var step = new Vector3(sin, 0, cos) * delta.Y + (_lockRightAxis ? Vector3.Zero : new Vector3(cos, 0, -sin) * delta.X);
        if (IsInBounds(target.Position + step) && (!_keepCameraInBounds || IsInBounds(Transform.Position + step))) target.Position += step;
    }

    public void Tap(Vector2 screenPosition) => _autoPanCancelToken.Cancel();

    /// <summary>Glides to a point of the ground, unless the player clicks or drags meanwhile.</summary>
    public Task AutoPan(Vector3 finalPosition, TweenParameters parameters)
    {
        EndAutoPan();
        var token = (_autoPanCancelToken = new CancellationTokenSource()).Token;
        if (Camera?.Follow is not { } target) return Task.CompletedTask;
        return TweenUtils.TweenTask(parameters, target.Position, finalPosition with { Y = target.Position.Y },
            position =>
            {
                if (!token.IsCancellationRequested) target.Position = position;
            });
    }

    protected override void OnCreated()
    {
        if (_overworldInput == null) return;
        Keep(_overworldInput.DragChange.Where(static delta => delta.LengthSquared() >= 1e-10f).Subscribe(PanCamera));
        Keep(_overworldInput.TappedPosition.Subscribe(Tap));
    }

    protected override void OnDestroyed() => EndAutoPan();

    private void EndAutoPan()
    {
        _autoPanCancelToken.Cancel();
        _autoPanCancelToken.Dispose();
    }

    private bool IsInBounds(Vector3 point) => _levelBounds?.Contains(point with { Y = _levelBounds.Transform.Position.Y }) ?? true;
}
