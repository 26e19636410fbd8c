/*
 * Interpolates between table entries, with one extra at the end so that the last step has a
 * neighbour.
 */
namespace Engine.Sound.Synthesis.Generators;

/// <summary>The sine of a phase counted in turns, from a table.</summary>
public static class Sine
{
    private const int Size = 4096;
    private static readonly float[] Table = [.. Enumerable.Range(0, Size + 1).Select(i => (float)Math.Sin(i * Math.Tau / Size))];

    public static float At(double phase)
    {
        double place = (phase - Math.Floor(phase)) * Size;
        int index = (int)place;
        // The fraction of a phase like -1e-17 rounds to 1, which would read past the table.
        if (index >= Size) index = Size - 1;
        float share = (float)(place - index);
        return Table[index] + (Table[index + 1] - Table[index]) * share;
    }
}
