/*
 * Subscribes to the game's services and turns what they publish into analytics events and user
 * properties. Initialise sets up the subscriptions through Watch, which gathers them in one
 * disposable that Dispose ends, and offers a few live values to the parameter cache. Events about
 * realms, characters and attribution go through three report helpers that share the sender, while
 * tutorial steps and level-ups are sent directly. Two fields carry state between callbacks: the
 * path taken in the realm and the level at which the run began.
 */
using R3;
using Talvik.Analytics;
using Talvik.Encounters;
using Talvik.Navigation;
using Talvik.Player;
using Talvik.Potions;
using Talvik.Roster;
using Talvik.Run;
using Talvik.Saves;
using Talvik.Settings;
using Talvik.SkillTree;
using Talvik.Squad;
using Talvik.Time;
using Talvik.Tutorials;
using static Talvik.Analytics.AnalyticsConstants;

namespace Talvik.Reports;

/// <summary>Watches the game and reports by itself what the player does and how they get on.</summary>
public sealed class AnalyticsGameService(
    AnalyticsService analyticsService, AnalyticsParameterCache paramCache, AnalyticsSender sender, SaveService saveService,
    TimeService timeService, DungeonService dungeonService, EncounterService encounterService, NavigationService navigationService,
    SettingsService settingsService, CharacterService characterService, SkillTreeService skillTreeService, SquadService squadService,
    PotionsService potionsService, IPlayerService playerService, FtueService ftueService, TutorialsDatabase tutorialsDatabase)
        : IDisposable, IBreadcrumbs
{
    private const string MainPath = "main_path", ExplorePath = "explore_path";

    private readonly RealmReports _realms = new(sender);
    private readonly CharacterReports _characters = new(sender);
    private readonly AttributionReports _attribution = new(sender, analyticsService);
    private readonly CompositeDisposable _disposables = [];
    /// <summary>
    /// Goes back to the main path with each value of the current level, and turns to the explore
    /// path once a branch encounter has loaded.
    /// </summary>
    private string _realmPath = MainPath;

    /// <summary>
    /// The level at which the run was begun. The quest that is handed in at its end raises the realm before that is told.
    /// </summary>
    private int _runLevel;

    /// <summary>Begins to watch. What has been saved is loaded by then.</summary>
    public void Initialise()
    {
        // Call it once: a second call would add a second set of subscriptions, and the same
        // happenings would be reported twice.
        WatchInstallTime();
        WatchAttribution();
        OfferValues();
        WatchRuns();
        WatchCharacters();
        Watch(ftueService.ObserveTutorialUpdated(), update => ReportTutorial(update.Tutorial, update.State, update.Duration));
        Watch(playerService.ObservePlayerLevelledUp(), level => sender.Send(LevelUpEvent, new() { [LevelValueKey] = level }));
        WatchActions();
    }

    /// <summary>The last events, one a line.</summary>
    public string GetBreadcrumbs() =>
        analyticsService.FindHandler<AnalyticsHandlerBreadcrumbs>()?.Describe() ?? "No breadcrumbs available\n";

    public void SetUserProperty(string propertyName, object value, bool setOnce) =>
        analyticsService.RecordUserParameter(propertyName, value, setOnce);

    public void Dispose() => _disposables.Dispose();

    private void WatchInstallTime()
    {
        var installTime = saveService.ObserveInstallTime();
        Watch(installTime, time => SetUserProperty("install_day", time.ToString(), setOnce: false));
        // Switch drops the day counter of an earlier install time when a new one comes. The
        // counter gives a number each frame, and DistinctUntilChanged keeps the property from
        // being recorded as often.
        Watch(installTime.Select(DaysSince).Switch().DistinctUntilChanged(),
            days => SetUserProperty("days_since_install", days, setOnce: false));

        // Prepend gives the first number at once instead of with the next update. Floor counts
        // whole days: 47 hours after the install are 1.96 days and give 1.
        Observable<int> DaysSince(DateTime time) =>
            Observable.EveryUpdate().Prepend(Unit.Default).Select(_ => (int)Math.Floor((timeService.Now - time).TotalDays));
    }

    /// <summary>The answer may be there before the service takes events.</summary>
    private void WatchAttribution()
    {
        // SelectMany opens the streams below when the first true arrives, and Take(1) keeps them
        // from being opened again if the flag changes later.
        var ready = analyticsService.Initialised.Where(initialised => initialised).Take(1);
        Watch(ready.SelectMany(_ => analyticsService.ObserveConversionData()), _attribution.PlayerCame);
        Watch(ready.SelectMany(_ => analyticsService.ObserveAppsFlyerId()), id => SetUserProperty("appsflyer_id", id, setOnce: false));
    }

    private void OfferValues()
    {
        // The handlers read the game's state at the moment they are called, so nothing has to be
        // registered again when the squad, the time or the path changes.
        paramCache.RegisterParamHandler(PartyKey, () => squadService.CurrentSquadCharacters.Select(member => member.Id).ToArray());
        // Rounds up, so 12.1 is given as 13.
        paramCache.RegisterParamHandler(RealmTimePlayedKey, () => (int)MathF.Ceiling(dungeonService.DungeonPlayTime));
        paramCache.RegisterParamHandler(RealmPathKey, () => _realmPath);
    }

    private void WatchRuns()
    {
        Watch(dungeonService.ObserveCurrentLevel(), _ => _realmPath = MainPath);
        Watch(encounterService.EncounterLoadingComplete, _ =>
        {
            // An encounter that is missing or no branch leaves the path as it is: after one branch
            // the explore path holds until the current level is published again.
            if (encounterService.CurrentEncounterValue?.IsBranch == true) _realmPath = ExplorePath;
        });
        Watch(dungeonService.OnDungeonUpdated, update =>
        {
            if (update.Realm is not { } realm) return;
            // Noted before RunUpdated, so that the start event carries it too. Later updates of
            // the run leave it alone and are sent with the same level.
            if (update.Progress == DungeonProgress.Start) _runLevel = dungeonService.GetDungeonState(realm).EvolutionLevel;
            _realms.RunUpdated(realm, dungeonService.CurrentWorld, _runLevel, update.Progress);
        });
    }

    private void WatchCharacters()
    {
        Watch(characterService.OnCharacterUpgraded(), upgrade => _characters.Upgraded(upgrade.Character, upgrade.State, upgrade.Type));
        // The level and rank sent with a skill are those the character has when the unlock is
        // told, as the state is looked up here.
        Watch(skillTreeService.ObserveNodeUnlocked(),
            learnt => _characters.SkillLearnt(learnt.Character, characterService.State(learnt.Character), learnt.Node));
    }

    private void ReportTutorial(TutorialDefinition tutorial, TutorialState state, float duration)
    {
        if (state != TutorialState.Completed) return;
        // A step completes the tutorials if its index equals the database's LastStepIndex. The
        // duration is rounded up: 3.2 is sent as 4.
        sender.Send(FtueFlowEvent, new()
        {
            [TutorialStepIdKey] = tutorial.Index,
            [TutorialStepNameKey] = tutorial.Id,
            [TutorialVersionKey] = tutorialsDatabase.TutorialVersion,
            [TutorialStepDurationKey] = (int)MathF.Ceiling(duration),
            [IsFtueCompletedKey] = tutorial.Index == tutorialsDatabase.LastStepIndex,
            [IsStepSkippedKey] = false,
        });
    }

    /// <summary>The settings' values at the start are skipped: only changes are reported.</summary>
    private void WatchActions()
    {
        // DistinctUntilChanged has to stand before Skip. On, on, off becomes on, off and reports
        // the off alone; the other way round, the repeated on would pass as a change.
        Watch(settingsService.ObserveAutoPlayActive().DistinctUntilChanged().Skip(1),
            on => ReportAction("auto_play", "game_play", on ? "auto_play_on" : "auto_play_off"));
        Watch(settingsService.ObserveBaseGameSpeed().DistinctUntilChanged().Skip(1),
            speed => ReportAction("speed_play", "game_play", $"speed_play x{speed}"));
        Watch(potionsService.ObservePotionUsed, potion => ReportAction("potion_usage", "game_play", potion.Id));
        Watch(navigationService.ObserveNodeChosen, choice =>
        {
            if (choice.Encounter is { } room) ReportAction(room.IsBranch ? ExplorePath : MainPath, "path_selection", "");
        });
    }

    private void ReportAction(string action, string category, string context)
    {
        // An action is sent with the realm's level at this moment, not with the one kept in
        // _runLevel.
        var realm = dungeonService.CurrentDungeon;
        _realms.PlayerActed(realm, dungeonService.CurrentWorld, dungeonService.GetDungeonState(realm).EvolutionLevel, action,
            category, context);
    }

    private void Watch<T>(Observable<T> stream, Action<T> report) => _disposables.Add(stream.Subscribe(report));
}
