namespace Engine.Rendering;

/// <summary>Where a point of the screen leads in the world.</summary>
/// <param name="Direction">Has length 1.</param>
public readonly record struct ViewRay(Vector3 From, Vector3 Direction)
{
    public Vector3 At(float distance) => From + Direction * distance;
}
