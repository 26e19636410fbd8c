using System.Runtime.InteropServices;

namespace Engine.Figures.Light;

/// <summary>Works out how much of the sky every vertex sees, and drops what lies inside other solids.</summary>
public sealed class Openness
{
    private const float Buried = -1, Darkest = 0.12f, Lift = 0.012f;

    private readonly Figure _figure;
    private readonly RayTree _rays;
    private readonly float _reach;
    private readonly bool _onGround;

    private Openness(Figure figure, RayTree rays, float reach, bool onGround) =>
        (_figure, _rays, _reach, _onGround) = (figure, rays, reach, onGround);

    private Span<Vertex> Vertices => CollectionsMarshal.AsSpan(_figure.Vertices);

    /// <param name="reach">Length of the rays: how far away things still darken each other.</param>
    /// <param name="onGround">Figures stand on a floor that is not part of them.</param>
    public static void Bake(Figure figure, RayTree rays, float reach, bool onGround)
    {
        var openness = new Openness(figure, rays, reach, onGround);
        Chunks.Run(figure.Vertices.Count, openness.BakeVertex);
        openness.DropBuriedTriangles();
        openness.Finish();
    }

    private void BakeVertex(int i)
    {
        ref var vertex = ref Vertices[i];
        var from = vertex.Position + vertex.Normal * Lift;
        var (side, up) = Dome.Frame(vertex.Normal);
        float open = 0;
        bool any = false;
        foreach (ref readonly var packet in Dome.Packets.AsSpan())
        {
            var rays = packet.Turned(side, up, vertex.Normal, _reach);
            uint free = _rays.Free(from, rays);
            any |= free != 0;
            open += _onGround ? AboveGround(from.Y, rays, free) : BitOperations.PopCount(free);
        }
        vertex.Openness = any ? Math.Clamp(Darkest + open / Dome.Rays.Length * 1.02f, 0, 1) : Buried;
    }

    /// <summary>Rays that end on the ground count less, the nearer it is.</summary>
    private float AboveGround(float height, in RayPacket rays, uint free)
    {
        float open = 0;
        for (; free != 0; free &= free - 1)
        {
            float down = -rays.Y[BitOperations.TrailingZeroCount(free)];
            float toGround = down > 0 ? height / down : _reach;
            open += toGround < _reach ? toGround / _reach * 0.6f + 0.15f : 1;
        }
        return open;
    }

    private void DropBuriedTriangles()
    {
        var corners = _figure.Corners;
        bool[] buried = new bool[_figure.Triangles];
        Chunks.Run(buried.Length,
            i => buried[i] = IsBuried(Vertices[corners[i * 3]], Vertices[corners[i * 3 + 1]], Vertices[corners[i * 3 + 2]]));
        int corner = 0;
        corners.RemoveAll(_ => buried[corner++ / 3]);
    }

    /// <summary>The corners alone are not enough: a triangle of a face may span from under the nose to under the mouth.</summary>
    private bool IsBuried(in Vertex a, in Vertex b, in Vertex c)
    {
        if (a.Openness != Buried || b.Openness != Buried || c.Openness != Buried) return false;
        Vector3 p = a.Position, q = b.Position, r = c.Position, normal = Vector3.Normalize(a.Normal + b.Normal + c.Normal);
        float longest = MathF.Max(Vector3.Distance(p, q), MathF.Max(Vector3.Distance(q, r), Vector3.Distance(r, p)));
        if (longest < _reach * 0.06f) return true;
        return !SeesOut((p + q + r) / 3, normal) && !SeesOut((p + q) / 2, normal) && !SeesOut((q + r) / 2, normal)
            && !SeesOut((r + p) / 2, normal);
    }

    private bool SeesOut(Vector3 point, Vector3 normal)
    {
        var (side, up) = Dome.Frame(normal);
        foreach (ref readonly var packet in Dome.Packets.AsSpan())
            if (_rays.Free(point + normal * Lift, packet.Turned(side, up, normal, _reach)) != 0) return true;
        return false;
    }

    private void Finish()
    {
        foreach (ref var vertex in Vertices)
            if (vertex.Openness == Buried) vertex.Openness = Darkest;
    }
}
