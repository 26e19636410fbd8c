using Engine.Content;

namespace Talvik.Animatics;

/// <summary>A short story that is told in a scene of its own.</summary>
public sealed class AnimaticConfig : Asset
{
    [Authored(IsId = true)] public string Id = "";
    [Authored(Names = NameKind.Scene)] public string SceneName = "";
}
