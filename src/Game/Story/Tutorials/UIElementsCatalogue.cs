using Engine.Content;

namespace Talvik.Tutorials;

/// <summary>All anchors that screens offer and lessons may name.</summary>
public sealed class UIElementsCatalogue : Asset
{
    /// <summary>Each is "group/element"; the group only sorts the list.</summary>
    public List<string> Buttons = [];
}
