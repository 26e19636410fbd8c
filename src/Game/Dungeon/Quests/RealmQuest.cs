using Engine.Content;
using Engine.Ui;
using Talvik.Generation;
using Talvik.Inventory;

namespace Talvik.Quests;

/// <summary>What has to be done to raise a realm to its next level.</summary>
public sealed class RealmQuest : Asset
{
    /// <summary>What the quest measures.</summary>
    [Authored(Required = true)] private IQuestObjective _questObjective = null!;

    /// <summary>The progress at which the quest is complete.</summary>
    [Authored(Min = 1)] public float TargetValue = 1;

    /// <summary>Replaces the sentence that the objective would write.</summary>
    public string TitleOverrideText = "";
    public List<InventoryItemQuantity> Rewards = [];

    /// <summary>How the realm changes while the quest is on.</summary>
    public List<DungeonDefinition.RoomOverride> CoreOverrides = [];
    public List<DungeonDefinition.BranchDefinition> Branches = [];

    /// <summary>What was reached in a failed run does not count.</summary>
    public bool DiscardProgressOnFailure;

    public IQuestObjective Objective => _questObjective;
    public string QuestObjectiveText =>
        TitleOverrideText.Length > 0 ? TitleOverrideText : _questObjective.GenerateObjectiveText(TargetValue);
    public Sprite? QuestObjectiveIcon => _questObjective.ObjectiveIcon;

    /// <summary>It counts these.</summary>
    public bool Collects(Item item) => _questObjective is CollectItemObjective objective && objective.IsTarget(item);
}
