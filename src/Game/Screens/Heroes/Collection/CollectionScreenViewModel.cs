using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Engine.Streams;
using Engine.Ui;
using R3;
using Talvik.Collection;
using Talvik.Squad;
using Talvik.Summons;
using Talvik.UI;

namespace Talvik.Screens.Heroes;

/// <summary>The album of heroes and summons.</summary>
public sealed class CollectionScreenViewModel : AbstractViewModel<CollectionScreenModel>
{
    /// <summary>Shown on the heroes' tab. It holds the cards' layout and the note for an empty list.</summary>
    [Authored(Required = true)] private SceneObject _characterContents = null!;
    [Authored(Required = true)] private SquadMemberSelectionPanelViewModel _characterPrefab = null!;
    [Authored(Required = true)] private SceneObject _characterLayout = null!;
    [Authored(Required = true)] private SceneObject _noCharactersLayout = null!;

    /// <summary>The same for the summons' tab.</summary>
    [Authored(Required = true)] private SceneObject _summonContents = null!;
    [Authored(Required = true)] private SummonCollectionItemViewModel _summonPrefab = null!;
    [Authored(Required = true)] private SceneObject _summonLayout = null!;
    [Authored(Required = true)] private SceneObject _noSummonsLayout = null!;

    /// <summary>Counts what is found.</summary>
    [Authored(Required = true)] private Label _titleText = null!;

    [Inject] private readonly CollectionService _collectionService = null!;

    private readonly ViewList<SquadMemberSelectionPanelModel> _spawnedCharacterPanels = new();
    private readonly ViewList<SummonCollectionItemModel> _spawnedSummonPanels = new();
    private readonly CurrentValue<bool> _modelUpdatedSubject = new(false);

    public IReadOnlyList<SquadMemberSelectionPanelViewModel> SpawnedCharacterPanels =>
        [.. _spawnedCharacterPanels.Views.OfType<SquadMemberSelectionPanelViewModel>()];

    /// <summary>True each time the album has been drawn, false when it closes.</summary>
    public Observable<bool> ObserveModelUpdated() => _modelUpdatedSubject;

    protected override void OnStarted() => Keep(_collectionService.ObserveCollectionScreenModel().Subscribe(model => Model = model));

    protected override void OnModelChanged()
    {
        // Showing the screen clears the filter, which can bring a newer model: it is read only afterwards.
        if (ShowOrHide()) Show(Model);
        _modelUpdatedSubject.Value = Model != null;
    }

    private void Show(CollectionScreenModel model)
    {
        var (heroes, summons) = (model.CharacterPanels, model.SummonPanels);
        _characterContents.Active = model.CurrentTab == CollectionTab.Characters;
        _summonContents.Active = model.CurrentTab == CollectionTab.Summons;
        if (model.CurrentTab == CollectionTab.Summons)
        {
            _spawnedSummonPanels.Show(summons, _summonPrefab, _summonLayout);
            _noSummonsLayout.Active = summons.Count == 0;
            _titleText.Text = $"Summons found: {summons.Count(static card => !card.Locked)}/{summons.Count}";
        }
        else
        {
            _spawnedCharacterPanels.Show(heroes, _characterPrefab, _characterLayout);
            _noCharactersLayout.Active = heroes.Count == 0;
            _titleText.Text = $"Heroes found: {heroes.Count(static card => !card.Character.Locked)}/{heroes.Count}";
        }
    }
}
