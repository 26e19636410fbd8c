namespace Talvik.Abilities;

// While it is wound up it asks for something, and players tell great blows apart by that word.
public static partial class GreatBlows
{
    /// <summary>What has to be done about it.</summary>
    public static BlowAnswer AnswerTo(Ability blow)
    {
        foreach (var module in blow.OnChannelModules)
            if (module is AbilityBlowAnswerModule { Answer: var answer }) return answer;
        return BlowAnswer.Stop;
    }

    /// <summary>What answers it as a rule, also before its shield is up and when that is broken. Players tell great blows apart by that word.</summary>
    internal static BlowAnswer KindOf(Ability blow) => PutsUpShield(blow) ? BlowAnswer.Strike : AnswerTo(blow);

    /// <summary>What players are asked to do about it now, whether or not anybody can. Cards and signs say it.</summary>
    public static BlowAnswer CallOf(Ability blow) =>
        AnswerTo(blow) is var answer and not BlowAnswer.Stop ? answer : IsBarricaded(blow.AbilitySource.Stats!) ? BlowAnswer.Strike : BlowAnswer.Stop;

    /// <summary>Whether it comes down on a place where nobody will be hit, as it looks now.</summary>
    public static bool IsWasted(Ability blow) => AnswerTo(blow) is BlowAnswer.Stop or BlowAnswer.Strike
        && BlowRing.HitsAllInside(blow) && blow.Rings.Count > 0 && !blow.Rings.Exists(static ring => ring.MarksAnybody);
}
