using Fights.Balance;
using Fights.Players;
using Talvik.Encounters;
using Talvik.Host;
using Talvik.Inventory;
using Talvik.Summons;

namespace Fights.Honesty;

/// <summary>Every fight of the campaign by hands of different skill, with all that players see of it: whatever it tells them has to be true.</summary>
internal sealed class Honest : ITask
{
    private const float Longest = 180;

    private static readonly Skill[] Hands = [Skill.Middling, Skill.Good, Skill.Unhurried];

    public bool Run(int first, int count)
    {
        string content = Path.GetFullPath("content");
        var fights = WindowlessGame.SideBySide(count, Environment.ProcessorCount, i => Play(content, first + i));
        if (count == 1)
            foreach (var untruth in fights[0].Untruths) Console.WriteLine($"{untruth.Second,6:f1} s  {Promises.Broken[untruth.Promise]}: {untruth.What}");
        Console.WriteLine($"{count} fights: how often in 100 of them, where most often, and a seed that shows it (`Fights honest 1 SEED`)");
        foreach (var (promise, told) in Promises.Broken) Tell(told, [.. fights.Where(fight => fight.Count(promise) > 0)], fight => fight.Count(promise), count);
        return Array.TrueForAll(fights, static fight => fight.Untruths.TrueForAll(static untruth => untruth.Promise == Promise.SomethingToDo));
    }

    /// <summary>All of it follows from the seed: who fights whom, and who plays.</summary>
    internal static HonestFight Play(string content, int seed)
    {
        using var game = new FightGame(content) { Arena = "scenes/tests/seen-arena" };
        EncounterEvent[] all = [.. game.Assets.All<EncounterEvent>().Where(static foes => foes.AssetName.StartsWith("fights/")).OrderBy(static foes => foes.AssetName)];
        var (foes, hand) = (all[seed % all.Length], Hands[seed / all.Length % Hands.Length]);
        game.Service<SummonService>().SetPlayerSummon(new Random(seed).GetItems([.. game.Service<SummonService>().GetAllSummonAbilities()], 1)[0]);
        game.Equip(game.Assets.Get<PotionItemDefinition>("items/potion-health"));
        var fight = RestedFight.Prepare(game, foes, seed, odds: 1, pairs: seed % 2);
        using var promises = new Promises(game, fight);
        fight.Play(new HandPlay(game, hand), Longest);
        return new HonestFight($"{foes.AssetName["fights/".Length..]}, {hand.Name}", seed, promises.Untruths);
    }

    private static void Tell(string told, HonestFight[] broken, Func<HonestFight, int> times, int count)
    {
        Console.WriteLine($"{told,-74} {100f * broken.Sum(times) / count,6:f1}");
        foreach (var fight in broken.OrderByDescending(times).Take(3)) Console.WriteLine($"    {times(fight),2} in {fight.Name}, seed {fight.Seed}");
    }
}

/// <param name="Name">Who fought whom.</param>
internal sealed record HonestFight(string Name, int Seed, List<Untruth> Untruths)
{
    public int Count(Promise promise) => Untruths.Count(untruth => untruth.Promise == promise);
}
