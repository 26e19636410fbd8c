/*
 * Derives the state of each building from two sources: the level that its feature's configuration
 * asks for, compared with the player's level, and a saved set of unlocked names.
 * ObserveBuildingState joins both; UnlockBuilding adds a name and saves, after which the state
 * streams follow by themselves. Beside that, the buildings in the scene register here when they
 * start and unregister when they are destroyed, so that others can reach the behaviour behind a
 * HubBuilding. The save handler methods copy the set out and replace it on loading.
 */
using Engine.Streams;
using R3;
using Talvik.Common.Streams;
using Talvik.Config;
using Talvik.Gacha;
using Talvik.Player;
using Talvik.Potions;
using Talvik.Saves;
using Talvik.TowerTrials;

namespace Talvik.Hub;

/// <summary>Keeps which buildings the player has unlocked, and knows the buildings that stand in the scene.</summary>
public sealed class HubService(SaveService saveService, IPlayerService playerService, IConfigService configService) : ISaveHandler
{
    /// <summary>
    /// ObserveNextToOpen pairs these with their levels by position, so both sequences must come
    /// from this array. OrderBy is stable: if two buildings need the same level, the one listed
    /// first here is named.
    /// </summary>
    private static readonly HubBuilding[] Features = [HubBuilding.Gacha, HubBuilding.PotionCrafting, HubBuilding.TowerTrials];

    /// <summary>
    /// Holds enum names, not numbers, and these go into the save. Renaming a HubBuilding member
    /// therefore makes an older save lose that unlock.
    /// </summary>
    private readonly CurrentValue<HashSet<string>> _unlockedBuildings = new([]);
    private readonly Dictionary<HubBuilding, HubInteraction> _hubInteractions = [];
    private readonly Event<HubBuilding> _interactionChanged = new();
    private bool? _towerTrialsOverride;

    /// <summary>Whether the clock tower opens its trials. The configuration decides, unless a tester has.</summary>
    public bool TowerTrialsEnabled
    {
        get
        {
            // Reads the present configuration by subscribing and disposing at once. Only a value
            // delivered during Subscribe counts; if none has arrived yet, the answer is false
            // unless the override is set.
            bool configured = false;
            configService.ObserveConfig<TowerTrialConfig>().Subscribe(config => configured = config.Enabled).Dispose();
            return _towerTrialsOverride ?? configured;
        }
    }

    public Observable<HashSet<string>> ObserveUnlockedBuildings() => _unlockedBuildings;

    public Observable<bool> ObserveBuildingUnlocked(HubBuilding building) => _unlockedBuildings.Select(_ => IsBuildingUnlocked(building));

    /// <summary>True while the player's level is still too low for the building.</summary>
    public Observable<bool> ObserveBuildingRequirementMet(HubBuilding building) => ObserveBuildingLevelRequirement(building)
        .CombineLatest(playerService.ObservePlayerLevel(), static (required, level) => level < required).DistinctUntilChanged();

    /// <summary>The player level that the building needs, counted from 0.</summary>
    public Observable<int> ObserveBuildingLevelRequirement(HubBuilding building) => building switch
    {
        HubBuilding.Gacha => configService.ObserveConfig<GachaConfig>().Select(static config => config.PlayerLevelRequiredToUnlock),
        HubBuilding.PotionCrafting =>
            configService.ObserveConfig<PotionCraftingConfig>().Select(static config => config.PlayerLevelRequiredToUnlock),
        HubBuilding.TowerTrials =>
            configService.ObserveConfig<TowerTrialConfig>().Select(static config => config.PlayerLevelRequiredToUnlock),
        _ => Observable.Return(0),
    };

    /// <summary>
    /// The level is tested first, so a building in the unlocked set still shows as Locked while the
    /// level is too low. For a required level of 3, level 2 gives Locked; level 3 gives
    /// ReadyToUnlock, or Unlocked if its name is in the set.
    /// </summary>
    public Observable<HubInteractionState> ObserveBuildingState(HubBuilding building) =>
        ObserveBuildingRequirementMet(building).CombineLatest(ObserveBuildingUnlocked(building), static (levelTooLow, unlocked) =>
            levelTooLow ? HubInteractionState.Locked : unlocked ? HubInteractionState.Unlocked : HubInteractionState.ReadyToUnlock);

    /// <summary>The building that opens next, of those for which the player's level is too low.</summary>
    public Observable<HubBuilding?> ObserveNextToOpen() =>
        Observable.CombineLatest(Features.Select(ObserveBuildingLevelRequirement))
            .CombineLatest(playerService.ObservePlayerLevel(), static (levels, playerLevel) => Features.Zip(levels)
                .Where(feature => feature.Second > playerLevel).OrderBy(static feature => feature.Second)
                .Select(static feature => (HubBuilding?)feature.First).FirstOrDefault());

    public bool IsBuildingUnlocked(HubBuilding building) => _unlockedBuildings.Value.Contains(building.ToString());

    public void UnlockBuilding(HubBuilding building)
    {
        // Assigns a new set instead of adding to the old one, because observers follow the
        // assignment to Value. Unlocking twice leaves one name, as a set drops duplicates. The
        // save comes afterwards so that it can include the change.
        _unlockedBuildings.Value = [.. _unlockedBuildings.Value, building.ToString()];
        saveService.Save();
    }

    public void RegisterHubInteraction(HubInteraction interaction)
    {
        _hubInteractions[interaction.Building] = interaction;
        _interactionChanged.Publish(interaction.Building);
    }

    /// <summary>A newer behaviour of the same building stays registered.</summary>
    public void UnregisterHubInteraction(HubInteraction interaction)
    {
        if (GetHubInteration(interaction.Building) == interaction) _hubInteractions.Remove(interaction.Building);
    }

    public HubInteraction? GetHubInteration(HubBuilding building) => _hubInteractions.GetValueOrDefault(building);

    public Observable<HubInteraction?> ObserveHubInteraction(HubBuilding building) =>
        _interactionChanged.Follow(building, GetHubInteration);

    public void DebugSetTowerTrialsEnabled(bool enabled) => _towerTrialsOverride = enabled;

    /// <summary>
    /// Empties the set of unlocked buildings, so each falls back to Locked or ReadyToUnlock
    /// according to the level. It does not save by itself.
    /// </summary>
    public void DebugClearLockedBuildings() => _unlockedBuildings.Value = [];

    public void GetSaveData(SaveData saveData) => saveData.Hub = new HubSaveData { UnlockedBuildings = [.. _unlockedBuildings.Value] };

    public Observable<Unit> LoadSaveData(SaveData? saveData)
    {
        // A missing save, or one without hub data, leads to an empty set, so nothing from a
        // previously loaded game remains.
        _unlockedBuildings.Value = [.. saveData?.Hub?.UnlockedBuildings ?? []];
        return Observable.Return(Unit.Default);
    }
}
