using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Engine.Ui;
using R3;
using Talvik.DailyRewards;
using Talvik.Time;
using Talvik.UI;

namespace Talvik.Screens.Economy;

/// <summary>The calendar of daily gifts. It cannot be closed while a gift is due: that claims itself first.</summary>
public sealed class DailyRewardScreenViewModel : AbstractViewModel<DailyRewardScreenModel>
{
    /// <summary>The column in which rows and large tiles are placed.</summary>
    [Authored(Required = true)] private SceneObject _content = null!;

    /// <summary>A row of days that have one gift each.</summary>
    [Authored(Required = true)] private DailyRewardPoolViewModel _rowTemplate = null!;

    /// <summary>A day with several gifts, which takes a row of its own.</summary>
    [Authored(Required = true)] private DailyRewardViewModel _largeTileTemplate = null!;
    [Authored(Required = true)] private TimerLabel _timerLabel = null!;

    /// <summary>The most days in one row.</summary>
    [Authored(Min = 1)] private int _numColumns = 3;
    [Authored(Required = true)] private Button _closeButton = null!;

    /// <summary>The area around the calendar, which closes it too.</summary>
    [Authored(Required = true)] private Button _backgroundButton = null!;

    [Inject] private readonly DailyRewardService _dailyRewardService = null!;
    [Inject] private readonly TimeService _timeService = null!;

    private DailyRewardModel? _today;

    protected override void OnStarted()
    {
        OnClick(_closeButton, static model => model.OnCloseClicked);
        OnClick(_backgroundButton, static model => model.OnCloseClicked);
        Keep(_dailyRewardService.ObserveDailyRewardScreenModel().Subscribe(model => Model = model));
    }

    /// <summary>A gift that is just being stamped needs no clock.</summary>
    protected override void OnFrame() =>
        _closeButton.Object.Active = _backgroundButton.Object.Active = _timerLabel.Object.Active = Model != null && _today?.IsDue(_timeService.Now) != true;

    protected override void OnModelChanged()
    {
        if (!ShowOrHide()) return;
        foreach (var old in _content.Children.ToArray())
        {
            old.Active = false;
            old.Destroy();
        }
        var days = Model.Rewards;
        for (int next = 0; next < days.Count;)
        {
            List<DailyRewardModel> row = [.. days.Skip(next).Take(_numColumns).TakeWhile(static day => day.DailyRewardItems.Count <= 1)];
            if (row.Count > 0) _rowTemplate.Copy(_content).Model = row;
            else _largeTileTemplate.Copy(_content).Model = days[next];
            next += Math.Max(1, row.Count);
        }
        _today = days.Find(static day => day.Day == day.CurrentDay);
        _timerLabel.SetTimer(Model.NextRewardAvailable);
        OnFrame();
    }
}
