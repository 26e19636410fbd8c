using Engine.Content;
using Engine.Diagnostics;
using Engine.Loop;
using Engine.Objects;
using Engine.Rendering;
using Talvik.Common.Drawing;
using Talvik.Common.Maths;
using Talvik.Presentation.Effects;

namespace Talvik.Abilities;

/// <summary>An area on the floor that ends at walls: a disc without what lies behind them, found by rays all around.</summary>
public sealed class DynamicTelegraphMesh : EffectPart
{
    private const float QUAD_ANGLE = 90, Rounding = 0.001f;

    /// <summary>Rays cast for each degree of the shape.</summary>
    [Authored] private float _meshResolution = 1;

    /// <summary>Bisection rounds in the search for an obstacle's edge.</summary>
    [Authored] private int _edgeDetectionIterations = 3;

    /// <summary>Two neighbouring rays whose lengths differ by more have an edge between them.</summary>
    [Authored] private float _distanceThreshold = 5;

    private readonly List<Vector3> _mergedPoints = [];
    private readonly FanMesh _dynamicMesh = new();
    private float _radius = 1, _stepCount, _angleStepSize, _angleCorrection;
    private int _layerMask;

    /// <summary>The area's outline. Between two points of a free arc lies the point where their tangents meet.</summary>
    public IReadOnlyList<Vector3> Outline => _mergedPoints;
    public FanMesh Mesh => _dynamicMesh;
    public override float WholeTime => 0;

    public void SetupMesh(float radius, LayerMask layerMask)
    {
        (_radius, _layerMask) = (radius, layerMask.Bits);
        Transform.LocalScale = Vector3.One;
        _stepCount = MathF.Round(_meshResolution * 360);
        _angleStepSize = MathF.Min(360 / _stepCount, QUAD_ANGLE);
        _angleCorrection = _angleStepSize / 100;
    }

    /// <summary>Casts the rays again and rebuilds the mesh.</summary>
    public void UpdateMesh()
    {
        CalculateMeshPoints();
        _dynamicMesh.Build(_mergedPoints, Transform, _radius);
    }

    public void DebugDrawPoints()
    {
        for (int i = 0; i < _mergedPoints.Count; i++)
            DebugDrawUtils.Instance.DrawLine(_mergedPoints[i], _mergedPoints[(i + 1) % _mergedPoints.Count]);
    }

    /// <summary>Warns of points of the outline that would make a triangle empty or turn it over.</summary>
    public void ValidatePoints()
    {
        for (int i = 1; i < _mergedPoints.Count; i++)
        {
            Vector3 before = _mergedPoints[i - 1] - Transform.Position, point = _mergedPoints[i] - Transform.Position;
            if (point == before) Log.Warning("Same Point");
            else if (Vector3.Cross(before, point).Y < -Rounding) Log.Warning("Wrong Angle");
        }
    }

    /// <summary>The two triangles that meet beyond the circle are painted as the arc that they enclose.</summary>
    protected override void Paint(Sprites sprites, float time)
    {
        var place = Matrix4x4.CreateScale(_radius) * Transform.World;
        var indices = _dynamicMesh.Indices;
        for (int i = 0; i < indices.Count; i += 3)
        {
            if (indices[i + 1] == 0) continue;
            Vector2 from = OnDisc(indices[i + 1]), to = OnDisc(indices[i + 2]);
            if (IsBeyond(from)) continue;
            if (!IsBeyond(to)) sprites.Wedge(place, from, to, SpriteMask.Disc, Colour.Linear, Shine, Cover);
            else
            {
                float end = EndOfArc(from, OnDisc(indices[i + 2] % _mergedPoints.Count + 1));
                sprites.Slice(place, new Vector2(0, 1), AngleOf(from), end, SpriteMask.Disc, Colour.Linear, Shine, Cover);
            }
        }
    }

    private static bool IsBeyond(Vector2 onDisc) => onDisc.Length() > 1 + Rounding;

    private static float AngleOf(Vector2 onDisc) => MathF.Atan2(onDisc.X, onDisc.Y);

    private static float EndOfArc(Vector2 from, Vector2 to) => AngleOf(to) is var end && end < AngleOf(from) ? end + MathF.Tau : end;

    private void CalculateMeshPoints()
    {
        _mergedPoints.Clear();
        var (arc, before) = (new Arc(), default(DynamicMeshCastInfo));
        for (int i = 0; i < _stepCount; i++)
        {
            var cast = GenerateCastInfo(i * _angleStepSize);
            if (i > 0)
            {
                if (cast.Hit) Close(ref arc);
                else arc.Angle += _angleStepSize;
                if (AreApart(before, cast)) AddEdge(FindEdge(before, cast));
            }
            if (cast.Hit) _mergedPoints.Add(cast.Point);
            else Extend(ref arc, cast);
            before = cast;
        }
        if (arc.Steps > 0) CloseCircle(arc);
    }

