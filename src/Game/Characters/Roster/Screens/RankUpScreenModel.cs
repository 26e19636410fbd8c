using Talvik.Inventory;
using Talvik.SkillTree;

namespace Talvik.Roster;

/// <summary>A hero now and one rank higher, and what the step costs.</summary>
public sealed class RankUpScreenModel
{
    public RankStats CurrentRank;

    /// <summary>At the last rank, that rank again.</summary>
    public RankStats NextRank;
    public int Tokens;

    /// <summary>The item that stands in for missing tokens, with how many are held.</summary>
    public ItemQuantityModel? TokenAlternatives;
    public int NextRankCost;
    public bool CanRankUp;

    /// <summary>Those for whose next rank too few of that item are left then.</summary>
    public List<string> Waiting = [];

    /// <summary>What the hero can learn then.</summary>
    public SkillTreeNodeInfoModel? Lesson;
    public Action? OnDismissClicked;
    public Action? OnRankUpClicked;

    public RankUpScreenModel(CharacterConfig character, CharacterState state, ItemQuantityModel? tokenAlternatives, bool canRankUp)
    {
        CurrentRank = new RankStats(character, state, canRankUp);
        int next = Math.Min(state.Rank + 1, CurrentRank.Character.MaxRank);
        NextRank = new RankStats(character, state with { Rank = next }, canRankUp: false);
        Tokens = state.Tokens;
        TokenAlternatives = tokenAlternatives;
        NextRankCost = character.StatsConfig?.RankConfig?.GetRank(next)?.TokenCost ?? 0;
        CanRankUp = canRankUp;
    }
}
