using Fights.Balance;
using Fights.Players;
using Talvik.Encounters;
using Talvik.Entities;
using Talvik.Generation;
using Talvik.Host;
using Talvik.Summons;

namespace Fights.Honesty;

/// <summary>
/// Every fight of the campaign by hands of different skill, with all that players see of it: whatever it tells them has to be true.
/// </summary>
public sealed class Honest : ITask
{
    private const int Shown = 3;
    private const float Longest = 180;

    /// <summary>How often in 100 fights a promise may be broken: chance brings about what nobody would meet twice.</summary>
    private const float Rare = 1.5f;

    /// <summary>The same of moments in which nothing is worth a card: what players do themselves may make one longer.</summary>
    private const float Quiet = 12;

    private static readonly Skill[] Hands = [Skill.Middling, Skill.Good, Skill.Unhurried];

    public bool Run(int first, int count)
    {
        string content = Path.GetFullPath("content");
        var fights = WindowlessGame.SideBySide(count, Environment.ProcessorCount, i => Play(content, first + i));
        if (count == 1)
            foreach (var untruth in fights[0].Untruths)
                Console.WriteLine($"{untruth.Second,6:f1} s  {Promises.Broken[untruth.Promise]}: {untruth.What}");
        Console.WriteLine($"{count} fights: how often in 100 of them, where most often, and a seed that shows it (`Fights honest 1 SEED`)");
        bool holds = true;
        foreach (var (promise, told) in Promises.Broken) holds &= Tell(promise, told, fights);
        return holds;
    }

    /// <summary>All of it follows from the seed: who fights whom, and who plays.</summary>
    public static HonestFight Play(string content, int seed)
    {
        using var game = new FightGame(content) { Arena = "scenes/tests/seen-arena" };
        EncounterEvent[] all = [.. game.Assets.All<EncounterEvent>().Where(static foes => foes.AssetName.StartsWith("fights/"))
            .OrderBy(static foes => foes.AssetName)];
        var (foes, hand) = (all[seed % all.Length], Hands[seed / all.Length % Hands.Length]);
        game.Service<SummonService>().SetPlayerSummon(new Random(seed).GetItems([.. game.Service<SummonService>().GetAllSummonAbilities()], 1)[0]);
        game.Equip();
        var fight = RestedFight.Prepare(game, foes, seed, odds: 1, pairs: seed % 2, thing: FindThing(game, foes, seed));
        using var promises = new Promises(game, fight);
        fight.Play(new HandPlay(game, hand), Longest);
        return new HonestFight($"{foes.AssetName["fights/".Length..]}, {hand.Name}", seed, promises.Untruths);
    }

    /// <summary>One of those that stand among the foes of its realm, in every second ordinary fight.</summary>
    private static EnemyConfig? FindThing(FightGame game, EncounterEvent foes, int seed)
    {
        if (seed / 2 % 2 == 0 || foes.AllEnemies().Any(static foe => foe.LeadsFight)) return null;
        string realm = foes.AssetName.Split('/')[1];
        return game.Assets.All<DungeonDefinition>().FirstOrDefault(layout => layout.AssetName == $"layouts/{realm}") is { Wildcards: [_, ..] things }
            ? things[seed / 4 % things.Count] : null;
    }

    /// <returns>Whether it was kept.</returns>
    private static bool Tell(Promise promise, string told, HonestFight[] fights)
    {
        float often = 100f * fights.Sum(fight => fight.Count(promise)) / fights.Length;
        bool holds = often <= (promise == Promise.SomethingToDo ? Quiet : Rare);
        Console.WriteLine($"{(holds ? " " : "!")} {told,-95} {often,5:f1}");
        foreach (var fight in fights.Where(fight => fight.Count(promise) > 0).OrderByDescending(fight => fight.Count(promise)).Take(Shown))
            Console.WriteLine($"      {fight.Count(promise),2} in {fight.Name}, seed {fight.Seed}");
        return holds;
    }
}

/// <param name="Name">Who fought whom.</param>
public sealed record HonestFight(string Name, int Seed, List<Untruth> Untruths)
{
    public int Count(Promise promise) => Untruths.Count(untruth => untruth.Promise == promise);
}
