using R3;
using Talvik.Abilities;
using Talvik.Entities;
using Talvik.Fight;

namespace Fights.Balance;

/// <summary>Sees how one hero's supercharge fills in one fight.</summary>
internal sealed class BoltWatch : IDisposable
{
    private readonly Fight _fight;
    private readonly int _slot;
    private readonly AbilitySuperchargeModule _charge;
    private readonly IDisposable _subscriptions;
    private readonly Dictionary<(Ability, double), float> _presses = [];
    private float _progress;
    private float? _usedAt;

    public BoltWatch(Fight fight, Character hero, int room)
    {
        (_fight, _slot, Hero, Room) = (fight, Array.IndexOf(fight.Heroes, hero), hero.ID, room);
        var ability = hero.AbilitySet.Supercharge!;
        _charge = (AbilitySuperchargeModule)ability.ChargeModule;
        _progress = _charge.Progress;
        _subscriptions = Disposable.Combine(
            Observable.Merge(hero.AbilitySet.Hit(), hero.AbilitySet.Heal(), hero.Stats.OnHealthChanged).Subscribe(Count),
            ability.ObservePhase().Where(static phase => phase == AbilityPhase.Casting).Subscribe(_ => Use()));
    }

    public string Hero { get; }

    /// <summary>Which fight of the run it is.</summary>
    public int Room { get; }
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

    public void Dispose() => _subscriptions.Dispose();

    private void Use()
    {
        Used++;
        (_progress, _usedAt) = (0, _fight.Seconds);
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
