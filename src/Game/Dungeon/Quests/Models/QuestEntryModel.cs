/*
 * Extends a quest row with one reward model per reward of the quest, converted once at
 * construction; the shorter constructor passes one progress twice, so nothing counts up.
 */
namespace Talvik.Quests;

/// <summary>The row of a quest that shows its rewards.</summary>
public sealed class QuestEntryModel(RealmQuest quest, float previousProgress, float progress, QuestState state, int realmLevel)
    : QuestRowModel(quest, previousProgress, progress, state, realmLevel)
{
    public List<QuestRewardModel> Rewards = quest.Rewards.ConvertAll(static reward => new QuestRewardModel(reward));

    public QuestEntryModel(RealmQuest quest, float progress, QuestState state, int realmLevel)
        : this(quest, progress, progress, state, realmLevel)
    {
    }
}
