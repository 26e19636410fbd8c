using Engine.Content;
using Talvik.Stats;

namespace Talvik.Screens.Heroes;

/// <summary>Which stat of a hero a line shows.</summary>
public sealed class StatDisplay
{
    public Stat Stat;

    /// <summary>The stat is a fraction, and is written as a percentage.</summary>
    public bool IsPercentage;
    [Authored(Required = true)] public CharacterStatViewModel ViewModel = null!;

    public static void ShowAll(StatDisplay[] lines, Dictionary<Stat, float> stats, bool canAnimate)
    {
        foreach (var line in lines) line.ViewModel.Show(stats[line.Stat], canAnimate, line.IsPercentage);
    }
}
