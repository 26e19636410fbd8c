namespace Talvik.Abilities;

public enum AbilityType
{
    BasicAttack = 0,
    PhysicalAbility = 1,
    MagicalAbility = 2,
    PassiveAbility = 3,
    SuperchargeAbility = 4,
}
