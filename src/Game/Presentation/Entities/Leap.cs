using Engine.Objects;

namespace Talvik.Presentation.Entities;

/// <summary>
/// A fighter's body comes flying to its place from somewhere else, where only the eye has seen it: to all others it was here all the time.
/// </summary>
internal static class Leap
{
    /// <param name="way">How far it has come, from 0 to 1.</param>
    /// <param name="rise">How high it rises in the middle of its way, in metres.</param>
    public static void Place(Transform body, Vector3 from, float way, float rise)
    {
        if (body.Parent is { } place)
            body.LocalPosition = place.ToLocal(Vector3.Lerp(from, place.Position, way) + 4 * rise * way * (1 - way) * Vector3.UnitY);
    }
}
