using R3;
using Talvik.Abilities;
using Talvik.Fight;
using Talvik.Stats;

namespace Fights.Balance;

/// <summary>Notes what heroes lose in a fight: to great blows, which all wear the same sign, and to all else, which comes without one.</summary>
public sealed class Wounds : IDisposable
{
    /// <summary>Seconds after a great blow has fallen in which its wounds come.</summary>
    private const float BlowLasts = 0.8f;

    /// <summary>Seconds within which nobody is to lose much by what nobody can answer.</summary>
    public const float While = 10;

    private readonly Fight _fight;
    private readonly CompositeDisposable _watch;
    private readonly List<GreatBlow> _blows = [];
    private readonly List<string> _begun = [];
    private readonly List<Unsigned> _unsigned = [];

    public Wounds(CombatService combat, Fight fight)
    {
        _fight = fight;
        _watch =
        [
            ToldRuns.ObserveFallen(combat).Subscribe(Land),
            ToldRuns.ObserveWinding(combat).Subscribe(blow => _begun.Add(NameOf(blow))),
            combat.OnHealthChanged.Subscribe(Count),
        ];
    }

    /// <summary>Those that landed.</summary>
    public IReadOnlyList<GreatBlow> Blows => _blows;

    /// <summary>The names of all that were wound up.</summary>
    public IReadOnlyList<string> Begun => _begun;

    /// <summary>All that heroes have lost, healed or not, as a share of the squad's full health.</summary>
    public float Cost { get; private set; }

    /// <summary>The part of it that came without a sign.</summary>
    public float Unannounced { get; private set; }

    /// <summary>The most that a hero lost within a while without any sign, as a share of full health, and most of it to whom.</summary>
    public (float Share, string Foe) WorstWear { get; private set; } = (0, "nobody");

    /// <summary>The same of those who were dizzy, frozen or caught meanwhile.</summary>
    public float WorstOfHelpless { get; private set; }

    public void Dispose() => _watch.Dispose();

    private static string NameOf(Ability blow) => $"{blow.AbilitySource.Stats!.Name}: {blow.Name}";

    private void Land(Ability blow) => _blows.Add(new GreatBlow(NameOf(blow), _fight.Seconds, []));

    private void Count(HealthChangedEvent change)
    {
        var hero = change.Target;
        if (change.Delta >= 0 || !_fight.IsHero(hero)) return;
        float cost = -change.Delta / _fight.Heroes.Sum(static other => other.Stats.GetMaxHealth());
        Cost += cost;
        if (change.Source.IsUnannounced) Unannounced += cost;
        float share = -change.Delta / hero.GetMaxHealth();
        if (!change.Source.IsUnannounced)
        {
            if (_blows is [.., var blow] && blow.Second > _fight.Seconds - BlowLasts) blow.Shares[hero] = blow.Shares.GetValueOrDefault(hero) + share;
            return;
        }
        _unsigned.Add(new Unsigned(hero, change.Source.Entity?.Name ?? "somebody", _fight.Seconds, share, hero.IsIncapacitated));
        var wear = _unsigned.FindAll(wound => wound.Hero == hero && wound.Second > _fight.Seconds - While);
        float sum = wear.Sum(static wound => wound.Share);
        if (sum > WorstWear.Share)
            WorstWear = (sum, wear.GroupBy(static wound => wound.Foe).MaxBy(static foe => foe.Sum(static wound => wound.Share))!.Key);
        WorstOfHelpless = MathF.Max(WorstOfHelpless, wear.Where(static wound => wound.IsHelpless).Sum(static wound => wound.Share));
    }

    private sealed record Unsigned(BaseStats Hero, string Foe, float Second, float Share, bool IsHelpless);
}

/// <param name="Shares">What it took from each hero whom it met, as a share of their full health.</param>
public sealed record GreatBlow(string Name, float Second, Dictionary<BaseStats, float> Shares);
