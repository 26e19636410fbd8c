/*
 * Draws the squad editor from the models that SquadSelectionService publishes: a panel for each
 * squad slot, a card for each hero on offer, the rating and the confirm button. Each new model
 * goes through OnModelChanged, which first compares its seats with the former ones, so that
 * ShowChange can play sounds and let a hero fade away, and only then redraws. Clicks are handed to
 * the callbacks in the model, and their outcome comes back as another model.
 */
using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using Engine.Objects;
using Engine.Ui;
using R3;
using Talvik.Audio;
using Talvik.Roster;
using Talvik.Squad;
using Talvik.UI;

namespace Talvik.Screens.Heroes;

/// <summary>Picking teams: the squad on the bench, everybody else in the album.</summary>
public sealed class EditSquadScreenViewModel : AbstractViewModel<EditSquadScreenModel>
{
    [Authored(Required = true)] private SquadRatingViewModel _squadRating = null!;

    /// <summary>A squad slot, and where the slots go.</summary>
    [Authored(Required = true)] private SquadMemberPanelViewModel _activeSquadMemberPrefab = null!;
    [Authored(Required = true)] private SceneObject _activeSquadMemberLayout = null!;

    /// <summary>The card of a hero who can be chosen, and where the cards go.</summary>
    [Authored(Required = true)] private SquadMemberSelectionPanelViewModel _squadMemberPrefab = null!;
    [Authored(Required = true)] private SceneObject _squadMemberLayout = null!;

    /// <summary>Shown when no hero passes the filter.</summary>
    [Authored(Required = true)] private SceneObject _noCharactersLayout = null!;
    [Authored(Required = true)] private Button _confirmButton = null!;
    [Authored(Required = true)] private Button _backButton = null!;

    /// <summary>Played when a hero joins the squad, and when one leaves it.</summary>
    [Authored] private AudioDefinition? _joinSound;
    [Authored] private AudioDefinition? _leaveSound;

    [Inject] private readonly SquadSelectionService _squadSelectionService = null!;
    [Inject(Optional = true)] private readonly AudioService? _audioService;

    private readonly ViewList<SquadMemberPanelModel> _spawnedActiveSquadPanels = new();
    private readonly ViewList<SquadMemberSelectionPanelModel> _spawnedSquadPanels = new();
    /// <summary>
    /// The heroes of the last model by slot, with null for an empty slot. The list itself is null
    /// after a null model, so the first model that follows has nothing to be compared with and
    /// makes no sound.
    /// </summary>
    private List<CharacterPanelMiniModel?>? _shownSeats;

    protected override void OnStarted()
    {
        OnClick(_confirmButton, model => model.OnConfirmClicked);
        OnClick(_backButton, model => model.OnBackClicked);
        Keep(_squadSelectionService.ObserveEditSquadModel().Subscribe(model => Model = model));
    }

    protected override void OnModelChanged()
    {
        var seats = Model?.ActiveSquadPanels.ConvertAll(static slot => slot.IsEmpty ? null : slot.CharacterMiniModel);
        // Has to come before the panels are shown anew, because the slot numbers found there
        // belong to the former seats.
        if (seats != null && _shownSeats != null) ShowChange(_shownSeats, seats);
        _shownSeats = seats;
        if (!ShowOrHide()) return;
        _squadRating.Model = Model.SquadRating;
        _spawnedActiveSquadPanels.Show(Model.ActiveSquadPanels, _activeSquadMemberPrefab, _activeSquadMemberLayout);
        _spawnedSquadPanels.Show(Model.SquadPanels, _squadMemberPrefab, _squadMemberLayout);
        _noCharactersLayout.Active = Model.SquadPanels.Count == 0;
        _confirmButton.Interactable = seats?.Exists(static hero => hero != null) == true;
    }

    private void ShowChange(List<CharacterPanelMiniModel?> before, List<CharacterPanelMiniModel?> now)
    {
        // Only the number of filled seats counts here, so exchanging one hero for another plays
        // the leaving sound alone.
        if (now.Count(static hero => hero != null) > before.Count(static hero => hero != null)) _audioService?.PlaySFX(_joinSound);
        // Finds the first hero whose icon is in no seat any more; one who merely changed slots is
        // not found. From [A, B, empty] to [A, empty, empty] this gives 1, and for a hero who only
        // joins it gives -1.
        int slot = before.FindIndex(hero => hero != null && !now.Exists(other => other?.Icon == hero.Icon));
        if (slot < 0) return;
        _audioService?.PlaySFX(_leaveSound);
        ((SquadMemberPanelViewModel)_spawnedActiveSquadPanels.Views[slot]).ShowLeaving(before[slot]!).Detach();
    }
}
