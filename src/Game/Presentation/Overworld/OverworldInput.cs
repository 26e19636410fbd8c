/*
 * Runs a small state machine over the touch actions and publishes taps, drags and zoom steps as
 * streams. A press that misses the UI enters Tapping; enough movement turns it into Panning, a
 * second touch into Zooming. Letting go returns to None, and counts as a tap only if the state was
 * still Tapping. OnLateFrame publishes the pan or pinch of the frame. ToggleInput resets all this
 * when the courtyard becomes free or covered.
 */
using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Engine.Streams;
using Engine.Ui;
using Engine.Values;
using R3;
using Talvik.Common.Drawing;
using Talvik.Common.Streams;
using Talvik.Common.Text;
using Talvik.Gacha;
using Talvik.Hub;
using Talvik.Player;
using Talvik.Potions;
using Talvik.Presentation.Cameras;
using Talvik.Settings;
using Talvik.UI;

namespace Talvik.Presentation.Overworld;

/// <summary>Tells clicks on the courtyard from drags and pinches. It listens only while no screen lies over the courtyard.</summary>
public sealed class OverworldInput : Behaviour
{
    private const float ScrollNormalizer = 3.6f;

    [Authored] private Logger _logger = new();

    /// <summary>Pixels that a press has to move before it is a drag.</summary>
    [Authored] private float _minDragDistanceRequired = 5;

    /// <summary>Without it only clicks are published.</summary>
    [Authored] private bool _enableCameraControls;

    [Inject] private readonly FrontendNavigationService _frontendNavigationService = null!;
    [Inject] private readonly SettingsService _settingsService = null!;
    [Inject] private readonly GachaService _gachaService = null!;
    [Inject] private readonly PotionCraftingService _potionCraftingService = null!;
    [Inject] private readonly IPlayerService _playerService = null!;
    [Inject] private readonly CameraService _cameraService = null!;

    private readonly CurrentValue<bool> _runs = new(true);
    private readonly Event<float> _zoomChange = new();
    private readonly Event<Vector2> _dragChange = new(), _tappedPosition = new();
    private OverworldControls _cameraControls = null!;
    private InputState _inputState;
    /// <summary>
    /// The grabbed ground point, in the turned axes of GroundPoint and not in world axes.
    /// </summary>
    private Vector3 _origWorldPosition;
    /// <summary>
    /// The drag distance adds up the path, not the distance from the start: 3 pixels right and 3
    /// back make 6, which passes a threshold of 5.
    /// </summary>
    private float _previousPinchDistance, _currentDragDistance;
    private bool _inputEnabled;

    /// <summary>
    /// HoverPosition compares these by value, so None and Tapping have to stay below the others.
    /// </summary>
    public enum InputState
    {
        None = 0,
        Tapping = 1,
        Panning = 2,
        Zooming = 3,
    }

    public Observable<float> ZoomChange => _zoomChange;

    /// <summary>Metres to the camera's right and ahead that bring the grabbed ground back under the pointer.</summary>
    public Observable<Vector2> DragChange => _dragChange;

    public Observable<Vector2> TappedPosition => _tappedPosition;

    /// <summary>Where the pointer is, while a click there would reach the courtyard.</summary>
    public Vector2? HoverPosition =>
        _inputEnabled && _inputState <= InputState.Tapping && !GameUi.Current.IsPointerOver ? FirstTouch : null;

    private Vector2 FirstTouch => _cameraControls.TouchPosition1.Value;
    private float PinchDistance => Vector2.Distance(FirstTouch, _cameraControls.TouchPosition2.Value);

    protected override void OnCreated()
    {
        // Has to come before the subscription, which may call ToggleInput at once.
        Keep(_cameraControls = new OverworldControls());
        Keep(_runs.CombineLatest(_frontendNavigationService.ObserveActiveScreen(), ObserveCovered(),
            static (runs, screen, covered) => runs && screen == FrontEndScreenType.Hub && !covered)
            .DistinctUntilChanged().Subscribe(ToggleInput));
    }

    protected override void OnStarted()
    {
        Keep(_cameraControls.TouchContact1.Started.Subscribe(_ => OnPressed()));
        Keep(_cameraControls.TouchContact1.Cancelled.Subscribe(_ => OnReleased()));
        Keep(_cameraControls.TouchContact2.Started.Subscribe(_ => OnSecondPressed()));
        Keep(_cameraControls.TouchContact2.Cancelled.Subscribe(_ => OnSecondReleased()));
        Keep(_cameraControls.MouseScroll.Performed.Subscribe(scroll => _zoomChange.Publish(scroll.Value.Y / ScrollNormalizer)));
        Keep(_cameraControls.MouseScroll.Cancelled.Subscribe(_ => _logger.Log("Scrolling cancelled")));
    }

    protected override void OnEnabled() => _runs.Value = true;

    protected override void OnDisabled() => _runs.Value = false;

