using R3;
using Talvik.Counters;
using Talvik.Player;
using Talvik.Saves;

namespace SaveTorture;

/// <summary>A count that goes up by one with every save, in a record that takes a while to write.</summary>
internal sealed class Progress : ISaveHandler
{
    private const int Counters = 2000;

    public int Step { get; set; }

    public void GetSaveData(SaveData saveData) =>
        saveData.ValueTracker =
            new ValueTrackerSaveData { Values = Enumerable.Range(0, Counters).ToDictionary(static n => $"counter{n}", _ => Step) };

    public Observable<Unit> LoadSaveData(SaveData? saveData)
    {
        var values = saveData?.ValueTracker?.Values;
        if (values != null)
            Step = values.Count == Counters ? values.Values.Distinct().Single() : throw new InvalidDataException("Half a save.");
        return Observable.Return(Unit.Default);
    }
}

/// <summary>Keeps the same count in another part of the save.</summary>
internal sealed class Echo(Progress progress) : ISaveHandler
{
    public void GetSaveData(SaveData saveData) => saveData.Player = new PlayerSaveData { Xp = progress.Step };

    public Observable<Unit> LoadSaveData(SaveData? saveData)
    {
        if ((saveData?.Player?.Xp ?? 0) != progress.Step) throw new InvalidDataException("Two saves in one.");
        return Observable.Return(Unit.Default);
    }
}
