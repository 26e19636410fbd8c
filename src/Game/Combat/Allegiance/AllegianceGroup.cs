using Engine.Content;

namespace Talvik.Allegiance;

/// <summary>A side in the fights, and what it thinks of the others.</summary>
public sealed class AllegianceGroup : Asset
{
    public string GroupName = "";

    /// <summary>A group that is left out is met as neutral, its own members too.</summary>
    public Relationship[] Relationships = [];
}
