namespace Talvik.Common.Maths;

public static class MathUtils
{
    public const float Tau = MathF.Tau;
    public const float Radians2Degrees = 180 / MathF.PI;
    public const float Degrees2Radians = MathF.PI / 180;

    /// <summary>From 0 up to m, also for negative x. A modulus of 0 leaves x as it is.</summary>
    public static int Mod(int x, int m)
    {
        if (m == 0) return x;
        int rest = x % m;
        return rest < 0 ? rest + m : rest;
    }

    public static float FMod(float x, float m)
    {
        float rest = x % m;
        return rest < 0 ? rest + m : rest;
    }

    public static float Sqr(float value) => value * value;

    /// <summary>A step of delta, which may overshoot. One that would lead away ends at the target.</summary>
    public static float Approach(float value, float target, float delta)
    {
        float next = value + delta;
        return (target - value) * (next - value) < 0 ? target : next;
    }

    /// <summary>Mixes without ever leaving the range between the two.</summary>
    public static float Lerp(float from, float to, float fraction) => from + (to - from) * Math.Clamp(fraction, 0, 1);
}
