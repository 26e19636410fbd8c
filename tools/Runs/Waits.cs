using R3;
using Talvik.Common.Maths;
using Talvik.Encounters;
using Talvik.Fight;
using Talvik.Host;
using Talvik.Navigation;
using Talvik.Parties;

namespace Runs;

/// <summary>
/// Tells how long the player waits after a fight: from its last blow to the opened chest, and from there until the next room begins or the
/// doors are offered. Whoever comes last is named.
/// </summary>
internal static class Waits
{
    private const int Told = 12;

    public static void Print(string content, int runs, int firstSeed)
    {
        var waits = WindowlessGame.SideBySide(runs, Environment.ProcessorCount, i => Play(content, firstSeed + i)).SelectMany(static run => run).ToList();
        foreach (var alike in waits.GroupBy(static wait => wait.For))
        {
            var sorted = alike.OrderByDescending(static wait => wait.Seconds).ToList();
            Console.WriteLine($"\nUntil {alike.Key}: {sorted.Average(static wait => wait.Seconds):f1} s, a tenth of {sorted.Count} longer than "
                + $"{sorted[sorted.Count / 10].Seconds:f1} s");
            foreach (var wait in sorted.Take(Told)) Console.WriteLine($"  {wait.Seconds,5:f1} s  {wait.Told}");
        }
    }

    private static List<Wait> Play(string content, int seed)
    {
        using var game = new WindowlessGame(new WindowlessOptions(content) { Seed = seed });
        var random = new Random(seed);
        var realm = AnySquad.PrepareAutoPlay(game, random);
        var (encounters, navigation, parties) = (game.Service<EncounterService>(), game.Service<NavigationService>(), game.Service<IPartyService>());
        List<Wait> waits = [];
        string awaited = "";
        float seconds = 0, sinceBlow = 0;
        Dictionary<string, float> late = [];
        var player = new RunPlayer(game)
        {
            TakesSidePath = () => random.Next(2) == 0,
            AfterFrame = () =>
            {
                seconds += RunPlayer.FrameTime;
                sinceBlow += RunPlayer.FrameTime;
                if (awaited.Length == 0 || navigation.ActivePartyNode is not { } node || parties.LocalPlayerPartyValue is not { } party) return;
                foreach (var hero in party.Members)
                {
                    if (hero.Stats.IsDead) continue;
                    var place = party.Formation.GetPartyMemberPosition(party.Members, node.PartyTransform, hero).Position;
                    if ((hero.Transform.Position - place).ToVector2XZ().Length() < 1.8f) continue;
                    string name = $"{hero.Config.Name} to {node.Object.Name}";
                    late[name] = late.GetValueOrDefault(name) + RunPlayer.FrameTime;
                }
            },
        };
        using var blows = game.Service<CombatService>().OnHealthChanged.Where(static change => change.Target.IsDead).Subscribe(_ => sinceBlow = 0);
        using var over = encounters.ObserveEventComplete
            .Where(isOver => isOver && encounters.CurrentEncounterValue is { Event: not null, HasReward: true, IsPeaceful: false }).Subscribe(_ =>
        {
            Begin("the chest opens");
            seconds = sinceBlow;
        });
        using var opened = encounters.LootItemsInScene.Where(static count => count > 0).Subscribe(_ =>
        {
            if (awaited == "the chest opens") { End(); Begin("the party leaves"); }
        });
        using var chosen = navigation.ObserveNavigationScreenModel().Where(static screen => screen != null).Subscribe(_ => End());
        using var left = encounters.CurrentEncounter.Subscribe(_ => End());
        player.Enter(realm);
        player.Until(() => game.Ui.TryFind("page/dots") != null);
        return waits;

        void Begin(string what) => (awaited, seconds, late) = (what, 0, []);

        void End()
        {
            if (awaited.Length == 0) return;
            string who = string.Join(", ", late.OrderByDescending(static hero => hero.Value).Take(4).Select(static hero => $"{hero.Key} {hero.Value:f1}"));
            waits.Add(new Wait(awaited, seconds, $"seed {seed}, {game.Place.Name}: {who}"));
            awaited = "";
        }
    }

    private readonly record struct Wait(string For, float Seconds, string Told);
}
