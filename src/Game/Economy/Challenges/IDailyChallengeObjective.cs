using R3;

namespace Talvik.Challenges;

/// <summary>A number that has to grow for a challenge.</summary>
public interface IDailyChallengeObjective
{
    /// <summary>By how much the number has to grow.</summary>
    int TargetValue { get; }

    /// <summary>The number now, and after every change.</summary>
    Observable<int> ObserveProgress();
}
