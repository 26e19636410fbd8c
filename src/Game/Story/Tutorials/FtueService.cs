using Engine.Loop;
using Engine.Streams;
using R3;
using Talvik.Common.Services;
using Talvik.Common.Text;
using Talvik.Conditions;
using Talvik.Config;
using Talvik.Fight;
using Talvik.Saves;
using Talvik.Time;

namespace Talvik.Tutorials;

/// <summary>Decides which lessons may begin, runs one at a time, and remembers which are done.</summary>
public sealed partial class FtueService : ITickable, ISaveHandler, IDisposable
{
    private readonly Dictionary<TutorialDefinition, CompositeDisposable> _tutorialTriggerDisposables = [];
    private readonly Dictionary<TutorialDefinition, CompositeDisposable> _tutorialConditionDisposables = [];
    private readonly CompositeDisposable _disposables = [];
    private readonly Event<(TutorialDefinition, TutorialState, float)> _tutorialUpdated = new();
    private readonly CurrentValue<bool> _tutorialsLoaded = new(false), _assetsInitialised = new(false);
    private readonly CurrentValue<RunningLesson?> _activeTutorial = new(null);
    private readonly CurrentValue<List<string>> _completedTutorials = new([]);
    private readonly CurrentValue<Invitation?> _invitation = new(null);
    private readonly List<TutorialDefinition> _availableTutorials = [];
    private readonly Logger _logger = new("FTUE Service", default, true);
    private readonly TutorialsDatabase _tutorialsDatabase;
    private readonly SaveService _saveService;
    private readonly CombatService _combatService;
    private readonly TimeService _timeService;
    private string _currentTutorialId = "";

    public FtueService(TutorialsDatabase tutorialsDatabase, IConfigService configService, SaveService saveService,
        CombatService combatService, TimeService timeService)
    {
        (_tutorialsDatabase, _saveService) = (tutorialsDatabase, saveService);
        (_combatService, _timeService) = (combatService, timeService);
        var readiness = Observable.CombineLatest(configService.ObserveConfig<TutorialConfig>(), _tutorialsLoaded, _assetsInitialised,
            static (config, loaded, assets) => config.TutorialsEnabled && loaded && assets);
        _disposables.Add(readiness.DistinctUntilChanged().Subscribe(ready =>
            {
                ClearTutorials();
                if (ready) SetupTutorials();
            }));
    }

    /// <summary>Real seconds since the present lesson began; 0 without one.</summary>
    public float ActiveTutorialDuration => _activeTutorial.Value?.Duration ?? 0;

    public TutorialDefinition? ActiveTutorial => _activeTutorial.Value?.Definition;

    /// <summary>When the last lesson was over, in seconds of play.</summary>
    public double LastEnd { get; private set; } = double.NegativeInfinity;

    /// <summary>
    /// Players have hardly fought yet and want the next fight: until they are home from the first run of their own they are called to a single
    /// skill and to ranks, which cost nothing, and all else waits.
    /// </summary>
    public bool IsBeforeFirstRun => IsAhead("first-run");

    /// <summary>Whether the words for "Double!" are still to come. Until then no sign says it, and its clock shows no gold.</summary>
    public bool IsBeforeLateStop => IsAhead("late-stop") && ActiveTutorial?.Id != "late-stop";

    /// <summary>Index of the step of the present lesson that runs or waits for its time.</summary>
    public int CurrentStep => _activeTutorial.Value?.CurrentStep ?? 0;

    public Observable<TutorialDefinition?> ObserveActiveTutorial() => _activeTutorial.Select(static lesson => lesson?.Definition);

    /// <summary>Whether a lesson runs, now and whenever that changes. Badges stay hidden meanwhile.</summary>
    public Observable<bool> ObserveInTutorial() => _activeTutorial.Select(static lesson => lesson != null).DistinctUntilChanged();

    /// <summary>The ids of all that are done, in that order.</summary>
    public Observable<List<string>> ObserveCompletedTutorials() => _completedTutorials;

    /// <summary>The story that begins when the player asks for it, if one is due.</summary>
    public Observable<Invitation?> ObserveInvitation() => _invitation;

    /// <summary>With the real seconds since the lesson began.</summary>
    public Observable<(TutorialDefinition Tutorial, TutorialState State, float Duration)> ObserveTutorialUpdated() => _tutorialUpdated;

    /// <summary>
    /// True while a step waits for its time, and the player must not do anything. Not in a fight: cards that look ready have to be. Nor
    /// while the game stands still: the step would wait for ever, and whoever has just opened the map could not close it.
    /// </summary>
    public Observable<bool> ObserveFtueScreenBlocker() =>
        _activeTutorial.Select(static lesson => lesson?.ObserveWaiting() ?? Observable.Return(false)).Switch()
            .CombineLatest(_combatService.AnyEnemiesActive, _timeService.TimeScale,
                static (waits, isFight, pace) => waits && !isFight && pace > 0).DistinctUntilChanged();

    /// <summary>Nothing is taught before the content is there.</summary>
    public void SetAssetsInitialised(bool initialised) => _assetsInitialised.Value = initialised;

    internal void Invite(Invitation invitation) => _invitation.Value = invitation;

    internal void Withdraw(Invitation invitation)
    {
        if (_invitation.Value == invitation) _invitation.Value = null;
    }

    public void Tick()
    {
        _finger.Follow();
        _activeTutorial.Value?.Tick();
    }

    public void GetSaveData(SaveData saveData)
    {
        saveData.Tutorials ??= new TutorialsSaveData();
        saveData.Tutorials.CurrentTutorial = _currentTutorialId;
        saveData.Tutorials.CompletedTutorials = [.. _completedTutorials.Value];
    }

