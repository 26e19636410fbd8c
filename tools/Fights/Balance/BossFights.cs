using Fights.Players;
using R3;
using Talvik.Abilities;
using Talvik.Encounters;
using Talvik.Fight;
using Talvik.Stats;
using Talvik.Summons;

namespace Fights.Balance;

/// <summary>
/// Every great boss against rested squads, fight by fight: how soon it is felt, how long nothing is asked or feared, and what each third of
/// its health brings. A mean over whole fights hides a dull half minute.
/// </summary>
/// <param name="tells">Tells every fight blow by blow too.</param>
/// <param name="isMini">Those of mini-bosses instead.</param>
internal sealed class BossFights(bool tells, bool isMini = false) : ITask
{
    private const float Longest = 300;

    /// <summary>The boss's power beside the squad's: players come with about so much of a lead.</summary>
    private const float Odds = 0.83f;

    /// <summary>The share of a hero's health below which players are afraid for them.</summary>
    private const float InDanger = 0.35f;

    private static readonly Skill?[] Hands = [null, Skill.Middling, Skill.Good];

    public bool Run(int first, int count)
    {
        BossFight[] all = [.. ITask.PlayAll(first, count, PlayAll).SelectMany(static fights => fights)];
        foreach (string line in all.SelectMany(static fight => fight.Told)) Console.WriteLine(line);
        foreach (var boss in all.GroupBy(static fight => fight.Foes).OrderBy(static boss => boss.Key))
        {
            Console.WriteLine($"\n{boss.Key["fights/".Length..]}\n"
                + "  seed hand       won seconds | somebody below 80 % after | nothing asked or feared for | bar stands still for | "
                + "worst hit without a sign | third by third: seconds, what the weakest hero had left, great blows (! landed) | squad");
            foreach (var hand in boss.GroupBy(static fight => fight.Hand))
            {
                BossFight[] fights = [.. hand];
                foreach (var fight in fights) Console.WriteLine(fight);
                var lastBlows = fights.Where(static fight => fight.IsWon).CountBy(static fight => fight.LastBlow)
                    .OrderByDescending(static blow => blow.Value);
                Console.WriteLine($"  {Skill.NameOf(hand.Key)}: {100 * fights.Average(static fight => fight.IsWon ? 1.0 : 0):f0} % won; "
                    + $"in the middle fight {Middle(static fight => fight.Seconds)} s, "
                    + $"below 80 % after {Middle(static fight => fight.FirstWound)} s, "
                    + $"nothing for {Middle(static fight => fight.LongestPeace)} s, "
                    + $"bar still for {Middle(static fight => fight.LongestStandstill)} s, "
                    + $"locked without a word for {Middle(static fight => fight.LongestLock)} s, at most {fights.Max(static fight => fight.LongestLock):f0} s\n"
                    + $"    in the last third {Middle(static fight => fight.LastSeconds)} s, "
                    + $"weakest hero {Middle(static fight => 100 * fight.LastLowest)} %, "
                    + $"somebody below 35 % in {Share(static fight => fight.LastLowest < InDanger)} %; "
                    + $"a potion in {Share(static fight => fight.Potions > 0)} %, "
                    + $"{fights.Average(static fight => fight.Potions):f1} a fight; "
                    + $"{fights.Average(static fight => fight.LastBlows):f1} great blows, "
                    + $"{fights.Average(static fight => fight.LastLanded):f1} landed\n"
                    + $"    storm in {Share(static fight => fight.Storm.From != null)} %, {Stage(static storm => storm.From)}, "
                    + $"awaited for {fights.Average(static fight => fight.StormAwaited):f1} s, "
                    + $"at most {fights.Max(static fight => fight.StormAwaited):f1} s, "
                    + $"over {Stage(static storm => storm.Until)}, "
                    + $"then on its knees for {Seconds(static fight => fight.GotUpAfter - fight.Storm.Until?.Seconds)} s, "
                    + $"last stand {Seconds(static fight => fight.IsWon ? fight.Seconds - fight.GotUpAfter : null)} s; "
                    + $"last blow: {string.Join(", ", lastBlows.Select(static blow => $"{blow.Key} {blow.Value}"))}");

                string Share(Func<BossFight, bool> fits) => $"{100 * fights.Average(fight => fits(fight) ? 1.0 : 0):f0}";
                string Stage(Func<(Moment? From, Moment? Until), Moment?> moment) =>
                    $"{Seconds(fight => moment(fight.Storm)?.Seconds)} s at {Seconds(fight => 100 * moment(fight.Storm)?.Health)} %";
                string Seconds(Func<BossFight, float?> value) => fights.Select(value).OfType<float>().Order().ToArray() is [_, ..] all
                    ? $"{all[all.Length / 2]:f0} ({all[all.Length / 10]:f0} to {all[all.Length * 9 / 10]:f0})" : "-";
                string Middle(Func<BossFight, float> value) => $"{fights.Select(value).Order().ElementAt(fights.Length / 2):f0}";
            }
        }
        return true;
    }

