using System.Globalization;
using Fights.Players;
using Talvik.Encounters;
using Talvik.Fight;

namespace Fights.Balance;

/// <summary>
/// What every fight takes out of the same rested squads, as an unhurried hand plays it. Doors call a fight hard by that, so it is written down
/// for the game.
/// </summary>
/// <param name="writes">Otherwise it only says where what is written down is no longer true.</param>
public sealed class Costs(bool writes) : ITask
{
    private const string File = "content/config/fight-costs.json";
    private const float Longest = 300;

    /// <summary>Whoever falls is missed, and begins the next fight badly: that counts like so much of the squad's health.</summary>
    private const float OfAFall = 0.5f;

    /// <summary>The factor by which a cost can be off: chance does as much in a dozen fights.</summary>
    private const float Tolerance = 1.6f;

    /// <summary>The share of fights that may be off by more.</summary>
    private const float MostStrays = 0.05f;

    public bool Run(int first, int count)
    {
        var costs = ITask.PlayAll(first, count, PlayAll).SelectMany(static fights => fights)
            .GroupBy(static fight => fight.Name, static fight => fight.Cost)
            .OrderBy(static fight => fight.Key, StringComparer.Ordinal).Select(static fight => (Name: fight.Key, Cost: fight.Average())).ToList();
        float middle = costs.Select(static fight => fight.Cost).Order().ElementAt(costs.Count / 2);
        Console.WriteLine($"The middle one of {costs.Count} fights costs {100 * middle:f0} % of a squad's health, with {100 * OfAFall:f0} % for a fall.");
        costs = costs.ConvertAll(fight => (fight.Name, fight.Cost / middle));
        if (writes) return Write(costs);
        using var game = new FightGame(Path.GetFullPath("content"));
        var written = game.Service<FightCosts>().All;
        var strays = costs.FindAll(fight => !written.TryGetValue(fight.Name, out float known)
            || MathF.Abs(MathF.Log(fight.Cost / known)) > MathF.Log(Tolerance));
        foreach (var (name, cost) in strays) Console.WriteLine($"{name} costs {cost:f2}, not {written.GetValueOrDefault(name):f2}");
        Console.WriteLine($"{strays.Count} fights cost something else than doors say. `Fights costs` writes down what they cost now.");
        return strays.Count <= MostStrays * costs.Count;
    }

    /// <summary>What one such squad loses, as a share of its health.</summary>
    public static float Measure(FightGame game, EncounterEvent foes, int seed)
    {
        var fight = RestedFight.Prepare(game, foes, seed, odds: 1, pairs: 1);
        using var wounds = new Wounds(game.Service<CombatService>(), fight);
        fight.Play(new HandPlay(game, Skill.Unhurried), Longest);
        return wounds.Cost + OfAFall * fight.Heroes.Count(static hero => hero.Stats.IsDead);
    }

    private static bool Write(List<(string Name, float Cost)> costs)
    {
        var lines = costs.Select(static fight => string.Create(CultureInfo.InvariantCulture, $"    \"{fight.Name}\": {fight.Cost:0.00}"));
        System.IO.File.WriteAllText(File, $$"""
            // Written by `Fights costs`, which plays every fight: how much it takes out of a rested squad, beside the middle one of all. By that
            // doors call it easy or hard.
            { "FightCosts": { "costs": {
            {{string.Join(",\n", lines)}} } } }

            """);
        return true;
    }

    private static List<(string Name, float Cost)> PlayAll(FightGame game, int seed) => [
        .. from foes in game.Assets.All<EncounterEvent>()
           where foes.AssetName.StartsWith("fights/")
           select (foes.AssetName, Measure(game, foes, seed))];
}
