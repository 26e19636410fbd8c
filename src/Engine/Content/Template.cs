using Engine.Content.Loading;
using Engine.Content.Source;
using Engine.Objects;

namespace Engine.Content;

/// <summary>An authored tree of objects, to be copied. It is in no scene and never runs.</summary>
public class Template : Asset
{
    private Action? _build;

    public SceneObject Root
    {
        get
        {
            Build();
            return field;
        }
        internal set;
    } = null!;

    /// <summary>Templates may refer to each other in circles: what asks while this one is built gets the tree as far as it is.</summary>
    internal void Build()
    {
        var build = _build;
        _build = null;
        build?.Invoke();
    }

    /// <summary>An empty template of this kind, which is built when somebody first asks for it.</summary>
    internal Template BuildLater(string name, SourceValue written, ContentSources sources)
    {
        Template later = this is SceneTemplate ? new SceneTemplate() : new Template();
        later._build = () =>
        {
            AssetDraft.Create(name, written, sources, later)?.Fill();
            sources.Checked();
        };
        return later;
    }
}
