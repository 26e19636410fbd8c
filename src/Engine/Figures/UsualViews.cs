/*
 * Tells whether a surface shows its front or back to at least one of nine fixed view directions.
 */
namespace Engine.Figures;

/// <summary>The directions from which the game's cameras look into a room.</summary>
public static class UsualViews
{
    private const float Grazing = 0.03f;

    private static readonly Vector3[] Ways = [.. from pitch in new[] { 0.30f, 0.65f, 0.95f } from yaw in new[] { -0.62f, 0, 0.62f }
        select new Vector3(MathF.Sin(yaw) * MathF.Cos(pitch), -MathF.Sin(pitch), MathF.Cos(yaw) * MathF.Cos(pitch))];

    public static bool SeeFront(Vector3 normal)
    {
        // Ways point away from the camera, so a negative product faces it; Grazing also admits
        // surfaces seen edge-on.
        foreach (var way in Ways)
            if (Vector3.Dot(normal, way) < Grazing) return true;
        return false;
    }

    public static bool SeeBack(Vector3 normal) => SeeFront(-normal);
}
