namespace Talvik.Stats;

/// <summary>The numbers that a fighter has. Their values are written in data, so they stay as they are.</summary>
public enum Stat
{
    Attack = 0,
    Defense = 1,
    Evasion = 2,
    Accuracy = 3,
    MoveSpeed = 4,
    Threat = 5,
    MaxHealth = 6,
    CritChance = 8,
    CritRate = 9,
    HealthRegen = 10,
    Stun = 11,
    MaxHealthMultiplier = 12,
    AbilityCooldownSpeed = 15,
    Support = 17,
    Sturdy = 18,
    Immortal = 19,
    Untargetable = 20,
    AutoAttackable = 21,
    DamageBonus = 22,
    Speed = 25,
    TimeScale = 26,
    Dot = 27,
    Visibility = 28,

    /// <summary>Factor on what a hero's cards cost.</summary>
    ManaCost = 29,
}
