using R3;
using Talvik.Abilities;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Stats;

namespace Fights.Balance;

/// <summary>Sees how one hero's supercharge fills in one fight.</summary>
internal sealed class BoltWatch : IDisposable
{
    /// <summary>So many foes are one.</summary>
    private const int Crowd = 3;

    private readonly Fight _fight;
    private readonly int _slot;
    private readonly AbilitySuperchargeModule _charge;
    private readonly IDisposable _subscriptions;
    private readonly Dictionary<(Ability, double), float> _presses = [];
    private float _progress;
    private bool _isSweep;
    private float? _usedAt;

    public BoltWatch(Fight fight, Character hero, int room)
    {
        (_fight, _slot, Hero, Room) = (fight, Array.IndexOf(fight.Heroes, hero), hero.ID, room);
        var ability = hero.AbilitySet.Supercharge!;
        _charge = (AbilitySuperchargeModule)ability.ChargeModule;
        _progress = _charge.Progress;
        WasReady = _charge.IsDone;
        _subscriptions = Disposable.Combine(
            Observable.Merge(hero.AbilitySet.Hit(), hero.AbilitySet.Heal(), hero.Stats.OnHealthChanged).Subscribe(Count),
            hero.AbilitySet.Hit().Subscribe(Sweep),
            ability.ObservePhase().Where(static phase => phase == AbilityPhase.Casting).Subscribe(_ => Use()));
    }

    /// <summary>One for each hero who has one.</summary>
    public static List<BoltWatch> All(Fight fight, int room) =>
        [.. fight.Heroes.Where(static hero => hero.AbilitySet.Supercharge != null).Select(hero => new BoltWatch(fight, hero, room))];

    public string Hero { get; }

    /// <summary>Which fight of the run it is.</summary>
    public int Room { get; }

    /// <summary>Whether the fight began with a full one.</summary>
    public bool WasReady { get; }
    public int Full { get; private set; }
    public int Used { get; private set; }

    /// <summary>Seconds from a use to the next time that it was full.</summary>
    public List<float> Again { get; } = [];

    /// <summary>What each press of the usual card has filled.</summary>
    public IEnumerable<float> Presses => _presses.Values;

    /// <summary>The hero's damage in that fight: by plain attacks, the usual card and the supercharge.</summary>
    public ReadOnlySpan<float> Damage => _fight.Ledger.Damage.AsSpan(3 * _slot, 3);

    /// <summary>By what did it.</summary>
    public Dictionary<string, float> Filled { get; } = [];

    /// <summary>What each use against a crowd has taken from each foe, as a share of its full health, and whether that has fallen.</summary>
    public List<Dictionary<BaseStats, (float Lost, bool Fell)>> Sweeps { get; } = [];

    public void Dispose() => _subscriptions.Dispose();

    private void Use()
    {
        Used++;
        (_progress, _usedAt) = (0, _fight.Seconds);
        _isSweep = _fight.Foes.Count(static foe => foe is { IsDead: false, IsThing: false }) >= Crowd;
        if (_isSweep) Sweeps.Add([]);
    }

    private void Sweep(HealthChangedEvent change)
    {
        if (!_isSweep || change is not { Delta: < 0, Target.IsThing: false } || change.Source.AbilityType != AbilityType.SuperchargeAbility) return;
        float before = Sweeps[^1].GetValueOrDefault(change.Target).Lost;
        Sweeps[^1][change.Target] = (before - change.Delta / change.Target.GetMaxHealth(), change.Target.IsDead);
    }

    private void Count(HealthChangedEvent change)
    {
        float gained = _charge.Progress - _progress;
        _progress = _charge.Progress;
        if (gained <= 0) return;
        var source = change.Source;
        string by = source.Maker?.IsPlayer() != true ? "foes" : source.AbilityType?.ToString() ?? "others";
        Filled[by] = Filled.GetValueOrDefault(by) + gained;
        if (source.Ability is { } card && card.Type.IsUsualCard() && by != "foes")
            _presses[(card, card.BegunAt)] = _presses.GetValueOrDefault((card, card.BegunAt)) + gained;
        if (_progress < 1) return;
        Full++;
        if (_usedAt is { } used) Again.Add(_fight.Seconds - used);
        _usedAt = null;
    }
}
