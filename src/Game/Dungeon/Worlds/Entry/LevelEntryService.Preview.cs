/*
 * Builds the preview of a realm and handles what the player does there. ShowDungeonPreview sets
 * the realm and the visible flag; ObserveDungeonPreviewModel turns these into a stream of models,
 * each built whole from the services' present state. The model's actions change those services,
 * whose streams then bring a new model, so nothing edits a model already shown. LeaveFor hides the
 * preview while another screen is open, and Confirm starts the run.
 */
using static Talvik.Generation.DungeonInstanceDefinition;
using Engine.Injection;
using Engine.Streams;
using Engine.Values;
using R3;
using Talvik.Common.Streams;
using Talvik.Config;
using Talvik.Encounters;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Generation;
using Talvik.Inventory;
using Talvik.Potions;
using Talvik.Quests;
using Talvik.Roster;
using Talvik.Run;
using Talvik.SkillTree;
using Talvik.Squad;
using Talvik.Summons;
using Talvik.Tutorials;
using Talvik.UI;

namespace Talvik.Worlds;

public sealed partial class LevelEntryService
{
    private readonly CurrentValue<bool> _dungeonPreviewVisible = new(false);
    /// <summary>
    /// Belongs to the latest ShowDungeonPreview. A call without a callback clears it, so an older
    /// one can't be called by mistake.
    /// </summary>
    private Action? _onBack;
    private readonly Event<Unit> _animateDungeonPreview = new();

    [Inject] private readonly DungeonThemeService _dungeonThemeService = null!;
    [Inject] private readonly EncounterAssetConfig _encounterAssetConfig = null!;
    [Inject] private readonly QuestService _questService = null!;
    [Inject] private readonly SummonService _summonService = null!;
    [Inject] private readonly SummonSelectionService _summonSelectionService = null!;
    [Inject] private readonly PotionSelectionService _potionSelectionService = null!;
    [Inject] private readonly SquadSelectionService _squadSelectionService = null!;
    [Inject] private readonly SkillTreeService _skillTreeService = null!;
    [Inject] private readonly InventoryService _inventoryService = null!;
    [Inject] private readonly IConfigService _configService = null!;
    [Inject] private readonly FtueService _ftueService = null!;

    /// <param name="onBack">Called when the player turns back instead of setting out.</param>
    public void ShowDungeonPreview(DungeonInstanceDefinition? realm, WorldDefinition? world, Action? onBack = null)
    {
        _onBack = onBack;
        potionsService.ValidatePotionSlots();
        potionsService.FillEmptyBag();
        // The realm is set before the preview becomes visible. The other way round, a model would
        // first be built for the realm that was chosen before.
        dungeonService.SetCurrentLevel(realm, world);
        _dungeonPreviewVisible.Value = true;
        _animateDungeonPreview.Publish(Unit.Default);
    }

    /// <summary>
    /// Leaves the chosen realm and _onBack as they are, so that the same preview can be shown again
    /// later.
    /// </summary>
    public void HideDungeonPreview()
    {
        if (_dungeonPreviewVisible.Value) _dungeonPreviewVisible.Value = false;
    }

    /// <summary>The preview is opened from the realm screen; coming back from one of its own screens does not count.</summary>
    public Observable<Unit> ObserveAnimateDungeonPreview() => _animateDungeonPreview;

    public Observable<bool> ObserveDungeonPreviewVisible() => _dungeonPreviewVisible;

    /// <summary>None while the preview is hidden or no realm is chosen.</summary>
    public Observable<DungeonPreviewScreenModel?> ObserveDungeonPreviewModel() => _dungeonPreviewVisible
        .CombineLatest(dungeonService.ObserveCurrentLevel(), (visible, level) => visible && level.Realm != null
            ? ObservePreview(level.Realm, level.World)
            : Observable.Return<DungeonPreviewScreenModel?>(null))
        .Switch();

