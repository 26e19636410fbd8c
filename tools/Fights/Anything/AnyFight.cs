using Engine.Content;
using Engine.Input;
using R3;
using Talvik.Abilities;
using Talvik.Controllers;
using Talvik.Encounters;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Inventory;
using Talvik.Parties;
using Talvik.Roster;
using Talvik.Settings;
using Talvik.Summons;

namespace Fights.Anything;

/// <summary>
/// Plays a room from its entrance: any heroes, some of them twice, against any foes, while somebody hits keys at random.
/// Looks in every frame whether anything impossible has happened.
/// </summary>
public sealed class AnyFight(FightGame game)
{
    /// <summary>No fight may take longer. Seconds.</summary>
    private const float Longest = 600;

    /// <summary>
    /// As on a machine that saves its battery: half the work, and whoever walks or flies takes longer steps past everything.
    /// </summary>
    private const float FrameTime = 1 / 30f;

    private static readonly string[] Keys = ["1", "2", "3", "4", "5", "q", "e"];

    private bool _isCalled;

    /// <summary>What happened to whom. All of it follows from the seed.</summary>
    public AnyOutcome Play(int seed)
    {
        var random = new Random(seed);
        var heroes = Enumerable.Range(0, random.Next(1, 6)).Select(_ => Any<CharacterConfig>(random)).ToArray();
        var foes = new EncounterEvent { FrontRowObjects = [Any<EnemyConfig>(random), .. AnyRow(random)], BackRowObjects = AnyRow(random) };
        var room = new EncounterConfig { Scene = AnyRoom(random), PowerLevel = random.Next(100, 3000), Event = foes };
        int level = random.Next(Training.HighestLevel + 1);
        string who = $"{string.Join(", ", heroes.Select(static hero => hero.Id))} at level {level} "
            + $"against {string.Join(", ", foes.AllEnemies().Select(static foe => foe.Id))} at power {room.PowerLevel} in {room.Scene.AssetName}";

        Prepare(heroes, level, random);
        game.EnterRun(room, heroes, first: random.Next(4) > 0, seed);
        if (random.Next(2) == 0) game.Service<IPartyService>().LocalPlayerPartyValue!.PartySummonAbility?.ChargeModule.FullyCharge();
        bool isOver = false, isWon = false;
        using var win = game.Service<EncounterService>().ObserveEventComplete.Subscribe(won => isWon = won);
        using var end = game.Service<EncounterService>().ObserveEventComplete.CombineLatest(
            // a potion may get somebody up as the last one falls
            game.Service<IPartyService>().ObservePlayerCharactersDead, static (won, lost) => won || lost).Where(static over => over)
                .Subscribe(_ => isOver = true);
        string? problem = null;
        float seconds = 0;
        for (; !isOver && problem == null; seconds += FrameTime)
        {
            HitKeys(random);
            game.Host.Step(FrameTime);
            problem = game.Problems.FirstOrDefault()
                ?? (seconds > Longest ? $"not over after {Longest} seconds" : Impossible.Find(game) ?? FindMissingSummon());
        }
        if (isWon) problem ??= FindLeftovers() ?? game.Problems.FirstOrDefault();
        game.Problems.Clear(); // it is told here, and the next fight begins without it
        return new AnyOutcome(seed, who, seconds, problem);
    }

    private T Any<T>(Random random) where T : Asset
    {
        var all = game.Assets.All<T>().ToArray();
        return all[random.Next(all.Length)];
    }

    /// <summary>With gaps.</summary>
    private EnemyConfig?[] AnyRow(Random random) =>
        [.. Enumerable.Range(0, random.Next(3)).Select(_ => random.Next(6) == 0 ? null : Any<EnemyConfig>(random))];

    private SceneTemplate AnyRoom(Random random) => random.GetItems([.. game.Assets.All<SceneTemplate>()
        .Where(static scene => scene.AssetName.StartsWith("scenes/rooms/")
            && Path.GetFileName(scene.AssetName) is "fight" or "lair" or "throne" or "parlour")], 1)[0];

    /// <summary>Looks when a summon's time begins to run.</summary>
    private string? FindMissingSummon()
    {
        bool wasCalled = _isCalled;
        _isCalled = game.Service<IPartyService>().LocalPlayerPartyValue?.PartySummonAbility?.TimeRemaining > 0;
        return _isCalled && !wasCalled && game.Loop.Scenes.FindAll<SummonedEntity>().Count == 0 ? "the summon has found no floor" : null;
    }

    /// <summary>Whoever was called leaves within a moment, and no foe may be left.</summary>
    private string? FindLeftovers()
    {
        GameInput.Current.Feed.ReleaseAll();
        double end = game.Loop.Clock.Seconds + 1; // the fall of a boss all but stops the time
        for (float seconds = 0; seconds < 3 && game.Loop.Clock.Seconds < end; seconds += FrameTime) game.Host.Step(FrameTime);
        if (game.Loop.Scenes.FindAll<SummonedEntity>() is [var creature, ..]) return $"{creature.Object.Name} is left over";
        return game.Service<CombatService>().AliveEnemies.FirstOrDefault() is { } foe ? $"{foe.Name} is left over" : null;
    }

    private void Prepare(CharacterConfig[] heroes, int level, Random random)
    {
        foreach (var hero in heroes) game.Train(hero, level, random);
        game.Equip(Any<PotionItemDefinition>(random));
        game.Service<SummonService>().SetPlayerSummon(Any<SummonAbility>(random));
        game.Service<CharacterService>().ResetCharacterHealth();
        game.Service<SettingsService>().SetAutoPlayActive(random.Next(2) == 0);
    }

    /// <summary>About three a second.</summary>
    private static void HitKeys(Random random)
    {
        var feed = GameInput.Current.Feed;
        feed.ReleaseAll();
        if (random.Next(10) == 0) feed.Press($"<Keyboard>/{Keys[random.Next(Keys.Length)]}");
    }
}

/// <param name="Problem">What should not have happened, if anything has.</param>
public sealed record AnyOutcome(int Seed, string Who, float Seconds, string? Problem);
