using Engine.Content;
using Engine.Values;

namespace Engine.Ui;

/// <summary>Something to be seen. An object may have several, later ones on top, and its children on top of them.</summary>
public abstract class Graphic : UiBehaviour
{
    [Authored] private protected Colour? _colour;

    /// <summary>Whether it stops the pointer. If not said, texts and decorations do not; controls, grounds and panels do.</summary>
    [Authored] private bool? _takesPointer;

    private float _lastScale;

    /// <summary>Multiplies a picture; a text takes it as its own.</summary>
    public virtual Colour Colour
    {
        get => _colour ?? Colour.White;
        set => _colour = value;
    }

    /// <summary>Stops the pointer, also where it is clear.</summary>
    public bool TakesPointer
    {
        get => _takesPointer ?? TakesPointerByNature;
        set => _takesPointer = value;
    }

    private protected virtual bool TakesPointerByNature => false;

    /// <summary>There is nothing to be seen of it now.</summary>
    internal virtual bool IsClear => false;

    /// <summary>Writes the picture; places are real pixels.</summary>
    internal abstract void Paint(in PaintSpot spot);

    /// <summary>
    /// The scale at which to paint: the true one while it stands still, so that everything is crisp, and the canvas's own while it changes,
    /// so that a motion does not paint everything anew for each of its frames.
    /// </summary>
    internal float PaintScale(float real, float ofCanvas)
    {
        bool rests = MathF.Abs(real - _lastScale) < 0.0001f;
        _lastScale = real;
        return rests ? real : ofCanvas;
    }
}
