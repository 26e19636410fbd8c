using Engine.Content;
using Engine.Input;

namespace Engine.Ui;

/// <summary>
/// Presses a key, or any other control, while its object is pressed. Whoever listens to the key cannot tell the difference.
/// </summary>
public class OnScreenControl : UiBehaviour, IPointerDown, IPointerUp
{
    [Authored(Names = NameKind.Control)] private string _controlPath = "";

    public string ControlPath
    {
        get => _controlPath;
        set
        {
            Push(Vector2.Zero);
            _controlPath = value;
        }
    }

    public virtual void OnPointerDown(PointerPress press) => Push(Vector2.UnitX);

    public virtual void OnPointerUp(PointerPress press) => Push(Vector2.Zero);

    /// <summary>How far the control is pushed, for sticks both ways.</summary>
    protected void Push(Vector2 value)
    {
        if (_controlPath.Length > 0) GameInput.Current.Push(_controlPath, this, value);
    }

    protected internal override void OnCreated() => GameUi.Current.Keys.Add(this);

    protected internal override void OnDisabled() => Push(Vector2.Zero);

    protected internal override void OnDestroyed() => GameUi.Current.Keys.Remove(this);
}
