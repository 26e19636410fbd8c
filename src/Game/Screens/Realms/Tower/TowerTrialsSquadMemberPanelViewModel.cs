using Engine.Content;
using Talvik.Screens.Widgets;
using Talvik.TowerTrials;
using Talvik.UI;

namespace Talvik.Screens.Realms;

/// <summary>A hero's card at the foot of the tower's stairs.</summary>
public sealed class TowerTrialsSquadMemberPanelViewModel : AbstractViewModel<TowerTrialsSquadMemberPanelModel>
{
    [Authored(Required = true)] private CharacterPanelMiniViewModel _characterPanel = null!;

    protected override void OnModelChanged() => _characterPanel.Model = Model?.CharacterPanelModel;
}
