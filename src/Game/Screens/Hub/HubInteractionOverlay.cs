using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using Engine.Objects;
using Engine.Streams;
using Engine.Ui;
using R3;
using Talvik.Hub;
using Talvik.Presentation.Cameras;
using Talvik.Screens.Widgets;
using Talvik.UI;

namespace Talvik.Screens.Hub;

/// <summary>
/// The label over a building: its name, whether it is locked, and its badge. Of all locked ones only that which opens next has a label,
/// unless somebody asks another; one that leads nowhere has none at all.
/// </summary>
public class HubInteractionOverlay : UiBehaviour
{
    /// <summary>For so long a locked building says what it needs, once it was clicked.</summary>
    private const float AnswerSeconds = 3;

    /// <summary>The size of an open building's label: it is to call nobody away from what is next.</summary>
    private const float CalmSize = 0.84f;

    [Authored(Required = true)] private SceneObject _bubble = null!;

    /// <summary>Shown while the building is in that state.</summary>
    [Authored(Required = true)] private SceneObject _unlockedPanel = null!;
    [Authored(Required = true)] private SceneObject _tapToUnlockPanel = null!;
    [Authored(Required = true)] private SceneObject _lockedPanel = null!;
    [Authored(Required = true)] private Label _nameText = null!;

    /// <summary>Says what a locked building needs.</summary>
    [Authored(Required = true)] private Label _lockedText = null!;
    [Authored] private Image? _icon;
    [Authored] private CtaViewModel? _cta;

    /// <summary>Does the same as a click on the building.</summary>
    [Authored] private Button? _button;

    /// <summary>Shakes the label of a locked building.</summary>
    [Authored(Required = true)] private Refusal _refusal = null!;

    /// <summary>The bubble and its pointer, with their sprites when locked, ready to unlock and unlocked.</summary>
    [Authored] private StateSprites[] _surfaces = [];

    /// <summary>Replaces the building's icon until it is unlocked.</summary>
    [Authored] private Sprite? _lockedIcon;

    [Inject] private readonly CameraService _cameraService = null!;
    [Inject] private readonly HubService _hubService = null!;

    private readonly CurrentValue<HubInteraction?> _target = new(null);
    private HubBuilding? _opensNext;
    private bool _leadsSomewhere;
    private double _answersUntil;

    public void SetTarget(HubInteraction? target) => _target.Value = target;

    protected override void OnCreated()
    {
        Keep(_target.Select(static target => target?.ObserveInteractionState() ?? Observable.Return(HubInteractionState.Unlocked)).Switch()
            .Subscribe(ShowState));
        Keep(_target.Select(static target => target?.ObserveCta() ?? Observable.Return(new CtaModel())).Switch()
            .Subscribe(cta => _cta?.Model = cta));
        Keep(_target.Select(static target => target?.Refused ?? Observable.Empty<Unit>()).Switch().Subscribe(_ => Answer()));
        Keep(_hubService.ObserveNextToOpen().Subscribe(building => _opensNext = building));
        if (_button != null) Keep(_button.Clicked.Subscribe(_ => _target.Value?.StartInteraction()));
    }

    protected override void OnFrame() => ShowBubble();

    protected override void OnPlacing()
    {
        if (_target.Value is not { IsDestroyed: false } target || _cameraService.MainCamera is not { } camera) return;
        var point = camera.View.ToScreen(target.Transform.Position);
        float size = _unlockedPanel.Active ? CalmSize : 1;
        Transform.LocalScale = point.Z > 0 ? new Vector3(size, size, 1) : Vector3.Zero; // a point behind the camera would appear mirrored
        Rect.ScreenPosition = new Vector2(point.X, point.Y);
    }

    private void Answer()
    {
        _answersUntil = GameTime.RealSeconds + AnswerSeconds;
        ShowBubble();
        _refusal.Refuse();
    }

    private void ShowBubble() => _bubble.Active = _leadsSomewhere
        && (!_lockedPanel.Active || _target.Value?.Building == _opensNext || GameTime.RealSeconds < _answersUntil);

    private void ShowState(HubInteractionState state)
    {
        var target = _target.Value;
        _unlockedPanel.Active = target != null && state == HubInteractionState.Unlocked;
        _tapToUnlockPanel.Active = state == HubInteractionState.ReadyToUnlock;
        _lockedPanel.Active = state == HubInteractionState.Locked;
        if (target == null) return;
        _leadsSomewhere = state != HubInteractionState.Unlocked || target.Icon != null;
        _nameText.Text = target.Name;
        _lockedText.Text = target.UnlockText;
        _icon?.Sprite = state == HubInteractionState.Unlocked ? target.Icon : _lockedIcon;
        _icon?.Object.Active = _icon.Sprite != null;
        _button?.Enabled = state != HubInteractionState.Locked;
        foreach (var surface in _surfaces) surface.Image.Sprite = surface.Sprites[(int)state];
        ShowBubble();
    }

    public struct StateSprites
    {
        [Authored(Required = true)] public Image Image;
        [Authored(Required = true)] public Sprite[] Sprites;
    }
}
