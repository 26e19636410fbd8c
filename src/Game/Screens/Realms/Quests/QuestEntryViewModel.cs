/*
 * Adds rewards and a claimed overlay to the shared quest row, whose base class calls ShowState per
 * model and ShowProgress per counted value.
 */
using Engine.Content;
using Engine.Objects;
using Talvik.Quests;
using Talvik.UI;

namespace Talvik.Screens.Realms;

/// <summary>The row of a quest with its rewards.</summary>
public sealed class QuestEntryViewModel : QuestRowViewModel<QuestEntryModel>
{
    [Authored(Required = true)] private SceneObject _claimedOverlay = null!;
    [Authored(Required = true)] private QuestRewardPoolViewModel _rewards = null!;

    protected override void ShowState(QuestEntryModel model)
    {
        _rewards.Model = model.Rewards;
        _objectiveLayout.Active = model.QuestState != QuestState.Hidden;
        _claimedOverlay.Active = model.QuestState == QuestState.Claimed;
    }

    protected override void ShowProgress(QuestState state, bool reached)
    {
        // A claimed quest keeps its progress in sight although the target is reached; an active or
        // complete one swaps it for the claim text at that point.
        _progressLayout.Active = state == QuestState.Claimed || (!reached && state != QuestState.Hidden);
        _claimText.Active = reached && state != QuestState.Claimed;
    }
}

public sealed class QuestEntryPoolViewModel : ViewModelPool<QuestEntryModel>;
