namespace Talvik.Abilities;

// Players tell great blows apart by the word that answers them.
public static partial class GreatBlows
{
    /// <summary>What answers it as a rule, also before its shield is up and when that is broken.</summary>
    internal static BlowAnswer KindOf(Ability blow) => PutsUpShield(blow) ? BlowAnswer.Strike
        : AnswerTo(blow) is var answer and not BlowAnswer.Strike ? answer : BlowAnswer.Stop;
}
