using Engine.Objects;

namespace Engine.Ui;

/// <summary>A behaviour of an object that is part of the interface.</summary>
public abstract class UiBehaviour : Behaviour
{
    public UiRect Rect => (UiRect)Transform;
}
