/*
 * Drives nested enumerators as one sequence, kept on a stack with the innermost on top. Step does
 * nothing while a pause or another routine is awaited; otherwise Advance runs on until a yielded
 * value makes it wait for a later call.
 */
using System.Collections;
using Engine.Diagnostics;
using Engine.Loop;

namespace Engine.Objects;

/// <summary>Steps that a behaviour goes through, one a frame.</summary>
public sealed class Routine(IEnumerator steps)
{
    private readonly Stack<IEnumerator> _steps = new([steps]);
    private Pause? _pause;
    private Routine? _other;

    public bool Ended { get; private set; }

    public void Stop() => Ended = true;

    internal void Step()
    {
        if (Ended || _pause is { Over: false } || _other is { Ended: false }) return;
        _pause = null;
        _other = null;
        try
        {
            Advance();
        }
        catch (Exception exception)
        {
            Log.Exception(exception);
            // Steps that threw are not resumed, and a routine that waits for this one can go on.
            Ended = true;
        }
    }

    private void Advance()
    {
        while (!Ended)
        {
            if (!_steps.Peek().MoveNext())
            {
                // The outer steps continue in the same call, so the end of inner steps costs no
                // extra frame.
                _steps.Pop();
                if (_steps.Count > 0) continue;
                Ended = true;
                return;
            }
            switch (_steps.Peek().Current)
            {
                case IEnumerator inner:
                    _steps.Push(inner);
                    continue;
                case Pause pause:
                    pause.Begin();
                    _pause = pause;
                    return;
                case Routine other:
                    if (other.Ended) continue;
                    _other = other;
                    return;
                default:
                    return;
            }
        }
    }
}

/// <summary>Lets the steps of a routine rest for seconds of game time or real time.</summary>
public sealed class Pause(float seconds, bool scaled = true)
{
    private double _until;

    internal bool Over => Now >= _until;

    private double Now => scaled ? GameTime.Seconds : GameTime.RealSeconds;

    /// <summary>
    /// Counted from the yield, not from construction: 0.5 seconds begun at 10 are over once the
    /// chosen clock reads 10.5.
    /// </summary>
    internal void Begin() => _until = Now + seconds;
}
