using Engine.Injection;
using Engine.Streams;
using Engine.Ui;
using R3;
using Talvik.Abilities;
using Talvik.Hub;
using Talvik.Inventory;
using Talvik.Roster;
using Talvik.SkillTree;
using Talvik.Squad;
using Talvik.Summons;
using Talvik.Tooltips;
using Talvik.Tutorials;
using Talvik.UI;
using Talvik.Worlds;

namespace Talvik.Collection;

/// <summary>Fills the album of heroes and summons, and says when a hero in it can grow.</summary>
public sealed class CollectionService(FrontendNavigationService frontendNavigationService, CharacterService characterService,
    SummonService summonService, SummonSelectionService summonSelectionService, InventoryService inventoryService,
    SkillTreeService skillTreeService, FtueService ftueService, CharacterSortFilterService characterSortFilterService,
    SquadService squadService, TooltipService tooltipService, WorldService worldService)
{
    /// <summary>Cards for heroes who are still to come, and the shapes that they show in turn.</summary>
    [Inject("numFakeCharacters")] private readonly int _numFakeCharacters;
    [Inject("fakeCharacterIcons")] private readonly List<Sprite> _fakeCharacterIcons = null!;

    private readonly CurrentValue<CollectionTab> _currentTab = new(CollectionTab.Characters);

    /// <summary>
    /// Visible while somebody is worth a rank, or somebody of the squad a level or has skill points to spend, and no lesson runs.
    /// </summary>
    public Observable<CtaModel> ObserveCharacterCta() => Observable.CombineLatest(
        characterService.ObserveRankUpCharacters(), characterService.ObserveLevelUpCharacters(),
        skillTreeService.ObserveAllSkillTreeStates(), squadService.ObserveCurrentSquadCharacters(),
        ftueService.ObserveInTutorial(),
        (rankUps, _, _, squad, inTutorial) => new CtaModel(!inTutorial && (
            rankUps.Exists(hero => characterService.IsWorthARank(hero, squad))
            || squad.Exists(hero => IsWorthALevel(hero) || SkillPoints(hero) > 0))));

    public Observable<CollectionScreenTabModel> ObserveTabModel(CollectionTab tab) => _currentTab
        .Select(current => new CollectionScreenTabModel { Selected = current == tab, OnClicked = () => _currentTab.Value = tab });

    /// <summary>Turns to the heroes' tab, and clears the filter.</summary>
    /// <returns>False if nobody was hidden.</returns>
    public bool ShowAllHeroes()
    {
        bool wasOnOtherTab = _currentTab.Value != CollectionTab.Characters;
        if (wasOnOtherTab) _currentTab.Value = CollectionTab.Characters;
        return characterSortFilterService.ClearFilter() || wasOnOtherTab;
    }

    /// <summary>None while another screen is active.</summary>
    public Observable<CollectionScreenModel?> ObserveCollectionScreenModel()
    {
        var belongings = Observable.CombineLatest(characterService.ObserveAllStates(), inventoryService.ObserveItemChange(),
            skillTreeService.ObserveAllSkillTreeStates(), summonService.ObserveAllSummonStates, static (_, _, _, _) => Unit.Default);
        var backFromHero = characterService.ObserveHeroShown().Where(static isShown => !isShown);
        var screens = frontendNavigationService.ObserveActiveScreen().CombineLatest(backFromHero, (screen, _) =>
        {
            characterSortFilterService.SortAnew();
            return screen;
        });
        return Observable.CombineLatest(screens, _currentTab, belongings,
            characterSortFilterService.ObserveChanges(),
            (screen, tab, _, _) => screen != FrontEndScreenType.Collection ? null : new CollectionScreenModel
            {
                CurrentTab = tab,
                CharacterPanels = tab == CollectionTab.Characters ? [.. Heroes().Select(CreateHeroCard), .. Placeholders()] : [],
                SummonPanels = tab == CollectionTab.Summons ? [.. Summons().Select(CreateSummonCard)] : [],
            });
    }

    /// <summary>The found heroes, filtered and sorted, and then all others.</summary>
    private IEnumerable<CharacterConfig> Heroes() => characterSortFilterService.Arrange(characterService.AllStates)
        .Concat(characterService.AllCharacters.Where(hero => !characterService.State(hero).Unlocked));

    private IEnumerable<SummonAbility> Summons() => summonService.GetAllSummonAbilities()
        .Where(summon => characterSortFilterService.Filter.IsSummonValid(summon))
        .OrderByDescending(summon => summonService.GetSummonState(summon).Unlocked)
        .ThenBy(static summon => summon.SummonModule?.SummonName, StringComparer.CurrentCulture);

    private IEnumerable<SquadMemberSelectionPanelModel> Placeholders() => Enumerable.Range(0, _numFakeCharacters).Select(i =>
        SquadMemberSelectionPanelModel.GetFakeSquadMemberSelectionPanel(i,
            _fakeCharacterIcons.Count > 0 ? _fakeCharacterIcons[i % _fakeCharacterIcons.Count] : null));

    private SquadMemberSelectionPanelModel CreateHeroCard(CharacterConfig hero)
    {
        Action open = () => characterService.ShowUpgradeScreen(hero);
        return new SquadMemberSelectionPanelModel(hero, characterService.State(hero),
            characterService.GetTokenAlternatives(hero)?.Quantity ?? 0, FoeCliques.None,
            characterService.IsWorthARank(hero, squadService.CurrentSquadCharacters), IsWorthALevel(hero), SkillPoints(hero))
        {
            OnClicked = open,
            OnViewClicked = open,
            OnUnknownClicked = target => tooltipService.ShowTooltip(target, new TooltipParams
            {
                Title = $"One of the {hero.StatsConfig?.Type?.Name}",
                Contents = $"{hero.Description}\n\n{hero.Whereabouts}\n{TellWhenOpen(hero)}Lockers hold tokens, too.",
                TapToClose = true,
            }),
        };
    }

    /// <summary>Nobody shall look for the way into a realm that is still closed.</summary>
    private string TellWhenOpen(CharacterConfig hero) => hero.LastSeenIn is { } realm && worldService.GetWorldState(realm).Locked
        ? $"It opens at player level {realm.PlayerLevelRequired + 1}. " : "";

    private SummonCollectionItemModel CreateSummonCard(SummonAbility summon)
    {
        Action open = () => summonSelectionService.ShowSummonInfoScreen(summon, canEquip: false, canViewLocked: false);
        return new SummonCollectionItemModel(summon, summonService.GetSummonState(summon)) { OnClicked = open, OnViewClicked = open };
    }

    /// <summary>Badges call for what helps in the next run. Somebody at home could nearly always use a level.</summary>
    private bool IsWorthALevel(CharacterConfig hero) => characterService.CanLevelUpCharacter(hero)
        && characterService.FindWhoCanGrow(squadService.CurrentSquadCharacters) == hero;

    /// <summary>Those of whoever stays at home can wait.</summary>
    private int SkillPoints(CharacterConfig hero) =>
        squadService.CurrentSquadCharacters.Contains(hero) ? characterService.FindPointsToSpend(hero) : 0;
}
