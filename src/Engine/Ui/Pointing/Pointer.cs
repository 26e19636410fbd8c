using Engine.Objects;

namespace Engine.Ui;

/// <summary>Follows the pointer: what it is over, what it presses, and what it drags.</summary>
internal sealed class Pointer(GameUi ui)
{
    /// <summary>Units that a press may wander and still be a click.</summary>
    private const float Slack = 8;

    private readonly PointerPress _press = new();
    private readonly List<Behaviour> _pressed = [];
    private Control? _hovered, _held;
    private IDragged? _dragged;
    private bool _isDown, _isSecond, _wasOnInterface;

    /// <summary>Outside the screen until it first moves.</summary>
    public Vector2 Position { get; private set; } = new(-1);

    /// <summary>The present press began on the interface, so it is none of the world's business.</summary>
    public bool HoldsPress => _isDown;

    public void Move(Vector2 position)
    {
        Position = position;
        if (!_isDown) return;
        _press.Delta = position - _press.Position;
        _press.Position = position;
        if (_dragged != null)
        {
            Tell(_dragged, static (target, press) => target.OnDrag(press));
            return;
        }
        var way = position - _press.PressPosition;
        if (way.Length() < Slack * GameScreen.Scale) return;
        _dragged = FindDragged(way);
        if (_dragged == null) return;
        if (_held != null && _held != _dragged) LetGo(); // what slides away under the pointer is not clicked
        Tell(_dragged, static (target, press) => target.OnDragStart(press));
    }

    /// <param name="isSecond">The second press of a double click. It can hold and drag, but clicks nothing.</param>
    /// <returns>True to keep it from the world, where the first press has closed what lay over it.</returns>
    public bool Press(bool isSecond)
    {
        _isSecond = isSecond;
        if (ui.TopHit(Position) is not { } hit)
        {
            ui.SetFocus(null);
            return _wasOnInterface &= isSecond;
        }
        _isDown = _wasOnInterface = true;
        (_press.Target, _press.PressPosition, _press.Position, _press.Delta) = (hit.Object, Position, Position, Vector2.Zero);
        _held = NearestControl(hit.Object);
        if (_held is { IsUsable: true }) _held.IsDown = true;
        ui.SetFocus(_held is TextInput ? _held : null, visibly: false);

        _pressed.Clear();
        for (var at = hit.Object; at != null; at = at.Parent)
            for (int i = 0; i < at.Behaviours.Count; i++)
                if (at.Behaviours[i] is IPointerDown or IPointerUp && at.Behaviours[i].Runs) _pressed.Add(at.Behaviours[i]);
        for (int i = 0; i < _pressed.Count; i++)
            if (_pressed[i] is IPointerDown) Tell((IPointerDown)_pressed[i], static (target, press) => target.OnPointerDown(press));
        return false;
    }

    public void Release()
    {
        if (!_isDown) return;
        _isDown = false;
        for (int i = 0; i < _pressed.Count; i++)
            if (_pressed[i] is IPointerUp up) Tell(up, static (target, press) => target.OnPointerUp(press));
        _pressed.Clear();

        var clicked = _held;
        LetGo();
        if (!_isSecond && clicked is { IsUsable: true } && ui.TopHit(Position) is { } hit && NearestControl(hit.Object) == clicked)
            Lifecycle.Guard(clicked, static control => ((Control)control).OnClicked());
        Tell(_dragged, static (target, press) => target.OnDragEnd(press));
        _dragged = null;
    }

    /// <summary>True if something of the interface has used it.</summary>
    public bool Scroll(Vector2 notches)
    {
        for (var at = ui.TopHit(Position)?.Object; at != null; at = at.Parent)
            for (int i = 0; i < at.Behaviours.Count; i++)
                if (at.Behaviours[i] is IScrolled scrolled && at.Behaviours[i].Runs && scrolled.OnScroll(notches)) return true;
        return false;
    }

    /// <summary>Things come and go below a pointer that rests.</summary>
    public void FindHovered()
    {
        var over = _isDown ? _held : ui.TopHit(Position) is { } hit ? NearestControl(hit.Object) : null;
        if (over == _hovered) return;
        if (_hovered != null) _hovered.IsHovered = false;
        _hovered = over;
        if (over != null) over.IsHovered = true;
    }

    /// <summary>A disabled control is passed over, so that what it sits on has the click.</summary>
    public static Control? NearestControl(SceneObject from)
    {
        for (var at = from; at != null; at = at.Parent)
            for (int i = 0; i < at.Behaviours.Count; i++)
                if (at.Behaviours[i] is Control { Runs: true } control) return control;
        return null;
    }

    private void LetGo()
    {
        if (_held != null) _held.IsDown = false;
        _held = null;
    }

    private IDragged? FindDragged(Vector2 way)
    {
        for (var at = _press.Target; at != null; at = at.Parent)
            for (int i = 0; i < at.Behaviours.Count; i++)
                if (at.Behaviours[i] is IDragged dragged && at.Behaviours[i].Runs && dragged.WantsDrag(way)) return dragged;
        return null;
    }

    private void Tell<T>(T? target, Action<T, PointerPress> call) where T : class
    {
        if (target is Behaviour { IsDestroyed: false } behaviour) Lifecycle.Guard(behaviour, _ => call(target, _press));
    }
}
