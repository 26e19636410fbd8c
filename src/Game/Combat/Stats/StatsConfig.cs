using Engine.Content;
using Talvik.Roster;
using Talvik.StatusEffects;

namespace Talvik.Stats;

/// <summary>The numbers that a fighter starts with, and the tables by which they grow.</summary>
public sealed class StatsConfig : Asset
{
    public float MaxHealth = 1000;
    public float BaseAttack = 10;

    /// <summary>Random spread of each hit's damage, up and down, as a share.</summary>
    public float AttackVariance = 0.15f;
    public float BaseDefense = 10;
    public float BaseSupport = 10;
    public float BaseThreat = 10;

    /// <summary>The higher, the sooner attacks are ready again.</summary>
    public float BaseSpeed = 40;
    public float BaseMoveSpeed = 5;

    /// <summary>Chance of a critical hit, from 0 to 1.</summary>
    public float BaseCritChance = 0.15f;
    public float BaseCritRate = 1.5f;
    public float BaseEvasion = 0.15f;
    public float BaseAccuracy = 1;
    public float ManaRegenOnHit = 1;
    public float ManaRegenChance = 0.2f;

    /// <summary>Cannot be pushed or pulled.</summary>
    public bool Sturdy;

    /// <summary>
    /// Of a foe: the share of a hero's full health that its great blow takes at most, together with others that come at the same time. 1 sets no
    /// limit.
    /// </summary>
    public float GreatestBlow = 0.5f;

    public bool Immortal;
    public bool Targetable = true;

    /// <summary>Whether basic attacks may choose this fighter as their target.</summary>
    public bool AutoAttackable = true;
    public float AlertnessInTime = 0.5f;
    public float AlertnessOffTime = 2;

    /// <summary>Share of the attack that heals one friend, or a whole group.</summary>
    public float SingleHealConstant = 20;
    public float GroupHealConstant = 100;

    /// <summary>Added to the power of level and rank.</summary>
    public int BasePowerLevel;
    public CharacterLevelConfig? LevelConfig;
    public CharacterRankConfig? RankConfig;

    /// <summary>The fighter's clique.</summary>
    public ElementalType? Type;

    /// <summary>Status effects that never land on this fighter.</summary>
    public StatusEffect[] StatusEffectResistances = [];

    /// <summary>What a fighter of this rank and level has before anything changes it.</summary>
    public float GetStatValue(Stat stat, int rank, int level) => GetBaseValue(stat)
        + (RankConfig?.GetRank(rank)?.StatBonuses.Find(bonus => bonus.Stat == stat).Bonus ?? 0)
        + (LevelConfig?.GetLevel(level)?.StatBonuses.Find(bonus => bonus.Stat == stat).Bonus ?? 0);

    public int GetPowerLevel(int rank, int level) =>
        (RankConfig?.GetRank(rank)?.PowerLevel ?? 0) + (LevelConfig?.GetLevel(level)?.PowerLevel ?? 0) + BasePowerLevel;

    private float GetBaseValue(Stat stat) => stat switch
    {
        Stat.Attack => BaseAttack,
        Stat.Defense => BaseDefense,
        Stat.Evasion => BaseEvasion,
        Stat.Accuracy => BaseAccuracy,
        Stat.MoveSpeed => BaseMoveSpeed,
        Stat.Threat => BaseThreat,
        Stat.MaxHealth => MaxHealth,
        Stat.CritChance => BaseCritChance,
        Stat.CritRate => BaseCritRate,
        Stat.Support => BaseSupport,
        Stat.Speed => BaseSpeed,
        Stat.Sturdy => Sturdy ? 1 : 0,
        Stat.Immortal => Immortal ? 1 : 0,
        Stat.Untargetable => Targetable ? 0 : 1,
        Stat.AutoAttackable => AutoAttackable ? 1 : 0,
        Stat.MaxHealthMultiplier or Stat.AbilityCooldownSpeed or Stat.TimeScale or Stat.Visibility or Stat.ManaCost => 1,
        _ => 0,
    };
}
