namespace Talvik.Parties;

/// <summary>Where a party stands, or one of its members.</summary>
public record struct PartyTransform(Vector3 Position, Quaternion Rotation)
{
    public Vector3 Position = Position;
    public Quaternion Rotation = Rotation;

    /// <summary>True while the party is moving to this position.</summary>
    public bool Transitioning;
}
