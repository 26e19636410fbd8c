namespace Engine.Sound;

/// <summary>Loudness as a player's slider and a mixer see it.</summary>
public static class Decibels
{
    public const float Silence = -80;

    public static float ToGain(float decibels) => MathF.Pow(10, decibels / 20);

    /// <summary>For a note's strength, which acts on its gain by its power of 1.5.</summary>
    public static float ToStrength(float decibels) => MathF.Pow(10, decibels / 30);

    public static float FromGain(float gain) => gain <= 0.0001f ? Silence : 20 * MathF.Log10(gain);
}