    private Observable<DungeonPreviewScreenModel?> ObservePreview(DungeonInstanceDefinition realm, WorldDefinition? world)
    {
        // These streams merely tell that something changed: their values are dropped, and the
        // Create and Add methods below read the services afresh. Whatever a new part of the model
        // depends on must be added here, or the preview goes stale. CombineLatest stays silent
        // until each of its sources has given a value.
        var anyChange = Observable.CombineLatest(
            dungeonService.ObserveDungeonState(realm).AsUnitObservable(),
            BranchThemes(realm).Select(_dungeonThemeService.ObserveThemeState).CombineLatestList().AsUnitObservable(),
            _summonService.ObservePlayerSummon.AsUnitObservable(),
            potionsService.ObservePotionSlots.AsUnitObservable(),
            _inventoryService.ObserveItemChange().AsUnitObservable(),
            _skillTreeService.ObserveAllSkillTreeStates().AsUnitObservable(),
            squadService.ObserveCurrentSquadPowerLevel().AsUnitObservable(), // told at each change of the squad or of a member
            characterService.ObserveUnlockedCharacters().Select(static all => all.Count).DistinctUntilChanged().AsUnitObservable());
        // During a tutorial the badges for the quest, the squad and unspent skill points stay off,
        // so that they don't draw the player away from the lesson.
        var noLesson = _ftueService.ObserveInTutorial().Select(static inLesson => !inLesson);
        return anyChange.CombineLatest(_configService.ObserveConfig<CombatConfig>(), _summonSelectionService.ObserveEditSummonCta(),
            noLesson, DungeonPreviewScreenModel? (_, config, summonCta, showsBadges) =>
            {
                // The model has to exist first, as the three steps after it fill it in place. They
                // don't read each other's results.
                var model = CreateRealmPreview(realm, world, showsBadges);
                AddFoes(model, realm.DungeonData);
                AddSquad(model, realm, config.MaxPartySize, showsBadges);
                AddLoadout(model, summonCta);
                return model;
            });
    }

    /// <summary>
    /// Sorted by the level that opens them, so the cards stand in the order in which the player
    /// unlocks them.
    /// </summary>
    private IEnumerable<DungeonTheme> BranchThemes(DungeonInstanceDefinition realm) =>
        _dungeonThemeService.GetLinkedThemes(realm.Encounter.Theme).OrderBy(static theme => theme.EvolutionLevelRequired);

    private DungeonPreviewScreenModel CreateRealmPreview(DungeonInstanceDefinition realm, WorldDefinition? world, bool showsBadges)
    {
        var state = dungeonService.GetDungeonState(realm);
        var quest = dungeonService.GetCurrentQuest(realm);
        // The level of the generated dungeon is both shown and, after the animation, noted as
        // seen. At level 3 with 2 last seen, the callback stores 3; that change brings a new model
        // in which both are 3. A second call does nothing, since SetLastSeenEvolutionLevel only
        // ever raises the number.
        int level = realm.DungeonData.EvolutionLevel;
        return new DungeonPreviewScreenModel
        {
            DungeonName = world?.Name ?? "",
            NameGradientTop = world?.NameGradientTop ?? Colour.White,
            NameGradientBottom = world?.NameGradientBottom ?? Colour.White,
            RealmBackground = world?.Background,
            EvolutionLevel = level,
            LastSeenEvolutionLevel = state.LastSeenEvolutionLevel,
            DungeonBranchThemes = [.. BranchThemes(realm).Select(theme => CreateBranchCard(realm, theme, state))],
            QuestObjective = quest?.QuestObjectiveText,
            QuestCta = new CtaModel(showsBadges && state.NewQuest && quest != null),
            OnConfirmClicked = Confirm,
            OnDismissClicked = () =>
            {
                // Hidden before the callback runs: if that opens the preview again, hiding it
                // afterwards would close it at once.
                HideDungeonPreview();
                _onBack?.Invoke();
            },
            OnQuestsClicked = () => _questService.ShowQuestScreen(realm, allowClosing: true,
                paying => _dungeonPreviewVisible.Value = !paying),
            OnLevelUpAnimFinished = () => dungeonService.SetLastSeenEvolutionLevel(realm, level),
        };
    }

