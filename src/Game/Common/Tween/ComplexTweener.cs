using Engine.Content;
using Engine.Loop;
using Talvik.Common.Text;

namespace Talvik.Common.Tween;

/// <summary>Plays an animation of many parts, of which each may start with or after another one.</summary>
public sealed partial class ComplexTweener : AbstractTweener
{
    /// <summary>The tweens of the sequence. Their order only decides between two of the same name.</summary>
    [Authored] private List<Tween> _tweens = [];

    private readonly List<IInterpolator> _lastInterpolators = [];

    public IReadOnlyList<Tween> Tweens => _tweens;

    /// <summary>The latest first: where several moved one property, the state before all of them comes back.</summary>
    public override void RestoreState()
    {
        for (int last = _lastInterpolators.Count - 1; last >= 0; last--)
        {
            var interpolator = _lastInterpolators[last];
            _lastInterpolators.RemoveAt(last);
            interpolator.RestoreState();
        }
    }

    protected override Task PlayImpl(CancellationToken cancellationToken)
    {
        _lastInterpolators.Clear();
        return BuildTweenSchedule(out var schedules, LogIssue) ? PlayAll(schedules, cancellationToken) : Task.CompletedTask;
    }

    /// <summary>Ends as soon as a part fails, since waiting for an endless part would hide the failure.</summary>
    private async Task PlayAll(List<TimeScheduleTweenIndex> schedules, CancellationToken cancellationToken)
    {
        var playing = schedules.Select(schedule => Play(schedule, cancellationToken)).ToList();
        while (playing.Count > 0)
        {
            var ended = await Task.WhenAny(playing);
            playing.Remove(ended);
            await ended;
        }
    }

    /// <summary>The delay is part of the start time already.</summary>
    private async Task Play(TimeScheduleTweenIndex schedule, CancellationToken cancellationToken)
    {
        var tween = _tweens[schedule.Index];
        var parameters = tween.Parameters.WithDelay(0);
        if (schedule.StartTime > 0) await Wait.Seconds(schedule.StartTime, parameters.UseScaledTime, cancellationToken);
        await tween.PlayTask(parameters, cancellationToken, OnInterpolatorRegister);
    }

    private void OnInterpolatorRegister(IInterpolator interpolator, bool registered)
    {
        if (registered) _lastInterpolators.Add(interpolator);
    }

    private void LogIssue(Issue issue) => Issue.Log(issue, this);

    /// <summary>What a part waits for.</summary>
    public enum SequenceDependencyType
    {
        None,

        /// <summary>Starts together with the named one.</summary>
        OnStart,

        /// <summary>Starts when the first pass of the named one ends.</summary>
        OnEnd,
    }

    /// <summary>One part of the animation.</summary>
    public sealed class Tween : TweenDefinitionDataBase
    {
        /// <summary>The name by which other tweens wait for this one.</summary>
        [Authored] private string _name = "";

        /// <summary>The property that is animated.</summary>
        [Authored] private ITweenTarget? _tweenTarget;

        /// <summary>Curve and timing. The delay counts from the moment that the tween waits for.</summary>
        [Authored] private TweenParameters _parameters = new();

        /// <summary>Whether the tween waits for another one's start or end.</summary>
        [Authored] private SequenceDependencyType _sequenceDependencyType;

        /// <summary>The name of the tween that it waits for.</summary>
        [Authored] private string _sequenceDependencyName = "";

        public string Name => _name;
        public override ITweenTarget? TweenTarget => _tweenTarget;
        public TweenParameters Parameters => _parameters;
        public SequenceDependencyType SequenceDependencyType => _sequenceDependencyType;
        public string SequenceDependencyName => _sequenceDependencyName;
    }

    /// <param name="StartTime">Seconds after the start of the run.</param>
    public readonly record struct TimeScheduleTweenIndex(int Index, float StartTime);
}
