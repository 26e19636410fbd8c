using Engine.Content;
using Engine.Injection;
using Engine.Streams;
using Engine.Ui;
using R3;
using Talvik.Common.Maths;

namespace Talvik.Presentation.Cameras;

/// <summary>A stick that appears where the pointer goes down, and whose knob follows the pointer within a radius.</summary>
public sealed class UnconstrainedJoystick : OnScreenControl, IDragged
{
    /// <summary>Name of the axis that takes the sideways value, with legacy input.</summary>
    public string HorizontalAxis = "Horizontal";

    /// <summary>Name of the axis that takes the upward value, with legacy input.</summary>
    public string VerticalAxis = "Vertical";

    /// <summary>The stick's base, which turns to where it is pushed.</summary>
    [Authored(Required = true)] private UiRect _baseTransform = null!;

    /// <summary>The stick's knob.</summary>
    [Authored(Required = true)] private UiRect _movementTransform = null!;

    /// <summary>How far the knob can move, in pixels.</summary>
    [Authored(Min = 1)] private float _movementRange = 10;

    /// <summary>The stick is there only while the camera may be turned.</summary>
    [Authored] private bool _isLookControl;

    /// <summary>Appears with the first drag instead of the press.</summary>
    [Authored] private bool _showOnDrag;

    /// <summary>Writes the two named axes instead of pushing the control.</summary>
    [Authored] private bool _useLegacyInput;

    /// <summary>Axis values up to this are written as 0.</summary>
    [Authored] private float _stickDeadzone = 0.1f;

    [Inject] private readonly CameraService _cameraService = null!;

    private readonly CurrentValue<bool> _joystickActive = new(false);
    private Vector2 _referencePoint;

    /// <summary>True from the press to the release.</summary>
    public Observable<bool> JoystickActive => _joystickActive;

    public override void OnPointerDown(PointerPress press)
    {
        _referencePoint = press.Position;
        _joystickActive.Value = true;
        if (!_showOnDrag) OnDrag(press);
    }

    public override void OnPointerUp(PointerPress press) => Release();

    public bool WantsDrag(Vector2 way) => true;

    public void OnDragStart(PointerPress press) => OnDrag(press);

    public void OnDrag(PointerPress press)
    {
        var offset = press.Position - _referencePoint;
        if (offset.Length() > _movementRange) offset = offset.SafeNormalise() * _movementRange;
        Show(true);
        _baseTransform.ScreenPosition = _referencePoint;
        _baseTransform.LocalEulerAngles = new Vector3(0, 0, float.RadiansToDegrees(MathF.Atan2(offset.Y, offset.X)));
        _movementTransform.ScreenPosition = _referencePoint + offset;
        Send(offset / _movementRange);
    }

    public void OnDragEnd(PointerPress press) => Release();

    protected override void OnStarted()
    {
        Release();
        if (_isLookControl) Keep(_cameraService.IsCameraLookEnabled().Subscribe(enabled => Object.Active = enabled));
    }

    protected override void OnDisabled()
    {
        Release();
        base.OnDisabled();
    }

    private void Release()
    {
        Send(Vector2.Zero);
        Show(false);
        _joystickActive.Value = false;
    }

    private void Show(bool visible) => _baseTransform.Object.Active = _movementTransform.Object.Active = visible;

    private void Send(Vector2 value)
    {
        if (_useLegacyInput)
        {
            CustomInput.SetAxis(HorizontalAxis, MathF.Abs(value.X) > _stickDeadzone ? value.X : 0);
            CustomInput.SetAxis(VerticalAxis, MathF.Abs(value.Y) > _stickDeadzone ? value.Y : 0);
        }
        else Push(value);
    }
}
