/*
 * Works out for each vertex of a room how much lamp light and how much sun reach it, and writes
 * both into the room's own vertices. Bake makes one packet of sun rays for the whole room, then
 * runs BakeVertex on several threads. These share the room, the tree and the sun packet but write
 * only to their own vertex. Shadows come from RayTree.Free, whose bits Share turns into a
 * fraction.
 */
using System.Runtime.InteropServices;
using System.Runtime.Intrinsics;

namespace Engine.Figures.Light;

/// <summary>Gives a room the light of its lamps with soft shadows, and the shadows that it throws on itself in the sun.</summary>
public sealed class RoomLight
{
    private const float Lift = 0.02f, SunReach = 7, SunSize = 0.1f, FlameSize = 0.22f;

    /// <summary>A flame is a small ball: its light comes from several points.</summary>
    private static readonly RayPacket Flame = new([.. Enumerable.Range(0, RayPacket.Count)
        .Select(i => Dome.Rays[(i * 7 + 3) % Dome.Rays.Length]).Select(ray => new Vector3(ray.X, ray.Z - 0.5f, ray.Y) * FlameSize)], 1);

    private readonly Figure _room;
    private readonly RayTree _rays;
    private readonly RayPacket _sun;

    private RoomLight(Figure room, RayTree rays, Vector3 towardsSun) => (_room, _rays, _sun) = (room, rays, SunRays(towardsSun));

    public static void Bake(Figure room, RayTree rays, Vector3 towardsSun)
    {
        var light = new RoomLight(room, rays, Vector3.Normalize(towardsSun));
        Chunks.Run(room.Vertices.Count, light.BakeVertex);
    }

    private static RayPacket SunRays(Vector3 towardsSun)
    {
        var (side, up) = Dome.Frame(towardsSun);
        return new RayPacket([.. Enumerable.Range(0, RayPacket.Count).Select(i =>
        {
            // The root spreads the rays evenly over a disc: the radius grows from 0.025 for the
            // first ray to about 0.097 for the last.
            float angle = i * 2.4f, radius = SunSize * MathF.Sqrt((i + 0.5f) / RayPacket.Count);
            return Vector3.Normalize(towardsSun + side * (radius * MathF.Cos(angle)) + up * (radius * MathF.Sin(angle)));
        })], SunReach);
    }

    private void BakeVertex(int i)
    {
        // The reference points into the list's own memory, so nothing may add or remove vertices
        // while the baking runs.
        ref var vertex = ref CollectionsMarshal.AsSpan(_room.Vertices)[i];
        var from = vertex.Position + vertex.Normal * Lift;
        vertex.LampLight = Vector3.Zero;
        foreach (var lamp in _room.Lamps) vertex.LampLight += Light(lamp, from, vertex.Normal);
        // Sun rays start a further 0.03 out along the normal, 0.05 in all, and a vertex that is
        // always sunny needs no rays.
        vertex.Sun = vertex.AlwaysSunny ? 1 : Share(_rays.Free(from + vertex.Normal * 0.03f, _sun));
    }

    /// <summary>strength * (1 - d²/r²)² * a wrapped n.l * the share of free rays</summary>
    private Vector3 Light(Lamp lamp, Vector3 from, Vector3 normal)
    {
        var way = lamp.At - from;
        float fade = 1 - way.LengthSquared() / (lamp.Radius * lamp.Radius);
        if (fade <= 0) return Vector3.Zero;
        // Light wraps round the edge: facing is 0 where the cosine is -0.35 or less and full from
        // 0.85 on.
        float facing = Math.Clamp((Vector3.Dot(normal, Vector3.Normalize(way)) + 0.35f) / 1.2f, 0, 1);
        facing = facing * facing * (3 - 2 * facing);
        // Rays are the dear part, so they are followed only for lamps within reach that the
        // surface faces.
        return facing <= 0 ? Vector3.Zero : lamp.Colour * (fade * fade * facing * Share(_rays.Free(from, Towards(way))));
    }

    private static RayPacket Towards(Vector3 flame)
    {
        // Each ray stops 0.28 before its point of the flame: at a distance of 2 it is tested for
        // 1.72, and never for less than 0.05.
        const float Candle = 0.28f, Shortest = 0.05f; // the candle itself gives no shadow
        Vector256<float> x = Flame.X + Vector256.Create(flame.X), y = Flame.Y + Vector256.Create(flame.Y),
            z = Flame.Z + Vector256.Create(flame.Z);
        var length = Vector256.Sqrt(x * x + y * y + z * z);
        return new RayPacket(x / length, y / length, z / length,
            Vector256.Max(Vector256.Create(Shortest), length - Vector256.Create(Candle)));
    }

    private static float Share(uint free) => BitOperations.PopCount(free) / (float)RayPacket.Count;
}
