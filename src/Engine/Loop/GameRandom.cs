namespace Engine.Loop;

/// <summary>Chance. Everything in the game draws from here; a test may put its own numbers in place.</summary>
public static class GameRandom
{
    private const int Steps = 1 << 24; // as fine as a float below 1

    public static Random Source { get => GameLoop.Present?.Random ?? Random.Shared; set => GameLoop.Current.Random = value; }

    /// <summary>Both ends can come up.</summary>
    public static float Between(float min, float max) => min + (max - min) * (Source.Next(Steps + 1) / (float)Steps);

    /// <summary>From 0 up to, but not including, the bound.</summary>
    public static int Below(int bound) => Source.Next(bound);
}
