namespace Talvik.Challenges;

/// <param name="StartValue">The counter when the challenge was assigned.</param>
/// <param name="Progress">The counter's growth since then, at most the target.</param>
public readonly record struct DailyChallengeState(bool Claimed, bool Completed, int StartValue, int Progress)
{
    public static DailyChallengeState Default(int startValue) => new(false, false, startValue, 0);
}
