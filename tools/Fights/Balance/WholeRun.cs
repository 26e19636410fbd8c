using Fights.Players;
using Talvik.Encounters;
using Talvik.Fight;
using Talvik.Generation;
using Talvik.Roster;
using Talvik.Summons;

namespace Fights.Balance;

/// <summary>
/// Three fights, two of them with a thing among the foes, a treasure room on the way, a mini-boss, a healing room and the boss of a realm, on a bare
/// floor, at the power that such a squad usually meets. Wounds, mana and charges are carried over. The squad has a tank and a healer, any level and
/// any summon; whoever plays by hand also has three Health Potions.
/// </summary>
public sealed class WholeRun(FightGame game)
{
    /// <summary>In a run.</summary>
    public static int Fights => Way.Length;

    public static readonly string[] Realms = ["haunted-house", "crypt", "frozen-mountain", "wild-desert"];

    private static readonly EncounterType[] Way =
        [EncounterType.Combat, EncounterType.Combat, EncounterType.Combat, EncounterType.MiniBoss, EncounterType.Boss];

    /// <summary>How many fights come before the first boss, great or small.</summary>
    public static int PlainFights => Array.IndexOf(Way, EncounterType.MiniBoss);

    /// <summary>The fight before which a treasure room lies.</summary>
    private const int TreasureBefore = 2;

    private const int SquadSize = 5;

    /// <summary>Of each realm.</summary>
    private const int Levels = 8;

    private const float Longest = 600;

    /// <summary>All of it follows from the seed.</summary>
    /// <param name="hand">Who plays. Left out, all is left to auto-play.</param>
    /// <param name="odds">The rooms' power as a multiple of what such a squad usually meets.</param>
    /// <param name="onFight">Called before each fight.</param>
    public RunOutcome Play(int seed, Skill? hand, float odds = 1, Action<Fight>? onFight = null)
    {
        var random = new Random(seed);
        string realm = Realms[seed % Realms.Length];
        var squad = DrawSquad(game, random);
        int level = random.Next(Training.HighestLevel + 1);
        foreach (var hero in squad) game.Train(hero, level, random);
        game.Service<SummonService>().SetPlayerSummon(random.GetItems([.. game.Service<SummonService>().GetAllSummonAbilities()], 1)[0]);
        game.Equip();

        var fights = game.Assets.All<EncounterEvent>()
            .Where(fight => fight.AssetName.StartsWith($"fights/{realm}/") && !IsForNewPlayers(fight)).ToLookup(KindOf);
        List<RoomOutcome> rooms = [];
        Fight? fight = null;
        var wildcards = game.Assets.Get<DungeonDefinition>($"layouts/{realm}").Wildcards;
        int calm = random.Next(PlainFights), first = random.Next(wildcards.Count);
        foreach (var (i, kind) in Way.Index())
        {
            var wildcard = i != calm && i < PlainFights ? wildcards[(first + i) % wildcards.Count] : null;
            var foes = random.GetItems([.. fights[kind]], 1)[0];
            if (kind == EncounterType.Boss) fight!.Rest();
            float boldness = game.Service<DangerConfig>().BoldnessAt(i, Fights);
            int pairs = EncounterConfig.PairsIn(kind, isBranch: false, level * Levels / Training.HighestLevel);
            fight = fight == null
                ? Fight.First(game, squad, foes, seed, odds, wildcard, boldness, pairs)
                : fight.Next(foes, wildcard, boldness, pairs);
            if (i == TreasureBefore) fight.Pick(EncounterType.Treasure, next: kind);
            if (kind == EncounterType.Boss) fight.Pick(EncounterType.MiniBoss, next: EncounterType.Healing);
            onFight?.Invoke(fight);
            var player = IPlayer.Of(game, hand);
            using var wounds = new Wounds(game.Service<CombatService>(), fight);
            using var questions = new Questions(game.Service<CombatService>(), fight);
            fight.Play(player, Longest);
            rooms.Add(new RoomOutcome(foes.AssetName, fight, player as HandPlay, questions, wounds));
            if (!fight.IsWon) break;
        }
        return new RunOutcome(
            realm, [.. squad.Select(static hero => hero.Id)], level, fight!.IsWon, [.. rooms], fight.Seconds - fight.FirstFall ?? 0);
    }

