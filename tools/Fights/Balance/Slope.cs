using Fights.Players;
using R3;
using Talvik.Encounters;
using Talvik.Fight;
using Talvik.Generation;
using Talvik.Host;
using Talvik.Parties;
using Talvik.Potions;
using Talvik.Roster;
using Talvik.Run;
using Talvik.Squad;
using Talvik.Worlds;

namespace Fights.Balance;

/// <summary>
/// The main way of every realm at every level, as a middling hand fares there with the squads that journeys bring: no room should be a wall,
/// none a walk, and no first room harder than its boss.
/// </summary>
/// <param name="tells">Tells every run blow by blow too.</param>
internal sealed class Slope(bool tells) : ITask
{
    /// <summary>Where `Playthrough story` leaves a save after each run.</summary>
    private const string Saves = ".out/playthrough/saves";

    private const int Quests = 8;
    private const float Longest = 600;

    public bool Run(int first, int count)
    {
        if (FindSaves() is not { } saves) return false;
        var runs = PlayAll(saves, first, count, Skill.Unhurried, tells: tells);
        foreach (string line in runs.SelectMany(static run => run.Told)) Console.WriteLine(line);
        SlopeReport.Print(runs);
        return true;
    }

    /// <summary>None if no journey has left any, which it says.</summary>
    public static string[]? FindSaves()
    {
        if (Directory.Exists(Saves)) return [.. Directory.GetFiles(Saves).Order()];
        Console.WriteLine($"There is no folder {Saves}: `Playthrough story` makes it.");
        return null;
    }

    /// <summary>So many runs, spread evenly over all journeys.</summary>
    /// <param name="opening">Who plays the first fight, if it is somebody else.</param>
    public static JourneyRun[] PlayAll(string[] saves, int first, int count, Skill hand, Skill? opening = null, bool tells = false)
    {
        string content = Path.GetFullPath("content");
        return WindowlessGame.SideBySide(count, Environment.ProcessorCount, i =>
        {
            using var game = new FightGame(content, save: File.ReadAllText(saves[(first + i * Math.Max(1, saves.Length / count)) % saves.Length]));
            return Play(game, first + i, hand, opening ?? hand, tells);
        });
    }

    private static JourneyRun Play(FightGame game, int seed, Skill hand, Skill opening, bool tells)
    {
        var (realm, order) = NextRealm(game);
        var squad = game.Service<SquadService>();
        var rating = new SquadRatingModel(squad.CurrentSquadCharacters, squad.CurrentSquadPowerLevel, realm,
            game.Service<CharacterDifficultyTierConfig>());
        realm.SetCorePowerLevel(squad.CurrentSquadPowerLevel);
        game.Service<CharacterService>().ResetCharacterHealth();
        game.Service<PotionsService>().ResetPotionCharges();

        var level = new RealmLevel(realm.Id, realm.DungeonData.EvolutionLevel + 1);
        List<JourneyRoom> rooms = [];
        List<string> told = [];
        Fight? fight = null;
        EncounterConfig? chest = null;
        for (var room = realm.Encounter; room != null && fight is null or { IsWon: true }; room = room.Transitions.FirstOrDefault())
        {
            if (room.Type == EncounterType.Healing) fight?.Rest();
            if (room is { IsPeaceful: true, HasFinds: true }) chest = room;
            if (room.Event == null) continue;
            fight = fight == null
                ? Fight.First(game, [.. squad.CurrentSquadCharacters], room, seed)
                : fight.Next(room);
            if (chest != null) fight.Pick(chest.Type, next: chest.Transitions[0].Type);
            chest = room.HasFinds ? room : null;
            using var listener = tells ? ToldRuns.Listen(game, fight, $"{level}, {room.Event.AssetName}", told) : Disposable.Empty;
            using var wounds = new Wounds(game.Service<CombatService>(), fight);
            using var choices = new TwoAnswers(game.Service<CombatService>(), fight);
            var bolts = BoltWatch.All(fight, rooms.Count);
            fight.Party.TakeStock();
            string word = game.Service<CharacterDifficultyTierConfig>()
                .GetDifficultyTier(game.Service<IPartyService>().PlayerStrength, room.ThreatLevel).TierName!;
            var player = new HandPlay(game, rooms.Count == 0 ? opening : hand);
            var (health, potions) = (fight.Health, CountPotions());
            fight.Play(player, Longest);
            bolts.ForEach(static watch => watch.Dispose());
            rooms.Add(new JourneyRoom(room.Type, word, room.Event.AssetName, fight, wounds, player)
            {
                Bolts = bolts,
                Choices = choices,
                Before = health,
                Potions = potions - CountPotions(),
                Next = NextFight(room)?.Type,
            });
        }
        return new JourneyRun(order, level, rating.Rating ?? "", squad.CurrentSquadPowerLevel, realm.Encounter.PowerLevel, fight!.IsWon, rooms, told);

        int CountPotions() => game.Service<PotionsService>().PotionSlots.Sum(static slot => slot.Charges);
    }

