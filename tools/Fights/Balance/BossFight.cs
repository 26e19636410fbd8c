using Fights.Players;
using R3;
using Talvik.Abilities;
using Talvik.Fight;
using Talvik.Stats;

namespace Fights.Balance;

/// <summary>How one fight against a boss went: what was asked and feared, third by third of its health.</summary>
/// <param name="hand">None for auto-play.</param>
internal sealed class BossFight(string foes, Skill? hand, int seed)
{
    /// <summary>The share of a hero's health below which players are afraid for them.</summary>
    public const float InDanger = 0.35f;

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
        return Disposable.Combine(
            ToldRuns.ObserveWinding(combat).Subscribe(blow => Note(blow.Name, ThirdOf(boss))),
            ToldRuns.ObserveFallen(combat).Subscribe(blow => Land(fight, blow.Name, ThirdOf(boss))),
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

    /// <summary>In which third of its health it is, counted from 0.</summary>
    public static int ThirdOf(BaseStats boss) => Math.Clamp((int)(3 * (1 - boss.HealthShare)), 0, 2);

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

/// <param name="Health">The share that the boss had left.</param>
internal sealed record Moment(float Seconds, float Health);
