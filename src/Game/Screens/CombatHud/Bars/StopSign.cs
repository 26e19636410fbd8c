using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using Engine.Objects;
using Engine.Ui;
using Talvik.Common.Objects;
using Talvik.Presentation.Cameras;
using Talvik.Stats;

namespace Talvik.Screens.CombatHud;

/// <summary>Stands over a foe whose great blow can be answered now, and names the keys that do it.</summary>
public sealed class StopSign : Behaviour
{
    private const float HalfWidth = 60;

    [Authored(Required = true)] private SceneObject _root = null!;
    [Authored(Required = true)] private Label _word = null!;
    [Authored(Required = true)] private Label _keys = null!;

    /// <summary>Units at the upper edge that stay free.</summary>
    [Authored] private float _topMargin;

    [Inject] private readonly CameraService _cameraService = null!;

    private BaseStats? _foe;

    /// <param name="foe">None hides the sign.</param>
    public void Show(BaseStats? foe, string word, string keys) => (_foe, _word.Text, _keys.Text) = (foe, word, keys);

    protected override void OnCreated() => _root.Active = false;

    /// <summary>Like the bars it is positioned after the camera has moved.</summary>
    protected override void OnEnabled() => GameLoop.Current.On(FramePhase.Revealing, Place);

    protected override void OnDisabled() => GameLoop.Current.Off(FramePhase.Revealing, Place);

    private void Place()
    {
        var place = _foe.Exists() && _cameraService.MainCamera is { } camera
            ? ScreenAnchor.FindOverHead(camera.View, _foe, _topMargin, HalfWidth)
            : null;
        _root.Active = place != null;
        if (place is { } seen) ((UiRect)Transform).ScreenPosition = seen;
    }
}
