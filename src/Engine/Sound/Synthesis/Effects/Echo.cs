using Engine.Sound.Recipes;

namespace Engine.Sound.Synthesis.Effects;

/// <summary>Repeats that swap sides and grow duller each time.</summary>
/// <param name="Back">Share that comes back each time.</param>
/// <param name="Share">Share that is heard.</param>
[Row]
public sealed record Echo(float Seconds, float Back, float Share)
{
    public void Run(Waveform sound)
    {
        int length = Math.Max(1, (int)(Seconds * Waveform.Rate)), place = 0;
        float[] left = new float[length], right = new float[length];
        float dullLeft = 0, dullRight = 0;
        for (int i = 0; i < sound.Length; i++)
        {
            float fromLeft = left[place], fromRight = right[place];
            dullLeft += (fromLeft - dullLeft) * 0.4f;
            dullRight += (fromRight - dullRight) * 0.4f;
            left[place] = sound.Left[i] + dullRight * Back;
            right[place] = sound.Right[i] * 0.6f + dullLeft * Back;
            sound.Left[i] += dullLeft * Share;
            sound.Right[i] += dullRight * Share;
            if (++place == length) place = 0;
        }
    }
}
