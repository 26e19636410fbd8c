namespace Engine.Ui;

/// <summary>Hears of every press on its object and on everything below it, also when a button there takes the click.</summary>
public interface IPointerDown
{
    void OnPointerDown(PointerPress press);
}

/// <summary>Hears the end of a press that began on its object or below it, wherever the pointer is then.</summary>
public interface IPointerUp
{
    void OnPointerUp(PointerPress press);
}

/// <summary>Is dragged. The nearest one above the pressed place that wants the drag has it for itself.</summary>
public interface IDragged
{
    /// <param name="way">In pixels, from where the press began.</param>
    bool WantsDrag(Vector2 way);

    /// <summary>The pointer has gone far enough to be no click.</summary>
    void OnDragStart(PointerPress press);
    void OnDrag(PointerPress press);
    void OnDragEnd(PointerPress press);
}

/// <summary>Follows the wheel while the pointer is over its object.</summary>
public interface IScrolled
{
    /// <returns>False to leave it to those above, and in the end to the world.</returns>
    bool OnScroll(Vector2 notches);
}
