using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using Engine.Objects;
using Engine.Ui;
using Talvik.Common.Objects;
using Talvik.Presentation.Cameras;
using Talvik.Stats;

namespace Talvik.Screens.CombatHud;

/// <summary>Stands over a foe whose great blow can be answered now, or who stands open, and names the keys that make use of it.</summary>
public sealed class StopSign : Behaviour
{
    private const float HalfWidth = 60, Height = 40;

    [Authored(Required = true)] private SceneObject _root = null!;
    [Authored(Required = true)] private Label _word = null!;
    [Authored(Required = true)] private Label _keys = null!;

    /// <summary>Seen while there are keys to name.</summary>
    [Authored] private SceneObject? _keyCap;

    /// <summary>Runs down with the time that is left.</summary>
    [Authored] private Image? _time;

    /// <summary>Units at the upper edge that stay free.</summary>
    [Authored] private float _topMargin;

    /// <summary>Another sign, which this one makes way for.</summary>
    [Authored] private StopSign? _other;

    [Inject] private readonly CameraService _cameraService = null!;

    private BaseStats? _foe;
    private Vector2? _place;

    /// <param name="foe">None hides the sign.</param>
    /// <param name="timeLeft">As a share.</param>
    public void Show(BaseStats? foe, string word, string keys, float timeLeft = 1)
    {
        (_foe, _word.Text, _keys.Text) = (foe, word, keys);
        _keyCap?.Active = keys.Length > 0;
        _time?.FillAmount = timeLeft;
    }

    protected override void OnCreated() => _root.Active = false;

    /// <summary>Like the bars it is positioned after the camera has moved.</summary>
    protected override void OnEnabled() => GameLoop.Current.On(FramePhase.Revealing, Place);

    protected override void OnDisabled() => GameLoop.Current.Off(FramePhase.Revealing, Place);

    private void Place()
    {
        _place = _foe.Exists() && _cameraService.MainCamera is { } camera
            ? ScreenAnchor.FindOverHead(camera.View, _foe, _topMargin, HalfWidth)
            : null;
        _root.Active = _place != null;
        if (_place is not { } place) return;
        if (_other?._place is { } taken) _place = place = MakeWay(place, taken);
        ((UiRect)Transform).ScreenPosition = place;
    }

    /// <summary>To the side on which its foe stands, so that each sign stays with its own.</summary>
    private static Vector2 MakeWay(Vector2 place, Vector2 taken)
    {
        float width = 2 * HalfWidth * GameScreen.Scale;
        if (MathF.Abs(place.Y - taken.Y) >= Height * GameScreen.Scale || MathF.Abs(place.X - taken.X) >= width) return place;
        return place with { X = taken.X + (place.X < taken.X ? -width : width) };
    }
}
