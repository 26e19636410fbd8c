using Engine.Cameras;
using Engine.Rendering;
using Fights;
using Talvik.Common.Maths;

namespace Readability;

/// <summary>The rings on the floor that ask for an answer.</summary>
internal static class AnnouncedBlows
{
    /// <returns>For each ring, points all over it as they lie in the picture.</returns>
    public static IEnumerable<Vector2[]> In(FightGame game)
    {
        const int Side = 12;
        var camera = game.Service<CameraSteps>().Main!.View;
        Vector2[] disc = [.. Enumerable.Range(0, Side * Side)
            .Select(static i => new Vector2(i % Side + 0.5f, i / Side + 0.5f) * 2 / Side - Vector2.One)
            .Where(static point => point.Length() <= 1)];
        return game.Loop.Scenes.FindAll<GroundSign>().Where(static ring => ring.Transform.WorldScale <= GroundSign.Widest)
            .Select(ring => disc.Select(point => camera.ToScreen(ring.Transform.ToWorld(point.ToVector3XZ())).AsVector2()).ToArray());
    }
}
