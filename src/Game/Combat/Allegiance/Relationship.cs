namespace Talvik.Allegiance;

/// <summary>How somebody stands towards a group.</summary>
public record struct Relationship
{
    public AllegianceGroup? Other;
    public Attitudes Attitude;

    /// <summary>Good deeds can better it.</summary>
    public bool Improvable;

    /// <summary>Blows can spoil it.</summary>
    public bool Damageable;
}

public static class RelationshipUtils
{
    public static Relationship Improved(this Relationship relationship) => relationship with { Attitude = relationship.Attitude.Improved() };

    public static Relationship Damaged(this Relationship relationship) => relationship with { Attitude = relationship.Attitude.Damaged() };
}
