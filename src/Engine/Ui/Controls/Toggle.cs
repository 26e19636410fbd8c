using Engine.Content;
using Engine.Objects;
using Engine.Streams;

namespace Engine.Ui;

/// <summary>A switch that is on or off.</summary>
public class Toggle : Control
{
    [Authored] private bool _isOn;

    /// <summary>Shown while the toggle is on.</summary>
    [Authored] private SceneObject? _whenOn;

    /// <summary>Shown while the toggle is off.</summary>
    [Authored] private SceneObject? _whenOff;

    /// <summary>Carries the new state of every change.</summary>
    public Event<bool> Changed { get; } = new();

    public bool On
    {
        get => _isOn;
        set
        {
            if (_isOn == value) return;
            SetSilently(value);
            Changed.Publish(value);
        }
    }

    public void SetSilently(bool isOn)
    {
        _isOn = isOn;
        Show();
    }

    protected internal override void OnCreated() => Show();

    protected internal override void OnClicked() => On = !_isOn;

    private void Show()
    {
        if (_whenOn != null) _whenOn.Active = _isOn;
        if (_whenOff != null) _whenOff.Active = !_isOn;
    }
}
