using Engine.Content.Loading;
using Engine.Objects;

namespace Engine.Content;

/// <summary>An authored tree of objects, to be copied. It is in no scene and never runs.</summary>
public class Template : Asset
{
    private volatile LateBuild? _lateBuild;

    public SceneObject Root
    {
        get
        {
            Build();
            return field;
        }
        internal set;
    } = null!;

    /// <summary>Makes the tree if that has waited until now. A worker may do it before anybody asks.</summary>
    public void Build() => _lateBuild?.Run();

    internal void BuildLater(LateBuild build) => _lateBuild = build;

    internal void Finish() => _lateBuild = null;
}
