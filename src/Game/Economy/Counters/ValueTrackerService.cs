using Engine.Streams;
using R3;

namespace Talvik.Counters;

// STAND-IN: the counters that are saved with the game and read by challenges
public sealed class ValueTrackerService
{
    private readonly Dictionary<string, CurrentValue<int>> _values = [];

    public Observable<int> ObserveValue(string key) => Find(key);

    public void UpdateValue(string key, int valueChange) => Find(key).Value += valueChange;

    private CurrentValue<int> Find(string key) => _values.TryGetValue(key, out var value) ? value : _values[key] = new CurrentValue<int>(0);
}
