using Engine.Diagnostics;
using Engine.Streams;
using R3;

namespace Talvik.Logging;

/// <summary>Remembers the last lines of the log, for testers and for error reports. Lines of workers arrive with the next frame.</summary>
public sealed class LogReporter : IDisposable
{
    public const int Capacity = 128;

    private readonly LogEntry[] _logEntries = new LogEntry[Capacity];
    private readonly CurrentValue<LogState> _listState = new(default);
    private readonly SynchronizationContext? _mainThread = SynchronizationContext.Current;
    private int _totalLogCount;

    public LogReporter() => Log.Written += Receive;

    private int LogCount => Math.Min(_totalLogCount, Capacity);

    public Observable<LogState> ObserveList() => _listState;

    public void OnLogReceived(string message, string stackTrace, LogKind type)
    {
        _logEntries[_totalLogCount % Capacity] = new LogEntry(message, stackTrace, type, _totalLogCount);
        _totalLogCount++;
        _listState.Value = new LogState(LogCount, _totalLogCount);
    }

    /// <summary>The oldest first.</summary>
    public IEnumerable<LogEntry> OrderedLogs()
    {
        for (int index = _totalLogCount - LogCount; index < _totalLogCount; index++) yield return _logEntries[index % Capacity];
    }

    /// <summary>A line for each, the newest first.</summary>
    /// <param name="skip">Leaves out that many of the newest.</param>
    public string LastLogLines(int count, int skip) =>
        string.Concat(OrderedLogs().Reverse().Skip(skip).Take(count)
            .Select(static entry => $"{entry.Index}: {entry.Message}{Environment.NewLine}"));

    public void Dispose() => Log.Written -= Receive;

    private void Receive(Engine.Diagnostics.LogEntry entry)
    {
        if (SynchronizationContext.Current == _mainThread) OnLogReceived(entry.Text, entry.Stack, entry.Kind);
        else _mainThread?.Post(_ => OnLogReceived(entry.Text, entry.Stack, entry.Kind), null);
    }

    /// <param name="Index">Counts all messages since the start.</param>
    public readonly record struct LogEntry(string Message, string StackTrace, LogKind Type, int Index);

    public readonly record struct LogState(int LogCount, int TotalLogCount);
}
