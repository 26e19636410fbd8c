/*
 * Runs the clock tower's loop from menu to fight and back. PrepareFloor draws a room and its foes
 * into _currentTrial; the menu and StartTrial both read that one draw, so the fight matches what
 * the player was shown. StartTrial hands it to LevelEntryService as an encounter. When the room is
 * over, TowerTrialsHandler calls CompleteTrial, which moves to the next floor and draws again
 * after a win. Initialize has to run before a trial can start.
 */
using Engine.Diagnostics;
using Engine.Injection;
using Engine.Streams;
using R3;
using Talvik.Chests;
using Talvik.Common.Services;
using Talvik.Delivery;
using Talvik.Encounters;
using Talvik.Entities;
using Talvik.Generation;
using Talvik.Parties;
using Talvik.Roster;
using Talvik.Scenes;
using Talvik.Squad;
using Talvik.Worlds;

namespace Talvik.TowerTrials;

/// <summary>The clock tower: single rooms, played floor by floor. The floor is not saved: each start begins at the first.</summary>
public sealed class TowerTrialsService : IInitializable
{
    [Inject] private readonly SceneLoaderService _sceneLoaderService = null!;
    [Inject] private readonly LevelEntryService _levelEntryService = null!;
    [Inject] private readonly ChestService _chestService = null!;
    [Inject] private readonly DungeonRoomDatabase _roomDatabase = null!;
    [Inject] private readonly EncounterEventDatabase _encounterDatabase = null!;
    [Inject] private readonly SquadService _squadService = null!;
    [Inject] private readonly FormationPriorityConfig _formationPriorityConfig = null!;
    [Inject] private readonly CharacterDifficultyTierConfig _difficultyTiers = null!;
    [Inject] private readonly FightCosts _fightCosts = null!;
    [Inject("towerTrialScene")] private readonly string _towerTrialSceneName = null!;
    [Inject] private readonly TowerTrialsDefinition _towerTrialDefinition = null!;

    private readonly CurrentValue<bool> _towerTrialsMenuVisible = new(false);

    /// <summary>Counted from 0.</summary>
    private int _currentFloor;

    /// <summary>Drawn ahead, so that the menu shows the foes that the squad will meet.</summary>
    private (TowerTrialFloor Floor, DungeonRoomDefinition? Room, EncounterEvent? Event) _currentTrial =
        (TowerTrialFloor.DEFAULT, null, null);

    /// <summary>
    /// Until a floor is drawn, _currentTrial holds the default floor, which has no floor type, and
    /// StartTrial turns it down.
    /// </summary>
    public void Initialize() => PrepareFloor();

    public void ShowTowerTrialsScreen(bool show) => _towerTrialsMenuVisible.Value = show;

    /// <summary>None while the menu is closed. It stays open during a trial, so the player comes back to it.</summary>
    public Observable<TowerTrialsModel?> ObserveTowerTrialsMenuModel() => _squadService.ObserveMembers()
        .CombineLatest(_towerTrialsMenuVisible, (squad, visible) => visible ? BuildMenu([.. squad]) : null);

    public void StartTrial()
    {
        if (_sceneLoaderService.IsLoading) return; // the menu takes clicks until the loading screen covers it
        // The event is left out of the check: a floor type and a room are enough to set out.
        if (_currentTrial is not ({ FloorType: not null }, { } room, _))
        {
            Log.Error("Invalid Floor Data");
            return;
        }
        _chestService.EnableRevives(false);
        _chestService.DungeonStarted(default);
        _sceneLoaderService.SetDeliveryAssetDependency(ContentReference.To(room.Scene));
        // CreateEncounter reads the same _currentTrial that gave the scene above, so nothing may
        // draw a new floor between these two lines.
        _levelEntryService.SetOut(CreateEncounter(), _towerTrialSceneName, barks: []);
    }

    public void CompleteTrial(bool success)
    {
        // After a defeat neither the floor nor the draw changes, so the next try meets the same
        // foes.
        if (!success) return;
        // Counted up first, because PrepareFloor reads _currentFloor to pick the next floor.
        _currentFloor++;
        PrepareFloor();
    }

    /// <summary>
    /// A missing row gives an empty list, and OfType drops the empty places within a row.
    /// </summary>
    private static List<EnemyPanelModel> Portraits(EnemyConfig?[]? row) =>
        [.. (row ?? []).OfType<EnemyConfig>().Select(static foe => new EnemyPanelModel(foe, showElementIcon: true))];

    private void PrepareFloor()
    {
        if (_towerTrialDefinition.TowerFloors is not { Count: > 0 } floors)
        {
            Log.Error("Current Tower Trials Definition has 0 floors setup");
            return;
        }
        // The count may run past the list. With 10 floors and _currentFloor at 12, index 9 is
        // played again, while the menu and the encounter still say floor 13.
        var floor = floors[Math.Min(_currentFloor, floors.Count - 1)];
        // The foes are drawn by the floor's type, and from the boss encounters if the room is a
        // boss room.
        if (_roomDatabase.GetRoomDefinition(floor.RoomID) is { } room)
            _currentTrial = (floor, room, _encounterDatabase.GetEncounterEventOfType(floor.FloorType, room.Type == EncounterType.Boss));
        else Log.Error($"Tower Trial Floor {_currentFloor} has no matching room definitions");
    }

    /// <summary>
    /// Only reads the current trial and changes nothing, so BuildMenu can make one just to learn
    /// its threat level.
    /// </summary>
    private EncounterConfig CreateEncounter() => new()
    {
        Scene = _currentTrial.Room?.Scene,
        LevelDisplayName = $"Floor {_currentFloor + 1}",
        Type = _currentTrial.Room?.Type ?? default,
        PowerLevel = _currentTrial.Floor.PowerLevel,
        Event = _currentTrial.Event,
        Cost = _fightCosts.Of(_currentTrial.Event),
        Theme = _currentTrial.Room?.Theme,
    };

    /// <summary>
    /// The difficulty is worked out from the same encounter that StartTrial would send, so the menu
    /// judges the fight that the squad will get.
    /// </summary>
    private TowerTrialsModel BuildMenu(List<(CharacterConfig Character, CharacterState State)> squad) => new()
    {
        CurrentFloor = _currentFloor + 1,
        FloorPowerLevel = _currentTrial.Floor.PowerLevel,
        Difficulty = _difficultyTiers.GetDifficultyTier(_squadService.CurrentSquadPowerLevel, CreateEncounter().ThreatLevel),
        Floors = _towerTrialDefinition.TowerFloors.Count,
        SquadMemberPanelModels = _formationPriorityConfig.SortSquad(squad)
            .ConvertAll(static member => new TowerTrialsSquadMemberPanelModel(member.Character, member.State)),
        EnemyFrontRowPanelModels = Portraits(_currentTrial.Event?.FrontRowObjects),
        EnemyBackRowPanelModels = Portraits(_currentTrial.Event?.BackRowObjects),
        StartClicked = StartTrial,
        BackClicked = () => ShowTowerTrialsScreen(false),
    };
}
