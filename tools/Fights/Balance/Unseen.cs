using Engine.Loop;
using Fights.Players;
using R3;
using Talvik.Abilities;
using Talvik.Encounters;
using Talvik.Fight;
using Talvik.Stats;

namespace Fights.Balance;

/// <summary>
/// Every fight against rested squads, in search of wounds that come out of nowhere: a hero loses much at once, and nothing on the floor,
/// over the foe or in the air has shown it before, or plain hits take much in a while.
/// </summary>
internal sealed class Unseen : ITask
{
    private const float Longest = 120, BetweenLooks = 0.1f;

    /// <summary>The share of full health that players want to have seen coming.</summary>
    private const float Much = 0.1f;

    /// <summary>Seconds before a wound in which its cause has to be seen at the latest. What was seen longer ago is forgotten.</summary>
    private const float Latest = 0.4f, Forgotten = 1;

    private const int Shown = 20;

    /// <summary>The most of a hero's health that plain hits may take within <see cref="Wounds.While"/>.</summary>
    private const float MostWear = 0.2f;

    public bool Run(int first, int count)
    {
        var fights = ITask.PlayAll(first, count, static (game, seed) => game.Assets.All<EncounterEvent>()
            .Where(static foes => foes.AssetName.StartsWith("fights/")).Select(foes => Play(game, foes, seed)).ToList())
            .SelectMany(static all => all).ToList();
        var all = fights.SelectMany(static fight => fight.Wounds).ToList();
        var unseen = all.FindAll(static wound => !wound.WasSeen);
        Console.WriteLine($"{all.Count} wounds of more than {100 * Much} %, {unseen.Count} of them without a cause that was seen before:");
        foreach (var cause in unseen.GroupBy(static wound => wound.Cause).OrderByDescending(static cause => cause.Count()))
            Console.WriteLine($"  {cause.Key,-60} {cause.Count(),5}, {100 * cause.Average(static wound => wound.Share),3:f0} % on average, "
                + $"{100 * cause.Max(static wound => wound.Share),3:f0} % at most");
        Console.WriteLine($"The most that plain hits took from a hero within {Wounds.While} s, in %, where it was worst: mean and most, the same while the hero was "
            + $"helpless, and mostly whose; {100 * fights.Average(static fight => fight.Wear.Share):f0} in all fights");
        foreach (var fight in fights.GroupBy(static fight => fight.Foes).OrderByDescending(static fight => fight.Max(static one => one.Wear.Share))
            .Take(Shown))
            Console.WriteLine($"{(fight.Any(static one => one.Wear.Share > MostWear) ? '!' : ' ')} {fight.Key["fights/".Length..],-48}"
                + $"{Tell(fight, static one => one.Wear.Share)} |{Tell(fight, static one => one.Helpless)}  {fight.MaxBy(static one => one.Wear.Share)!.Wear.Foe}");
        return unseen.Count == 0 && fights.TrueForAll(static fight => fight.Wear.Share <= MostWear);
    }

    private static string Tell(IEnumerable<Wounded> fights, Func<Wounded, float> share) =>
        $"{100 * fights.Average(share),4:f0}{100 * fights.Max(share),4:f0}";

    private static Wounded Play(FightGame game, EncounterEvent foes, int seed)
    {
        var fight = RestedFight.Prepare(game, foes, seed, odds: 1, pairs: 1);
        List<Wound> wounds = [];
        Dictionary<(BaseStats Maker, BaseStats Hero), List<double>> seen = [];
        using var worn = new Wounds(game.Service<CombatService>(), fight);
        using var watch = Disposable.Combine(
            game.Service<CombatService>().OnHealthChanged.Subscribe(Count),
            Observable.Interval(TimeSpan.FromSeconds(BetweenLooks)).Subscribe(_ => Look()));
        fight.Play(new HandPlay(game, Skill.Middling), Longest);
        return new Wounded(foes.AssetName, wounds, worn.WorstWear, worn.WorstOfHelpless);

        void Count(HealthChangedEvent change)
        {
            if (!fight.IsHero(change.Target) || -change.Delta < Much * change.Target.GetMaxHealth() || change.Source.Maker is not { } maker
                || fight.IsHero(maker)
                || change.Source.AbilityType == AbilityType.BasicAttack) return; // whoever does that stands there and is seen to swing
            bool wasSeen = change.Source.StatusEffect != null // the hero wears its sign
                || (seen.GetValueOrDefault((maker, change.Target)) ?? [])
                    .Exists(static at => GameTime.Seconds - at is >= Latest and <= Forgotten);
            var latest = maker.ComponentCache.GetCachedComponent<AbilitySet>()?.Abilities.Where(static ability => ability.Type.IsCard())
                .MaxBy(static ability => ability.FiredAt);
            wounds.Add(new Wound($"{maker.Name}: {(change.Source.Ability ?? latest)?.Name}", -change.Delta / change.Target.GetMaxHealth(),
                wasSeen));
        }

        void Look()
        {
            foreach (var effect in game.Loop.Scenes.FindAll<AbilityVisualEffect>())
            {
                if (effect.AbilitySource is not { IsDestroyed: false, Stats: { } maker } || fight.IsHero(maker)) continue;
                foreach (var hero in fight.Heroes)
                    if (Warns(effect, maker, hero.Stats)) Note(maker, hero.Stats, effect is AbilityVisualEffectProjectile ? Latest : 0);
            }
        }

        // Whatever flies was seen to be thrown.
        void Note(BaseStats maker, BaseStats hero, float before)
        {
            if (!seen.TryGetValue((maker, hero), out var moments)) seen[(maker, hero)] = moments = [];
            moments.Add(GameTime.Seconds - before);
        }
    }

    /// <summary>A ring in which the hero stands, something that sticks to them or flies at them, or a sign over its maker.</summary>
    private static bool Warns(AbilityVisualEffect effect, BaseStats maker, BaseStats hero) => effect.AbilityTarget == hero
        || effect.Object.Get<BlowRing>()?.FindStruck().Contains(hero) == true
            || (effect is AbilityVisualEffectSign && effect.AbilityTarget == maker);

    private sealed record Wounded(string Foes, List<Wound> Wounds, (float Share, string Foe) Wear, float Helpless);

    private sealed record Wound(string Cause, float Share, bool WasSeen);
}