    private List<BossFight> PlayAll(FightGame game, int seed) => [
        .. from foes in game.Assets.All<EncounterEvent>()
           where foes.AssetName.StartsWith("fights/") && foes.AllEnemies().Any(foe => isMini ? foe.IsMiniBoss : foe.IsBoss)
           from hand in Hands
           select Play(game, foes, seed, hand)];

    private BossFight Play(FightGame game, EncounterEvent foes, int seed, Skill? hand)
    {
        var summons = game.Service<SummonService>();
        summons.SetPlayerSummon(summons.GetAllSummonAbilities().First());
        game.Equip();
        var fight = RestedFight.Prepare(game, foes, seed, Odds);
        var played = new BossFight(foes.AssetName, hand, seed);
        using var watch = played.Watch(game.Service<CombatService>(), fight);
        using var listener = tells ? ToldRuns.Listen(game, fight, $"Seed {seed}, {Skill.NameOf(hand)}", played.Told) : Disposable.Empty;
        fight.Play(IPlayer.Of(game, hand), Longest);
        played.End(fight);
        return played;
    }

    /// <param name="Health">The share that the boss had left.</param>
    private sealed record Moment(float Seconds, float Health);

    private sealed class BossFight(string foes, Skill? hand, int seed)
    {
        /// <summary>The share of a hero's health from which on a wound frightens.</summary>
        private const float Frightening = 0.2f;

        /// <summary>The share of its health below which a boss's bar seems to stand still.</summary>
        private const float Still = 0.02f;

        /// <summary>Seconds after a great blow has fallen in which its wounds come.</summary>
        private const float BlowLasts = 2;

        private readonly List<string>[] _blows = [[], [], []];
        private readonly float[] _seconds = new float[3], _lowest = [1, 1, 1];
        private float _lastEvent, _lockedSince, _peaceSince, _lastStep, _stepHealth = 1, _lastSecond, _lastLanding = -10, _worstHit;
        private string _worstFoe = "", _squad = "";

        public string Foes => foes;
        public Skill? Hand => hand;
        public List<string> Told { get; } = [];
        public float Seconds { get; private set; }
        public bool IsWon { get; private set; }
        public float FirstWound { get; private set; } = float.PositiveInfinity;
        public float LongestPeace { get; private set; }
        public float LongestStandstill { get; private set; }

        /// <summary>Seconds in which nothing was asked for, and nothing could hurt the boss.</summary>
        public float LongestLock { get; private set; }

        public float LastSeconds => _seconds[2];
        public float LastLowest => _lowest[2];
        public int LastBlows { get; private set; }
        public int LastLanded { get; private set; }
        public int Potions { get; private set; }

        /// <summary>When it began, and when all of its blows were answered.</summary>
        public (Moment? From, Moment? Until) Storm { get; private set; }

        /// <summary>Seconds in which nothing hurt the boss before that began.</summary>
        public float StormAwaited { get; private set; }

        /// <summary>Seconds until it got up for its last stand.</summary>
        public float? GotUpAfter { get; private set; }

        /// <summary>What brought the boss down.</summary>
        public string LastBlow { get; private set; } = "";

        public override string ToString() => $"  {seed,4} {Skill.NameOf(hand),-10} {(IsWon ? "yes" : "no "),3} {Seconds,5:f0} s | "
            + $"{FirstWound,4:f0} s | {LongestPeace,4:f0} s from {_peaceSince,3:f0} s | "
            + $"{LongestStandstill,4:f0} s | {100 * _worstHit,3:f0} % {_worstFoe,-16} | "
            + string.Join(" / ", _blows.Select(TellThird)) + $" | {_squad}";

        private string TellThird(List<string> blows, int third) =>
            $"{_seconds[third]:f0} s {100 * _lowest[third]:f0} % {string.Join(", ", blows)}";

