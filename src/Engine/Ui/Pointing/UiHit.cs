using Engine.Objects;

namespace Engine.Ui;

/// <summary>Something that lies under a point of the screen and takes the pointer.</summary>
public readonly record struct UiHit(Graphic Graphic)
{
    public SceneObject Object => Graphic.Object;
    public int Layer => Graphic.Object.Layer;
}
