using Engine.Streams;
using R3;
using Talvik.DailyRewards;
using Talvik.Generation;
using Talvik.Hub;
using Talvik.Player;
using Talvik.Quests;
using Talvik.Rewards;
using Talvik.Roster;
using Talvik.Run;
using Talvik.Tutorials;
using Talvik.UI;

namespace Talvik.Worlds;

/// <summary>Feeds the realm screen. A fulfilled quest has to be claimed there before anything else happens.</summary>
public sealed class WorldSelectionService(
    FrontendNavigationService frontendNavigationService, WorldService worldService, IPlayerService playerService,
    DungeonService dungeonService, FtueService ftueService, QuestService questService, RewardService rewardService,
    LevelEntryService levelEntryService, DailyRewardService dailyRewardService, CharacterService characterService)
{
    private readonly Event<WorldDefinition> _focusedWorld = new();

    /// <summary>Each world whose page is clicked to open its preview.</summary>
    public Observable<WorldDefinition> ObserveFocusedWorld() => _focusedWorld;

    /// <summary>False while a quest folder or rewards lie over the screens.</summary>
    public Observable<bool> ObserveUndisturbed() => questService.ObserveQuestScreenVisible()
        .CombineLatest(rewardService.ObserveRewardSequenceInProgress(), rewardService.ObserveRewardsModel(),
            static (quests, rewards, summary) => !quests && !rewards && summary == null)
        .DistinctUntilChanged();

    /// <summary>None on the other screens. Watching it opens the quest screen while a quest waits to be claimed.</summary>
    public Observable<WorldSelectionScreenModel?> ObserveWorldSelectionScreenModel() => frontendNavigationService.ObserveActiveScreen()
        .CombineLatest(worldService.ObserveWorldStates(), worldService.ObserveNextWorld(), playerService.ObservePlayerLevel(),
            dungeonService.ObserveDungeonStates(), ObserveMayUnlock(), (screen, worlds, next, playerLevel, _, mayUnlock) =>
                screen == FrontEndScreenType.Dungeons ? CreateModel(worlds, next, playerLevel, mayUnlock) : null);

    /// <summary>
    /// Opens the realm screen and, unless that has news to show, the preview of where the story goes on, or of the only open world. A
    /// fulfilled quest pays on the way: whoever wants to play shall not have to hand it in first, and then look for the way again.
    /// </summary>
    public void ReturnToLastWorld() => ClaimQuests(OpenLastWorld);

    /// <summary>
    /// Reminds whoever comes back of what it is all for, and of what they were doing where "Play" leads. None during lessons, which lead
    /// elsewhere, or when everything has been done.
    /// </summary>
    public Observable<Plan?> ObservePlan() => worldService.ObserveWorldStates().CombineLatest(dungeonService.ObserveDungeonStates(),
        dungeonService.ObserveCurrentDungeon(), playerService.ObservePlayerLevel(), characterService.ObserveUnlockedCharacters(),
        ftueService.ObserveInTutorial(), (_, _, _, _, _, inLesson) => inLesson ? null : FindPlan());

    /// <summary>What waits in the courtyard for a click: a quest's reward, or else a story. None during lessons.</summary>
    public Observable<Invitation?> ObserveInvitation() => dungeonService.ObserveDungeonStates().CombineLatest(
        ftueService.ObserveInvitation(), ftueService.ObserveInTutorial(), (_, story, inLesson) => inLesson ? null
            : FindClaimable() != null ? new Invitation("Claim quest reward", () => ClaimQuests(static () => { })) : story);

    /// <summary>Pays all fulfilled quests.</summary>
    /// <param name="claimed">Called when the player has put the last reward away, or at once.</param>
    public void ClaimQuests(Action claimed)
    {
        if (FindClaimable() is { } realm) dungeonService.ClaimRealmQuest(realm, () => ClaimQuests(claimed));
        else claimed();
    }

    /// <summary>The daily gift would hide the new world, too.</summary>
    private Observable<bool> ObserveMayUnlock() => ObserveUndisturbed()
        .CombineLatest(dailyRewardService.ObserveDailyRewardScreenModel(), static (isFree, gift) => isFree && gift == null)
        .DistinctUntilChanged();

    private void OpenLastWorld()
    {
        var left = frontendNavigationService.ActiveScreen;
        frontendNavigationService.OpenScreen(FrontEndScreenType.Dungeons);
        var open = worldService.WorldStates.Where(static entry => !entry.Value.Locked).Select(static entry => entry.Key).ToList();
        if (worldService.NextWorld?.PlayerLevelRequired <= playerService.PlayerLevel) return;
        if (worldService.StoryWorld is { } next && open.Contains(next)) Open(next, Return);
        else if (open is [var only]) Open(only, Return);

        void Return() => frontendNavigationService.OpenScreen(left);
    }

    private Plan? FindPlan()
    {
        var realm = worldService.NextRealm;
        if (worldService.WorldStates.Keys.FirstOrDefault(world => world.DungeonDefinition == realm) is not { } place) return null;
        var state = dungeonService.GetDungeonState(realm);
        string aim = characterService.TellMissing();
        if (aim.Length == 0) aim = TellNextPiece(realm);
        if (dungeonService.GetCurrentQuest(realm) is not { } quest) return aim.Length > 0 ? new Plan(aim, place.Name) : null;
        string progress = quest.TargetValue > 1 ? $" {state.QuestProgress:0}/{quest.TargetValue:0}" : "";
        string task = quest.QuestObjectiveText + progress;
        return aim.Length > 0 ? new Plan(aim, $"{place.Name}: {task}") : new Plan(task, place.Name);
    }

    /// <summary>Empty if the realm has no piece of the clock left.</summary>
    private string TellNextPiece(DungeonInstanceDefinition? realm) => worldService.FindNextPiece(realm) switch
    {
        null => "",
        (var piece, 1) => $"Repair the clock: {piece.ItemName} is next",
        var (piece, quests) => $"Repair the clock: {piece.ItemName} in {quests} quests",
    };

    private DungeonInstanceDefinition? FindClaimable() =>
        worldService.WorldStates.Keys.Select(static world => world.DungeonDefinition).FirstOrDefault(dungeonService.CanClaimRealmQuest);

    private WorldSelectionScreenModel CreateModel(
        Dictionary<WorldDefinition, WorldState> worlds, WorldDefinition? next, int playerLevel, bool mayUnlock)
    {
        var claimable = FindClaimable();
        if (claimable != null) questService.ShowQuestScreen(claimable, allowClosing: false, rewardFlowCallback: null);
        return new WorldSelectionScreenModel
        {
            WorldStates = worlds.ToDictionary(static entry => entry.Key, entry => CreatePage(entry.Key, entry.Value.Locked)),
            CanUnlock = mayUnlock && claimable == null,
            OnUnlockWorld = Unlock,
        };

        WorldSelectPanelModel CreatePage(WorldDefinition world, bool locked) =>
            new(world, next, locked, dungeonService.GetDungeonState(world.DungeonDefinition), playerLevel)
            {
                OnClicked = () => Open(world),
            };
    }

    /// <summary>The new realm is also the one to enter next: nobody shall have to look for it.</summary>
    private void Unlock(WorldDefinition world)
    {
        if (worldService.UnlockWorld(world, updateSave: true) && world.DungeonDefinition is { } realm)
            dungeonService.SetCurrentLevel(realm, world);
    }

    private void Open(WorldDefinition world, Action? onBack = null)
    {
        if (worldService.GetWorldState(world).Locked) return;
        if (world.DungeonDefinition is not { } realm)
        {
            ftueService.ShowEndGamePopup();
            return;
        }
        _focusedWorld.Publish(world);
        levelEntryService.ShowDungeonPreview(realm, world, onBack);
    }
}
