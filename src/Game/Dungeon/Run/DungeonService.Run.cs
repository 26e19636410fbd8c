using System.Globalization;
using Engine.Loop;
using Engine.Streams;
using R3;
using Talvik.Counters;
using Talvik.Generation;
using Talvik.Parties;
using Talvik.Quests;

namespace Talvik.Run;

public sealed partial class DungeonService
{
    private readonly Event<(DungeonInstanceDefinition? Realm, DungeonProgress Progress)> _onDungeonUpdated = new();
    private readonly CurrentValue<RealmQuest?> _activeRealmQuest = new(null);
    private readonly CurrentValue<float> _activeQuestProgress = new(0);
    private readonly CompositeDisposable _activeQuestDisposables = [];
    private bool _dungeonActive;

    /// <summary>
    /// A run through a realm has started, and its last screen has not been left yet. A floor of the tower is no such run.
    /// </summary>
    public bool IsInRun { get; private set; }

    /// <summary>What the run was worth is in the save. The player is still to be shown it.</summary>
    public bool IsResultRecorded { get; private set; }

    /// <summary>The squad goes from room to room: who leaves now loses what it has found.</summary>
    public bool IsOnTheWay => IsInRun && !IsResultRecorded && _dungeonActive;

    /// <summary>Real seconds that the run has been played, without pauses.</summary>
    public float DungeonPlayTime { get; private set; }

    /// <summary>What happens to a run. Its start is told twice, the second time without the realm.</summary>
    public Observable<(DungeonInstanceDefinition? Realm, DungeonProgress Progress)> OnDungeonUpdated => _onDungeonUpdated;

    /// <summary>Each time that players have paid for a fallen squad to stand up again.</summary>
    public Observable<Unit> ObserveRevived => _onDungeonUpdated.Where(static update => update.Progress == DungeonProgress.Revive).AsUnitObservable();

    /// <summary>The quest that counts in this run and how far it has come; no quest between runs.</summary>
    public (RealmQuest? Quest, float Progress) ActiveRealmQuestProgress => (_activeRealmQuest.Value, _activeQuestProgress.Value);

    /// <summary>The run's quest still asks for something.</summary>
    public bool IsQuestOpen => _activeRealmQuest.Value is { } quest && _activeQuestProgress.Value < quest.TargetValue;

    public Observable<bool> ObserveQuestOpen() => ObserveActiveRealmQuestProgress().Select(_ => IsQuestOpen).DistinctUntilChanged();

    public Observable<(RealmQuest? Quest, float Progress)> ObserveActiveRealmQuestProgress() =>
        _activeRealmQuest.CombineLatest(_activeQuestProgress, static (quest, progress) => (quest, progress));

    public void DungeonStarted(DungeonInstanceDefinition? realm)
    {
        (IsInRun, IsResultRecorded) = (true, false);
        _activeQuestDisposables.Clear();
        if (realm != null)
        {
            var state = GetDungeonState(realm);
            _dungeonsStates[realm] = state with { AttemptsThisEvolution = state.AttemptsThisEvolution + 1 };
            _onDungeonUpdated.Publish((realm, DungeonProgress.Start));
            _stateChanged.Publish(realm);
            _activeQuestProgress.Value = state.QuestProgress;
            Activate(GetCurrentQuest(realm));
        }
        _onDungeonUpdated.Publish((null, DungeonProgress.Start));
    }

    public void PartyRevived() => _onDungeonUpdated.Publish((CurrentDungeon, DungeonProgress.Revive));

    /// <summary>
    /// Records what the run was worth, once. That belongs in the same save as its rewards: the game may be killed while they are shown.
    /// </summary>
    public void RecordResult(bool cleared)
    {
        if (IsResultRecorded || CurrentDungeon is not { } realm) return;
        IsResultRecorded = true;
        _lastRun = GetGeneratedLevel(realm).Summary; // a quest that is handed in now leads elsewhere at once
        if (_activeRealmQuest.Value is { } quest && (cleared || !quest.DiscardProgressOnFailure))
            Store(realm, GetDungeonState(realm) with { QuestProgress = _activeQuestProgress.Value, NewQuest = false });
        if (cleared) RecordClear(realm);
    }

    /// <summary>Ends the run, once the player has left its last screen.</summary>
    public void DungeonFinished(bool cleared)
    {
        RecordResult(cleared);
        (IsInRun, IsResultRecorded) = (false, false);
        var realm = CurrentDungeon;
        _onDungeonUpdated.Publish((realm, cleared ? DungeonProgress.Cleared : DungeonProgress.Failed));
        Activate(null);
        _activeQuestProgress.Value = 0;
        _squadService.SetFormation(PartyNavFormation.BattleFormation);
        if (realm != null) ClearGeneratedLevels();
        if (CurrentWorld == null) _currentDungeon.Value = _lastChoice;
        _saveService.Save(); // nothing else saves what a lost run has brought for the quest
    }

    public void StartDungeonTimer() => (DungeonPlayTime, _dungeonActive) = (0, true);
    public void StopDungeonTimer() => _dungeonActive = false;
    public void ResumeDungeonTimer() => _dungeonActive = true;

    public void Tick()
    {
        if (_dungeonActive && !_timeService.IsPaused) DungeonPlayTime += GameTime.RealDelta;
    }

    private void Activate(RealmQuest? quest)
    {
        _activeQuestDisposables.Clear();
        _activeRealmQuest.Value = quest;
        if (quest == null) return;
        _activeQuestDisposables.Add(quest.Objective.ObserveProgress()
            .Subscribe(gain => _activeQuestProgress.Value = Math.Clamp(_activeQuestProgress.Value + gain, 0, quest.TargetValue)));
    }

    private void RecordClear(DungeonInstanceDefinition realm)
    {
        var state = GetDungeonState(realm);
        Store(realm, state with { TimesCompleted = state.TimesCompleted + 1 });
        _valueTrackerService.UpdateValue(TrackerKeyConstants.CompleteRealm + CounterName(realm.DungeonDefinition), 1);
        _valueTrackerService.UpdateValue(TrackerKeyConstants.CompleteRealmAny, 1);
        _valueTrackerService.TrackSquadTypes(_squadService.CurrentSquadCharacters);
    }

    /// <summary>"layouts/wild-desert" is counted as "WildDesert".</summary>
    private static string CounterName(DungeonDefinition layout) =>
        CultureInfo.InvariantCulture.TextInfo.ToTitleCase(Path.GetFileName(layout.AssetName)).Replace("-", "", StringComparison.Ordinal);
}
