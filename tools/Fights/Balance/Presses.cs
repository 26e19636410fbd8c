/*
 * Plays fights and gathers what the foes lose into one record per press of a card. Run has many
 * games go through Play, where Count hears of every health change while the fight goes on. It then
 * puts the presses of all games together and prints two tables, one by card and one for foes that
 * lead a fight.
 */
using Fights.Players;
using R3;
using Talvik.Abilities;
using Talvik.Encounters;
using Talvik.Entities;
using Talvik.Fight;

namespace Fights.Balance;

/// <summary>
/// What each card takes from all foes at once when a good hand plays it on one that stands open, and the most that one press ever takes from a
/// boss. Cards that wear the same fist are to be worth about the same, and no single one is to win a fight.
/// </summary>
internal sealed class Presses : ITask
{
    private const float Odds = 0.85f, Longest = 200;

    public bool Run(int first, int count)
    {
        // Each seed plays every third fight, so three seeds in a row cover them all: seed 7 takes
        // those at 1, 4, 7 and so on.
        Press[] all = [.. ITask.PlayAll(first, count, static (game, seed) => game.Assets.All<EncounterEvent>()
            .Where(static foes => foes.AssetName.StartsWith("fights/"))
            .Where((_, i) => i % 3 == seed % 3).SelectMany(foes => Play(game, foes, seed)).ToArray()).SelectMany(static presses => presses)];
        Console.WriteLine("in hundredths of all foes' health: against one foe, against several; with it what it let burst");
        foreach (var card in all.Where(static press => press.IsIntoOpening || press.Bursts > 0).GroupBy(static press => press.Card)
            .OrderBy(static card => card.Key))
            Console.WriteLine($"{card.Key,-26} {Mean(card.Where(static press => press.Foes == 1))}   {Mean(card.Where(static press => press.Foes > 1))}");
        Console.WriteLine("\nshare of its health that one press took from a boss: middle, nine in ten at most, most");
        foreach (var card in all.Where(static press => press.OfBoss > 0.005f).GroupBy(static press => (press.IsGreatBoss, press.Card))
            .OrderBy(static card => card.Key))
        {
            // Sorted upwards, so places stand for ranks: of 20 presses these are places 10, 18 and
            // 19. A group has at least one press, which then fills all three columns.
            float[] shares = [.. card.Select(static press => 100 * press.OfBoss).Order()];
            Console.WriteLine($"{(card.Key.IsGreatBoss ? "great" : "mini"),-5} {card.Key.Card,-26} {shares[shares.Length / 2],3:f0} {shares[shares.Length * 9 / 10],3:f0} {shares[^1],3:f0}");
        }
        return true;
    }

    /// <summary>
    /// The pattern lets only a filled array through, as Average throws on an empty one.
    /// </summary>
    private static string Mean(IEnumerable<Press> presses) => presses.ToArray() is not [_, ..] some ? $"{"-",18}"
        : $"{100 * some.Average(static press => press.Harm),4:f0} +{100 * some.Average(static press => press.Bursts),3:f0} ({some.Length,4})";

    private static List<Press> Play(FightGame game, EncounterEvent foes, int seed)
    {
        var fight = RestedFight.Prepare(game, foes, seed, Odds);
        Dictionary<(Ability, double), Press> presses = [];
        // Has to listen before the fight is played, or the presses stay empty.
        using var watch = game.Service<CombatService>().OnHealthChanged.Subscribe(change => Count(fight, presses, change));
        fight.Play(IPlayer.Of(game, Skill.Good), Longest);
        return [.. presses.Values];
    }

    private static void Count(Fight fight, Dictionary<(Ability, double), Press> presses, HealthChangedEvent change)
    {
        if (change.Delta >= 0 || fight.IsHero(change.Target) || change.Source.Ability is not { } card || !card.Type.IsCard()
            || change.Source.Entity is not { } by || !fight.IsHero(by)) return;
        // The moment it began tells two presses of the same card apart, while all hits of one
        // press add up under one key.
        var key = (card, card.BegunAt);
        if (!presses.TryGetValue(key, out var press))
            presses[key] = press = new Press($"{by.Name}, {card.Name}", fight.Foes.Count(static foe => !foe.IsDead || foe.Health > 0));
        // Measured against the full health of all foes together: 60 lost by one of three foes with
        // 100 each is 0.2, printed as 20.
        float share = -change.Delta / fight.Foes.Sum(static foe => foe.GetMaxHealth());
        if (change.Source.IsCombo) press.Bursts += share;
        else press.Harm += share;
        press.IsIntoOpening |= change.Source.HitsOpening;
        // From here on only a foe that leads the fight counts, and against its own full health,
        // not that of all.
        if (EnemyConfig.Of(change.Target) is not { LeadsFight: true } boss) return;
        press.OfBoss += -change.Delta / change.Target.GetMaxHealth();
        press.IsGreatBoss = boss.IsBoss;
    }

    /// <summary>
    /// A reference type, so Count can add to the very object that the dictionary holds.
    /// </summary>
    private sealed record Press(string Card, int Foes)
    {
        public float Harm { get; set; }
        public float Bursts { get; set; }
        public bool IsIntoOpening { get; set; }
        public float OfBoss { get; set; }
        public bool IsGreatBoss { get; set; }
    }
}