    /// <summary>The next room on the main way where somebody waits for a fight.</summary>
    private static EncounterConfig? NextFight(EncounterConfig room) =>
        room.Transitions.FirstOrDefault() is not { } next ? null : next.IsPeaceful ? NextFight(next) : next;

    /// <summary>The open realm with the lowest quest: where journeys go next.</summary>
    private static (DungeonInstanceDefinition Realm, int Order) NextRealm(FightGame game)
    {
        var (dungeons, worlds) = (game.Service<DungeonService>(), game.Service<WorldService>());
        return game.Assets.All<WorldDefinition>().Where(world => world.DungeonDefinition != null && !worlds.GetWorldState(world).Locked)
            .Select(static world => (Realm: world.DungeonDefinition!, world.Order))
            .OrderBy(realm => Math.Min(Quests, dungeons.GetDungeonState(realm.Realm).EvolutionLevel)).ThenBy(static realm => realm.Order).First();
    }
}

internal sealed record RealmLevel(string Realm, int Number)
{
    public override string ToString() => $"{Realm} {Number}";
}

/// <summary>How a run on the main way went.</summary>
/// <param name="Order">Of the realm among all.</param>
/// <param name="Rating">The preview's word for the squad.</param>
internal sealed record JourneyRun(
    int Order, RealmLevel Level, string Rating, int SquadPower, int Power, bool IsWon, IReadOnlyList<JourneyRoom> Rooms, IReadOnlyList<string> Told);

/// <summary>How one of its fights went.</summary>
/// <param name="word">What players read of its danger.</param>
internal sealed class JourneyRoom(EncounterType type, string word, string foes, Fight fight, Wounds wounds, HandPlay hand)
{
    public EncounterType Type => type;
    public string Word => word;
    public string Foes => foes;
    public float Seconds { get; } = fight.Seconds;
    public float Calm { get; } = fight.Calm;
    public int Heroes { get; } = fight.Heroes.Length;
    public float Alone { get; } = fight.Alone;
    public float LeftAlone { get; } = fight.LeftAlone;
    public Chances Chances { get; } = hand.Chances;

    /// <summary>The least that any tank had left, and any other hero.</summary>
    public float LowestInFront { get; } = LowestOf(fight, tanks: true);
    public float LowestBehind { get; } = LowestOf(fight, tanks: false);
    public float Lowest { get; } = fight.Lowest;

    /// <summary>How each supercharge filled.</summary>
    public IReadOnlyList<BoltWatch> Bolts { get; init; } = [];

    /// <summary>How many great blows left two good answers.</summary>
    public required TwoAnswers Choices { get; init; }

    /// <summary>The share of the squad's health with which it began.</summary>
    public float Before { get; init; }

    /// <summary>How many were drunk.</summary>
    public int Potions { get; init; }

    /// <summary>What the next fight is. None after the last.</summary>
    public EncounterType? Next { get; init; }

    /// <summary>The share of the squad's health that was left.</summary>
    public float Left { get; } = fight.Health;
    public int Fallen { get; } = fight.Heroes.Count(static hero => hero.Stats.IsDead);
    public float Cost { get; } = wounds.Cost;
    public float Unannounced { get; } = wounds.Unannounced;
    public (float Share, string Foe) WorstWear { get; } = wounds.WorstWear;
    public IReadOnlyList<GreatBlow> Blows { get; } = wounds.Blows;
    public IReadOnlyList<string> Begun { get; } = wounds.Begun;

    private static float LowestOf(Fight fight, bool tanks) =>
        fight.Least.Where((_, hero) => fight.Heroes[hero].Config.Role == CharacterRole.Tank == tanks).DefaultIfEmpty(1).Min();
}
