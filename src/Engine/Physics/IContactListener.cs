namespace Engine.Physics;

/// <summary>
/// A behaviour that hears who enters and leaves the trigger volumes of its own object: once each, also somebody who stood
/// there when the volume appeared. It hears nothing of those that were destroyed inside.
/// </summary>
public interface IContactListener
{
    void OnEntered(Collider other);
    void OnLeft(Collider other);
}
