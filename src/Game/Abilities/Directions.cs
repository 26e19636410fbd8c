namespace Talvik.Abilities;

internal static class Directions
{
    private const float Shortest = 1e-5f;

    /// <summary>None for a way without length: who stands on the spot is in no direction.</summary>
    public static Vector3 SafeNormalise(this Vector3 way)
    {
        float length = way.Length();
        return length > Shortest ? way / length : Vector3.Zero;
    }
}
