namespace Engine.Loop;

/// <summary>Short ways to the clock of the running game.</summary>
public static class GameTime
{
    public static float Delta => Clock.Delta;
    public static float RealDelta => Clock.RealDelta;
    public static double Seconds => Clock.Seconds;
    public static double RealSeconds => Clock.RealSeconds;
    public static long Frame => Clock.Frame;
    public static DateTime UtcNow => Clock.UtcNow;

    /// <summary>Whole ones of real time.</summary>
    public static int MillisecondsSince(double realSeconds) => (int)Math.Round((RealSeconds - realSeconds) * 1000);

    public static float Scale
    {
        get => Clock.Scale;
        set => Clock.Scale = value;
    }

    private static Clock Clock => GameLoop.Current.Clock;
}
