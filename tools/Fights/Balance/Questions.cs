using R3;
using Talvik.Abilities;
using Talvik.Fight;
using Talvik.Stats;

namespace Fights.Balance;

/// <summary>Counts what foes asked for in a fight, and how much of it came to nothing: for one thing alone, and for two at once.</summary>
public sealed class Questions : IDisposable
{
    /// <summary>Seconds before a great blow in which a card has to be ready at the latest: nobody presses sooner.</summary>
    private const float Press = 0.7f;

    /// <summary>Seconds within which a great blow has hit all whom it hits.</summary>
    private const float Lands = 1;

    private readonly CombatService _combat;
    private readonly Fight _fight;
    private readonly IDisposable _watch;

    /// <summary>When each great blow began that a card could have answered since.</summary>
    private readonly Dictionary<Ability, double> _answerable = [];

    /// <summary>Who has just struck without leaving anybody a chance.</summary>
    private (BaseStats? Foe, float At) _unfair;

    public Questions(CombatService combat, Fight fight)
    {
        (_combat, _fight) = (combat, fight);
        CouldPair = fight.Foes.SelectMany(static foe => GreatBlows.Of(foe).Select(blow => (Foe: foe, Call: GreatBlows.CallOf(blow))))
            .Where(static asked => asked.Call != BlowAnswer.Wait)
            .ToLookup(static asked => asked.Call, static asked => asked.Foe) is { Count: > 1 } words
            && words.SelectMany(static foes => foes).Distinct().Count() > 1;
        _watch = Disposable.Combine(
            GreatBlows.ObserveStopped(combat).Merge(GreatBlows.ObserveCutShort(combat))
                .Where(static blow => GreatBlows.AnswerTo(blow) != BlowAnswer.Wait)
                .Subscribe(blow => Count(blow, isMissed: false)),
            GreatBlows.ObserveLanded(combat).Subscribe(blow => Count(blow, isMissed: true)),
            Observable.EveryUpdate().Subscribe(_ => Look()),
            combat.OnHealthChanged.Subscribe(CountFall));
    }

    /// <summary>Whether two of the foes can ask for different things.</summary>
    public bool CouldPair { get; }

    /// <summary>How many great blows came alone and as one of two, and how many of them have landed.</summary>
    public int Alone { get; private set; }
    public int AloneMissed { get; private set; }
    public int Paired { get; private set; }
    public int PairedMissed { get; private set; }

    /// <summary>How many great blows have landed although no card was ready for them at any time, and how many heroes fell to those.</summary>
    public int Unfair { get; private set; }

    /// <summary>How many of them somebody could have answered who had spent a card that asked to be kept.</summary>
    public int OwnRisk { get; private set; }
    public int UnfairFalls { get; private set; }

    public void Dispose() => _watch.Dispose();

    /// <summary>How often players had no chance, which nobody forgives who has done what the cards said.</summary>
    public static string TellUnfair(Questions[] fights)
    {
        return $"in 100 fights {Count(static fight => fight.Unfair)} great blows landed for which no card was ever ready, "
            + $"{Count(static fight => fight.OwnRisk)} of them after one was spent that asked to be kept, and {Count(static fight => fight.UnfairFalls)} heroes fell to them";

        string Count(Func<Questions, int> count) => $"{100 * fights.Average(count):f1}";
    }

    private void Look()
    {
        foreach (var blow in GreatBlows.FindWoundUp(_combat))
            if (_answerable.GetValueOrDefault(blow, -1) != blow.BegunAt && Array.Exists(_fight.Heroes, hero => Answers(hero.ReadyCard, blow)))
                _answerable[blow] = blow.BegunAt;
    }

    private static bool Answers(Ability? card, Ability blow) => card != null && GreatBlows.Stops(card, blow, later: Press);

    private void CountFall(HealthChangedEvent change)
    {
        if (_fight.IsHero(change.Target) && change is { Delta: < 0, Target.IsDead: true } && change.Source.Maker == _unfair.Foe
            && _fight.Seconds - _unfair.At < Lands) UnfairFalls++;
    }

    private void Count(Ability blow, bool isMissed)
    {
        int missed = isMissed ? 1 : 0;
        if (isMissed && _answerable.GetValueOrDefault(blow, -1) != blow.BegunAt)
        {
            Unfair++;
            if (Array.Exists(_fight.Heroes, hero => !hero.Stats.IsDead && GreatBlows.IsMeantFor(hero, blow) && !hero.IsOwedAnswer)) OwnRisk++;
            _unfair = (blow.AbilitySource.Stats, _fight.Seconds);
        }
        if (GreatBlows.FindPartner(blow) != null) (Paired, PairedMissed) = (Paired + 1, PairedMissed + missed);
        else (Alone, AloneMissed) = (Alone + 1, AloneMissed + missed);
    }
}
