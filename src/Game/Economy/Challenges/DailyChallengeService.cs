/*
 * Keeps one set of daily challenges and one week running, and derives progress from counters that
 * only this service's start values turn into a day's or a week's growth. LoadSaveData restores or
 * replaces both, then polls the clock to replace them when their time is up. New and restored sets
 * both pass through Follow, which subscribes to the counters and publishes _states. That
 * dictionary is altered in place and assigned again to tell its observers. The counters must be
 * loaded before this service, or their loaded values would count as growth of newly assigned
 * challenges.
 */
using Engine.Diagnostics;
using Engine.Injection;
using Engine.Loop;
using Engine.Streams;
using R3;
using Talvik.Analytics;
using Talvik.Common.Services;
using Talvik.Counters;
using Talvik.Hub;
using Talvik.Inventory;
using Talvik.Notifications;
using Talvik.Rewards;
using Talvik.Saves;
using Talvik.Time;
using Talvik.Tutorials;

namespace Talvik.Challenges;

/// <summary>Assigns each day's challenges, follows their counters, and pays for them and for the week's stages.</summary>
public sealed partial class DailyChallengeService : ISaveHandler, IInitializable, INotificationProvider, IDisposable
{
    /// <summary>
    /// The reminder is due ReminderLead before the day ends: for a day begun at 10:00, at 06:00 the
    /// next morning.
    /// </summary>
    private static readonly TimeSpan Day = TimeSpan.FromDays(1), ReminderLead = TimeSpan.FromHours(4);

    [Inject] private readonly FrontendNavigationService _frontendNavigationService = null!;
    [Inject] private readonly RewardService _rewardService = null!;
    [Inject] private readonly SaveService _saveService = null!;
    [Inject] private readonly TimeService _timeService = null!;
    [Inject] private readonly ValueTrackerService _valueTrackerService = null!;
    [Inject] private readonly AnalyticsEventService _analyticsEventService = null!;
    [Inject] private readonly NotificationsService _notificationsService = null!;
    [Inject] private readonly FtueService _ftueService = null!;
    [Inject] private readonly DailyChallengeDatabase _database = null!;
    [Inject] private readonly DailyChallengeConfig _dailyConfig = null!;
    [Inject] private readonly WeeklyChallengeConfig _weeklyConfig = null!;
    [Inject] private readonly RewardIconAssets _rewardIconAssets = null!;

    /// <summary>
    /// DateTime.MinValue stands for no day yet, which ObserveStartTime holds back, and for a board
    /// never seen, which is earlier than any real day start.
    /// </summary>
    private readonly CurrentValue<DateTime> _dayStart = new(DateTime.MinValue), _lastSeen = new(DateTime.MinValue);

    /// <summary>Today's challenges in the order of their assignment; none while a set is being assigned.</summary>
    private readonly CurrentValue<OrderedDictionary<DailyChallenge, DailyChallengeState>?> _states = new(null);
    /// <summary>
    /// _progressDisposables is emptied for each new set; _disposables lasts as long as the service.
    /// </summary>
    private readonly CompositeDisposable _disposables = [], _progressDisposables = [];
    /// <summary>
    /// Assigning a new subscription ends the former one, so a second load does not leave two polls
    /// running.
    /// </summary>
    private readonly SerialDisposable _resets = new();

    /// <summary>How many sets came before today's.</summary>
    private int _currentDay;

    /// <summary>
    /// The same dictionary comes again after a change, so comparing it with the previous one by
    /// reference would hide the change.
    /// </summary>
    public Observable<OrderedDictionary<DailyChallenge, DailyChallengeState>> ObserveChallengeStates() => _states.WhereNotNull();

    public Observable<DateTime> ObserveStartTime() => _dayStart.Where(static start => start != DateTime.MinValue);

    /// <summary>The latest daily reset that is not after now.</summary>
    public DateTime LastStartTime() => (_timeService.Now - _dailyConfig.ResetTimeOfDay).Date + _dailyConfig.ResetTimeOfDay;

    /// <summary>
    /// Of five challenges, one to four completed mean partly complete; none or all five do not.
    /// Waiting for the first start time keeps the reminder untouched until a day is known.
    /// </summary>
    public void Initialize() => _disposables.Add(ObserveChallengeStates()
        .Select(static states => states.Values.Count(static state => state.Completed) is > 0 and var done && done < states.Count)
        .DistinctUntilChanged()
        .CombineLatest(ObserveStartTime().Take(1), static (partly, _) => partly)
        .Subscribe(partlyComplete =>
        {
            if (partlyComplete) _notificationsService.ScheduleNotifications();
            else _notificationsService.CancelNotification((int)NotificationId.DailyChallenge);
        }));