        public IDisposable Watch(CombatService combat, Fight fight)
        {
            var boss = fight.Foes[0];
            var phases = combat.ObserveActiveEnemies.Select(static foes => foes.SelectMany(GreatBlows.Of)
                .Select(static blow => blow.ObservePhase().Pairwise().Select(phase => (Blow: blow, phase.Previous, phase.Current))).Merge())
                .Switch();
            return Disposable.Combine(
                phases.Subscribe(phase =>
                {
                    if (phase.Current == AbilityPhase.Casting) Note(phase.Blow.Name, ThirdOf(boss));
                    if (phase is { Previous: AbilityPhase.Casting, Current: AbilityPhase.InProgress })
                        Land(fight, phase.Blow.Name, ThirdOf(boss));
                }),
                fight.Party.PartyAbilitySet.AbilityCastSuccess.Where(static cast => cast.ChargeModule is PotionChargeModule)
                    .Subscribe(_ => Potions++),
                combat.OnHealthChanged.Subscribe(change => Count(fight, change)),
                Talvik.Abilities.Storm.Observe(combat).Subscribe(storm =>
                {
                    var now = new Moment(fight.Seconds, boss.HealthShare);
                    if (storm != null) Storm = (Storm.From ?? now, storm.IsOver ? now : null);
                }),
                combat.OnHealthChanged.Where(change => change.Target == boss && boss.IsDead && LastBlow == "")
                    .Subscribe(change => LastBlow = TellCause(change.Source)),
                Observable.EveryUpdate().Subscribe(_ => Look(fight, boss, combat)));
        }

        public void End(Fight fight)
        {
            (Seconds, IsWon) = (fight.Seconds, fight.IsWon);
            _squad = string.Join(", ", fight.Heroes.Select(static hero => hero.Config.Name));
        }

        private static string TellCause(HealthChangedSource blow) => blow switch
        {
            { AbilityType: { } type } => type.ToString(),
            { IsCombo: true } => "combo",
            { StatusEffect: { } effect } => effect.EffectName,
            _ => "something else",
        };

        private static int ThirdOf(BaseStats boss) => Math.Clamp((int)(3 * (1 - boss.HealthShare)), 0, 2);

        private void Note(string blow, int third)
        {
            _blows[third].Add(blow);
            if (third == 2) LastBlows++;
        }

        private void Land(Fight fight, string blow, int third)
        {
            _blows[third].Add($"{blow}!");
            _lastLanding = fight.Seconds;
            if (third == 2) LastLanded++;
        }

        private void KeepPeace(Fight fight, BaseStats boss, CombatService combat)
        {
            bool isAsked = GreatBlows.IsAnyWoundUp(combat) || GreatBlows.FindOpening(boss) != null
                || boss.Object.Get<AbilitySet>()!.Has(static ability =>
                    ability.OnCastModules.Exists(static module => module is AbilityRollCallModule { IsOpen: true }));
            if (isAsked || Array.Exists(fight.Heroes, static hero => hero.Stats.IsIncapacitated || hero.Stats.HealthShare < InDanger))
                _lastEvent = fight.Seconds;
            if (isAsked || !boss.IsSheltered) _lockedSince = fight.Seconds;
            LongestLock = MathF.Max(LongestLock, fight.Seconds - _lockedSince);
            if (fight.Seconds - _lastEvent > LongestPeace) (LongestPeace, _peaceSince) = (fight.Seconds - _lastEvent, _lastEvent);
        }

        private void Count(Fight fight, HealthChangedEvent change)
        {
            if (change.Delta >= 0 || !fight.IsHero(change.Target)) return;
            float share = -change.Delta / change.Target.GetMaxHealth();
            bool hasSign = change.Source.AbilityType != AbilityType.BasicAttack && fight.Seconds < _lastLanding + BlowLasts;
            if (!hasSign && share > _worstHit) (_worstHit, _worstFoe) = (share, change.Source.Entity?.Name ?? "somebody");
        }

        private void Look(Fight fight, BaseStats boss, CombatService combat)
        {
            if (float.IsInfinity(FirstWound) && Array.Exists(fight.Heroes, static hero => hero.Stats.HealthShare < 1 - Frightening))
                FirstWound = fight.Seconds;
            if (boss.IsDestroyed) return; // whoever came with a mini-boss fights on
            KeepPeace(fight, boss, combat);
            if (boss.Object.Get<LastStand>()?.NextBlow != null) GotUpAfter ??= fight.Seconds;
            int third = ThirdOf(boss);
            _seconds[third] += fight.Seconds - _lastSecond;
            if (boss.IsHeld && boss.Held <= boss.Object.Get<LastStand>()?.StormAhead) StormAwaited += fight.Seconds - _lastSecond;
            _lowest[third] = MathF.Min(_lowest[third], fight.Heroes.Min(static hero => hero.Stats.HealthShare));
            _lastSecond = fight.Seconds;
            if (boss.HealthShare < _stepHealth - Still || boss.HealthShare > _stepHealth)
                (_stepHealth, _lastStep) = (boss.HealthShare, fight.Seconds);
            LongestStandstill = MathF.Max(LongestStandstill, fight.Seconds - _lastStep);
        }
    }
}
