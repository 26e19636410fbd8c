using Engine.Injection;
using Engine.Streams;
using R3;
using Talvik.Common.Text;
using Talvik.Roster;
using Talvik.Saves;

namespace Talvik.Counters;

/// <summary>Counts what the player does, by name, for as long as the saved game lives. White space in a name is ignored.</summary>
public sealed class ValueTrackerService : ISaveHandler
{
    private readonly Dictionary<string, CurrentValue<int>> _values = [];

    /// <summary>Without it, as in a fight by itself, nothing is saved.</summary>
    [Inject(Optional = true)] private readonly SaveService? _saveService = null;

    /// <summary>The counter now and after every change. One that was never written is 0.</summary>
    public Observable<int> ObserveValue(string key) => Counter(key);

    public int GetValue(string key) => Counter(key).Value;

    public void UpdateValue(string key, int valueChange, bool updateSave = true)
    {
        Counter(key).Value += valueChange;
        if (updateSave) _saveService?.Save();
    }

    /// <summary>Counts a realm cleared with at least one, two, three ... heroes of each clique in the squad.</summary>
    public void TrackSquadTypes(IEnumerable<CharacterConfig> squad)
    {
        foreach (var (element, count) in squad.Select(hero => hero.StatsConfig?.Type?.Name).OfType<string>().CountBy(name => name))
            for (int i = 1; i <= count; i++) UpdateValue($"{TrackerKeyConstants.CompleteRealmWithSquad}{i}{element}", 1);
    }

    public void GetSaveData(SaveData saveData) =>
        saveData.ValueTracker =
            new ValueTrackerSaveData { Values = _values.ToDictionary(counter => counter.Key, counter => counter.Value.Value) };

    /// <summary>Streams that were handed out before the load go on with the loaded values.</summary>
    public Observable<Unit> LoadSaveData(SaveData? saveData)
    {
        if (saveData?.ValueTracker?.Values is { } saved)
            foreach (string key in _values.Keys.Union(saved.Keys).ToArray()) Counter(key).Value = saved.GetValueOrDefault(key);
        return Observable.Return(Unit.Default);
    }

    private CurrentValue<int> Counter(string key)
    {
        key = StringUtils.RemoveWhitespace(key);
        return _values.TryGetValue(key, out var counter) ? counter : _values[key] = new CurrentValue<int>(0);
    }
}
