using Engine.Content;
using Talvik.StatusEffects;

namespace Talvik.Characters.Stats;

/// <summary>The numbers that a fighter starts with, and the tables by which they grow.</summary>
public sealed class StatsConfig : Asset
{
    public float MaxHealth = 1000;
    public float BaseAttack = 10;

    /// <summary>Hits differ by this part, up and down.</summary>
    public float AttackVariance = 0.15f;
    public float BaseDefense = 10;
    public float BaseSupport = 10;
    public float BaseThreat = 10;

    /// <summary>The higher, the sooner attacks are ready again.</summary>
    public float BaseSpeed = 40;
    public float BaseMoveSpeed = 5;

    /// <summary>Chances go from 0 to 1.</summary>
    public float BaseCritChance = 0.15f;
    public float BaseCritRate = 1.5f;
    public float BaseEvasion = 0.15f;
    public float BaseAccuracy = 1;
    public float ManaRegenOnHit = 1;
    public float ManaRegenChance = 0.2f;

    /// <summary>Cannot be pushed or pulled.</summary>
    public bool Sturdy;
    public bool Immortal;
    public bool Targetable = true;

    /// <summary>Whether plain attacks may choose it.</summary>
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

    /// <summary>The fighter's element.</summary>
    public ElementalType? Type;

    /// <summary>These never land on it.</summary>
    public StatusEffect[] StatusEffectResistances = [];
}
