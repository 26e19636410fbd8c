using R3;
using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Engine.Rendering;
using Engine.Streams;
using Engine.Ui;
using Engine.Figures;
using Talvik.UI;
using Talvik.Common.Objects;

namespace Talvik.Tutorials;

/// <summary>All anchors that screens offer and lessons may name.</summary>
public sealed class UIElementsCatalogue : Asset
{
    /// <summary>Each is "group/element"; the group only sorts the list.</summary>
    public List<string> Buttons = [];
}