    public List<NotificationInstance> ScheduleNotifications()
    {
        if (_states.Value is not { } states || states.Values.All(static state => state.Completed)) return [];
        // The limit is applied before the cast, because a double beyond the range of int has no
        // dependable int value. For a day begun at 10:00 and a clock at 20:00, ten hours remain
        // until 06:00, or 36000 seconds.
        int seconds = (int)Math.Min((_dayStart.Value + Day - ReminderLead - _timeService.Now).TotalSeconds, int.MaxValue);
        if (seconds > 0)
        {
            const string Text = "Complete the remaining Daily Challenges to unlock a Special Bonus Reward!";
            return [new NotificationInstance(NotificationId.DailyChallenge, "You're almost there!", Text, seconds)];
        }
        Log.Info("Attempting to schedule notification in the past.");
        return [];
    }

    /// <summary>
    /// Without a published set the daily part is left as it is, while the week is written
    /// regardless. Progress and Completed are not stored, as Follow works them out from the counter
    /// and StartValue.
    /// </summary>
    public void GetSaveData(SaveData saveData)
    {
        if (_states.Value is { } states)
        {
            saveData.DailyChallenges = new DailyChallengeSetSaveData
            {
                Challenges = [.. states.Select(static entry =>
                    new DailyChallengeSaveData { Id = entry.Key.Id, StartValue = entry.Value.StartValue, Claimed = entry.Value.Claimed })],
                StartTime = _dayStart.Value,
                LastSeen = _lastSeen.Value,
                CurrentDay = _currentDay,
            };
        }
        var week = _week.Value;
        saveData.WeeklyChallenge =
            new WeeklyChallengeSaveData { StartValue = week.StartValue, StartTime = week.Start, Claimed = [.. week.Claimed] };
    }

    public Observable<Unit> LoadSaveData(SaveData? saveData)
    {
        LoadWeek(saveData?.WeeklyChallenge);
        var saved = saveData?.DailyChallenges;
        // The day is an index into AuthoredChallenges, so a negative one must not get through. It
        // has to be set before a new set is chosen below.
        _currentDay = Math.Max(0, saved?.CurrentDay ?? 0);
        _lastSeen.Value = saved?.LastSeen ?? DateTime.MinValue;
        if (saved == null) CreateNewDailyChallenge();
        else if (HasPassed(saved.StartTime, Day)) BeginNextDay();
        else Restore(saved);

        // The clock is polled: timers would miss a sleep of the computer, or a date set by a tester.
        var resets = Observable.EveryUpdate().Subscribe(_ =>
        {
            if (HasPassed(_week.Value.Start, WeekLength)) CreateNewWeeklyChallenge();
            // The new start is less than a day old, so the next update does not move on again.
            if (HasPassed(_dayStart.Value, Day)) BeginNextDay();
        });
        _resets.Disposable = Disposable.Combine(resets, _timeService.ObserveSetBack().Subscribe(_ => EndInTime()));
        return Observable.Return(Unit.Default);
    }

    public void Dispose() => Disposable.Dispose(_resets, _disposables, _progressDisposables);

    /// <summary>
    /// A start that lies in the future gives a negative span and has not passed, which is why a
    /// clock set back needs EndInTime.
    /// </summary>
    private bool HasPassed(DateTime start, TimeSpan length) => _timeService.Now - start >= length;

    /// <summary>The day and the week end no later than they can by the present clock. Their challenges and claims stay.</summary>
    private void EndInTime()
    {
        var latest = _timeService.Now + TimeService.DayTolerance;
        // Left in the future, it would stay later than the coming day starts and hide their unseen
        // mark.
        if (_lastSeen.Value > latest) _lastSeen.Value = _timeService.Now;
        if (_dayStart.Value > latest) (_dayStart.Value, _states.Value) = (LastStartTime(), _states.Value); // tells an open board too
        // The start is part of the observed record, so assigning the copy is enough to tell
        // observers. The copy shares the Claimed array.
        if (_week.Value.Start > latest) _week.Value = _week.Value with { Start = LastWeekStart() };
    }