    protected override void OnLateFrame()
    {
        if (_inputState == InputState.Tapping)
        {
            _currentDragDistance += _cameraControls.PanningDelta.Value.Length();
            // The change also happens without camera controls, so that a long drag does not end as
            // a click.
            if (_currentDragDistance >= _minDragDistanceRequired) SetState(InputState.Panning);
        }
        if (!_enableCameraControls) return;
        if (_inputState == InputState.Panning) Pan();
        else if (_inputState == InputState.Zooming) Zoom();
    }

    private Observable<bool> ObserveCovered()
    {
        // A screen counts as open while its model is not null. One that is missing here does not
        // switch the input off.
        Observable<bool>[] overlays =
        [
            IsOpen(_settingsService.ObserveSettingsScreenModel()), IsOpen(_settingsService.ObserveCreditsScreenModel()),
            IsOpen(_gachaService.ObserveGachaScreenModel()), _gachaService.ObserveRewardSequenceInProgress(),
            IsOpen(_potionCraftingService.CreatePotionCraftingScreenModel()), IsOpen(_potionCraftingService.ObservePotionCraftedModel()),
            IsOpen(_potionCraftingService.ObserveCraftingMinigameModel()), IsOpen(_playerService.ObservePlaverLevelScreenModel()),
        ];
        return overlays.CombineLatestList().Select(static open => open.Contains(true));

        static Observable<bool> IsOpen<T>(Observable<T?> models) => models.Select(static model => model != null);
    }

    /// <summary>The state is reset first, since disabling an action releases it, and that release must not count as a click.</summary>
    private void ToggleInput(bool on)
    {
        _inputEnabled = on;
        SetState(InputState.None);
        if (on) _cameraControls.Enable();
        else _cameraControls.Disable();
    }

    private void OnPressed()
    {
        _logger.Log("Touch 1 started ");
        // A press on the UI stays at None, so letting go publishes no tap.
        if (GameUi.Current.HoldsPress || GameUi.Current.TopHit(FirstTouch) != null) return;
        _origWorldPosition = GroundPoint(FirstTouch);
        SetState(InputState.Tapping);
    }

    private void OnReleased()
    {
        _logger.Log("Touch 1 canceled");
        bool wasTap = _inputState == InputState.Tapping;
        SetState(InputState.None);
        if (!wasTap) return;
        _logger.Log("Tapped");
        _tappedPosition.Publish(FirstTouch);
    }

    private void OnSecondPressed()
    {
        _logger.Log("Touch 2 started");
        _previousPinchDistance = PinchDistance;
        SetState(InputState.Zooming);
    }

    private void OnSecondReleased()
    {
        _logger.Log("Touch 2 canceled");
        // ToggleInput clears the flag before it disables the actions, so a second touch released
        // by that does not leave the state at Panning.
        if (!_inputEnabled) return;
        // The remaining finger grabs the ground anew, or the view would jump back to where the
        // first press took hold.
        _origWorldPosition = GroundPoint(FirstTouch);
        SetState(InputState.Panning);
    }

    private void SetState(InputState state)
    {
        _logger.Log($"State Changed {state}");
        _inputState = state;
        if (state == InputState.None) _currentDragDistance = 0;
    }

    private void Pan()
    {
        if (_cameraControls.PanningDelta.Value == Vector2.Zero) return;
        // Measured from the grabbed point, not added up from pointer deltas. Grabbed at x = 4 with
        // x = 1 now under the pointer gives 3: once the camera has moved 3 to its right, 4 lies
        // under the pointer again.
        var way = _origWorldPosition - GroundPoint(FirstTouch);
        _dragChange.Publish(new Vector2(way.X, way.Z));
    }

    private void Zoom()
    {
        // Fingers closing from 200 to 180 pixels publish 20, fingers parting a negative change.
        float change = _previousPinchDistance - PinchDistance;
        // The old distance is kept here, so that tiny changes add up until they count.
        if (MathF.Abs(change) <= 1e-5f) return;
        _logger.Log($"Scrolling changed {change} {FirstTouch} {_cameraControls.TouchPosition2.Value}");
        _previousPinchDistance = PinchDistance;
        _zoomChange.Publish(change);
    }

    /// <summary>The ground under a pixel, turned so that x is the camera's right and z its heading.</summary>
    private Vector3 GroundPoint(Vector2 pixel)
    {
        // Without a camera the grabbed point itself comes back, so Pan measures a step of zero.
        if (_cameraService.MainCamera?.View is not { } view) return _origWorldPosition;
        var ray = view.ToRay(pixel);
        // Where the ray meets the plane y = 0: from height 10 with a direction whose y is -0.5,
        // that is 20 along it. A level ray would divide by zero, so its start is taken.
        var point = ray.Direction.Y == 0 ? ray.From : ray.At(-ray.From.Y / ray.Direction.Y);
        DebugDrawUtils.Instance.DrawCircle(point, 0.2f, colour: new Colour(1, 0, 0), duration: 0.5f);
        // Turns back by the camera's heading: if it looks along +X, the point (5, 0, 0) becomes
        // (0, 0, 5), which is 5 ahead.
        return Vector3.Transform(point, Quaternion.CreateFromAxisAngle(Vector3.UnitY, -MathF.Atan2(view.Forward.X, view.Forward.Z)));
    }
}
