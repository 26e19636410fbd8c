namespace Engine.Sound;

/// <summary>
/// Shares a sound between left (-1) and right (1) so that it is equally loud everywhere; in the middle both sides have all of it.
/// </summary>
internal static class Panning
{
    public static (float Left, float Right) Share(float gain, float pan)
    {
        double angle = (Math.Clamp(pan, -1f, 1f) + 1) * Math.PI / 4;
        return (gain * (float)(Math.Cos(angle) * Math.Sqrt(2)), gain * (float)(Math.Sin(angle) * Math.Sqrt(2)));
    }
}
