/*
 * Holds stat overrides for one hero, which CharacterConfigDB.ApplyCharacterRemoteConfig hands to
 * the inherited Apply together with that hero's StatsConfig.
 */
using Talvik.RemoteConfig;
using Talvik.Stats;

namespace Talvik.Roster;

/// <summary>Changed stats of a character.</summary>
public sealed class CharacterRemoteConfig : AbstractRemoteConfig<CharacterRemoteConfig, StatsConfig>
{
    /// <summary>
    /// Carries no attribute, unlike the stats below; CharacterConfigDB finds the hero by the id
    /// passed beside this object, not by this one.
    /// </summary>
    public string? Id;
    /// <summary>
    /// Nullable, so that an override of 0 differs from a value that was not given.
    /// </summary>
    [RemoteConfigValue("BasePowerLevel")] public int? PowerLevel;
    [RemoteConfigValue("MaxHealth")] public float? MaxHealth;
    [RemoteConfigValue("HealthRegenFrequency")] public float? HealthRegenFrequency;
    [RemoteConfigValue("BaseHealthRegen")] public float? HealthRegen;
    [RemoteConfigValue("BaseAttack")] public float? Attack;
    [RemoteConfigValue("AttackVariance")] public float? AttackVariance;
    [RemoteConfigValue("BaseDefense")] public float? Defense;
    [RemoteConfigValue("BaseSupport")] public float? Support;
    [RemoteConfigValue("BaseThreat")] public float? Threat;
    [RemoteConfigValue("BaseSpeed")] public float? Speed;
    [RemoteConfigValue("BaseMoveSpeed")] public float? MoveSpeed;
    [RemoteConfigValue("BaseCritChance")] public float? CritChance;
    [RemoteConfigValue("BaseCritRate")] public float? CritRate;
    [RemoteConfigValue("BaseEvasion")] public float? Evasion;
    [RemoteConfigValue("BaseAccuracy")] public float? Accuracy;
}
