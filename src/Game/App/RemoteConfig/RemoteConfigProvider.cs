using System.Collections;
using Engine.Diagnostics;
using Engine.Loop;
using Engine.Streams;
using R3;
using Talvik.Backend;
using Talvik.Files;

namespace Talvik.RemoteConfig;

public sealed class RemoteConfigProvider(BackendClient backendClient, JSONService jsonService) : IRemoteConfigProvider
{
    private readonly CurrentValue<DataCard?> _config = new(null);

    public Observable<DataCard?> ObserveConfig => _config;

    public Observable<Unit> RefreshConfig(Action? onError)
    {
        if (!backendClient.IsLoggedIn) return Observable.Return(Unit.Default);
        Fetch(onError).Detach();
        return _config.Skip(1).AsUnitObservable();
    }

    private async Task Fetch(Action? onError)
    {
        var answer = await backendClient.GetTitleData();
        if (answer.Result is { } titleData)
        {
            _config.Value = await Task.Run(() => Parse(titleData));
            return;
        }
        onError?.Invoke();
        Log.Warning($"{nameof(RemoteConfigProvider)} Error: {answer.Error}");
    }

    private DataCard Parse(Dictionary<string, string> titleData)
    {
        var card = new DataCard();
        foreach (var (key, text) in titleData)
        {
            if (typeof(DataCard).GetField(key) is not { } field) continue;
            try
            {
                field.SetValue(card, WithoutGaps((IDictionary?)jsonService.Deserialise(field.FieldType, text)));
            }
            catch (Exception exception) // the game starts with what it brought along
            {
                Log.Warning($"The title data '{key}' are ignored, {exception.Message}");
            }
        }
        return card;
    }

    private static IDictionary? WithoutGaps(IDictionary? records)
    {
        if (records == null) return null;
        foreach (object key in records.Keys.Cast<object>().ToArray())
            if (records[key] == null) records.Remove(key);
        return records;
    }
}
