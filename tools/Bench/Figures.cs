using System.Globalization;

namespace Bench;

/// <summary>Prints a figure a line: its name, its value and its unit.</summary>
internal static class Figures
{
    public static void Print(string name, double value, string unit) =>
        Console.WriteLine($"{name} {value.ToString("0.###", CultureInfo.InvariantCulture)} {unit}");
}
