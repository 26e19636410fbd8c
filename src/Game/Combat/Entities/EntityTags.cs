using Engine.Objects;

namespace Talvik.Entities;

/// <summary>The marks that a fighter carries. One given twice has to be taken away twice.</summary>
public sealed class EntityTags : Behaviour
{
    private readonly List<EntityTag> _tags = [];

    public IReadOnlyList<EntityTag> Tags => _tags;

    public void AddTag(EntityTag tag) => _tags.Add(tag);

    public void AddTags(IEnumerable<EntityTag> tags) => _tags.AddRange(tags);

    public void RemoveTag(EntityTag tag) => _tags.Remove(tag);

    /// <summary>A loop, since this runs for every fighter in every frame and `Contains` takes three times as long.</summary>
    public bool HasTag(EntityTag tag)
    {
        foreach (var own in _tags)
            if (ReferenceEquals(own, tag)) return true;
        return false;
    }

    /// <summary>All of them; true for none.</summary>
    public bool HasTags(IReadOnlyList<EntityTag> tags)
    {
        for (int i = 0; i < tags.Count; i++)
            if (!HasTag(tags[i])) return false;
        return true;
    }

    /// <summary>At least one of them; false for none.</summary>
    public bool HasAnyTags(List<EntityTag> tags)
    {
        foreach (var tag in tags)
            if (HasTag(tag)) return true;
        return false;
    }
}
