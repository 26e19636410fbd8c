/*
 * Turns the day's states and the week's progress into the model of the challenge screen and into
 * its badge. While _showScreen is true, each change of either builds a new model; otherwise null
 * goes out. Building also stamps _lastSeen, on which the badge depends. The buttons of rows and
 * stages both lead to ClaimAll, whose changes come back through the same streams.
 */
using Engine.Streams;
using R3;
using Talvik.Inventory;
using Talvik.Quests;
using Talvik.UI;

namespace Talvik.Challenges;

public sealed partial class DailyChallengeService
{
    private readonly CurrentValue<bool> _showScreen = new(false);

    public void ShowDailyChallengeScreen() => _showScreen.Value = true;

    /// <summary>None while the screen is closed.</summary>
    public Observable<DailyChallengeScreenModel?> ObserveDailyChallengeScreenModel() =>
        Observable.CombineLatest(_showScreen, ObserveChallengeStates(), ObserveWeek(),
            (show, states, week) => show ? BuildScreen(states, week.Week, week.Progress) : null);

    /// <summary>The badge counts what can be claimed, and also shows when today's set is still unseen, but never during a lesson.</summary>
    public Observable<CtaModel> ObserveChallengeCta() => Observable.CombineLatest(ObserveWeek(), _lastSeen, ObserveChallengeStates(),
        _ftueService.ObserveInTutorial(),
        (week, lastSeen, states, inLesson) =>
        {
            // Claimed stages are subtracted from the reached ones: with targets 5, 10 and 15, a
            // progress of 11 and the first stage claimed, 2 - 1 leaves one waiting.
            int waiting = states.Values.Count(static state => state is { Completed: true, Claimed: false })
                + _weeklyConfig.Stages.Count(stage => stage.Target <= week.Progress) - week.Week.Claimed.Count(static claimed => claimed);
            // _dayStart is only read here, not observed. That suffices because Follow sets it
            // before it publishes the new states.
            return inLesson ? new CtaModel() : waiting > 0 ? new CtaModel(waiting) : new CtaModel(lastSeen < _dayStart.Value);
        });

    private DailyChallengeScreenModel BuildScreen(OrderedDictionary<DailyChallenge, DailyChallengeState> states, Week week, int progress)
    {
        // Runs at every rebuild, not just on opening, so a day that begins while the board is open
        // counts as seen.
        _lastSeen.Value = _timeService.Now;
        return new DailyChallengeScreenModel
        {
            DailyChallenges = [.. states.Where(static entry => !entry.Value.Claimed).Select(entry => BuildRow(entry.Key, entry.Value))],
            DailyChallengeExpiry = _dayStart.Value + Day,
            WeeklyChallengeExpiry = week.Start + WeekLength,
            WeeklyChallengeProgress = progress,
            WeeklyChallengeTarget = _weeklyConfig.Stages.LastOrDefault()?.Target ?? 0,
            WeeklyChallengeStages = [.. _weeklyConfig.Stages.Select((stage, i) => new WeeklyChallengeStageModel
            {
                Icon = stage.Icon,
                Target = stage.Target,
                State = StateOf(i, week, progress),
                OnClaimClicked = ClaimAll,
            })],
            OnBackClicked = Close,
        };
    }

    /// <summary>
    /// Progress needs no limit here, since Follow has already capped it at the target.
    /// </summary>
    private DailyChallengeModel BuildRow(DailyChallenge challenge, DailyChallengeState state) => new()
    {
        Objective = challenge.Description,
        Progress = state.Progress,
        Target = challenge.Objective.TargetValue,
        Rewards = challenge.Rewards.ConvertAll(BuildReward),
        OnClaimClicked = ClaimAll,
    };

    private QuestRewardModel BuildReward(ItemQuantity reward) => new(reward.Item.GetIcon(_rewardIconAssets), reward.Quantity);

    private void Close()
    {
        _showScreen.Value = false;
        _frontendNavigationService.OpenScreen(FrontEndScreenType.Hub);
        _saveService.Save(); // else the badge would call again after a restart
    }
}
