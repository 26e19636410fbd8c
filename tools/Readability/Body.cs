using Talvik.Stats;

namespace Readability;

/// <summary>A fighter as the player sees them: an upright oval in the picture.</summary>
/// <param name="HalfWidth">With arms and all.</param>
internal sealed record Body(BaseStats Who, Vector2 Middle, Vector2 Radius, float HalfWidth, float Distance, bool IsSeenThrough)
{
    /// <summary>How far apart two are who don't look like one, in the room that both take side by side, or one above the other.</summary>
    private const float Apart = 0.8f;

    /// <summary>The share of the smaller of two bodies that lies within the other from which on they look joined.</summary>
    private const float Joined = 0.1f;

    public bool Hides(Body other, Vector2 point) => !IsSeenThrough && Distance < other.Distance && Covers(point);

    /// <summary>Whether the two are less than a step apart in the picture.</summary>
    public bool Crowds(Body other) => DistanceTo(other) < Apart;

    /// <summary>In the room that both take side by side, or one above the other.</summary>
    public float DistanceTo(Body other) =>
        ((other.Middle - Middle) / new Vector2(HalfWidth + other.HalfWidth, Radius.Y + other.Radius.Y)).Length();

    public bool Covers(Vector2 point) => ((point - Middle) / Radius).LengthSquared() <= 1;

    /// <summary>How much of it the others hide.</summary>
    public double ShareBehind(Body[] all) =>
        Points().Average(point => all.Any(other => other.Hides(this, point)) ? 1 : 0);

    /// <summary>The same body on the floor.</summary>
    public Body Lying() => this with { Middle = Middle - new Vector2(0, Radius.Y), Radius = new Vector2(Radius.Y, HalfWidth) };

    /// <summary>How much of its upper half that one hides. Heads are as wide as the whole body, so boxes tell it better than ovals.</summary>
    public float ShareOfFaceBehind(Body other) =>
        other.Distance < Distance ? Shared(other, from: Middle.Y) / (2 * Radius.X * Radius.Y) : 0;

    /// <summary>Whether players see no floor between the two, but one in the other.</summary>
    public bool RunsInto(Body other) => Shared(other, from: float.MinValue)
        > Joined * 4 * MathF.Min(Radius.X * Radius.Y, other.Radius.X * other.Radius.Y);

    private float Shared(Body other, float from)
    {
        var low = Vector2.Max(Middle - Radius, other.Middle - other.Radius);
        var sides = Vector2.Min(Middle + Radius, other.Middle + other.Radius) - low with { Y = MathF.Max(from, low.Y) };
        return MathF.Max(0, sides.X) * MathF.Max(0, sides.Y);
    }

    /// <summary>How much of it lies within another's outline, before or behind.</summary>
    public double ShareWithin(Body other) => Points().Average(point => other.Covers(point) ? 1 : 0);

    private IEnumerable<Vector2> Points()
    {
        const int Side = 9;
        for (int i = 0; i < Side * Side; i++)
        {
            var point = Middle + Radius * (new Vector2(i % Side, i / Side) * 2 / (Side - 1) - Vector2.One);
            if (Covers(point)) yield return point;
        }
    }
}
