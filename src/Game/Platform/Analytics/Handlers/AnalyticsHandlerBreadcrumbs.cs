/*
 * Keeps the most recent events in a list and drops the oldest one when the list is full.
 * RecordEvent fills the list, raises the total and then signals observers, who receive the live
 * list itself and not a copy. Describe turns the same list into numbered text.
 */
using Engine.Content;
using Engine.Streams;
using R3;

namespace Talvik.Analytics;

/// <summary>Remembers the last events, for error reports and testers.</summary>
public sealed class AnalyticsHandlerBreadcrumbs : IAnalyticsHandler
{
    /// <summary>
    /// At zero, the first event would call RemoveAt on an empty list and throw.
    /// </summary>
    [Authored(Min = 1)] private int _maxBufferSize = 25;

    private readonly CurrentValue<Unit> _listChanged = new(Unit.Default);

    public AnalyticsProvider Provider => AnalyticsProvider.Breadcrumbs;

    /// <summary>The oldest comes first.</summary>
    public List<GameEvent> Buffer { get; } = [];

    /// <summary>All since the start, forgotten ones too.</summary>
    public int TotalCount { get; private set; }

    public Observable<List<GameEvent>> ObserveList() => _listChanged.Select(_ => Buffer);

    /// <summary>A line for each event, with its number since the start.</summary>
    public string Describe()
    {
        // With 30 events recorded and 25 kept, the lines are numbered 5 to 29. Initialise empties
        // the buffer but leaves TotalCount alone, so numbers go on rising after it.
        int number = TotalCount - Buffer.Count;
        return string.Concat(Buffer.Select(crumb =>
            $"{number++}: {crumb.EventName(Provider)} [{string.Join(",", crumb.EventParameters(Provider).Select(Describe))}]\n"));
    }

    public void Initialise(string userId, AnalyticsService service) => Buffer.Clear();

    public void RecordEvent(GameEvent gameEvent, string eventName, GameEventParam[] eventParams)
    {
        if (Buffer.Count >= _maxBufferSize) Buffer.RemoveAt(0);
        Buffer.Add(gameEvent);
        TotalCount++;
        _listChanged.Publish(Unit.Default);
    }

    public void RecordUserProperty(string propertyName, object value, bool setOnce)
    {
    }

    private string Describe(GameEventParam parameter) =>
        $"{parameter.KeyForProvider(Provider)}: {AnalyticsHandlerLogger.FormatValueString(parameter.Value)}";
}
