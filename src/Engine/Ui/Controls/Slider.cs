/*
 * Turns pointer places and arrow keys into a number between two bounds, and shows it by moving
 * anchors. Press, drag start and drag all go through Follow to the Value setter, which publishes.
 * Every change is rounded, clamped and shown by SetSilently; new bounds or a switch to whole
 * numbers use it directly, so they can alter the value without an event.
 */
using Engine.Content;
using Engine.Input;
using Engine.Streams;

namespace Engine.Ui;

/// <summary>A number that is set by dragging a knob along a line.</summary>
public class Slider : Control, IPointerDown, IDragged
{
    [Authored] private float _min;
    [Authored] private float _max = 1;
    [Authored] private float _value;
    [Authored] private bool _wholeNumbers;

    /// <summary>The bar whose right edge follows the value.</summary>
    [Authored] private UiRect? _filling;

    /// <summary>The knob, whose middle follows the value within its parent.</summary>
    [Authored] private UiRect? _knob;

    /// <summary>Carries the new value of every change.</summary>
    public Event<float> Changed { get; } = new();

    public float Value
    {
        get => _value;
        set
        {
            float before = _value;
            SetSilently(value);
            // Compares what was stored, not what was asked for, so pulling on beyond an end
            // publishes nothing.
            if (_value != before) Changed.Publish(_value);
        }
    }

    public float Min
    {
        get => _min;
        set
        {
            _min = value;
            SetSilently(_value);
        }
    }

    public float Max
    {
        get => _max;
        set
        {
            _max = value;
            SetSilently(_value);
        }
    }

    public bool WholeNumbers
    {
        get => _wholeNumbers;
        set
        {
            _wholeNumbers = value;
            SetSilently(_value);
        }
    }

    public void SetSilently(float value)
    {
        if (_wholeNumbers) value = MathF.Round(value);
        // The lower bound is applied last and wins while the bounds are crossed: setting Min to 5
        // before Max is raised from 1 gives 5, where Math.Clamp would throw.
        _value = Math.Max(_min, Math.Min(value, _max));
        Show();
    }

    public bool WantsDrag(Vector2 way) => IsUsable;

    public void OnPointerDown(PointerPress press) => Follow(press);

    public void OnDragStart(PointerPress press) => Follow(press);

    public void OnDrag(PointerPress press) => Follow(press);

    public void OnDragEnd(PointerPress press)
    {
    }

    protected internal override void OnCreated() => SetSilently(_value);

    protected internal override bool OnKey(string path)
    {
        int way = path switch { ControlPaths.Left => -1, ControlPaths.Right => 1, _ => 0 };
        if (way == 0) return base.OnKey(path);
        // A twentieth of the range, so 0.05 between 0 and 1; whole numbers move by 1.
        if (IsUsable) Value += way * (_wholeNumbers ? 1 : (_max - _min) / 20);
        // Left and right are kept even if the slider is not usable or already at its end.
        return true;
    }

    private void Follow(PointerPress press)
    {
        if (!IsUsable) return;
        // Measures along the rectangle in which the knob's anchors lie, so that the knob lands
        // under the pointer.
        var line = _knob?.Parent as UiRect ?? Rect;
        // A place 150 along a width of 200 gives 0.75, so 7.5 between 0 and 10. The least width of
        // 1 prevents a division by zero.
        float along = (line.FromScreen(press.Position).X - line.LocalMin.X) / Math.Max(1, line.Width);
        Value = _min + Math.Clamp(along, 0, 1) * (_max - _min);
    }

    private void Show()
    {
        // Equal or crossed bounds show as 0 instead of dividing by zero or less.
        float part = _max > _min ? (_value - _min) / (_max - _min) : 0;
        if (_filling != null) _filling.AnchorMax = _filling.AnchorMax with { X = part };
        if (_knob == null) return;
        _knob.AnchorMin = _knob.AnchorMin with { X = part };
        _knob.AnchorMax = _knob.AnchorMax with { X = part };
    }
}