    private DynamicMeshCastInfo GenerateCastInfo(float angle)
    {
        var direction = VectorUtils.AngleToVector3XZ(angle);
        bool hit = GameLoop.Current.Contacts.Cast(Transform.Position, direction, _radius, out var nearest, _layerMask);
        return hit
            ? new(true, nearest.Point, nearest.Distance, angle)
            : new(false, Transform.Position + direction * _radius, _radius, angle);
    }

    private bool AreApart(in DynamicMeshCastInfo a, in DynamicMeshCastInfo b) =>
        a.Hit != b.Hit || (a.Hit && MathF.Abs(a.Distance - b.Distance) > _distanceThreshold);

    private DynamicMeshEdgeInfo FindEdge(in DynamicMeshCastInfo min, in DynamicMeshCastInfo max)
    {
        var (edge, from, to) = (default(DynamicMeshEdgeInfo), min.Angle, max.Angle);
        for (int i = 0; i < _edgeDetectionIterations; i++)
        {
            var middle = GenerateCastInfo((from + to) / 2);
            if (middle.Hit != min.Hit || MathF.Abs(middle.Distance - min.Distance) > _distanceThreshold)
                (to, edge.PointB) = (middle.Angle, middle.Point);
            else (from, edge.PointA) = (middle.Angle, middle.Point);
        }
        return edge;
    }

    private void AddEdge(in DynamicMeshEdgeInfo edge)
    {
        if (edge.PointA != Vector3.Zero) _mergedPoints.Add(edge.PointA);
        if (edge.PointB != Vector3.Zero) _mergedPoints.Add(edge.PointB);
    }

    /// <summary>Long arcs are cut into quarters.</summary>
    private void Extend(ref Arc arc, in DynamicMeshCastInfo cast)
    {
        if (arc.Steps == 0)
        {
            _mergedPoints.Add(cast.Point);
            arc.Start = cast.Point;
        }
        arc.Latest = cast.Point;
        arc.Steps++;
        if (arc.Angle < QUAD_ANGLE) return;
        arc.Angle -= QUAD_ANGLE;
        var end = OnCircle(cast.Angle - arc.Angle);
        AddArc(arc.Start, end, QUAD_ANGLE);
        (arc.Start, arc.Latest, arc.Steps) = (end, end, 2);
    }

    private void Close(ref Arc arc)
    {
        if (arc.Steps > 1) AddArc(arc.Start, arc.Latest, arc.Angle);
        (arc.Steps, arc.Angle) = (0, 0);
    }

    /// <summary>The last arc runs on to the first point.</summary>
    private void CloseCircle(Arc arc)
    {
        float last = (_stepCount - 1) * _angleStepSize;
        arc.Angle += 360 - last;
        var first = _mergedPoints[0];
        bool firstIsInside = Vector3.DistanceSquared(first, Transform.Position) + _angleCorrection < _radius * _radius;
        var end = arc.Angle > QUAD_ANGLE ? OnCircle(last - (arc.Angle - QUAD_ANGLE)) : firstIsInside ? arc.Latest : first;
        _mergedPoints.Add(GetMidPoint(arc.Start, end, MathF.Min(arc.Angle, QUAD_ANGLE)));
        if (end != first) _mergedPoints.Add(end);
    }

    private void AddArc(Vector3 start, Vector3 end, float angle)
    {
        _mergedPoints.Add(GetMidPoint(start, end, angle));
        _mergedPoints.Add(end);
    }

    /// <summary>Where the tangents at both ends of an arc meet.</summary>
    private Vector3 GetMidPoint(Vector3 start, Vector3 end, float angle) =>
        Transform.Position + (start - Transform.Position + end - Transform.Position).SafeNormalise()
        * (_radius / MathF.Cos(angle / 2 * MathUtils.Degrees2Radians));

    private Vector3 OnCircle(float angle) => Transform.Position + VectorUtils.AngleToVector3XZ(angle) * _radius;

    private Vector2 OnDisc(int vertex) => _dynamicMesh.Uvs[vertex] * 2 - Vector2.One;

    private struct Arc
    {
        public Vector3 Start, Latest;
        public float Angle;
        public int Steps;
    }

    /// <summary>What a ray has met.</summary>
    private readonly record struct DynamicMeshCastInfo(bool Hit, Vector3 Point, float Distance, float Angle);

    /// <summary>The last point before the edge of an obstacle, and the first one behind it.</summary>
    private record struct DynamicMeshEdgeInfo(Vector3 PointA, Vector3 PointB);
}
