using Talvik.Roster;
using Talvik.Worlds;

namespace Talvik.TowerTrials;

/// <summary>The tower's menu: the next floor, and who meets whom there.</summary>
public sealed class TowerTrialsModel
{
    /// <summary>Counted from 1.</summary>
    public int CurrentFloor;
    public int FloorPowerLevel;

    /// <summary>How hard the floor is for this squad, in the word that a fight there shows.</summary>
    public CharacterDifficultyTier Difficulty;
    public int Floors;
    public List<TowerTrialsSquadMemberPanelModel> SquadMemberPanelModels = [];
    public List<EnemyPanelModel> EnemyFrontRowPanelModels = [];
    public List<EnemyPanelModel> EnemyBackRowPanelModels = [];
    public Action? StartClicked;
    public Action? BackClicked;
}

public sealed class TowerTrialsSquadMemberPanelModel(CharacterConfig character, CharacterState state)
{
    public CharacterPanelMiniModel CharacterPanelModel = new(character, state);
}
