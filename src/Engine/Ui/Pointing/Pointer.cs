using Engine.Loop;
using Engine.Objects;

namespace Engine.Ui;

/// <summary>Follows the pointer: what it is over, what it presses, and what it drags.</summary>
internal sealed class Pointer(GameUi ui)
{
    /// <summary>Units that a press may wander and still be a click.</summary>
    private const float Slack = 8;

    /// <summary>Units around the last press that count as its place.</summary>
    private const float Spot = 40;

    private readonly PointerPress _press = new();
    private readonly List<Behaviour> _pressed = [];
    private Control? _hovered, _held;
    private IDragged? _dragged;
    private bool _isDown, _isStray, _wasOnInterface;

    /// <summary>It has not moved since the last press or key: what comes under it now was not pointed at.</summary>
    private bool _isStill;

    /// <summary>What was clicked away, and until when nothing else can be clicked in its place.</summary>
    private (Control? Gone, double Until) _rest;

    /// <summary>The control under the last press, and how many presses it has had in quick succession.</summary>
    private (Control? Control, int Presses) _row;

    /// <summary>Outside the screen until it first moves.</summary>
    public Vector2 Position { get; private set; } = new(-1);

    /// <summary>The present press began on the interface, so it is none of the world's business.</summary>
    public bool HoldsPress => _isDown;

    /// <summary>
    /// What was clicked is gone, and whoever goes on clicking there has not seen yet what lies below. A pointer that has moved on is free.
    /// </summary>
    public void Rest(float seconds) => _rest = (_row.Control, GameTime.RealSeconds + seconds);

    public void Move(Vector2 position)
    {
        _isStill &= position == Position;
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

    /// <summary>The player has turned to the keys.</summary>
    public void LeaveToKeys() => _isStill = true;

    /// <param name="isQuick">It follows another at the same place at once. It can hold and drag, but may click nothing.</param>
    /// <returns>True to keep it from the world, where the press before has closed what lay over it.</returns>
    public bool Press(bool isQuick)
    {
        _isStill = true;
        if (ui.TopHit(Position) is not { } hit)
        {
            _row = default;
            ui.SetFocus(null);
            return _wasOnInterface &= isQuick;
        }
        _isDown = _wasOnInterface = true;
        bool rests = GameTime.RealSeconds < _rest.Until && (Position - _press.PressPosition).Length() < Spot * GameScreen.Scale;
        (_press.Target, _press.PressPosition, _press.Position, _press.Delta) = (hit.Object, Position, Position, Vector2.Zero);
        _held = NearestControl(hit.Object);
        _row = (_held, isQuick && _held == _row.Control ? _row.Presses + 1 : 1);
        // Nobody means what has come under the pointer only now, nor the second half of a double click.
        bool isNew = (rests && _held != _rest.Gone) || (isQuick && _row.Presses == 1);
        bool isSecondHalf = isQuick && _row.Presses == 2 && _held is not Button { Repeats: true };
        _isStray = isNew || isSecondHalf;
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
        if (!_isStray && clicked is { IsUsable: true } && ui.TopHit(Position) is { } hit && NearestControl(hit.Object) == clicked)
            Lifecycle.Guard(clicked, static control => control.OnClicked());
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

    /// <summary>Things come and go below a pointer that rests. Nothing seems to be recommended just because the last button was there.</summary>
    public void FindHovered()
    {
        var over = _isDown ? _held : ui.TopHit(Position) is { } hit ? NearestControl(hit.Object) : null;
        if (_isStill && !_isDown && over != _hovered) over = null;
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
