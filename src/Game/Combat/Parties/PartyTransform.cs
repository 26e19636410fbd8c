namespace Talvik.Parties;

/// <summary>Where a party stands, or one of its members.</summary>
public record struct PartyTransform(Vector3 Position, Quaternion Rotation)
{
    public Vector3 Position = Position;
    public Quaternion Rotation = Rotation;

    /// <summary>It is on its way.</summary>
    public bool Transitioning;
}
