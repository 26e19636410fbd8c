using Talvik.Barks;
using Talvik.Chests;
using Talvik.Delivery;
using Talvik.Dialogue;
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
    CharacterService characterService, SquadService squadService, PotionsService potionsService, BarkService barkService,
    DialogueService dialogueService)
{
    /// <summary>Starts the run that the player has chosen.</summary>
    public void EnterDungeon(DungeonInstanceDefinition realm)
    {
        chestService.EnableRevives(true);
        if (realm.Encounter.Scene is { } firstRoom) sceneLoaderService.SetDeliveryAssetDependency(ContentReference.To(firstRoom));
        StartRun(realm, HideDungeonPreview);
    }

    /// <summary>Starts a run, which does not touch whether the fallen may be revived.</summary>
    /// <param name="hasLeft">Called when the scene that they come from is gone.</param>
    /// <returns>Whether they set out: not while another scene is being loaded.</returns>
    public bool StartRun(DungeonInstanceDefinition realm, Action hasLeft)
    {
        realm.SetCorePowerLevel(squadService.CurrentSquadPowerLevel);
        realm.PrerollLoot();
        bool setsOut = SetOut(realm.Encounter, dungeonSceneName, realm.DungeonBarks, hasLeft);
        dungeonService.DungeonStarted(realm);
        chestService.DungeonStarted(dungeonService.GetDungeonState(realm));
        return setsOut;
    }

    /// <summary>
    /// Leads the squad to its first room, in full health and with full bottles. Whoever still speaks where they come from is cut short:
    /// they would stand and listen instead of walking in.
    /// </summary>
    /// <param name="barks">What may be said on the way, beside what heroes know to say anywhere.</param>
    /// <inheritdoc cref="StartRun"/>
    public bool SetOut(EncounterConfig firstRoom, string scene, List<BarkDefinition> barks, Action? hasLeft = null)
    {
        barkService.ClearBarks();
        barkService.ClearSpeakers();
        barkService.RegisterBarkBank(barks);
        potionsService.ResetPotionCharges();
        characterService.ResetCharacterHealth();
        encounterService.SetEncounter(firstRoom, startNewEncounter: true);
        return sceneLoaderService.ChangeGameEnvironmentScene(scene, persistState: true, preloadAction: () =>
        {
            dialogueService.SetDialogue(null);
            hasLeft?.Invoke();
        });
    }

    /// <summary>Puts the squad into formation order, without saving.</summary>
    public void StoreSortedSquad() =>
        squadService.SetSquadCharacters(SortedSquad().ConvertAll(static member => member.Character), updateSave: false);

    private List<(CharacterConfig Character, CharacterState State)> SortedSquad() => formationPriorityConfig.SortSquad(
        squadService.CurrentSquadCharacters.ConvertAll(member => (member, characterService.State(member))));
}
