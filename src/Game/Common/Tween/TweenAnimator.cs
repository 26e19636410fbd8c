using Engine.Animation;
using Engine.Content;
using Engine.Loop;
using Engine.Objects;

namespace Talvik.Common.Tween;

/// <summary>
/// Goes through authored states, each of which has an animation. The code that steers it knows neither how it looks nor how long it takes.
/// </summary>
public sealed class TweenAnimator : Behaviour
{
    /// <summary>The states. The animator begins in the first one.</summary>
    [Authored(Required = true)] private TweenState[] _states = [];

    /// <summary>The triggers that lead from state to state.</summary>
    [Authored] private TweenTrigger[] _triggers = [];

    /// <summary>Flags that each hold it in one of two states.</summary>
    [Authored] private TweenSwitch[] _switches = [];

    /// <summary>Uses game time, which stands still during a pause.</summary>
    [Authored] private bool _useScaledTime;

    private StateMachine? _machine;
    private TweenState? _playing;

    public StateMachine States => _machine ??= Build();

    protected override void OnStarted() => Play(States.CurrentIndex);

    protected override void OnFrame() => States.Advance(_useScaledTime ? GameTime.Delta : GameTime.RealDelta);

    private StateMachine Build()
    {
        var parameters = _triggers.Select(trigger => new StateParameter(trigger.Name, ParameterKind.Trigger)).ToArray();
        var states = _states.Select(state => new AnimationState(state.Name, state.Name) { Tag = state.Tag, Next = state.Next }).ToArray();
        var ways = _triggers.Select(trigger =>
            new StateTransition([trigger.State], trigger.To, [new StateCondition(trigger.Name, ConditionKind.Is, 1)])).ToArray();
        foreach (var flag in _switches)
        {
            parameters = [.. parameters, new StateParameter(flag.Name, ParameterKind.Bool)];
            ways =
            [
                .. ways,
                new StateTransition([flag.Off], flag.On, [new StateCondition(flag.Name, ConditionKind.Is, 1)]),
                new StateTransition([flag.On], flag.Off, [new StateCondition(flag.Name, ConditionKind.Is, 0)]),
            ];
        }

        var machine = new StateMachine(new StateGraph(parameters, states, ways),
            [.. _states.Select(state => new ClipTiming(state.Length, state.Loops))]);
        machine.Entered += _ => Play(machine.CurrentIndex);
        return machine;
    }

    private void Play(int state)
    {
        if (_playing is { Loops: true, Animation: { } endless })
        {
            endless.Stop();
            endless.RestoreState();
        }
        (_playing = _states[state]).Animation?.Play();
    }
}
