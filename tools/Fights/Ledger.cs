using R3;
using Talvik.Abilities;
using Talvik.Fight;
using Talvik.Stats;

namespace Fights;

/// <summary>What everybody has done in a fight.</summary>
public sealed class Ledger
{
    private const int Kinds = 3;

    private readonly Dictionary<BaseStats, int> _places = [];

    internal Ledger(Fight fight)
    {
        Damage = new float[fight.Heroes.Length * Kinds];
        Casts = new int[fight.Heroes.Length * Kinds];
        Wounds = new float[fight.Heroes.Length];
        for (int i = 0; i < fight.Heroes.Length; i++)
        {
            int first = i * Kinds;
            _places[fight.Heroes[i].Stats] = first;
            foreach (var ability in fight.Heroes[i].AbilitySet.ActionList)
                if (Abilities.Kind(ability.Type) is { } kind) Watch(ability, fired: () => Casts[first + kind]++, stopped: static () => { });
        }
        foreach (var ring in fight.Foes.SelectMany(GreatBlows.Of)) Watch(ring, fired: () => RingsLanded++, stopped: () => RingsStopped++);
    }

    /// <summary>By hero, then by plain attack, own ability and supercharge.</summary>
    public float[] Damage { get; }
    public int[] Casts { get; }

    /// <summary>What each hero has lost, healed or not, as a share of their full health.</summary>
    public float[] Wounds { get; }

    /// <summary>The part of it, of all heroes together, that plain hits took: those that no foe wears a sign for.</summary>
    public float PlainWounds { get; private set; }

    /// <summary>Health that heroes have given back.</summary>
    public float Healed { get; private set; }
    public int RingsLanded { get; private set; }
    public int RingsStopped { get; private set; }

    internal void Count(HealthChangedEvent change)
    {
        if (change.Delta < 0 && _places.TryGetValue(change.Target, out int hurt))
        {
            float share = -change.Delta / change.Target.GetMaxHealth();
            Wounds[hurt / Kinds] += share;
            if (change.Source.IsUnannounced) PlainWounds += share;
        }
        if (change.Source.Entity is not { } who || !_places.TryGetValue(who, out int first)) return;
        if (change.Delta > 0) Healed += change.Delta;
        else if (Abilities.Kind(change.Source.AbilityType) is { } kind) Damage[first + kind] -= change.Delta;
    }

    private static void Watch(Ability ability, Action fired, Action stopped)
    {
        bool prepares = false;
        ability.ObservePhase().Subscribe(phase =>
        {
            if (prepares && phase == AbilityPhase.InProgress) fired();
            else if (prepares) stopped();
            prepares = phase == AbilityPhase.Casting;
        });
    }
}
