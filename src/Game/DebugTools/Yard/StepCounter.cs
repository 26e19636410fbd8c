using Engine.Content;
using Engine.Loop;
using Engine.Objects;
using Engine.Ui;
using Talvik.Common.Streams;
using Talvik.Common.Tween;
using Talvik.Screens.CombatHud;

namespace Talvik.DebugTools.Yard;

/// <summary>Counts the steps of all heroes, some at a time, and shows how worn their soles are: the manner in which all counters and bars move.</summary>
public sealed class StepCounter : Behaviour
{
    private const int StepsAtOnce = 6, StepsPerSole = 60;

    [Authored(Required = true)] private Stroller[] _heroes = [];
    [Authored(Required = true)] private Label _count = null!;
    [Authored(Required = true)] private Image _soles = null!;
    [Authored(Required = true)] private Image _trail = null!;

    /// <summary>How the number rolls to its new value.</summary>
    [Authored] private TweenParameters _roll = new();

    /// <summary>How the worn part follows.</summary>
    [Authored] private TweenParameters _follow = new();

    private int _steps;
    private CancellationTokenSource? _motion;
    private TrailingBar _worn = null!;

    protected override void OnStarted()
    {
        _worn = new TrailingBar(Run) { Motion = _follow };
        _worn.Follow(_trail, _soles.FillAmount);
        foreach (var hero in _heroes) hero.Stepped += Count;
    }

    protected override void OnDestroyed() => ThreadingUtils.CancelAndDispose(_motion);

    private void Count()
    {
        if (++_steps % StepsAtOnce != 0) return;
        var token = ThreadingUtils.Restart(ref _motion);
        TweenUtils.TweenTask(_roll, _steps - StepsAtOnce, _steps, value => _count.Text = $"{value:0} steps", cancellationToken: token).Detach();

        _soles.FillAmount = 1 - (_steps - 1) % StepsPerSole / (float)StepsPerSole;
        _worn.Follow(_trail, _soles.FillAmount);
    }
}
