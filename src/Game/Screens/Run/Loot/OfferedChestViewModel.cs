using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using Engine.Objects;
using Engine.Ui;
using R3;
using Talvik.Chests;
using Talvik.Presentation.Cameras;
using Talvik.Screens.CombatHud;
using Talvik.UI;

namespace Talvik.Screens.Run;

/// <summary>Lies over a chest that a click opens, and says so.</summary>
public sealed class OfferedChestViewModel : AbstractViewModel<OfferedChestModel>
{
    [Authored(Required = true)] private Button _button = null!;

    /// <summary>Says that it can be opened, once the sign that announces a treasure room is gone: that hangs where the chest often stands.</summary>
    [Authored(Required = true)] private SceneObject _tag = null!;
    [Authored] private SceneObject? _roomSign;

    /// <summary>Metres from the chest's foot to its middle.</summary>
    [Authored] private float _middle = 0.5f;

    /// <summary>Units at the upper edge that belong to the buttons there.</summary>
    [Authored] private float _topMargin = 200;

    [Inject] private readonly ChestService _chestService = null!;
    [Inject] private readonly CameraService _cameraService = null!;

    protected override void OnStarted()
    {
        OnClick(_button, static model => model.OpenClicked);
        Keep(_chestService.ObserveOfferedChest.Subscribe(model => Model = model));
    }

    protected override void OnModelChanged() => ShowOrHide();

    protected override void OnEnabled() => GameLoop.Current.On(FramePhase.Revealing, Follow);

    protected override void OnDisabled() => GameLoop.Current.Off(FramePhase.Revealing, Follow);

    /// <summary>Runs after the camera has moved, or it would tremble.</summary>
    private void Follow()
    {
        if (Model is not { Place.Object.IsDestroyed: false } || _cameraService.MainCamera is not { } camera) return;
        var place = ScreenAnchor.Find(camera.View, Model.Place.Position + Vector3.UnitY * _middle, _topMargin);
        _button.Object.Active = place != null;
        _tag.Active = _roomSign is not { Active: true };
        if (place is { } seen) ((UiRect)_button.Transform).ScreenPosition = seen;
    }
}
