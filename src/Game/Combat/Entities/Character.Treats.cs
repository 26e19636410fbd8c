using Engine.Streams;
using R3;
using Talvik.Treats;

namespace Talvik.Entities;

public sealed partial class Character
{
    private readonly CurrentValue<List<Treat>> _treats = new([]);

    /// <summary>What this hero has picked up on the way, and keeps until the run ends.</summary>
    public Observable<List<Treat>> ObserveTreats => _treats;

    public bool Has(Treat treat) => _treats.Value.Contains(treat);

    /// <summary>Whether something that does the same, and no less, is theirs already.</summary>
    public bool HasAsGood(Treat treat) => _treats.Value.Exists(other => other.Stat == treat.Stat && other.Strength >= treat.Strength);

    public void Enjoy(Treat treat)
    {
        Stats.AddStatModifier(treat.Stat, treat.Factor, isMultiplier: true, modifyBase: false);
        _treats.Value = [.. _treats.Value, treat];
    }
}
