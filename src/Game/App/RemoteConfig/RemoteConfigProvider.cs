/*
 * Fetches title data from the backend and turns them into a DataCard, which is published as a
 * whole to those who observe the configuration. RefreshConfig starts Fetch without waiting, and
 * Fetch has Parse build the card before it replaces the current one. A failed fetch leaves the
 * last card in place.
 */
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
        // Without a login nothing is fetched: the caller gets its answer at once, and onError is
        // not called.
        if (!backendClient.IsLoggedIn) return Observable.Return(Unit.Default);
        Fetch(onError).Detach();
        // Skips the value that is already held, which a new subscriber would otherwise take for
        // the fetched card.
        return _config.Skip(1).AsUnitObservable();
    }

    private async Task Fetch(Action? onError)
    {
        var answer = await backendClient.GetTitleData();
        if (answer.Result is { } titleData)
        {
            _config.Value = await GameLoop.Current.Work(() => Parse(titleData));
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
            // Keys that match no public field of the card exactly, including case, are passed
            // over.
            if (typeof(DataCard).GetField(key) is not { } field) continue;
            try
            {
                var records = (IDictionary?)jsonService.Deserialise(field.FieldType, text)
                    ?? throw new InvalidDataException("they are empty.");
                // Copies the keys first, because the loop removes entries from the same
                // dictionary.
                foreach (object id in records.Keys.Cast<object>().ToArray())
                    if (records[id] == null) records.Remove(id);
                field.SetValue(card, records);
            }
            catch (Exception exception) // the game starts with what it brought along
            {
                Log.Warning($"The title data '{key}' are ignored, {exception.Message}");
            }
        }
        return card;
    }
}
