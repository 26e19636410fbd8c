using Engine.Content;
using Engine.Diagnostics;
using Engine.Loop;
using Engine.Objects;
using Talvik.Common.Streams;

namespace Talvik.Common.Tween;

/// <summary>Plays an authored animation, one run at a time. Stopping never restores, and restoring never stops.</summary>
public abstract class AbstractTweener : Behaviour
{
    /// <summary>Name that tells this tweener from others.</summary>
    [Authored] private string _name = "";

    private CancellationTokenSource? _tweenCancellationTokenSource;
    private bool _allowDisposeCancellationTokenSource;

    public string Name => _name;

    /// <summary>Stays true after a run that was cancelled from outside or failed, until it is stopped.</summary>
    public bool Playing { get; private set; }

    /// <summary>Puts everything back as the latest run found it.</summary>
    public abstract void RestoreState();

    /// <summary>Starts anew, without anybody waiting for the end.</summary>
    public void Play() => PlayTask().Detach();

    public Task PlayTask() => PlayTask(new CancellationTokenSource(), true);

    /// <summary>Only the owner of the token can end this run.</summary>
    public Task PlayTask(CancellationToken cancellationToken)
    {
        Hold(null, false);
        return PlayInternal(cancellationToken);
    }

    public Task PlayTask(CancellationTokenSource cancellationTokenSource, bool allowDisposeCancellationTokenSource = false)
    {
        Hold(cancellationTokenSource, allowDisposeCancellationTokenSource);
        return PlayInternal(cancellationTokenSource.Token);
    }

    public void Stop()
    {
        if (!Playing) return;
        if (_tweenCancellationTokenSource == null)
            Log.Warning("Attempting to cancel tween task, but it's not running with its own CancellationTokenSource", this);
        Hold(null, false);
        Playing = false;
    }

    /// <summary>Stops, and puts everything back as the latest run found it.</summary>
    public void Rewind()
    {
        Stop();
        RestoreState();
    }

    /// <summary>Plays from where the latest run began, also if that run has not ended.</summary>
    public void Replay()
    {
        Rewind();
        Play();
    }

    protected abstract Task PlayImpl(CancellationToken cancellationToken);

    protected override void OnDestroyed()
    {
        RestoreState();
        Stop();
    }

    private async Task PlayInternal(CancellationToken cancellationToken)
    {
        Playing = true;
        await PlayImpl(cancellationToken);
        Playing = false;
    }

    /// <summary>Ends the run of the source held until now.</summary>
    private void Hold(CancellationTokenSource? source, bool allowDispose)
    {
        if (_tweenCancellationTokenSource is { IsCancellationRequested: false })
            ThreadingUtils.CancelAndDispose(_tweenCancellationTokenSource, _allowDisposeCancellationTokenSource);
        (_tweenCancellationTokenSource, _allowDisposeCancellationTokenSource) = (source, allowDispose);
    }

    public static class FieldNames
    {
        public const string Name = nameof(_name);
    }
}
