using Engine.Input;

namespace Talvik.Presentation.Overworld;

/// <summary>Hears every phase of the courtyard's input actions: started, performed and cancelled.</summary>
public interface IPanZoomActions
{
    void OnTouchPosition1(InputAction action);

    void OnTouchPosition2(InputAction action);

    void OnTouchContact1(InputAction action);

    void OnTouchContact2(InputAction action);

    void OnMouseScroll(InputAction action);

    void OnPanningDelta(InputAction action);
}
