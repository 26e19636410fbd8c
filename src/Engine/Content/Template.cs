using Engine.Objects;

namespace Engine.Content;

/// <summary>An authored tree of objects, to be copied. It is in no scene and never runs.</summary>
public class Template : Asset
{
    public SceneObject Root { get; internal set; } = null!;
}
