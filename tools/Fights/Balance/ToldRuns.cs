/*
 * Plays seeded runs with a middling hand and prints each as a timed story. Run hands Tell to
 * PlayAll; Tell plays a WholeRun, whose callback before each fight calls Listen. Listen writes the
 * title and has Watch subscribe to health changes, great blows, cast cards and the frame loop, all
 * of which append to the run's one list of lines. Listen must come before the fight is played, and
 * whoever calls it owns the subscription it returns.
 */
using Fights.Players;
using R3;
using Talvik.Abilities;
using Talvik.Fight;
using Talvik.Stats;

namespace Fights.Balance;

/// <summary>Tells runs of a middling hand blow by blow. Means hide what a fight feels like.</summary>
internal sealed class ToldRuns : ITask
{
    /// <summary>A smaller share of a hero's health is not worth a line.</summary>
    private const float HeavyBlow = 0.15f;

    /// <summary>
    /// In seconds of the fight's own clock, not of real time.
    /// </summary>
    private const float BetweenHealthLines = 5;

    /// <summary>
    /// Passes whatever the runs' outcome, since nothing is measured against a limit here.
    /// </summary>
    public bool Run(int first, int count)
    {
        foreach (string line in ITask.PlayAll(first, count, Tell).SelectMany(static lines => lines)) Console.WriteLine(line);
        return true;
    }

    private static List<string> Tell(FightGame game, int seed)
    {
        List<string> lines = [];
        // Assigning the next fight's watch disposes the one before, so no two fights write at
        // once; leaving the method ends the last.
        using var watch = new SerialDisposable();
        var run = new WholeRun(game).Play(seed, Skill.Middling, onFight: fight => watch.Disposable = Listen(game, fight, $"Seed {seed}", lines));
        lines.Add($"{run.Realm}, level {run.Level}: {(run.Won ? "won" : "lost")} after {run.Rooms.Sum(static room => room.Seconds):f0} s of fighting");
        return lines;
    }

    /// <summary>Writes down a fight that is about to be played.</summary>
    public static IDisposable Listen(FightGame game, Fight fight, string title, List<string> lines)
    {
        string foes = string.Join(", ", fight.Foes.Select(static foe => foe.Name)),
            heroes = string.Join(", ", fight.Heroes.Select(static hero => hero.Config.Name));
        lines.Add($"\n{title}: {foes}, against {heroes}");
        // The clock is read as each line is told, so every line bears the moment of its event.
        return Watch(game.Service<CombatService>(), fight, line => lines.Add($"{fight.Seconds,6:f1}  {line}"));
    }

    private static CompositeDisposable Watch(CombatService combat, Fight fight, Action<string> tell)
    {
        CompositeDisposable watch =
        [
            combat.OnHealthChanged.Subscribe(change => TellBlow(fight, change, tell)),
            ObserveWinding(combat).Subscribe(blow =>
                tell($"** {blow.AbilitySource.Stats!.Name} winds up {blow.Name}: {GreatBlows.CallOf(blow)}! ({blow.CastTime} s)")),
            GreatBlows.ObserveStopped(combat).Subscribe(blow => tell($"** {blow.Name} is stopped")),
        ];
        // The party has an ability set of its own, so its cards would go untold if only the
        // heroes' sets were watched.
        foreach (var set in fight.Heroes.Select(static hero => (AbstractAbilitySet)hero.AbilitySet).Append(fight.Party.PartyAbilitySet))
            watch.Add(set.AbilityCastSuccess.Where(static ability => ability.Type.IsCard())
                .Subscribe(ability => tell($"   > {ability.Name}")));
        // Zero lets the first update write a line at once.
        float next = 0;
        watch.Add(Observable.EveryUpdate().Subscribe(_ =>
        {
            if (fight.Seconds < next) return;
            // Counted from now, not from the last due time: a line at 5.2 s makes the next due at
            // 10.2 s, and a long gap yields one line, not several.
            next = fight.Seconds + BetweenHealthLines;
            tell($"      heroes {Shares(fight.Heroes.Select(static hero => hero.Stats))} %, mana {fight.Party.Mana:f0}, foes {Shares(fight.Foes)} %");
        }));
        return watch;
    }

    /// <summary>Each great blow of a fight as it is wound up.</summary>
    internal static Observable<Ability> ObserveWinding(CombatService combat) =>
        ObserveBlows(combat, static phase => phase.Current == AbilityPhase.Casting);

    /// <summary>Each that comes down, also if players were to wait for its end.</summary>
    internal static Observable<Ability> ObserveFallen(CombatService combat) =>
        ObserveBlows(combat, static phase => phase == (AbilityPhase.Casting, AbilityPhase.InProgress));

    /// <summary>By their steps alone: whenever a foe falls or comes, all tell anew what they are doing.</summary>
    private static Observable<Ability> ObserveBlows(CombatService combat, Func<(AbilityPhase Previous, AbilityPhase Current), bool> fits) =>
        combat.ObserveActiveEnemies.Select(foes => foes.SelectMany(GreatBlows.Of)
            .Select(blow => blow.ObservePhase().Pairwise().Where(fits).Select(_ => blow)).Merge()).Switch();

    private static void TellBlow(Fight fight, HealthChangedEvent change, Action<string> tell)
    {
        // Healing, changes of zero and whatever befalls foes end here.
        if (change.Delta >= 0 || Array.Find(fight.Heroes, hero => hero.Stats == change.Target) is not { } hero) return;
        // Health is read as what remains after the blow: a loss of 30 that leaves 50 of at most
        // 120 is a share of 0.25 and reads "30 of 80".
        float lost = -change.Delta, share = lost / hero.Stats.GetMaxHealth();
        string who = change.Source.Entity?.Name ?? "a great blow";
        string how = change.Source.AbilityType == AbilityType.BasicAttack ? $" by a plain blow, {100 * share:f0} %" : "";
        if (share >= HeavyBlow) tell($"{who} takes {lost:f0} of {hero.Stats.Health + lost:f0} from {hero.Config.Name}{how}");
        // Outside the threshold, so that a fall is told even when a small blow caused it.
        if (hero.Stats.IsDead) tell($"!! {hero.Config.Name} falls");
    }

    private static string Shares(IEnumerable<BaseStats> fighters) =>
        string.Join(' ', fighters.Select(static fighter => $"{100 * fighter.HealthShare:f0}"));
}
