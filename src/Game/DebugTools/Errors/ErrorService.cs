using Engine.Diagnostics;
using Engine.Streams;
using R3;

namespace Talvik.DebugTools.Errors;

/// <summary>
/// Queues what goes wrong, so that testers can look at it one by one.
/// Messages come from all threads, the queue is shown on the main thread.
/// </summary>
public sealed partial class ErrorService : IDisposable
{
    private readonly int _minPriority;
    private readonly int _maxLogs;
    private readonly Lock _lock = new();
    private readonly Queue<LoggerInfo> _queue = [];
    private readonly CurrentValue<LoggerInfo?> _currentLog = new(null);
    private readonly SynchronizationContext? _mainThread = SynchronizationContext.Current;
    private bool _ignoreLogs;

    public ErrorService(LogKind minLogLevel, int maxLogs, ErrorReportConfig errorReportConfig)
    {
        _minPriority = LogPriority(minLogLevel);
        _maxLogs = maxLogs;
        Log.Written += Receive;
    }

    /// <summary>The oldest message that waits, if any. A new one shows up with the next frame.</summary>
    public Observable<LoggerInfo?> CurrentLog => _currentLog;

    public static int LogPriority(LogKind type) => type switch
    {
        LogKind.Info => 0,
        LogKind.Warning => 1,
        _ => 2,
    };

    /// <summary>When the queue is full the newest messages are lost: the first one usually explains the others.</summary>
    public void HandleEngineLog(string message, string stackTrace, LogKind type)
    {
        lock (_lock)
        {
            if (_ignoreLogs || LogPriority(type) < _minPriority || _queue.Count >= _maxLogs) return;
            _queue.Enqueue(new LoggerInfo(type, message, stackTrace));
        }
        _mainThread?.Post(_ => Publish(), null);
    }

    public void PopLog()
    {
        lock (_lock) _queue.TryDequeue(out _);
        Publish();
    }

    /// <summary>Stops collecting messages until the program ends.</summary>
    public void IgnoreLogs()
    {
        lock (_lock)
        {
            _ignoreLogs = true;
            _queue.Clear();
        }
        Publish();
    }

    public void Dispose() => Log.Written -= Receive;

    private void Receive(LogEntry entry) => HandleEngineLog(entry.Text, entry.Stack, entry.Kind);

    private void Publish()
    {
        LoggerInfo? first;
        lock (_lock) _queue.TryPeek(out first);
        _currentLog.Value = first;
    }
}
