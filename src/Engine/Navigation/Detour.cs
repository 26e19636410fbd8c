namespace Engine.Navigation;

/// <summary>
/// How a walker leaves its straight way to get past others: a turn to the left, and the share of its speed that it keeps.
/// </summary>
internal readonly record struct Detour(float Sine, float Cosine, float Pace)
{
    public static readonly Detour None = new(Sine: 0, Cosine: 1, Pace: 1);

    public Vector2 Of(Vector2 wish) => new Vector2(wish.X * Cosine - wish.Y * Sine, wish.X * Sine + wish.Y * Cosine) * Pace;
}
