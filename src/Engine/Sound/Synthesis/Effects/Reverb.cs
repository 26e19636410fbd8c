/*
 * Adds the echoes of a room to a sound, sample by sample in a single pass. Each channel loses its
 * lows, runs through its own four smears and feeds four of the eight lines, which are mixed into
 * one another and tapped for the output. Nothing is written past the input's length, so the caller
 * leaves space there for the tail.
 */
namespace Engine.Sound.Synthesis.Effects;

/// <summary>A short room: four small smearing delays, then eight long ones that feed each other and darken.</summary>
public static class Reverb
{
    private const float Brightness = 0.55f;

    /// <summary>
    /// All are prime, so the repeats of different lines seldom fall together.
    /// </summary>
    private static readonly int[] Lengths = [1433, 1601, 1867, 2053, 2251, 2399, 2617, 2797];
    private static readonly int[] Smears = [142, 379, 107, 277];

    /// <summary>Adds the wet sound only. Input and output may be the same.</summary>
    /// <param name="seconds">How long the room takes to fall silent.</param>
    /// <param name="share">How much of the wet sound is added, from 0 to 1.</param>
    public static void Run(Waveform input, Waveform output, float seconds, float share = 1)
    {
        float[][] lines = Lengths.Select(length => new float[length]).ToArray();
        int[] places = new int[8];
        float[] dark = new float[8];
        // Each round loses its part of 60 decibels over the given seconds: a line a tenth as long
        // gets 0.5, and ten rounds leave a thousandth.
        float[] gains = Lengths.Select(length => MathF.Pow(10, -3f * length / (seconds * Waveform.Rate))).ToArray();
        float[][] smears = new float[8][];
        for (int i = 0; i < 8; i++) smears[i] = new float[Smears[i % 4] + (i < 4 ? 0 : 23)];
        int[] smearPlaces = new int[8];
        float[] taps = new float[8];
        float lowLeft = 0, lowRight = 0;

        for (int i = 0; i < input.Length; i++)
        {
            float left = input.Left[i], right = input.Right[i];
            lowLeft += (left - lowLeft) * 0.02f;
            lowRight += (right - lowRight) * 0.02f;
            left -= lowLeft;
            right -= lowRight;
            for (int s = 0; s < 8; s++)
            {
                float[] smear = smears[s];
                ref int place = ref smearPlaces[s];
                // An all-pass step: it spreads a click in time but leaves the balance of
                // frequencies as it was.
                float entering = s < 4 ? left : right, old = smear[place], kept = entering + 0.6f * old;
                smear[place] = kept;
                if (++place == smear.Length) place = 0;
                if (s < 4) left = old - 0.6f * kept;
                else right = old - 0.6f * kept;
            }

            float sum = 0;
            for (int line = 0; line < 8; line++)
            {
                float old = lines[line][places[line]];
                dark[line] += (old - dark[line]) * Brightness;
                taps[line] = dark[line] * gains[line];
                sum += taps[line];
            }
            // A quarter is two eighths: taking twice the mean from each line keeps their total
            // energy, so only gains and darkening make the sound decay. Another count of lines
            // needs another factor.
            sum *= 0.25f;
            for (int line = 0; line < 8; line++)
            {
                lines[line][places[line]] = taps[line] - sum + ((line & 1) == 0 ? left : right) * 0.35f;
                if (++places[line] == lines[line].Length) places[line] = 0;
            }
            output.Left[i] += (taps[0] + taps[2] - taps[4] + taps[6] + (taps[1] - taps[5]) * 0.3f) * share;
            output.Right[i] += (taps[1] - taps[3] + taps[5] + taps[7] + (taps[0] - taps[4]) * 0.3f) * share;
        }
    }
}
