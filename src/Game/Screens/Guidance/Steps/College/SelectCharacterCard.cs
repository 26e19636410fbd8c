using Engine.Content;
using R3;
using Talvik.Collection;
using Talvik.Roster;
using Talvik.Screens.Heroes;
using Talvik.Squad;
using Talvik.Tutorials;

namespace Talvik.Screens.Guidance;

/// <summary>Points at a hero's card in the collection until it is clicked.</summary>
public sealed class SelectCharacterCard : AbstractPointingStep
{
    /// <summary>Whose card; without a name the type below chooses.</summary>
    [Authored] private CharacterConfig? _character;
    [Authored] private CharacterSelectionType _selectionType;

    public enum CharacterSelectionType
    {
        /// <summary>The first hero who could rise in rank; the first of all when nobody can.</summary>
        FirstUpgradeable = 0,
    }

    public override void Initialize()
    {
        base.Initialize();
        // Whoever has just left for a run is led here again.
        if (Guide.Views<CollectionScreenViewModel>(withInactive: true) is not [var collection, ..]) return;
        var album = Container.Resolve<CollectionService>();
        album.ShowAllHeroes();
        // The squad screen may lie over the album. What the player filters there filters both, and holds until it is closed.
        var isInSight = Container.Resolve<SquadSelectionService>().ObserveEditSquadModel().Select(static squad => squad == null)
            .DistinctUntilChanged();
        var drawn = collection.ObserveModelUpdated().CombineLatest(isInSight, static (built, inSight) => (built, inSight));
        Watch(drawn.Where(static now => now.built), (now, group) =>
        {
            // The finger must not stay on a card that shows somebody else by now. The album is drawn anew, which leads here again.
            if (now.inSight && album.ShowAllHeroes()) return;
            if (Choose(collection.SpawnedCharacterPanels) is not { } card) return;
            group.Add(card.Button.Clicked.Subscribe(_ => Complete()));
            Ftue.ShowFingerPointer(card.Button);
        });
    }

    private SquadMemberSelectionPanelViewModel? Choose(IReadOnlyCollection<SquadMemberSelectionPanelViewModel> cards)
    {
        if (_character != null) return cards.FirstOrDefault(card => card.Model?.Character.Name == _character.Name);
        if (_selectionType != CharacterSelectionType.FirstUpgradeable) return null;
        return cards.FirstOrDefault(static card => card.Model?.Character.CanUpgrade == true) ?? cards.FirstOrDefault();
    }
}
