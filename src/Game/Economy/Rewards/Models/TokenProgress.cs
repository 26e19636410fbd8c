using Talvik.Roster;

namespace Talvik.Rewards;

/// <summary>How an award moves a hero's token bar.</summary>
public abstract class TokenProgress
{
    public int PreviousTokens;

    /// <summary>The whole price if the award has unlocked the hero, so that the bar ends full.</summary>
    public int CurrentTokens;

    /// <summary>Tokens that the award has brought, with those that were spent at once to unlock the hero.</summary>
    public int GainedTokens;
    public bool IsMaxRank;

    /// <summary>Tokens for the hero's next step: to be unlocked, or the next rank.</summary>
    public int NextRankCost;

    protected TokenProgress()
    {
    }

    protected TokenProgress(CharacterConfig character, CharacterState previousState, CharacterState newState)
    {
        var next = character.StatsConfig?.RankConfig?.GetRank(previousState.Unlocked ? newState.Rank + 1 : previousState.Rank);
        (IsMaxRank, NextRankCost) = (next == null, next?.TokenCost ?? 0);
        PreviousTokens = previousState.Tokens;
        bool unlocks = !previousState.Unlocked && newState.Unlocked;
        CurrentTokens = unlocks ? NextRankCost : newState.Tokens;
        GainedTokens = newState.Tokens - PreviousTokens + (unlocks ? NextRankCost : 0);
    }

    /// <summary>How full a bar of tokens is, from 0 to 1. Without a cost it is empty.</summary>
    public static float Share(int tokens, int? cost) => cost > 0 ? Math.Clamp((float)tokens / cost.Value, 0, 1) : 0;

    /// <summary>How full the bar is, from 0 to 1.</summary>
    /// <param name="progress">How far the animation has come, from 0 to 1.</param>
    public float FillAt(float progress)
    {
        float from = Fraction(PreviousTokens), to = Fraction(CurrentTokens);
        return progress >= 1 ? to : from + Math.Max(0, progress) * (to - from);
    }

    /// <summary>The text on the bar.</summary>
    public string TextAt(float progress)
    {
        int tokens = TokensAt(progress);
        return IsMaxRank ? $"{tokens}" : $"{tokens}/{NextRankCost}";
    }

    private protected int TokensAt(float progress) =>
        (int)MathF.Round(PreviousTokens + Math.Clamp(progress, 0, 1) * (CurrentTokens - PreviousTokens));

    private float Fraction(int tokens) => IsMaxRank ? 1 : Share(tokens, NextRankCost);
}
