using Fights.Players;
using R3;
using Talvik.Abilities;
using Talvik.Encounters;
using Talvik.Entities;
using Talvik.Stats;
using Talvik.Summons;

namespace Fights.Balance;

/// <summary>
/// Whether bosses great and small still frighten players who came strong and answer nearly everything: by a good hand with more and more of
/// a lead, third by third of the boss's health.
/// </summary>
internal sealed class Fright : ITask
{
    private const float Longest = 300;

    /// <summary>The share of its health with which a boss is as good as beaten. What follows should not be a mere wait.</summary>
    private const float AsGoodAsBeaten = 0.15f;

    /// <summary>The squad's power beside what usually meets the boss.</summary>
    private static readonly float[] Leads = [1, 1.1f, 1.2f];

    /// <summary>Both answer each great blow that they can. The first one dares to wait, and chooses more.</summary>
    private static readonly Skill[] Hands = [Skill.Good, Skill.Obedient];

    public bool Run(int first, int count)
    {
        var all = ITask.PlayAll(first, count, static (game, seed) => (Scare[])[
            .. from fights in game.Assets.All<EncounterEvent>().Where(static fight => FindBoss(fight) != null)
                   .GroupBy(static fight => (Realm: RealmOf(fight), FindBoss(fight)!.IsBoss))
               where fights.Key.Realm != null
               let foes = fights.ElementAt(seed % fights.Count())
               from hand in Hands
               from lead in Leads
               select Play(game, foes, seed, hand, lead)]).SelectMany(static scares => scares).ToArray();
        Console.WriteLine("hand     lead  won seconds | third by third: seconds, weakest hero, somebody below 35 %, fallen, potions | "
            + "frightened in the second half | seconds of the last 15 %, and until its friends were beaten, too");
        foreach (var boss in all.GroupBy(static scare => scare.Boss).OrderBy(static boss => boss.Key).Append(null))
        {
            Console.WriteLine(boss?.Key ?? "all");
            foreach (var lead in (boss ?? all.AsEnumerable()).GroupBy(static scare => (scare.Hand, scare.Lead))) Tell([.. lead]);
        }
        return true;
    }

    private static void Tell(Scare[] scares)
    {
        var thirds = Enumerable.Range(0, 3)
            .Select(i => $"{scares.Average(scare => scare.Thirds[i].Seconds):f0} s "
                + $"{100 * scares.Average(scare => scare.Thirds[i].Lowest):f0} % "
                + $"{Share(scare => scare.Thirds[i].Lowest < BossFight.InDanger)} % {Share(scare => scare.Thirds[i].Lowest <= 0)} % "
                + $"{scares.Average(scare => scare.Thirds[i].Potions):f1}");
        Console.WriteLine($"{scares[0].Hand.Name,-8} {100 * (scares[0].Lead - 1),2:f0} % {Share(static scare => scare.IsWon)} % "
            + $"{scares.Average(static scare => scare.Thirds.Sum(static third => third.Seconds)),3:f0} s | "
            + $"{string.Join(" / ", thirds)} | {Share(static scare => scare.IsFrightening)} % | "
            + $"{scares.Average(static scare => scare.LastSeconds),2:f0} and "
            + $"{scares.Average(static scare => scare.FriendsSeconds),2:f0} s");

        string Share(Func<Scare, bool> fits) => $"{100.0 * scares.Count(fits) / scares.Length,3:f0}";
    }

    private static Scare Play(FightGame game, EncounterEvent foes, int seed, Skill hand, float lead)
    {
        var summons = game.Service<SummonService>();
        summons.SetPlayerSummon(summons.GetAllSummonAbilities().First());
        game.Equip();
        var fight = RestedFight.Prepare(game, foes, seed, odds: 1 / lead);
        var scare = new Scare(FindBoss(foes)!.Name, hand, lead);
        using var watch = scare.Watch(fight, fight.Foes.First(foe => foe.Name == scare.Boss));
        fight.Play(new HandPlay(game, hand), Longest);
        scare.IsWon = fight.IsWon;
        return scare;
    }

    private static string? RealmOf(EncounterEvent fight) =>
        WholeRun.Realms.FirstOrDefault(realm => fight.AssetName.StartsWith($"fights/{realm}/"));

    private static EnemyConfig? FindBoss(EncounterEvent fight) => fight.AllEnemies().FirstOrDefault(static foe => foe.LeadsFight);

    private sealed record Scare(string Boss, Skill Hand, float Lead)
    {
        private float _last;

        public Third[] Thirds { get; } = [new(), new(), new()];
        public bool IsWon { get; set; }

        /// <summary>Somebody was in danger, or a potion was needed, when less than half of the boss was left.</summary>
        public bool IsFrightening { get; private set; }

        public float LastSeconds { get; private set; }

        /// <summary>For which foes went on fighting without it.</summary>
        public float FriendsSeconds { get; private set; }

        public IDisposable Watch(Fight fight, BaseStats boss) => Disposable.Combine(
            fight.Party.PartyAbilitySet.AbilityCastSuccess.Where(static cast => cast.ChargeModule is PotionChargeModule).Subscribe(_ =>
            {
                Now(boss).Potions++;
                IsFrightening |= boss.HealthShare < 0.5f;
            }),
            Observable.EveryUpdate().Subscribe(_ => Look(fight, boss)));

        private void Look(Fight fight, BaseStats boss)
        {
            var third = Now(boss);
            third.Seconds += fight.Seconds - _last;
            if (boss.IsDead) FriendsSeconds += fight.Seconds - _last;
            else if (boss.HealthShare < AsGoodAsBeaten) LastSeconds += fight.Seconds - _last;
            _last = fight.Seconds;
            float lowest = fight.Heroes.Min(static hero => hero.Stats.HealthShare);
            third.Lowest = MathF.Min(third.Lowest, lowest);
            IsFrightening |= boss.HealthShare < 0.5f && lowest < BossFight.InDanger;
        }

        private Third Now(BaseStats boss) => Thirds[BossFight.ThirdOf(boss)];
    }

    private sealed class Third
    {
        public float Seconds { get; set; }
        public float Lowest { get; set; } = 1;
        public int Potions { get; set; }
    }
}
