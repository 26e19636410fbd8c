using Talvik.Squad;
using Talvik.Summons;

namespace Talvik.Collection;

/// <summary>The album of heroes and summons. Only the list of the open tab is filled, in the order in which it is shown.</summary>
public sealed class CollectionScreenModel
{
    public CollectionTab CurrentTab;
    public required List<SquadMemberSelectionPanelModel> CharacterPanels;
    public required List<SummonCollectionItemModel> SummonPanels;
}
