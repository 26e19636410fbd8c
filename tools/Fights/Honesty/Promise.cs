namespace Fights.Honesty;

/// <summary>What every fight promises its player. The method of <see cref="Promises"/> that has the same name looks after it.</summary>
public enum Promise
{
    TimeToAct,
    SomeCardActs,
    EachWordOnce,
    OpenMeansOpen,
    HitIsPaidFor,
    AnsweredMeansCalm,
    PressCounts,
    SoonComes,
    GreatLossIsAnnounced,
    BarsTellTheLoss,
    PraiseIsEarned,
    MissIsFelt,
    NobodyJustGivesUp,
    SomethingToDo,
}

/// <summary>A promise that was not kept.</summary>
public sealed record Untruth(Promise Promise, float Second, string What);
