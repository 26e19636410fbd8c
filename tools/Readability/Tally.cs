namespace Readability;

/// <summary>What all measured frames add up to.</summary>
internal sealed class Tally
{
    /// <summary>For each frame: the share of the middle of the picture that effects have made nearly white.</summary>
    public readonly List<double> Bleached = [];

    public int Fighters, Veiled, HiddenByOthers, HiddenByAnything, Bars, BarsTouching, Numbers, NumbersOnNumbers;

    /// <returns>False if a limit is passed.</returns>
    public bool Report(string title)
    {
        Console.WriteLine($"{title}: {Bleached.Count} frames, {Fighters} fighters, {Numbers} numbers");
        return Row("bleached by effects, mean", Bleached.Average(), 0.1)
            & Row("the same, worst frame", Bleached.Max(), 0.5)
            & Row("fighters veiled by effects", (double)Veiled / Fighters, 2)
            & Row("more than half hidden by other fighters", (double)HiddenByOthers / Fighters, 4)
            & Row("the same by anything", (double)HiddenByAnything / Fighters, 9)
            & Row("bars touching another", (double)BarsTouching / Bars, 8)
            & Row("numbers on numbers", (double)NumbersOnNumbers / Math.Max(1, Numbers), 8);
    }

    private static bool Row(string name, double share, double mostPercent)
    {
        bool holds = 100 * share <= mostPercent;
        Console.WriteLine($"  {(holds ? ' ' : '!')} {name,-42} {100 * share,5:f2} %, at most {mostPercent}");
        return holds;
    }
}
