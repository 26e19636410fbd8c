/*
 * Adds the theme's picture, name and description to the common quest row, read once at
 * construction, so later changes to the theme don't show.
 */
using Engine.Ui;
using Talvik.Generation;

namespace Talvik.Quests;

/// <summary>The row of a quest that opens a side path.</summary>
public sealed class QuestEntryBranchModel(
    RealmQuest quest, float previousProgress, float progress, QuestState state, int realmLevel, DungeonTheme theme)
    : QuestRowModel(quest, previousProgress, progress, state, realmLevel)
{
    public Sprite? BranchIcon = theme.Background;
    public string BranchName = theme.Name;
    public string BranchFlavourText = theme.Description;

    /// <summary>
    /// For a row without a gain: progress 3 is passed on as both previous and current value.
    /// </summary>
    public QuestEntryBranchModel(RealmQuest quest, float progress, QuestState state, int realmLevel, DungeonTheme theme)
        : this(quest, progress, progress, state, realmLevel, theme)
    {
    }
}
