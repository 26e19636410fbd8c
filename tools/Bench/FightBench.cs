using Engine.Objects;
using Fights;
using Fights.Players;
using R3;
using Talvik.Abilities;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Files;
using Talvik.Stats;

namespace Bench;

/// <summary>What a fight costs that nobody sees: 5 heroes against 10 foes, who never tire.</summary>
internal sealed class FightBench(GameFolders folders)
{
    private const int Frames = 600, WarmUp = 20_000;

    /// <summary>With the heroes ten times as many as usual. No squad has more than five.</summary>
    private const int Many = 145;

    /// <summary>The growth is the median of so many pairs of fights: single pairs differ by a tenth.</summary>
    private const int Pairs = 5;

    private static readonly string[] Heroes = ["bruna", "rook", "pim", "corin", "odell"];
    private static readonly string[] Foes = ["dust-bunny", "creaky-chair", "staring-portrait", "staring-portrait", "candlewick",
        "candlewick", "candlewick", "candlewick", "candlewick", "candlewick"];

    public void Run()
    {
        using var game = new FightGame(folders.Content);
        foreach (int foes in (int[])[Foes.Length, Many])
        {
            Begin(game, foes);
            for (int i = 0; i < WarmUp; i++) game.Frame(); // until all code is compiled in full
        }
        var fight = Begin(game, Foes.Length);
        double frame = Work.Time(Frames, game.Frame);
        Figures.Print("fight-speed", FightGame.FrameTime * 1000 / frame, "x");
        Figures.Print("fight-alloc", QuietMemory(game, fight), "bytes");
        Figures.Print("fight-growth", Enumerable.Range(0, Pairs).Select(_ => Growth(game)).Order().ElementAt(Pairs / 2), "x");
    }

    private static double Growth(FightGame game)
    {
        Begin(game, Foes.Length);
        double usual = Work.Time(Frames, game.Frame);
        Begin(game, Many);
        return Work.Time(Frames, game.Frame) / usual;
    }

    /// <summary>The foes stand ten in a row, however many they are.</summary>
    private static Fight Begin(FightGame game, int foes)
    {
        var fight = new Fight(game,
            new Lineup(Heroes, [.. Enumerable.Range(0, foes).Select(static i => Foes[i % Foes.Length])], [], Power: 100 * foes), seed: 1);
        foreach (var (i, foe) in fight.Foes.Index())
            foe.Object.Get<CharacterMovement>()!.WarpTo(new Vector3(i % 10 - 4.5f, 0, 4 + i / 10) * 1.5f);
        foreach (var who in fight.Heroes.Select(static hero => hero.Stats).Concat(fight.Foes)) who.IgnoreDamage = true;
        _ = new AutoPlay(game);
        for (int i = 0; i < Frames; i++) game.Frame();
        return fight;
    }

    /// <summary>
    /// Bytes that a frame takes in which nothing happens, and nothing has just happened: no ability or status begins or ends, nobody is
    /// hit, nothing comes or goes. One frame in a hundred may take more, since nobody hears when a ring on the floor begins to fade.
    /// </summary>
    private static long QuietMemory(FightGame game, Fight fight)
    {
        bool quiet = true, wasQuiet = false;
        using var events = Events(game, fight).Subscribe(_ => quiet = false);
        for (int i = 0; i < WarmUp; i++) game.Frame(); // the listeners' own code takes memory until it is compiled in full
        var frames = new List<long>(Frames);
        for (; frames.Count < Frames; wasQuiet = quiet)
        {
            quiet = true;
            int there = CountObjects(game);
            long before = GC.GetAllocatedBytesForCurrentThread();
            game.Frame();
            long taken = GC.GetAllocatedBytesForCurrentThread() - before;
            quiet &= there == CountObjects(game);
            if (quiet && wasQuiet) frames.Add(taken);
        }
        return frames.Order().ElementAt(Frames * 99 / 100);
    }

    private static Observable<Unit> Events(FightGame game, Fight fight)
    {
        BaseStats[] all = [.. fight.Heroes.Select(static hero => hero.Stats), .. fight.Foes];
        var casts = all.SelectMany(static who => who.Object.Get<AbilitySet>()!.ActionList)
            .Select(static ability => ability.ObservePhase().AsUnitObservable());
        var effects = all.Select(static who => who.StatusEffects!.ObserveActiveEffectInstances().AsUnitObservable());
        return Observable.Merge([game.Service<CombatService>().OnHealthChanged.AsUnitObservable(), .. casts, .. effects]);
    }

    private static int CountObjects(FightGame game) => game.Loop.Scenes.All.Sum(static scene => scene.Roots.Sum(Count));

    private static int Count(SceneObject top) => 1 + top.Children.Sum(Count);
}
