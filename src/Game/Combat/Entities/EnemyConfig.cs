using Engine.Content;
using Talvik.Presentation.Entities;
using Talvik.Stats;

namespace Talvik.Entities;

/// <summary>A foe.</summary>
public sealed class EnemyConfig : EntityConfig
{
    public bool IsBoss;

    /// <summary>What stopped its last great blow does not stop the next one.</summary>
    public bool IsWary;

    /// <summary>It leads its fight: it is out of breath when it is as good as beaten, and whoever helps it gives up when it falls.</summary>
    public bool IsMiniBoss;

    /// <summary>A great boss or a mini-boss.</summary>
    public bool LeadsFight => IsBoss || IsMiniBoss;
    public CombatBehaviourType BehaviourType;

    /// <summary>It has no bar over its head: it lies on somebody who has one.</summary>
    public bool IsBarless;

    /// <summary>What is said of it before anybody has met it, and afterwards what it does in a fight and what helps.</summary>
    public string Rumour = "", Advice = "";

    /// <summary>What any boss says as the squad comes in, and as it falls. Of several lines one is said, and they take turns.</summary>
    public string FirstWords = "", LastWords = "";

    /// <summary>What the squad has found out when it beats a great boss for the first time.</summary>
    public string Clue = "";

    /// <summary>Metres that others keep away from its middle. Left out, it needs as much room as any foe.</summary>
    public float? WalkerRadius;

    [Authored] private EntityDeathEffectConfig _deathEffectConfig = EntityDeathEffectConfig.DefaultWithFade;
    [Authored] private EntityHitEffectConfig _hitEffectConfig = EntityHitEffectConfig.Default;

    public override EntityDeathEffectConfig DeathConfig => _deathEffectConfig;
    public override EntityHitEffectConfig HitConfig => _hitEffectConfig;

    /// <summary>Whether players take both for the same: they speak with one voice.</summary>
    public bool IsLike(EnemyConfig other) => this == other || EntityTags.Intersect(other.EntityTags).Any();

    /// <summary>Which foe this fighter is, if they are one.</summary>
    public static EnemyConfig? Of(BaseStats? fighter) => fighter?.ComponentCache.GetCachedComponent<EntityConfig>() as EnemyConfig;
}

/// <summary>Whether a foe comes, turns on the spot or does neither.</summary>
public enum CombatBehaviourType
{
    Pursue = 0,
    Stationary = 1,
    Static = 2,
}
