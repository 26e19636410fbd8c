using Talvik.Generation;

namespace Talvik.Quests;

/// <summary>A row in a list of quests. Exactly one of its two forms is set.</summary>
public sealed class QuestEntryContainerModel
{
    public QuestEntryModel? QuestEntryModel;
    public QuestEntryBranchModel? QuestEntryBranchModel;

    public string Whereabouts => ((QuestRowModel?)QuestEntryModel ?? QuestEntryBranchModel)!.Whereabouts;

    /// <summary>A branch row if claiming the quest opens one of the realm's side paths, else a plain one.</summary>
    /// <param name="level">The realm level of the quest, counted from 0.</param>
    public static QuestEntryContainerModel Create(RealmQuest quest, float previousProgress, float progress, QuestState state, int level,
        IEnumerable<DungeonTheme> linkedThemes, Action? onClaimClicked = null)
    {
        QuestRowModel row = linkedThemes.FirstOrDefault(theme => theme.EvolutionLevelRequired == level + 1) is { } opened
            ? new QuestEntryBranchModel(quest, previousProgress, progress, state, level + 1, opened)
            : new QuestEntryModel(quest, previousProgress, progress, state, level + 1);
        row.OnClaimClicked = onClaimClicked;
        return new() { QuestEntryModel = row as QuestEntryModel, QuestEntryBranchModel = row as QuestEntryBranchModel };
    }
}
