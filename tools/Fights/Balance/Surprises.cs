using R3;
using Talvik.Abilities;
using Talvik.Fight;
using Talvik.Stats;

namespace Fights.Balance;

/// <summary>Notes what players call unfair: health that is gone at once, and great blows that no card or potion could have answered.</summary>
internal sealed class Surprises : IDisposable
{
    /// <summary>Seconds within which hardly anybody answers twice.</summary>
    private const float Moment = 4;

    private readonly CombatService _combat;
    private readonly Fight _fight;
    private readonly IDisposable _watch;
    private readonly List<(BaseStats Hero, float Second, float Share)> _wounds = [];
    private readonly Dictionary<Ability, BegunBlow> _latest = [];
    private readonly List<BegunBlow> _begun = [];

    public Surprises(CombatService combat, Fight fight)
    {
        (_combat, _fight) = (combat, fight);
        _watch = Disposable.Combine(
            combat.OnHealthChanged.Subscribe(Count),
            GreatBlows.ObserveStopped(combat).Subscribe(blow => BegunOf(blow).HasAnswer = true),
            Observable.EveryUpdate().Subscribe(_ => Look()));
    }

    /// <summary>The most that a hero lost within a moment, as a share of full health.</summary>
    public float Plunge { get; private set; }

    /// <summary>Every great blow that was begun.</summary>
    public IReadOnlyList<BegunBlow> Begun => _begun;

    public void Dispose() => _watch.Dispose();

    private void Count(HealthChangedEvent change)
    {
        var hero = change.Target;
        if (change.Delta >= 0 || !_fight.IsHero(hero)) return;
        _wounds.Add((hero, _fight.Seconds, -change.Delta / hero.GetMaxHealth()));
        _wounds.RemoveAll(wound => wound.Second < _fight.Seconds - Moment);
        Plunge = MathF.Max(Plunge, _wounds.Where(wound => wound.Hero == hero).Sum(static wound => wound.Share));
    }

    private void Look()
    {
        foreach (var blow in GreatBlows.FindWoundUp(_combat))
            if (BegunOf(blow) is { HasAnswer: false } begun) begun.HasAnswer = CanBeAnswered(blow);
    }

    private BegunBlow BegunOf(Ability blow)
    {
        if (_latest.TryGetValue(blow, out var known) && known.AskedAt == blow.BegunAt) return known;
        var begun = _latest[blow] = new BegunBlow($"{blow.AbilitySource.Stats!.Name}: {blow.Name}", blow.BegunAt);
        _begun.Add(begun);
        return begun;
    }

    private bool CanBeAnswered(Ability blow) => GreatBlows.AnswerTo(blow) == BlowAnswer.Wait || _fight.Heroes.Where(static hero => !hero.Stats.IsDead)
        .SelectMany(static hero => new[] { hero.Own(), hero.AbilitySet.Supercharge }).OfType<Ability>()
            .Concat(_fight.Party.PartyAbilitySet.PotionAbilities)
        .Any(card => card.CanCast(target: null) && GreatBlows.Stops(card, blow));
}

/// <summary>A great blow that was wound up once.</summary>
internal sealed class BegunBlow(string blow, double askedAt)
{
    public string Blow => blow;
    public double AskedAt => askedAt;

    /// <summary>Whether a card or potion was ready that would have stopped it.</summary>
    public bool HasAnswer { get; set; }
}
