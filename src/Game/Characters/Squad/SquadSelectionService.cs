using Engine.Streams;
using R3;
using Talvik.Config;
using Talvik.Fight;
using Talvik.Generation;
using Talvik.Inventory;
using Talvik.Roster;
using Talvik.Run;
using Talvik.SkillTree;

namespace Talvik.Squad;

/// <summary>Lets the player choose whom to take along. Nothing counts before it is confirmed.</summary>
public sealed class SquadSelectionService(
    CharacterService characterService, SquadService squadService, SkillTreeService skillTreeService, IConfigService configService, InventoryService inventoryService,
    DungeonService dungeonService, CharacterSortFilterService characterSortFilterService, CharacterDifficultyTierConfig characterDifficultyTierConfig)
{
    private readonly CurrentValue<List<CharacterConfig>> _pendingSquadCharacters = new([]);
    private readonly CurrentValue<bool> _editSquadVisible = new(false);
    private Action? _selectionFinishedCallback;

    private List<CharacterConfig> Squad { get => _pendingSquadCharacters.Value; set => _pendingSquadCharacters.Value = value; }

    /// <param name="callback">Called when the player has left the screen.</param>
    public void ShowEditSquadScreen(Action? callback)
    {
        Squad = squadService.CurrentSquadCharacters;
        _selectionFinishedCallback = callback;
        _editSquadVisible.Value = true;
    }

    /// <summary>None while the screen is closed.</summary>
    public Observable<EditSquadScreenModel?> ObserveEditSquadModel() => _editSquadVisible.Select(visible => visible ? ObserveModel() : Observable.Return<EditSquadScreenModel?>(null)).Switch();

    private Observable<EditSquadScreenModel?> ObserveModel()
    {
        var anyProgress = characterService.ObserveAllStates().CombineLatest(inventoryService.ObserveItemChange(), skillTreeService.ObserveAllSkillTreeStates(), static (_, _, _) => Unit.Default);
        var list = characterSortFilterService.ObserveFilter.CombineLatest(characterSortFilterService.ObserveSortOption, characterSortFilterService.ObserveReverseSort,
            static (filter, sort, reverse) => (filter, sort, reverse));
        return _pendingSquadCharacters.CombineLatest(configService.ObserveConfig<CombatConfig>(), dungeonService.ObserveCurrentDungeon(), list, anyProgress,
            (_, config, dungeon, shown, _) => (EditSquadScreenModel?)CreateModel(config.MaxPartySize, dungeon, Sort(shown.filter, shown.sort, shown.reverse)));
    }

    private EditSquadScreenModel CreateModel(int maxPartySize, DungeonInstanceDefinition? dungeon, IEnumerable<CharacterConfig> shown)
    {
        var enemyTypes = dungeon?.DungeonData.Elements ?? [];
        int power = SquadService.GetSquadPowerLevel(Squad.Select(member => (member, characterService.State(member))));
        var places = Squad.ConvertAll(member => CreatePlace(member, enemyTypes));
        while (places.Count < maxPartySize) places.Add(new SquadMemberPanelModel());
        return new EditSquadScreenModel
        {
            SquadRating = new SquadRatingModel(Squad, power, dungeon, characterDifficultyTierConfig) { OnElementsClicked = squadService.ShowElementInfoPopup },
            ActiveSquadPanels = places,
            SquadPanels = [.. shown.Select(character => CreateCard(character, enemyTypes, maxPartySize))],
            OnConfirmClicked = () =>
            {
                squadService.SetSquadCharacters(Squad, updateSave: true);
                Close();
            },
            OnBackClicked = Close,
        };
    }

    private SquadMemberPanelModel CreatePlace(CharacterConfig member, IReadOnlyCollection<ElementalType> enemyTypes) =>
        new(member, characterService.State(member), enemyTypes, characterService.CanRankUpCharacter(member))
        {
            ShowViewButton = true,
            OnClicked = () => Remove(member),
            OnViewClicked = () => characterService.ShowUpgradeScreen(member),
            OnUpgradeClicked = () => characterService.ShowUpgradeScreen(member),
        };

    private SquadMemberSelectionPanelModel CreateCard(CharacterConfig character, IReadOnlyCollection<ElementalType> enemyTypes, int maxPartySize)
    {
        var state = characterService.State(character);
        bool canRankUp = characterService.CanRankUpCharacter(character);
        var alternative = canRankUp ? character.StatsConfig?.RankConfig?.GetRank(state.Rank + 1)?.TokenAlternative : null;
        return new SquadMemberSelectionPanelModel(character, state, alternative == null ? 0 : inventoryService.GetItemQuantity(alternative), enemyTypes,
            canRankUp, characterService.CanLevelUpCharacter(character), skillTreeService.GetSkillPoints(character))
        {
            Selected = Squad.Contains(character),
            OnClicked = () =>
            {
                if (Squad.Contains(character)) Remove(character);
                else if (Squad.Count < maxPartySize) Squad = [.. Squad, character];
            },
            OnViewClicked = () => characterService.ShowUpgradeScreen(character),
        };
    }

    /// <summary>Sorts the heroes. Equal ones stay in the order of their names, also when the order is reversed.</summary>
    private IEnumerable<CharacterConfig> Sort(CharacterFilter filter, CharacterSortOption sort, bool reverse)
    {
        var shown = characterService.UnlockedCharacters.Where(filter.IsCharacterValid);
        var sorted = reverse ? shown.OrderByDescending(Key) : shown.OrderBy(Key);
        return sorted.ThenBy(static character => character.Name, StringComparer.CurrentCulture);

        IComparable? Key(CharacterConfig character) => CharacterSortFilterService.GetSortKey(sort, character, characterService.State(character));
    }

    private void Remove(CharacterConfig member) => Squad = Squad.FindAll(other => other != member);

    private void Close()
    {
        _editSquadVisible.Value = false;
        _selectionFinishedCallback?.Invoke();
    }
}