    /// <summary>One day further, however long the player was away.</summary>
    private void BeginNextDay()
    {
        _currentDay++;
        CreateNewDailyChallenge();
    }

    private void CreateNewDailyChallenge()
    {
        // With three authored sets, days 0 to 2 use them and day 3 is the first to draw. Sorting
        // by random keys shuffles the pool without repeating an entry, and a pool that is too
        // small just gives fewer.
        var challenges = _currentDay < _dailyConfig.AuthoredChallenges.Count
            ? _dailyConfig.AuthoredChallenges[_currentDay].Challenges
            : [.. _dailyConfig.RandomChallengePool.OrderBy(static _ => GameRandom.Source.Next()).Take(_dailyConfig.ChallengesPerDay)];
        // With a reset at 10:00, a set made at 09:30 starts at 10:00 on the day before, because
        // 09:30 less ten hours falls on that date.
        Follow(challenges, [], LastStartTime());
        // Has to follow Follow, since GetSaveData leaves out a set that is not published.
        _saveService.Save();
        _analyticsEventService.SendDailyChallengesAssigned([.. challenges.Select(static challenge => challenge.Id)]);
    }

    private void Restore(DailyChallengeSetSaveData saved)
    {
        var states = new OrderedDictionary<DailyChallenge, DailyChallengeState>();
        foreach (var entry in saved.Challenges ?? [])
        {
            // A challenge that the database no longer knows is dropped, so the restored set can be
            // smaller than the saved one.
            if (_database.GetAllContents().FirstOrDefault(challenge => challenge.Id == entry?.Id) is { } known)
                states[known] = DailyChallengeState.Default(entry.StartValue) with { Claimed = entry.Claimed };
        }
        Follow([.. states.Keys], states, saved.StartTime);
    }

    /// <summary>Makes these today's challenges. One that has no state yet starts at its counter's present value.</summary>
    private void Follow(List<DailyChallenge> challenges, OrderedDictionary<DailyChallenge, DailyChallengeState> states, DateTime start)
    {
        // While this is null, the values that arrive during subscribing fill the dictionary
        // without being published or reported.
        _states.Value = null;
        _progressDisposables.Clear();
        foreach (var challenge in challenges)
        {
            _progressDisposables.Add(challenge.Objective.ObserveProgress().Subscribe(value =>
            {
                // For a challenge without a state, the first value becomes its StartValue; later
                // values find the stored state.
                var before = states.GetValueOrDefault(challenge, DailyChallengeState.Default(value));
                // From a start of 40 with a target of 5, a counter of 43 gives progress 3, and 47
                // gives 5 and completes it. A counter below its start counts as no growth.
                int grown = Math.Max(0, value - before.StartValue), target = challenge.Objective.TargetValue;
                states[challenge] = before with { Progress = Math.Min(grown, target), Completed = grown >= target };
                if (_states.Value != states) return; // still being set up: what was complete in the save is no news
                _states.Value = states;
                if (!before.Completed && grown >= target) _analyticsEventService.SendDailyChallengeAction(challenge.Id, "completed");
            }));
        }
        // The start goes first, because observers of _states read _dayStart when the new set
        // reaches them.
        _dayStart.Value = start;
        _states.Value = states;
    }

    /// <summary>Whatever the player claims, all else that is due comes with it, on one page.</summary>
    private void ClaimAll()
    {
        if (_states.Value is not { } states) return;
        // The list is fixed before the claims are written; a lazy query would run again later and
        // find nothing unclaimed.
        var done = states.Where(static entry => entry.Value is { Completed: true, Claimed: false }).Select(static entry => entry.Key).ToList();
        foreach (var challenge in done) states[challenge] = states[challenge] with { Claimed = true };
        // The claims are marked before this, as the update asks for a save that has to include
        // them. TakeStages comes after it, so that with 4 claimed and a target of 5, one more
        // claim reaches the stage at once.
        if (done.Count > 0) _valueTrackerService.UpdateValue(TrackerKeyConstants.CompleteDailyChallenge, done.Count);
        List<ItemQuantity> prizes = [.. done.SelectMany(static challenge => challenge.Rewards), .. TakeStages()];
        if (prizes.Count == 0) return;
        _rewardService.AwardAndShow(prizes);
        // The claims were written in place; this assignment is what tells the board to drop their
        // rows.
        _states.Value = states;
        foreach (var challenge in done) _analyticsEventService.SendDailyChallengeAction(challenge.Id, "claimed");
    }
}
