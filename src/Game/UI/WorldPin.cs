using Engine.Cameras;
using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Engine.Ui;

namespace Talvik.UI;

/// <summary>Keeps a part of the interface over a point of the world.</summary>
public sealed class WorldPin : UiBehaviour
{
    /// <summary>The object in the world that it follows.</summary>
    [Authored(Required = true)] private Transform _target = null!;

    /// <summary>Metres above the target.</summary>
    [Authored] private float _height;

    /// <summary>Pixels at the top of the screen that the pivot stays out of, however high the target is.</summary>
    [Authored] private float _topMargin;

    /// <summary>
    /// Pixels at either side of the screen that the pivot stays out of. Without any it leaves the screen with its target.
    /// </summary>
    [Authored] private float _sideMargin;

    [Inject] private readonly CameraSteps _cameras = null!;

    protected override void OnPlacing()
    {
        if (_cameras.Main is not { } camera) return;
        var point = camera.View.ToScreen(_target.Position + Vector3.UnitY * _height);
        float side = _sideMargin * GameScreen.Scale;
        Rect.ScreenPosition = new Vector2(
            _sideMargin > 0 ? Math.Clamp(point.X, side, GameScreen.Width - side) : point.X,
            MathF.Min(point.Y, GameScreen.Height - _topMargin * GameScreen.Scale));
    }
}
