using Engine.Content;
using R3;
using Talvik.Screens.Heroes;
using Talvik.Tutorials;

namespace Talvik.Screens.Guidance;

/// <summary>Points at a hero's card in the collection until it is clicked.</summary>
public sealed class SelectCharacterCard : AbstractPointingStep
{
    [Authored] private CharacterSelectionType _selectionType;

    public enum CharacterSelectionType
    {
        /// <summary>The first hero who could rise in rank; the first of all when nobody can.</summary>
        FirstUpgradeable = 0,
    }

    public override void Initialize()
    {
        base.Initialize();
        if (Guide.Views<CollectionScreenViewModel>(withInactive: true) is not [var collection, ..])
            throw new InvalidOperationException("There is no collection in this scene.");
        Watch(collection.ObserveModelUpdated().Where(static built => built), (_, group) =>
        {
            if (_selectionType != CharacterSelectionType.FirstUpgradeable) return;
            var cards = collection.SpawnedCharacterPanels;
            var card = cards.FirstOrDefault(static card => card.Model?.Character.CanUpgrade == true) ?? cards.FirstOrDefault();
            if (card == null) return;
            group.Add(card.Button.Clicked.Subscribe(_ => Complete()));
            Ftue.ShowFingerPointer(card.Button);
        });
    }
}
