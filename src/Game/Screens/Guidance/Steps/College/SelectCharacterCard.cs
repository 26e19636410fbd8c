using Engine.Content;
using R3;
using Talvik.Roster;
using Talvik.Screens.Heroes;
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
        Watch(collection.ObserveModelUpdated().Where(static built => built), (_, group) =>
        {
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