    /// <summary>The first levels of the first realm leave out what comes later.</summary>
    private static bool IsForNewPlayers(EncounterEvent fight) =>
        fight.AssetName.EndsWith("/first-landlord") || fight.AssetName.EndsWith("/second-landlord");

    private static EncounterType KindOf(EncounterEvent fight) =>
        fight.AllEnemies().Any(static foe => foe.IsBoss) ? EncounterType.Boss
        : fight.AllEnemies().Any(static foe => foe.IsMiniBoss) ? EncounterType.MiniBoss : EncounterType.Combat;

    /// <summary>
    /// One or two tanks, one or two healers and up to three strikers, who are drawn twice as easily. Tanks stand in front.
    /// </summary>
    public static CharacterConfig[] DrawSquad(FightGame game, Random random)
    {
        var all = game.Service<CharacterService>().AllCharacters;
        List<CharacterConfig> squad = [Any(all.FindAll(static hero => hero.Role == CharacterRole.Tank)),
            Any(all.FindAll(static hero => hero.Role == CharacterRole.Healer))];
        List<CharacterConfig> hat = [.. all, .. all.Where(static hero => hero.Role == CharacterRole.DPS)];
        while (squad.Count < SquadSize)
        {
            var hero = Any(hat);
            if (!squad.Contains(hero) && squad.Count(other => other.Role == hero.Role) < (hero.Role == CharacterRole.DPS ? 3 : 2))
                squad.Add(hero);
        }
        return [.. squad.OrderBy(static hero => hero.Role switch { CharacterRole.Tank => 0, CharacterRole.DPS => 1, _ => 2 })];

        CharacterConfig Any(List<CharacterConfig> heroes) => heroes[random.Next(heroes.Count)];
    }
}

/// <param name="Rooms">Those whose fight was begun.</param>
/// <param name="Struggle">Seconds of the last fight from the first fallen hero to its end.</param>
public sealed record RunOutcome(string Realm, string[] Heroes, int Level, bool Won, RoomOutcome[] Rooms, float Struggle);

/// <summary>How one fight of a run went.</summary>
/// <param name="foes">The name of the fight in `content`.</param>
/// <param name="hand">None for auto-play.</param>
public sealed class RoomOutcome(string foes, Fight fight, HandPlay? hand, Questions questions, Wounds wounds)
{
    public string Foes => foes;

    /// <summary>What foes asked for.</summary>
    public Questions Questions => questions;

    public float Seconds { get; } = fight.Seconds;

    /// <summary>The share of the squad's health that was left.</summary>
    public float Health { get; } = fight.Health;

    /// <summary>The least that any hero had left, as a share of their health.</summary>
    public float Lowest { get; } = fight.Lowest;

    /// <summary>All that heroes lost, healed or not, in shares of a hero's full health, and what plain hits took of it.</summary>
    public float Wounds { get; } = fight.Ledger.Wounds.Sum();
    public float PlainWounds { get; } = fight.Ledger.PlainWounds;

    /// <summary>What each great blow that landed took from each whom it met, as a share of their full health.</summary>
    public float[] Blows { get; } = [.. wounds.Blows.SelectMany(static blow => blow.Shares.Values)];

    /// <summary>The most that a hero lost within some seconds to plain hits alone.</summary>
    public float WorstPlain { get; } = wounds.WorstWear.Share;

    /// <summary>By plain attacks, own abilities and supercharges of all heroes.</summary>
    public float[] Damage { get; } =
        [.. fight.Ledger.Damage.Index().GroupBy(static part => part.Index % 3, static part => part.Item).Select(Enumerable.Sum)];

    /// <summary>Seconds between two deeds of the hand, one after the other.</summary>
    public float[] Waits { get; } = hand?.Waits(fight.Seconds) ?? [];

    /// <summary>What the bar showed at each look of the hand.</summary>
    public float[] Mana { get; } = hand?.Chances.Mana ?? [];

    /// <summary>How many words foes asked by, and for how many of them there was a card, but no mana.</summary>
    public int Asked { get; } = hand?.Chances.Asked ?? 0;
    public int Dry { get; } = hand?.Chances.Dry ?? 0;

    /// <summary>The most seconds in which no hero's card could be pressed.</summary>
    public float LongestGrey { get; } = hand?.Chances.Greys.DefaultIfEmpty(0).Max() ?? 0;
}
