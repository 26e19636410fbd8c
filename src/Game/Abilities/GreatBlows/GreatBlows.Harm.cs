namespace Talvik.Abilities;

// Some great blows hurt nobody. Then there is no need for an alarm.
public static partial class GreatBlows
{
    /// <summary>Whether it only makes foes feel better.</summary>
    public static bool OnlyHeals(Ability blow) =>
        !blow.TargetType.HasFlag(AbilityTargetType.Enemy) && blow.OnCastModules.Exists(static module => module is AbilityHealingModule);

    /// <summary>Whether it comes down on a place where nobody will be hit, as it looks now.</summary>
    public static bool IsWasted(Ability blow) => AnswerTo(blow) is BlowAnswer.Stop or BlowAnswer.Strike
        && BlowRing.Decides(blow) && blow.Rings.Count > 0 && !blow.Rings.Exists(static ring => ring.MarksAnybody);
}
