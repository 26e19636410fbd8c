namespace Talvik.Abilities;

public enum AbilityType
{
    BasicAttack = 0,
    PhysicalAbility = 1,
    MagicalAbility = 2,
    PassiveAbility = 3,
    SuperchargeAbility = 4,
}

public static class AbilityTypes
{
    /// <summary>Whether somebody decides when it is cast. Plain blows and passive abilities come by themselves.</summary>
    public static bool IsCard(this AbilityType type) => type is not (AbilityType.BasicAttack or AbilityType.PassiveAbility);

    /// <summary>Whether a hero's card casts it as long as no supercharge is full.</summary>
    public static bool IsUsualCard(this AbilityType type) => type is AbilityType.PhysicalAbility or AbilityType.MagicalAbility;

    /// <summary>What players call it.</summary>
    public static string Word(this AbilityType type) => type switch
    {
        AbilityType.BasicAttack => "Plain hit",
        AbilityType.PassiveAbility => "Passive",
        AbilityType.SuperchargeAbility => "Great trick",
        _ => "Card",
    };
}
