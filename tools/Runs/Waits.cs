/*
 * Plays seeded runs in windowless games and measures the gaps between their fights. Print starts
 * the runs side by side and tabulates the waits that Play collects from them. Within Play, the
 * subscriptions to game events and the per-frame Count share two variables: wait, the gap being
 * measured or null, and step, what the player is waiting for at the moment. Events move step on,
 * and Count books the frame's time under it while a gap is open. A death opens a gap, the first
 * blow of the next fight closes it, and one still open when the run ends is dropped.
 */
using R3;
using Talvik.Chests;
using Talvik.Common.Maths;
using Talvik.Encounters;
using Talvik.Fight;
using Talvik.Host;
using Talvik.Navigation;
using Talvik.Parties;

namespace Runs;

/// <summary>
/// Tells how long the player has nothing to press between two fights, and with what those seconds pass: from the last foe's fall to the next
/// room, and on to the first blow there. Whoever is still on the way is named.
/// </summary>
internal static class Waits
{
    private const int Told = 12;

    /// <summary>What the player waits for, one after the other.</summary>
    private enum Step { FightOver, ChestOpens, LootInBag, OnToDoor, Dark, RoomReady, FightBegins, FirstBlow }

    public static void Print(string content, int runs, int firstSeed)
    {
        // The seed of a run follows from its index and is kept in Wait.Place, so a strange gap can
        // be traced to its run.
        var waits = WindowlessGame.SideBySide(runs, Environment.ProcessorCount, i => Play(content, firstSeed + i))
            .SelectMany(static run => run).ToList();
        Console.WriteLine($"{"seconds until",-34}{string.Concat(Enum.GetNames<Step>().Select(static step => $"{step,13}"))}{"together",13}");
        PrintMeans(waits, static wait => "from " + wait.Left + (wait.IsRested ? ", by a rest" : ""));
        PrintMeans(waits, static wait => "to " + wait.Entered + (wait.IsRested ? ", by a rest" : ""));
        PrintMeans(waits, static wait => wait.Realm);
        PrintMeans(waits, static wait => wait.IsRested ? "with a rest between" : "straight");
        Console.WriteLine("\nSeconds from the last foe's fall until the player can do something again:");
        // Only the room type before the comma counts here, so rooms with and without a fork fall
        // into one group.
        foreach (var alike in waits.GroupBy(static wait => $"{wait.Left.Split(',')[0]}, then {wait.NextDeed}").OrderBy(static group => group.Key))
            Console.WriteLine($"{alike.Key + $" ({alike.Count()})",-44}{alike.Average(static wait => wait.Idle),6:f1}"
                + $"{alike.Max(static wait => wait.Idle),6:f1} at most");
        Console.WriteLine("\nThe longest:");
        foreach (var wait in waits.OrderByDescending(static wait => wait.Seconds.Sum()).Take(Told))
            Console.WriteLine($"  {wait.Seconds.Sum(),5:f1} s  {wait.Told}");
    }

    private static void PrintMeans(List<Wait> waits, Func<Wait, string> kind)
    {
        Console.WriteLine();
        foreach (var alike in waits.GroupBy(kind).OrderBy(static group => group.Key))
        {
            // The columns follow the order of the enum, as the header does, and the last one is
            // the mean of the whole waits. A group has at least one wait, so no average is taken
            // of nothing.
            var means = Enum.GetValues<Step>().Select(step => alike.Average(wait => wait.Seconds[(int)step]))
                .Append(alike.Average(static wait => wait.Seconds.Sum()));
            Console.WriteLine($"{alike.Key + $" ({alike.Count()})",-34}{string.Concat(means.Select(static mean => $"{mean,13:f1}"))}");
        }
    }

