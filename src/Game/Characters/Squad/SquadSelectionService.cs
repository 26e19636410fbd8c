using Engine.Streams;
using R3;
using Talvik.Config;
using Talvik.Fight;
using Talvik.Generation;
using Talvik.Inventory;
using Talvik.Parties;
using Talvik.Roster;
using Talvik.Run;
using Talvik.SkillTree;
using Talvik.Worlds;

namespace Talvik.Squad;

/// <summary>Lets the player choose whom to take along. Nothing counts before it is confirmed.</summary>
public sealed class SquadSelectionService(
    CharacterService characterService, SquadService squadService, SkillTreeService skillTreeService, IConfigService configService,
    InventoryService inventoryService, DungeonService dungeonService, CharacterSortFilterService characterSortFilterService,
    CharacterDifficultyTierConfig characterDifficultyTierConfig, WorldService worldService, FormationPriorityConfig formationPriorityConfig)
{
    /// <summary>The share of a member's power from which somebody may take their place whose role nobody has.</summary>
    private const float HardlyWeaker = 0.8f;

    /// <summary>How many times as much somebody of the same role has to be worth here.</summary>
    private const float ClearlyBetter = 1.25f;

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

    /// <summary>Who goes along, as the player sees it: whoever has just been given a seat does, even if that still has to be confirmed.</summary>
    public List<CharacterConfig> ChosenSquad => _editSquadVisible.Value ? Squad : squadService.CurrentSquadCharacters;

    /// <summary>How well that squad suits the next run.</summary>
    public SquadRatingModel GetSquadRating() => new(ChosenSquad,
        SquadService.GetSquadPowerLevel(ChosenSquad.Select(member => (member, characterService.State(member)))),
        worldService.NextRealm, characterDifficultyTierConfig);

    /// <summary>
    /// How well a squad suits a realm, and who on the bench would help it. Nobody has to leave for somebody who would find an empty seat.
    /// </summary>
    public SquadRatingModel Rate(List<CharacterConfig> squad, int power, DungeonInstanceDefinition? realm, int maxPartySize)
    {
        var rating = new SquadRatingModel(squad, power, realm, characterDifficultyTierConfig)
        {
            OnElementsClicked = squadService.ShowElementInfoPopup,
        };
        var foes = realm?.DungeonData.Cliques ?? FoeCliques.None;
        if ((rating.RoleWarning ?? FindSpare(squad)) is { } role) rating.Swap = FindSwap(squad, foes, role, rating.MissingRole);
        if (rating.Swap == null) rating.RoleWarning = null; // whoever has nobody else needs no warning
        rating.Swap = squad.Count < maxPartySize ? null : rating.Swap ?? FindSwap(squad, foes, tooMany: null);
        return rating;
    }

    /// <summary>None while the screen is closed.</summary>
    public Observable<EditSquadScreenModel?> ObserveEditSquadModel() =>
        _editSquadVisible.Select(visible => visible ? ObserveModel() : Observable.Return<EditSquadScreenModel?>(null)).Switch();

    private Observable<EditSquadScreenModel?> ObserveModel()
    {
        var anyProgress = characterService.ObserveAllStates().CombineLatest(inventoryService.ObserveItemChange(),
            skillTreeService.ObserveAllSkillTreeStates(), static (_, _, _) => Unit.Default);
        return _pendingSquadCharacters.CombineLatest(configService.ObserveConfig<CombatConfig>(), dungeonService.ObserveCurrentDungeon(),
            characterSortFilterService.ObserveChanges(), anyProgress,
            EditSquadScreenModel? (_, config, dungeon, _, _) => CreateModel(config.MaxPartySize, dungeon));
    }

    private EditSquadScreenModel CreateModel(int maxPartySize, DungeonInstanceDefinition? dungeon)
    {
        var foes = dungeon?.DungeonData.Cliques ?? FoeCliques.None;
        // They sit as they stand in a fight.
        var members = formationPriorityConfig.SortSquad(Squad.ConvertAll(member => (member, characterService.State(member))));
        int power = SquadService.GetSquadPowerLevel(members);
        var shown = characterSortFilterService.Arrange(characterService.AllStates);
        var growing = characterService.FindWhoCanGrow(Squad, foes);
        var slots = members.ConvertAll(member => CreateSlot(member.Character, foes, member.Character == growing));
        while (slots.Count < maxPartySize) slots.Add(new SquadMemberPanelModel());
        var rating = Rate(Squad, power, dungeon, maxPartySize);
        rating.OnSwapClicked = swap => Squad = swap.Apply(Squad);
        return new EditSquadScreenModel
        {
            SquadRating = rating,
            ActiveSquadPanels = slots,
            SquadPanels = [.. shown.Select(character => CreateCard(character, foes, maxPartySize))],
            OnConfirmClicked = () =>
            {
                squadService.SetSquadCharacters(Squad, updateSave: true);
                Close();
            },
            OnBackClicked = Close,
        };
    }

    private SquadMemberPanelModel CreateSlot(CharacterConfig member, FoeCliques foes, bool canUpgrade) =>
        new(member, characterService.State(member), foes, canUpgrade, characterService.FindPointsToSpend(member))
        {
            ShowViewButton = true,
            OnClicked = () => Remove(member),
            OnViewClicked = () => characterService.ShowUpgradeScreen(member),
            OnUpgradeClicked = () => characterService.ShowUpgradeScreen(member),
        };

    private SquadMemberSelectionPanelModel CreateCard(CharacterConfig character, FoeCliques foes,
        int maxPartySize)
    {
        var state = characterService.State(character);
        bool canRankUp = characterService.IsWorthARank(character, Squad);
        int alternatives = canRankUp ? characterService.GetTokenAlternatives(character)?.Quantity ?? 0 : 0;
        return new SquadMemberSelectionPanelModel(character, state, alternatives, foes,
            canRankUp, canLevelUp: false, skillPointsAvailable: 0) // for whoever goes along, the seats call
        {
            Selected = Squad.Contains(character),
            OnClicked = () =>
            {
                if (Squad.Contains(character)) Remove(character);
                else if (Squad.Count < maxPartySize) Squad = Seat(character);
            },
            OnViewClicked = () => characterService.ShowUpgradeScreen(character),
        };
    }

    /// <summary>
    /// The exchange that helps most: for a clearly better hero of the same role, or, with too many of one role, for somebody who strikes or
    /// whose role nobody has, which comes first if the squad cannot do without. No other one costs power: whoever takes advice never finds
    /// the realm harder.
    /// </summary>
    private SquadSwap? FindSwap(List<CharacterConfig> squad, FoeCliques foes, CharacterRole? tooMany, CharacterRole? missing = null)
    {
        var swaps =
            from leaves in squad
            where tooMany == null || leaves.Role == tooMany
            from comes in characterService.UnlockedCharacters.Except(squad)
            where tooMany == null ? comes.Role == leaves.Role
                : comes.Role != tooMany && (comes.Role == CharacterRole.DPS || squad.All(member => member.Role != comes.Role))
            let growth = (float)characterService.PowerOf(comes) / characterService.PowerOf(leaves)
            let strength = foes.ModifierOf(comes.StatsConfig?.Type) / foes.ModifierOf(leaves.StatsConfig?.Type)
            where growth >= (comes.Role == missing ? HardlyWeaker : 1) && (tooMany != null || growth * strength >= ClearlyBetter)
            orderby comes.Role == missing descending, growth * strength descending
            select new SquadSwap(leaves, comes, ReasonFor(leaves, comes, strength));
        return swaps.FirstOrDefault();

        string ReasonFor(CharacterConfig leaves, CharacterConfig comes, float strength) =>
            comes.Role == missing || (tooMany != null && comes.Role != CharacterRole.DPS) ? $"No {comes.Role}"
            : tooMany != null ? $"{comes.Name} breaks shields"
            : strength > 1 ? $"{comes.Name} hits harder here"
            : $"{characterService.PowerOf(comes) - characterService.PowerOf(leaves)} more power";
    }

    /// <summary>Strikers break shields, and one of them is often not ready: a second healer is worth less than a second striker.</summary>
    private static CharacterRole? FindSpare(List<CharacterConfig> squad) =>
        squad.Count(static hero => hero.Role == CharacterRole.Healer) > 1 && squad.Count(static hero => hero.Role == CharacterRole.DPS) < 2
            ? CharacterRole.Healer : null;

    /// <summary>Whoever comes for somebody who has left gets their seat, and so their key in a fight. All others keep theirs.</summary>
    private List<CharacterConfig> Seat(CharacterConfig newcomer)
    {
        var before = squadService.CurrentSquadCharacters;
        int seat = 0;
        while (seat < Squad.Count && (seat >= before.Count || Squad.Contains(before[seat]) || !before.Contains(Squad[seat]))) seat++;
        return [.. Squad[..seat], newcomer, .. Squad[seat..]];
    }

    private void Remove(CharacterConfig member) => Squad = Squad.FindAll(other => other != member);

    private void Close()
    {
        _editSquadVisible.Value = false;
        _selectionFinishedCallback?.Invoke();
    }
}
