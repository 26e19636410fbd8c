/*
 * Fills an album card from its model: a locked summon shows the unknown name, ignores clicks and
 * hides its view button, and a null model changes nothing.
 */
using Talvik.Roster;
using Talvik.Summons;

namespace Talvik.Screens.Heroes;

/// <summary>A summon's card in the album.</summary>
public sealed class SummonCollectionItemViewModel : SummonCardViewModel<SummonCollectionItemModel>
{
    protected override void OnModelChanged()
    {
        if (Model is not { } model) return;
        Show(model, model.Locked ? CharacterService.UnknownName : model.SummonName);
        Button.Enabled = model is { Locked: false, OnClicked: not null };
        ViewButton.Object.Active = !model.Locked;
    }
}