    /// <summary>A lesson that was under way begins anew.</summary>
    public Observable<Unit> LoadSaveData(SaveData? saveData)
    {
        if (saveData?.Tutorials is { } saved)
        {
            _completedTutorials.Value = [.. (saved.CompletedTutorials ?? []).Distinct()];
            if (string.IsNullOrEmpty(saved.CurrentTutorial)) AbandonTutorial();
            else _currentTutorialId = saved.CurrentTutorial;
        }
        _tutorialsLoaded.Value = true;
        return Observable.Return(Unit.Default);
    }

    public void Dispose()
    {
        _disposables.Dispose();
        ClearTutorials();
    }

    private bool IsAhead(string id)
    {
        foreach (var lesson in _tutorialConditionDisposables.Keys)
            if (lesson.Id == id) return !_completedTutorials.Value.Contains(id); // a tester may have marked it as done
        return false;
    }

    private static void Drop(Dictionary<TutorialDefinition, CompositeDisposable> subscriptions, TutorialDefinition definition)
    {
        if (subscriptions.Remove(definition, out var subscription)) subscription.Dispose();
    }

    /// <summary>The group is known before anything is subscribed: a stream may tell at once what ends its own subscription.</summary>
    private static CompositeDisposable Renew(Dictionary<TutorialDefinition, CompositeDisposable> subscriptions,
        TutorialDefinition definition)
    {
        Drop(subscriptions, definition);
        return subscriptions[definition] = [];
    }

    /// <summary>A running lesson stays active, but no longer moves on when its step completes.</summary>
    private void ClearTutorials()
    {
        _activeTutorial.Value?.End();
        foreach (var definition in _tutorialTriggerDisposables.Keys.ToArray()) Unarm(definition);
        foreach (var definition in _tutorialConditionDisposables.Keys.ToArray()) Drop(_tutorialConditionDisposables, definition);
        _availableTutorials.Clear();
        _finger.Withdraw();
    }

    /// <summary>A lesson that was under way when lessons were switched off begins anew.</summary>
    private void SetupTutorials()
    {
        if (_activeTutorial.Value != null) AbandonTutorial();
        foreach (var definition in _tutorialsDatabase.GetAllContents().OrderBy(static lesson => lesson.Index))
            if (!_completedTutorials.Value.Contains(definition.Id)) SetupTutorial(definition);
    }

    private void SetupTutorial(TutorialDefinition definition)
    {
        var group = Renew(_tutorialConditionDisposables, definition);
        var conditions = GameConditionsHelper.GetConditionsObservable(definition.RequiredConditions, allTrue: true, defaultValue: true);
        group.Add(conditions.Subscribe(available =>
        {
            if (available) Arm(definition);
            else Disarm(definition);
        }));
    }

    private void Arm(TutorialDefinition definition)
    {
        if (_availableTutorials.Contains(definition)) return;
        _availableTutorials.Add(definition);
        var group = Renew(_tutorialTriggerDisposables, definition);
        definition.Trigger.Initialize();
        group.Add(definition.Trigger.ObserveTriggered().DistinctUntilChanged().Where(static triggered => triggered)
            .Subscribe(_ => StartTutorial(definition)));
    }

    private void Disarm(TutorialDefinition definition)
    {
        if (definition != ActiveTutorial && _availableTutorials.Remove(definition)) Unarm(definition);
    }

    private void Unarm(TutorialDefinition definition)
    {
        definition.Trigger.Dispose();
        Drop(_tutorialTriggerDisposables, definition);
    }

    private void StartTutorial(TutorialDefinition definition)
    {
        if (definition == ActiveTutorial || !_availableTutorials.Contains(definition)) return;
        if (_completedTutorials.Value.Contains(definition.Id)) return; // a tester has marked it as done
        _logger.Log($"Tutorial started - {definition.AssetName}");
        _combatService.SetComboDisabled(definition.DisableCombos); // the lesson that it takes over from may have wanted it otherwise
        Unarm(definition);
        if (ActiveTutorial is { } thrownOut) _availableTutorials.Remove(thrownOut); // it comes again with its next moment
        LeaveTutorial();
        var lesson = new RunningLesson(definition, _finger, _logger)
        {
            StepBegun = state => _tutorialUpdated.Publish((definition, state, ActiveTutorialDuration)),
            Learnt = () => CompleteTutorial(definition),
        };
        _currentTutorialId = definition.Id;
        _activeTutorial.Value = lesson;
        lesson.Begin();
    }

    private void CompleteTutorial(TutorialDefinition definition)
    {
        _logger.Log($"Tutorial Complete - {definition.AssetName}");
        _availableTutorials.Remove(definition);
        MarkCompleted(definition);
        Drop(_tutorialConditionDisposables, definition);
        float duration = ActiveTutorialDuration;
        ResetActiveTutorial();
        _completedTutorials.Value = _completedTutorials.Value; // the next lesson of a chain begins inside this call
        _saveService.Save();
        _tutorialUpdated.Publish((definition, TutorialState.Completed, duration));
    }

    private void MarkCompleted(TutorialDefinition definition)
    {
        if (!_completedTutorials.Value.Contains(definition.Id)) _completedTutorials.Value.Add(definition.Id);
    }

    private void AbandonTutorial()
    {
        LeaveTutorial();
        ResetActiveTutorial();
    }

    private void LeaveTutorial()
    {
        _activeTutorial.Value?.LeaveStep();
        _activeTutorial.Value?.End();
        _finger.Withdraw(); // that of a helper too
    }

    private void ResetActiveTutorial()
    {
        if (ActiveTutorial?.DisableCombos == true) _combatService.SetComboDisabled(false);
        if (ActiveTutorial != null) LastEnd = GameTime.Seconds;
        _activeTutorial.Value?.End();
        _currentTutorialId = "";
        _activeTutorial.Value = null;
    }
}