    private static List<Wait> Play(string content, int seed)
    {
        // Declared before the subscriptions and therefore disposed after them, as using
        // declarations end in reverse order.
        using var game = new WindowlessGame(new WindowlessOptions(content) { Seed = seed });
        var random = new Random(seed);
        var realm = AnySquad.PrepareAutoPlay(game, random);
        var (encounters, navigation, parties) = (game.Service<EncounterService>(), game.Service<NavigationService>(), game.Service<IPartyService>());
        List<Wait> waits = [];
        Wait? wait = null;
        bool areFindsOffered = false;
        var step = Step.FightOver;
        // The forks draw from the same random numbers that PrepareAutoPlay was given, so another
        // number of draws there changes the paths taken for a seed.
        var player = new RunPlayer(game) { TakesSidePath = () => random.Next(2) == 0, AfterFrame = Count };

        using var blows = game.Service<CombatService>().OnHealthChanged.Where(static change => change.Delta < 0).Subscribe(change =>
        {
            // Closing comes before opening, since one blow can do both: a first blow that kills
            // ends the old wait and starts the next.
            if (wait != null && step == Step.FirstBlow)
            {
                waits.Add(wait);
                wait = null;
            }
            // A further death before the fight is complete replaces the wait: after deaths at 10,
            // 14 and 20 s, time runs from 20. Step is set back directly, which Reach can't do.
            if (change.Target.IsDead && !encounters.IsEventComplete && encounters.CurrentEncounterValue is { } room)
                (wait, step) = (new Wait(realm.AssetName, Kind(room), $"seed {seed}, {game.Place.Name}"), Step.FightOver);
        });
        using var over = encounters.ObserveEventComplete.Where(static isOver => isOver).Subscribe(_ => Reach(Step.ChestOpens));
        // A count of 0 means that the loot is gone only if some has lain there. After a fight,
        // counts of 0, 3 and 0 change nothing, then give LootInBag, then OnToDoor.
        using var loot = encounters.LootItemsInScene
            .Subscribe(count => Reach(count > 0 ? Step.LootInBag : step == Step.LootInBag ? Step.OnToDoor : step));
        using var finds = game.Service<ChestService>().ObserveShownLoot.Subscribe(shown => areFindsOffered = shown is { Choices: [_, ..] });
        using var exit = navigation.ObserveActivePartyNode.Where(static node => node?.NodeType == PartyNodeType.End).Subscribe(_ => Reach(Step.Dark));
        using var ready = encounters.EncounterLoadingComplete.Subscribe(_ => Reach(Step.FightBegins));
        using var begins = encounters.ObserveEventStart.Subscribe(_ => Reach(Step.FirstBlow));
        using var left = encounters.CurrentEncounter.Subscribe(room =>
        {
            if (wait == null || room == null) return;
            // At RoomReady or later, another room was already entered in this wait without a blow
            // that closed it. Coming from Dark (4) is no rest; meeting the next room at 5 or more
            // is one, and step returns to 5.
            if (step >= Step.RoomReady) wait.IsRested = true;
            (wait.Entered, step) = (Kind(room), Step.RoomReady);
        });
        player.Enter(realm);
        player.Until(() => game.Ui.TryFind("page/dots") != null);
        return waits;

        // Step only goes forward here, so events of a room without a fight can't pull it back to
        // ChestOpens or Dark. Time spent there stays under RoomReady or a later step.
        void Reach(Step next) => step = next > step ? next : step;

        void Count()
        {
            if (wait == null) return;
            wait.Seconds[(int)step] += RunPlayer.FrameTime;
            // The first answer stays for the rest of the wait, which stops Idle for good. Finds
            // win over doors if both are there in the same frame.
            wait.NextDeed ??= areFindsOffered ? "finds" : navigation.IsChoosing ? "doors" : step == Step.FirstBlow ? "a fight" : null;
            if (wait.NextDeed == null) wait.Idle += RunPlayer.FrameTime;
            if (navigation.ActivePartyNode is not { } node || parties.LocalPlayerPartyValue is not { } party) return;
            foreach (var hero in party.Members)
            {
                if (hero.Stats.IsDead) continue;
                var place = party.Formation.GetPartyMemberPosition(party.Members, node.PartyTransform, hero).Position;
                // Only the distance in X and Z from the hero's place in the formation counts, not
                // the height.
                if ((hero.Transform.Position - place).ToVector2XZ().Length() < 1.8f) continue;
                string name = $"{hero.Config.Name} to {node.Object.Name}";
                wait.Late[name] = wait.Late.GetValueOrDefault(name) + RunPlayer.FrameTime;
            }
        }
    }

    private static string Kind(EncounterConfig room) => room.Transitions.Count > 1 ? $"{room.Type}, fork" : room.Type.ToString();

    private sealed record Wait(string Realm, string Left, string Place)
    {
        public readonly float[] Seconds = new float[Enum.GetValues<Step>().Length];

        /// <summary>For how long each hero was still on the way.</summary>
        public readonly Dictionary<string, float> Late = [];
        public string Entered = "";

        /// <summary>What the player can do first, and the seconds until then.</summary>
        public string? NextDeed;
        public float Idle;

        /// <summary>A room without a fight lay between the two.</summary>
        public bool IsRested;

        public string Told => $"{Place}: "
            + string.Join(", ", Late.OrderByDescending(static hero => hero.Value).Take(4).Select(static hero => $"{hero.Key} {hero.Value:f1}"));
    }
}
