/*
 * Adds the side path's picture, name and lock to the shared quest row. The base class calls
 * ShowState once for a model and then ShowProgress for each value of the running count, so only
 * what depends on the count belongs in the latter.
 */
using Engine.Content;
using Engine.Objects;
using Engine.Ui;
using Talvik.Quests;

namespace Talvik.Screens.Realms;

/// <summary>The row of a quest that opens a side path, whose picture stands where rewards would.</summary>
public sealed class QuestEntryBranchViewModel : QuestRowViewModel<QuestEntryBranchModel>
{
    [Authored] private SceneObject? _completeLayout;
    [Authored(Required = true)] private Label _hiddenText = null!;
    [Authored(Required = true)] private SceneObject _claimedLayout = null!;
    [Authored(Required = true)] private Label _claimedFlavourText = null!;
    [Authored(Required = true)] private Image _branchIcon = null!;
    [Authored(Required = true)] private Label _branchNameLabel = null!;
    [Authored(Required = true)] private SceneObject _branchLockedOverlay = null!;

    protected override void ShowState(QuestEntryBranchModel model)
    {
        _hiddenText.Text = $"Complete Realm Level {model.RealmLevel} to unlock new branch";
        _objectiveLayout.Active = model.QuestState is QuestState.Active or QuestState.Complete;
        _completeLayout?.Active = model.QuestState == QuestState.Complete;
        _claimedLayout.Active = model.QuestState == QuestState.Claimed;
        _claimedFlavourText.Text = model.BranchFlavourText;
        _branchIcon.Sprite = model.BranchIcon;
        _branchNameLabel.Text = model.BranchName;
        // The lock stays on a quest that is complete, and goes only once it is claimed.
        _branchLockedOverlay.Active = model.QuestState != QuestState.Claimed;
    }

    protected override void ShowProgress(QuestState state, bool reached)
    {
        // An active quest at 2 of 3 shows its progress. A complete one shows neither layout while
        // the count still runs, and the claim text once it reaches 3.
        _progressLayout.Active = !reached && state == QuestState.Active;
        _claimText.Active = reached && state == QuestState.Complete;
    }
}
