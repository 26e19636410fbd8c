using Engine.Streams;
using R3;
using Talvik.Counters;
using Talvik.Rewards;

namespace Talvik.Challenges;

public sealed partial class DailyChallengeService
{
    private static readonly TimeSpan WeekLength = TimeSpan.FromDays(7);

    private readonly CurrentValue<Week> _week = new(new Week(DateTime.MinValue, 0, []));

    /// <summary>How many daily challenges were ever claimed.</summary>
    private Observable<int> ObserveClaims() => _valueTrackerService.ObserveValue(TrackerKeyConstants.CompleteDailyChallenge);

    private Observable<(Week Week, int Progress)> ObserveWeek() =>
        _week.CombineLatest(ObserveClaims(), static (week, claims) => (week, claims - week.StartValue));

    /// <summary>Stages may have been added or removed since the week was saved.</summary>
    private void LoadWeek(WeeklyChallengeSaveData? saved)
    {
        if (saved == null || HasPassed(saved.StartTime, WeekLength)) CreateNewWeeklyChallenge();
        else
            _week.Value = new Week(saved.StartTime, saved.StartValue,
                [.. _weeklyConfig.Stages.Select((_, i) => saved.Claimed?.ElementAtOrDefault(i) ?? false)]);
    }

    private void CreateNewWeeklyChallenge()
    {
        ObserveClaims().Take(1).Subscribe(claims => _week.Value = new Week(LastWeekStart(), claims, new bool[_weeklyConfig.Stages.Count]));
        _saveService.Save();
    }

    /// <summary>The latest weekly reset that is not after now.</summary>
    private DateTime LastWeekStart()
    {
        var start = _timeService.StartOfWeek(_weeklyConfig.ResetDay) + new TimeSpan(_weeklyConfig.ResetHour, _weeklyConfig.ResetMinute, 0);
        return start > _timeService.Now ? start - WeekLength : start;
    }

    private WeeklyChallengeStageState StateOf(int stage, Week week, int progress)
    {
        if (week.Claimed.ElementAtOrDefault(stage)) return WeeklyChallengeStageState.Claimed;
        if (progress >= _weeklyConfig.Stages[stage].Target) return WeeklyChallengeStageState.Complete;
        return stage == 0 || progress >= _weeklyConfig.Stages[stage - 1].Target
            ? WeeklyChallengeStageState.Active
            : WeeklyChallengeStageState.Inactive;
    }

    /// <summary>All stages that the week has reached. From now on they are claimed.</summary>
    private List<WeeklyChallengeStageConfig> TakeStages()
    {
        List<WeeklyChallengeStageConfig> reached = [];
        ObserveWeek().Take(1).Subscribe(now =>
        {
            foreach (var (i, stage) in _weeklyConfig.Stages.Index())
            {
                if (StateOf(i, now.Week, now.Progress) != WeeklyChallengeStageState.Complete) continue;
                now.Week.Claimed[i] = true;
                reached.Add(stage);
            }
            if (reached.Count > 0) _week.Value = now.Week;
        });
        return reached;
    }

    /// <summary>One chest after the other opens, each with its own page. All of it has been granted before.</summary>
    private void ShowChests(Queue<(WeeklyChallengeStageConfig Stage, ItemsAwarded Prizes)> chests)
    {
        if (!chests.TryDequeue(out var chest)) return;
        _rewardService.ShowChestAnimation(chest.Stage.ChestVisual, () => _rewardService.ShowRewardsScreen(chest.Prizes, cleared: true,
            hideOnComplete: true, showIfEmpty: true, () => ShowChests(chests), $"The chest for {chest.Stage.Target} challenges in a week"));
    }

    /// <param name="StartValue">How many daily challenges had been claimed before the week began.</param>
    /// <param name="Claimed">For each stage, whether its prize was taken.</param>
    private sealed record Week(DateTime Start, int StartValue, bool[] Claimed);
}
