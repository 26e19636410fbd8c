namespace Talvik.Quests;

/// <summary>What both kinds of rows in a list of quests share.</summary>
public abstract class QuestRowModel(RealmQuest quest, float previousProgress, float progress, QuestState state, int realmLevel)
    : QuestProgressModel(quest, progress)
{
    public QuestState QuestState = state;

    /// <summary>As it is shown: counted from 1.</summary>
    public int RealmLevel = realmLevel;

    /// <summary>The progress that the row shows first, and from which it counts up to the current value.</summary>
    public float PreviousValue = previousProgress;
    public Action? OnClaimClicked;
}
