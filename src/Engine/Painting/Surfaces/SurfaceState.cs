namespace Engine.Painting.Surfaces;

public enum SurfaceState
{
    Normal,

    /// <summary>Under the mouse, or chosen by the keyboard.</summary>
    Hover,

    Pressed,

    /// <summary>A sticker that was picked out: its cut edge says so.</summary>
    Chosen,
    Disabled,
}
