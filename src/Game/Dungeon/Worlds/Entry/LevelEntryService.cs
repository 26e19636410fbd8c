using Talvik.Barks;
using Talvik.Chests;
using Talvik.Delivery;
using Talvik.Encounters;
using Talvik.Generation;
using Talvik.Parties;
using Talvik.Potions;
using Talvik.Roster;
using Talvik.Run;
using Talvik.Scenes;
using Talvik.Squad;

namespace Talvik.Worlds;

/// <summary>Starts a run, and feeds the screens that come right before it.</summary>
public sealed partial class LevelEntryService(
    string dungeonSceneName, SceneLoaderService sceneLoaderService, DungeonService dungeonService,
    EncounterService encounterService, ChestService chestService, FormationPriorityConfig formationPriorityConfig,
    CharacterService characterService, SquadService squadService, PotionsService potionsService, BarkService barkService)
{
    /// <summary>Sets everything that a run reads before its scene exists.</summary>
    public void EnterDungeon(DungeonInstanceDefinition realm)
    {
        chestService.EnableRevives(true);
        barkService.ClearBarks();
        barkService.ClearSpeakers();
        barkService.RegisterBarkBank(realm.DungeonBarks);
        potionsService.ResetPotionCharges();
        characterService.ResetCharacterHealth();
        realm.SetCorePowerLevel(squadService.CurrentSquadPowerLevel);
        realm.PrerollLoot();
        encounterService.SetEncounter(realm.Encounter, startNewEncounter: true);
        if (realm.Encounter.Scene is { } firstRoom) sceneLoaderService.SetDeliveryAssetDependency(ContentReference.To(firstRoom));
        sceneLoaderService.ChangeGameEnvironmentScene(dungeonSceneName, persistState: true, preloadAction: HideDungeonPreview);
        dungeonService.DungeonStarted(realm);
        chestService.DungeonStarted(dungeonService.GetDungeonState(realm));
    }

    /// <summary>Puts the squad into formation order, without saving.</summary>
    public void StoreSortedSquad() =>
        squadService.SetSquadCharacters(SortedSquad().ConvertAll(static member => member.Character), updateSave: false);

    private List<(CharacterConfig Character, CharacterState State)> SortedSquad() => formationPriorityConfig.SortSquad(
        squadService.CurrentSquadCharacters.ConvertAll(member => (member, characterService.State(member))));
}
