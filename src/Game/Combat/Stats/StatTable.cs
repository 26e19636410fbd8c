namespace Talvik.Stats;

/// <summary>All stats of one fighter, each within its limits.</summary>
internal sealed class StatTable
{
    private static readonly Stat[] All = Enum.GetValues<Stat>();

    private readonly ModifibleStat[] _stats = new ModifibleStat[(int)All[^1] + 1];

    public StatTable()
    {
        foreach (var stat in All) _stats[(int)stat] = Create(stat);
    }

    public ModifibleStat this[Stat stat] => _stats[(int)stat];

    /// <summary>Sets all base values from a stat sheet. Modifiers stay in place.</summary>
    /// <param name="withTimeScale">False for a change of level or rank, which leaves the time scale alone.</param>
    public void Take(StatsConfig config, int rank, int level, bool withTimeScale)
    {
        foreach (var stat in All)
            if (withTimeScale || stat != Stat.TimeScale) this[stat].SetBaseValue(config.GetStatValue(stat, rank, level));
    }

    private static ModifibleStat Create(Stat stat) => stat switch
    {
        Stat.Evasion or Stat.Accuracy or Stat.CritChance or Stat.MaxHealthMultiplier => new ModifibleStat(min: 0, max: 1),
        Stat.Attack or Stat.Defense or Stat.MoveSpeed or Stat.MaxHealth or Stat.CritRate
            or Stat.AbilityCooldownSpeed or Stat.Support or Stat.Speed or Stat.TimeScale or Stat.ManaCost
            => new ModifibleStat(min: 0, max: null),
        _ => new ModifibleStat(min: null, max: null),
    };
}
