using Engine.Content;
using Engine.Ui;
using R3;
using Talvik.Common.Services;
using Talvik.Counters;

namespace Talvik.Challenges;

/// <summary>Measures one of the game's counters.</summary>
public sealed class DailyChallengeObjective : IDailyChallengeObjective
{
    /// <summary>The counter's key, one of TrackerKeyConstants.</summary>
    [Authored(Names = NameKind.Counter)] private string _key = TrackerKeyConstants.Any;

    /// <summary>By how much the counter has to grow.</summary>
    [Authored(Min = 1)] private int _targetValue;

    public string Key { get => _key; set => _key = value; }
    public int TargetValue { get => _targetValue; set => _targetValue = value; }
    public Sprite? ObjectiveIcon => null;

    public Observable<int> ObserveProgress() =>
        InjectionUtils.GetContainer().Resolve<ValueTrackerService>().ObserveValue(_key).DistinctUntilChanged();
}