    /// <summary>
    /// The rest icon is passed on only if the realm heals on this path, and the card then shows it
    /// in place of the featured reward. A click just sets the theme; ObserveBranchThemeInfoModel
    /// makes the popup from it.
    /// </summary>
    private DungeonBranchThemeModel CreateBranchCard(DungeonInstanceDefinition realm, DungeonTheme theme, DungeonState state) =>
        new(theme, _dungeonThemeService.GetThemeState(theme), state, realm.HealsAt(theme) ? _encounterAssetConfig.RestIcon : null)
        {
            OnClicked = () => _branchInfoTheme.Value = theme,
            OnUnlockAnimFinished = () => _dungeonThemeService.MarkThemeAsSeen(theme, updateSave: true),
        };

    /// <summary>
    /// The boss is taken out before portraits are merged. Otherwise a boss who shares a portrait
    /// could stand for weaker relatives, and these would vanish along with the boss. Foes without a
    /// StatsConfig sort last, since null counts as the lowest health.
    /// </summary>
    private void AddFoes(DungeonPreviewScreenModel model, GeneratedDungeonData level)
    {
        // Relatives share a portrait, and nobody wants to see one twice: the strongest stands for all.
        var foes = level.Enemies.Where(foe => foe != level.Boss).OrderByDescending(static foe => foe.StatsConfig?.MaxHealth)
            .DistinctBy(static foe => foe.Icon).ToList();
        // The list runs from the toughest down, so the toughest foe's note is the one read first.
        model.OnViewEnemiesClicked = () => Ask(foes[0]);
        model.HasBoss = level.Boss != null;
        model.BossName = level.Boss?.Name ?? "None";
        // The boss gets a line-up of one, apart from the other foes, and so never appears in
        // theirs.
        if (level.Boss is { } boss)
        {
            model.Boss = new EnemyPanelModel(boss, showElementIcon: false)
            {
                OnClicked = () => ShowEnemyPreviewScreen([boss], "Boss", boss),
            };
        }
        model.EnemyElements = ElementIcons(foes);
        model.Enemies = foes.ConvertAll(foe => new EnemyPanelModel(foe, showElementIcon: false) { OnClicked = () => Ask(foe) });

        void Ask(EnemyConfig foe) => ShowEnemyPreviewScreen(foes, "Enemy Lineup", foe);
    }

    private void AddSquad(DungeonPreviewScreenModel model, DungeonInstanceDefinition realm, int maxPartySize, bool showsBadges)
    {
        var squad = squadService.CurrentSquadCharacters;
        model.OnEditSquadClicked = () => LeaveFor(_squadSelectionService.ShowEditSquadScreen);
        model.OnElementsClicked = squadService.ShowElementInfoPopup;
        model.SquadRating = _squadSelectionService.Rate(squad, squadService.CurrentSquadPowerLevel, realm, maxPartySize);
        // The swap is applied to the squad that this model was rated with. Setting the new squad
        // makes the power stream tell of it, which brings a model with a new rating.
        model.SquadRating.OnSwapClicked = swap => squadService.SetSquadCharacters(swap.Apply(squad), updateSave: true);
        // At most one hero is marked. Unspent skill points are looked at only if nobody is found
        // here, and if that finds nobody either, growing stays null and matches no seat.
        var growing = characterService.FindWhoCanGrow(squad, realm.DungeonData.Cliques);
        // A skill costs nothing, and nobody should fight without: it calls as soon as no upgrade does.
        if (showsBadges) growing ??= squad.Find(hero => characterService.FindPointsToSpend(hero) > 0);
        model.SquadPanels = SortedSquad().ConvertAll(member =>
            CreateSeat(member.Character, member.State, realm.DungeonData.Cliques, member.Character == growing));
        // True if somebody unlocked is not in the squad, so that an empty seat could be filled.
        bool hasChoice = characterService.UnlockedCharacters.Count > squad.Count;
        // Empty seats come after the heroes: with room for 4 and a squad of 3, one is added. Each
        // opens the same screen as the edit button, so OnEditSquadClicked must be set before this
        // loop.
        while (model.SquadPanels.Count < maxPartySize)
            model.SquadPanels.Add(new SquadMemberPanelModel { OnClicked = model.OnEditSquadClicked, HasChoice = hasChoice });
        // Calls only if there is both a free seat and somebody to put there.
        model.EditSquadCta = new CtaModel(showsBadges && hasChoice && squad.Count < maxPartySize);
    }

