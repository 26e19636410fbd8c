using Engine.Content;
using Talvik.Quests;
using Talvik.UI;

namespace Talvik.Screens.Realms;

/// <summary>A row in a list of quests, in whichever of its two forms the quest needs.</summary>
public sealed class QuestEntryContainerViewModel : AbstractViewModel<QuestEntryContainerModel>
{
    [Authored(Required = true)] private QuestEntryViewModel _questEntryViewModel = null!;
    [Authored(Required = true)] private QuestEntryBranchViewModel _questEntryBranchViewModel = null!;

    protected override void OnModelChanged()
    {
        _questEntryViewModel.Model = Model?.QuestEntryModel;
        _questEntryBranchViewModel.Model = Model?.QuestEntryBranchModel;
    }
}

public sealed class QuestEntryContainerPoolViewModel : ViewModelPool<QuestEntryContainerModel>;
