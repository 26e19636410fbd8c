using Engine.Content;
using Engine.Loop;
using Engine.Streams;
using R3;
using Talvik.Common.Objects;
using Talvik.Common.Streams;

namespace Talvik.Common.Tween;

/// <summary>The animations of a widget by the tags that trigger them. Those triggered play one after another.</summary>
public sealed partial class TweenerCollection : IDisposable
{
    /// <summary>Which tag plays what.</summary>
    [Authored] private TweenerData[] _tweeners = [];

    private readonly Event<Unit> _observeTweenComplete = new();
    private readonly List<TweenerData> _tweenerQueue = []; // the first one plays
    private bool _runningQueuedTweeners, _disposed;
    private CancellationTokenSource? _cancellationTokenSource;
    private TweenerData? _lastTweener;

    /// <summary>Tells each time when nothing is left to play.</summary>
    public Observable<Unit> ObserveTweenComplete() => _observeTweenComplete;

    public void PlayNextTween(string triggerTag) => PlayNextTweens([triggerTag]);

    public void PlayNextTweens(IEnumerable<string> triggerTags) => PlayNextTweens(triggerTags.ToArray());

    /// <summary>Queues every animation with one of the tags, in authored order. Those that may be interrupted end now.</summary>
    public void PlayNextTweens(IReadOnlyList<string> triggerTags)
    {
        if (_disposed) return;
        var triggered = _tweeners.Where(row => triggerTags.Contains(row.TriggerTag) && row.Tweener.Exists()).ToList();
        if (triggered.Count == 0) return;
        CancelInterruptible();
        _tweenerQueue.AddRange(triggered);
        if (!_runningQueuedTweeners) StartQueue();
    }

    /// <summary>What may not be interrupted plays to its end; nothing follows it.</summary>
    public void StopAll()
    {
        if (!_disposed) StopAllImpl();
    }

    public void Dispose()
    {
        _disposed = true;
        StopAllImpl();
    }

    private static void Cancel(TweenerData row)
    {
        row.Tweener!.Stop();
        if (row.RestoreStateOnCancel) row.Tweener.RestoreState();
    }

    private void StartQueue()
    {
        var token = ThreadingUtils.Restart(ref _cancellationTokenSource);
        if (_lastTweener is { RestoreStateOnCancel: true }) _lastTweener.Tweener!.RestoreState();
        CheckAndRunTweenQueue(token).Detach();
    }

    private async Task CheckAndRunTweenQueue(CancellationToken cancellationToken)
    {
        _lastTweener = null;
        _runningQueuedTweeners = true;
        try
        {
            while (_tweenerQueue.Count > 0)
            {
                var row = _tweenerQueue[0];
                await PlayRow(row);
                if (_disposed || cancellationToken.IsCancellationRequested) break;
                _lastTweener = row;
                _tweenerQueue.RemoveAt(0);
            }
        }
        finally
        {
            _runningQueuedTweeners = false; // before anybody hears of the end, since they may want the next animation
        }
        if (_tweenerQueue.Count > 0 && !_disposed) StartQueue(); // triggered after a stop, while the last one was still playing
        else _observeTweenComplete.Publish(Unit.Default);
    }

    /// <summary>Being interrupted is an end like any other.</summary>
    private async Task PlayRow(TweenerData row)
    {
        try
        {
            await row.Tweener!.PlayTask();
        }
        catch (OperationCanceledException)
        {
        }
        catch
        {
            _tweenerQueue.Remove(row); // or it would stand in the way of all later ones
            throw;
        }
        if (row.RestoreStateOnEnd && !_disposed) row.Tweener!.RestoreState();
    }

    private void CancelInterruptible()
    {
        for (int i = _tweenerQueue.Count - 1; i >= 0; i--)
            if (_tweenerQueue[i].Interrupt) Cancel(_tweenerQueue[i]);
    }

    private void StopAllImpl()
    {
        CancelInterruptible();
        _tweenerQueue.Clear();
        ThreadingUtils.Stop(ref _cancellationTokenSource);
    }
}