    /// <summary>
    /// The seat is handed 0 skill points whatever the hero has: unspent points show through
    /// canUpgrade, which AddSquad gives to a single hero.
    /// </summary>
    private SquadMemberPanelModel CreateSeat(CharacterConfig hero, CharacterState state, FoeCliques foes, bool canUpgrade) =>
        new(hero, state, foes, canUpgrade, skillPointsAvailable: 0) { OnClicked = () => characterService.ShowUpgradeScreen(hero) };

    private void AddLoadout(DungeonPreviewScreenModel model, CtaModel summonCta)
    {
        // Without a summon the portrait and name stay null and the level is 0, while HasSummons
        // still tells whether the player owns any.
        var summon = _summonService.PlayerSummon?.SummonModule;
        model.HasSummons = _summonService.HasAny;
        model.CurrentSummon = summon?.SummonPortrait;
        model.CurrentSummonName = summon?.SummonName;
        model.CurrentSummonElement = new ElementIconModel(summon?.DamageType);
        model.CurrentSummonLevel = summon?.SummonLevel ?? 0;
        model.SummonCta = summonCta;
        model.OnSelectSummonClicked = () => LeaveFor(_summonSelectionService.ShowSummonSelectionScreen);

        // The preview shows one potion: that of the first slot that is unlocked and filled. With
        // no such slot, pocket is null and the lines below fall back to 0, null or white.
        var pocket = Array.Find(potionsService.PotionSlots, static slot => slot is { IsUnlocked: true, PotionItemDefinition: not null });
        var potion = pocket?.PotionItemDefinition;
        model.CurrentPotion = potion?.Icon;
        model.CurrentPotionName = potion?.ItemName;
        model.CurrentPotionsOwned = potion == null ? 0 : _inventoryService.GetItemQuantity(potion);
        // What the player can take along is limited by the slot and by the stock: a slot for 3
        // with 5 owned gives 3, with 2 owned gives 2.
        model.CurrentPotionCount = Math.Min(pocket?.MaxAmount ?? 0, model.CurrentPotionsOwned);
        model.CurrentPotionColour = potion?.PotionType?.Colour ?? Colour.White;
        model.HasPotions = potion != null || _inventoryService.Items(InventoryItemType.Potion).Count > 0;
        // Calls only if no potion is chosen although the inventory holds some.
        model.PotionCta = new CtaModel(potion == null && model.HasPotions);
        model.OnSelectPotionsClicked = () => LeaveFor(_potionSelectionService.ShowEditPotionScreen);
    }

    /// <param name="showScreen">Opens one of the preview's screens, which calls back when the player leaves it.</param>
    private void LeaveFor(Action<Action> showScreen)
    {
        // The preview goes first, so that it and the other screen are not open together.
        HideDungeonPreview();
        StoreSortedSquad();
        // Coming back sets the flag directly and not through ShowDungeonPreview. That would play
        // the opening animation again, refill the bag and replace _onBack.
        showScreen(() => _dungeonPreviewVisible.Value = true);
    }

    private void Confirm()
    {
        if (sceneLoaderService.IsLoading) return; // a double click must not count two attempts
        // Stored before the run is entered, so that the squad sets out in its sorted order.
        StoreSortedSquad();
        // The realm can't be null here: this action sits on a model that is built only when a
        // realm is chosen.
        EnterDungeon(dungeonService.CurrentDungeon!);
    }
}
