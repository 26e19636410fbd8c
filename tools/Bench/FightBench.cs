using Engine.Objects;
using Fights;
using Fights.Players;
using R3;
using Talvik.Abilities;
using Talvik.Characters.Stats;
using Talvik.Combat;
using Talvik.Host;

namespace Bench;

/// <summary>What a fight costs that nobody sees: 5 heroes against 10 foes, who never tire, and ten times as many.</summary>
internal sealed class FightBench(GameFolders folders)
{
    private const int Frames = 600;

    private static readonly string[] Heroes = ["bruna", "rook", "pim", "corin", "odell"];
    private static readonly string[] Front = ["dust-bunny", "mop-ghost", "creaky-chair", "mop-ghost", "dust-bunny"];
    private static readonly string[] Back = ["candlewick", "staring-portrait", "candlewick", "staring-portrait", "candlewick"];

    public void Run()
    {
        using var game = new FightGame(folders.Content);
        var fight = Begin(game, times: 1);
        double frame = Work.Time(Frames, game.Frame);
        Figures.Print("fight-speed", FightGame.FrameTime * 1000 / frame, "x");
        Figures.Print("fight-alloc", QuietMemory(game, fight), "bytes");
        Begin(game, times: 10);
        Figures.Print("fight-growth", Work.Time(Frames, game.Frame) / frame, "x");
    }

    private static Fight Begin(FightGame game, int times)
    {
        var fight = new Fight(game, new Lineup(Many(Heroes, times), Many(Front, times), Many(Back, times), Power: 1000 * times), seed: 1);
        foreach (var who in fight.Heroes.Select(static hero => hero.Stats).Concat(fight.Foes)) who.IgnoreDamage = true;
        new AutoPlay(game).Step(fight);
        for (int i = 0; i < Frames; i++) game.Frame();
        return fight;
    }

    private static string[] Many(string[] names, int times) => [.. Enumerable.Repeat(names, times).SelectMany(static all => all)];

    /// <summary>
    /// Bytes that a frame takes in which nothing happens, and nothing has just happened: no ability or status begins or ends, nobody is hit, nothing comes or goes.
    /// One frame in a hundred may take more, since nobody hears when a ring on the floor begins to fade.
    /// </summary>
    private static long QuietMemory(FightGame game, Fight fight)
    {
        bool quiet = true, wasQuiet = false;
        using var events = Events(game, fight).Subscribe(_ => quiet = false);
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
        var casts = all.SelectMany(static who => who.Object.Get<AbilitySet>()!.ActionList).Select(static ability => ability.ObserveState().Select(static state => state.Phase).DistinctUntilChanged().AsUnitObservable());
        var effects = all.Select(static who => who.StatusEffects!.ObserveActiveEffectInstances().AsUnitObservable());
        return Observable.Merge([game.Service<CombatService>().OnHealthChanged.AsUnitObservable(), .. casts, .. effects]);
    }

    private static int CountObjects(FightGame game) => game.Loop.Scenes.All.Sum(static scene => scene.Roots.Sum(Count));

    private static int Count(SceneObject top) => 1 + top.Children.Sum(Count);
}
