using Engine.Content;
using Engine.Input;
using Engine.Loop;
using Engine.Painting.Surfaces;

namespace Engine.Ui;

/// <summary>
/// Something that the player can use. It has three switches: its object's, which hides it; `Interactable`, which turns it grey and
/// lets it swallow clicks; and `Enabled`, which leaves it its looks but has it ignore clicks.
/// </summary>
public abstract class Control : UiBehaviour
{
    private const double PressTime = 0.06, ReleaseTime = 0.12;

    [Authored] private bool _interactable = true;

    private double _pressChanged = double.NegativeInfinity;
    private bool _isDown;

    public bool Interactable
    {
        get => _interactable;
        set => _interactable = value;
    }

    /// <summary>Neither it nor a group above is grey or disabled.</summary>
    public bool IsUsable
    {
        get
        {
            if (!_interactable || !Runs) return false;
            for (var at = Object; at != null; at = at.Parent)
                if (at.Get<CanvasGroup>() is { Runs: true, Interactable: false }) return false;
            return true;
        }
    }

    public bool IsHovered { get; internal set; }
    public bool IsFocused => GameUi.Current.Focus == this;

    /// <summary>Under the pointer or the finger, so that it looks pressed.</summary>
    public bool IsDown
    {
        get => _isDown;
        internal set
        {
            if (_isDown == value) return;
            _isDown = value;
            _pressChanged = GameTime.RealSeconds;
        }
    }

    /// <summary>How far the control is pressed, from 0 to 1; it overshoots a little when released.</summary>
    internal float Depth
    {
        get
        {
            double passed = GameTime.RealSeconds - _pressChanged;
            if (_isDown) return (float)Math.Min(1, passed / PressTime);
            if (passed >= ReleaseTime) return 0;
            float back = (float)(passed / ReleaseTime) - 1;
            return 1 - (1 + 2.70158f * back * back * back + 1.70158f * back * back);
        }
    }

    internal SurfaceState Look(bool usable) => !usable ? SurfaceState.Disabled
        : _isDown || Depth > 0 ? SurfaceState.Pressed
        : IsHovered || GameUi.Current.ShowsFocusOn(this) ? SurfaceState.Hover
        : SurfaceState.Normal;

    /// <summary>Pressed and released on it by the player, or chosen by a key. Never called while it is not usable.</summary>
    protected internal virtual void OnClicked()
    {
    }

    /// <summary>A key while it has the focus. True if it has used it.</summary>
    protected internal virtual bool OnKey(string path)
    {
        if (path is not (ControlPaths.Enter or ControlPaths.Space)) return false;
        if (IsUsable) OnClicked();
        return true;
    }

    /// <summary>A letter while it has the focus.</summary>
    protected internal virtual bool OnLetter(char letter) => false;

    protected internal virtual void OnFocused()
    {
    }

    protected internal virtual void OnFocusLost()
    {
    }

    protected internal override void OnDisabled()
    {
        IsHovered = IsDown = false;
        if (GameUi.Current.Focus == this) GameUi.Current.SetFocus(null);
    }
}
