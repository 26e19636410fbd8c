namespace Talvik.Allegiance;

/// <summary>How somebody stands towards a group.</summary>
public record struct Relationship
{
    public AllegianceGroup? Other;
    public Attitudes Attitude;

    /// <summary>Whether help from the other group can improve the attitude.</summary>
    public bool Improvable;

    /// <summary>Whether damage from the other group can worsen the attitude.</summary>
    public bool Damageable;
}

public static class RelationshipUtils
{
    public static Relationship Improved(this Relationship relationship) =>
        relationship with { Attitude = relationship.Attitude.Improved() };

    public static Relationship Damaged(this Relationship relationship) => relationship with { Attitude = relationship.Attitude.Damaged() };
}
