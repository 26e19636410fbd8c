using Engine.Diagnostics;

namespace Engine.Animation;

/// <summary>Walks through the states of a graph: along its ways, or at once when told what to play.</summary>
public sealed class StateMachine
{
    private const int MostWaysAtOnce = 8;
    private const double Instant = 1e-4;

    private readonly StateGraph _graph;
    private readonly ClipTiming[] _timings;
    private readonly float[] _values;
    private int _current;
    private double _told;

    /// <param name="timings">The clip of each state: how long it is, and whether it loops.</param>
    public StateMachine(StateGraph graph, ClipTiming[] timings)
    {
        (_graph, _timings) = (graph, timings);
        _values = new float[graph.Parameters.Length];
        Enter(0, 0);
    }

    /// <summary>0 freezes the picture.</summary>
    public float Speed { get; set; } = 1;

    public AnimationState Current => _graph.States[_current];
    public int CurrentIndex => _current;

    /// <summary>Length of the current state's clip in seconds, at speed 1.</summary>
    public float Length => _timings[_current].Length;
    public bool IsLooping => _timings[_current].Loops;

    /// <summary>Seconds since the current state began. It grows on when a clip goes round or has ended.</summary>
    public double Time { get; private set; }

    /// <summary>The time before the last step, for finding out what happened in between.</summary>
    public double TimeBefore { get; private set; }

    /// <summary>1 when the clip has played once; it may be more.</summary>
    public float NormalisedTime => Length > 0 ? (float)(Time / Length) : 1;

    public event Action<AnimationState>? Entered;
    public event Action<AnimationState>? Exited;

    public bool Has(int state) => _graph.FindState(state) >= 0;

    public void Play(string state, float normalisedStart = 0)
    {
        if (!Play(NameHash.Of(state), normalisedStart)) Log.Warning($"There is no animation state '{state}'.");
    }

    /// <summary>Switches at once. Triggers that nobody has used are forgotten: they were meant for what was shown before.</summary>
    /// <returns>False if there is no such state.</returns>
    public bool Play(int state, float normalisedStart = 0)
    {
        int next = _graph.FindState(state);
        if (next < 0) return false;
        double start = normalisedStart * _timings[next].Length;
        if (normalisedStart == 0 && _graph.States[next].Continues is { } continued && continued.State == Current.Name)
            start = continued.Seconds;
        for (int i = 0; i < _values.Length; i++)
            if (_graph.Parameters[i].Kind == ParameterKind.Trigger) _values[i] = 0;
        Enter(next, start);
        return true;
    }

    /// <summary>Takes the ways that are open, then lets time pass.</summary>
    public void Advance(float seconds)
    {
        for (int i = 0; i < MostWaysAtOnce && TakeWay(); i++) { }
        TimeBefore = _told;
        _told = Time += seconds * Speed;
    }

    /// <summary>Back to the first state, with all parameters unset.</summary>
    public void Reset()
    {
        Array.Clear(_values);
        Enter(0, 0);
    }

    public void SetTrigger(string name) => Set(name, 1);
    public void SetTrigger(int name) => Set(name, 1);
    public void ResetTrigger(string name) => Set(name, 0);
    public void SetBool(string name, bool value) => Set(name, value ? 1 : 0);
    public void SetBool(int name, bool value) => Set(name, value ? 1 : 0);
    public void SetInteger(int name, int value) => Set(name, value);
    public void SetFloat(string name, float value) => Set(name, value);
    public void SetFloat(int name, float value) => Set(name, value);
    public float GetFloat(int name) => _graph.FindParameter(name) is >= 0 and var found ? _values[found] : 0;

    private void Set(string name, float value)
    {
        if (!Set(NameHash.Of(name), value)) Log.Warning($"There is no animation parameter '{name}'.");
    }

    private bool Set(int name, float value)
    {
        int parameter = _graph.FindParameter(name);
        if (parameter >= 0) _values[parameter] = value;
        return parameter >= 0;
    }

    private void Enter(int state, double start)
    {
        Exited?.Invoke(Current);
        (_current, Time, TimeBefore, _told) = (state, start, start, start - Instant);
        Entered?.Invoke(Current);
    }

    private bool TakeWay()
    {
        foreach (ref readonly var way in _graph.Ways.AsSpan())
        {
            if ((way.From >> _current & 1) == 0 || !IsOpen(way.Tests)) continue;
            foreach (ref readonly var test in way.Tests.AsSpan())
                if (_graph.Parameters[test.Parameter].Kind == ParameterKind.Trigger) _values[test.Parameter] = 0;
            Enter(way.To, 0);
            return true;
        }
        int next = _graph.Nexts[_current];
        if (next < 0 || IsLooping || Time < Length) return false;
        Enter(next, 0);
        return true;
    }

    private bool IsOpen(StateGraph.Test[] tests)
    {
        foreach (ref readonly var test in tests.AsSpan())
        {
            float value = _values[test.Parameter];
            bool holds = test.Kind switch
            {
                ConditionKind.Is => value == test.Value,
                ConditionKind.IsNot => value != test.Value,
                ConditionKind.Above => value > test.Value,
                _ => value < test.Value,
            };
            if (!holds) return false;
        }
        return true;
    }
}
