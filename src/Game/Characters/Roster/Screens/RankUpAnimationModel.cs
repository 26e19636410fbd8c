using Talvik.SkillTree;

namespace Talvik.Roster;

/// <summary>The celebration of a new rank.</summary>
public sealed class RankUpAnimationModel(CharacterConfig character, CharacterState newState, CharacterState previousState)
{
    public RankStats NewRank = new(character, newState, canRankUp: false);
    public RankStats PreviousRank = new(character, previousState, canRankUp: false);

    /// <summary>What the hero can learn now.</summary>
    public SkillTreeNodeInfoModel? Lesson;
    public Action? OnDismissClicked;

    /// <summary>Leaves for the place where it is learnt.</summary>
    public Action? OnLearnClicked;
}
