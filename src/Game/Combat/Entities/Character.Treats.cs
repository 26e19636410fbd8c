using Engine.Streams;
using R3;
using Talvik.Stats;
using Talvik.Treats;

namespace Talvik.Entities;

public sealed partial class Character
{
    /// <summary>What is left of a hero's worth without any health: a healer may still be in time.</summary>
    private const float LeastFit = 0.1f;

    /// <summary>The share of health from which on a hero is as good as new: who has less falls early, and is missed.</summary>
    private const float Fit = 0.8f;

    private readonly CurrentValue<List<Treat>> _treats = new([]);
    private readonly CurrentValue<float> _fitness = new(1);

    /// <summary>What this hero has picked up on the way, and keeps until the run ends.</summary>
    public Observable<List<Treat>> ObserveTreats => _treats;

    public bool Has(Treat treat) => _treats.Value.Contains(treat);

    /// <summary>Whether they have something that must not come together with it.</summary>
    public bool Spoils(Treat treat) => _treats.Value.Exists(treat.IsSpoiltBy);

    /// <summary>
    /// Whether it would do nothing for them. Nobody gets the same twice, and nothing makes cards cheaper twice: who can play all of them need not
    /// choose.
    /// </summary>
    public bool IsPast(Treat treat) =>
        _treats.Value.Exists(other => other == treat || (treat.Stat == Stat.ManaCost && other.Stat == Stat.ManaCost));

    /// <summary>
    /// What this hero is worth in the next fight, as a share of their power: less with wounds, and more with what they have picked up. It
    /// follows their health only between fights.
    /// </summary>
    public Observable<float> ObserveFitness => _fitness;
    public float Fitness => _fitness.Value;

    /// <summary>The same without wounds.</summary>
    public float RestedFitness => _treats.Value.Aggregate(1f, static (worth, treat) => worth * treat.Worth);

    /// <summary>The share of full health that each card takes from this hero for something that they eat. It is asked in every frame.</summary>
    public float HealthPrice
    {
        get
        {
            float harm = 0;
            foreach (var treat in _treats.Value)
                foreach (var module in treat.Ability?.OnCastModules ?? [])
                    harm += module.HarmTo(Stats);
            return MathF.Max(0, harm - Stats.Shield) * 100 / (Stats.GetStatValue(Stat.Defense) + 100) / Stats.GetMaxHealth();
        }
    }

    public void TakeStock() => _fitness.Value = RestedFitness * float.Lerp(LeastFit, 1, MathF.Min(Stats.HealthShare / Fit, 1));

    public void Enjoy(Treat treat)
    {
        if (treat.Stat is { } stat) Stats.AddStatModifier(stat, treat.Factor, isMultiplier: true, modifyBase: false);
        if (treat.Ability is { } ability) AbilitySet.AddAbility(ability);
        _treats.Value = [.. _treats.Value, treat];
        TakeStock();
    }
}
