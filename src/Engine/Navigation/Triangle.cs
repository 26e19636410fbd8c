using System.Runtime.CompilerServices;

namespace Engine.Navigation;

/// <summary>A piece of floor. Its corners run to the left around it; side 0 leads from A to B, side 1 to C, side 2 back to A.</summary>
internal struct Triangle(Vector2 a, Vector2 b, Vector2 c)
{
    /// <summary>What lies across a side at the edge of the floor.</summary>
    public const int Nothing = -1;

    /// <summary>Rounding may leave someone who slides along a wall this far behind it.</summary>
    private const float Slack = 1e-4f;

    public readonly Vector2 A = a, B = b, C = c;
    public Sides Across = new();

    /// <summary>All triangles that one can reach from another carry the same number.</summary>
    public int Island = -1;

    public readonly (Vector2 From, Vector2 To) Side(int side) => side switch { 0 => (A, B), 1 => (B, C), _ => (C, A) };

    public readonly bool Contains(Vector2 point) => Inside(A, B, point) && Inside(B, C, point) && Inside(C, A, point);

    private static bool Inside(Vector2 from, Vector2 to, Vector2 point)
    {
        float side = Ground.Cross(to - from, point - from);
        return side >= 0 || side * side <= Slack * Slack * (to - from).LengthSquared();
    }

    [InlineArray(3)]
    public struct Sides
    {
        private int _first;
    }
}
