/*
 * Moves each registered item once per run of the phase, in order, until it reports its end or
 * throws.
 */
using Engine.Diagnostics;
using Engine.Loop;
using R3;

namespace Engine.Streams;

/// <summary>Serves per-frame streams in one phase of the frame.</summary>
internal sealed class LoopFrames : FrameProvider
{
    private readonly GameLoop _loop;
    private readonly List<IFrameRunnerWorkItem> _items = [];

    public LoopFrames(GameLoop loop, FramePhase phase)
    {
        _loop = loop;
        loop.On(phase, Run);
    }

    public override long GetFrameCount() => _loop.Clock.Frame;

    public override void Register(IFrameRunnerWorkItem callback) => _items.Add(callback);

    private void Run()
    {
        // Items registered during the run lie behind count and wait for the next one.
        int count = _items.Count, kept = 0;
        for (int i = 0; i < count; i++)
            if (GoesOn(_items[i])) _items[kept++] = _items[i];
        // Of A, B, C with B over, C has moved to place 1, and place 2 goes.
        _items.RemoveRange(kept, count - kept);
    }

    private bool GoesOn(IFrameRunnerWorkItem item)
    {
        // Uncaught, one failure would skip the later items and the removal.
        try
        {
            return item.MoveNext(_loop.Clock.Frame);
        }
        catch (Exception exception)
        {
            Log.Exception(exception);
            return false;
        }
    }
}
