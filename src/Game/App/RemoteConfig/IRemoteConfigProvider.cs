using R3;

namespace Talvik.RemoteConfig;

/// <summary>Fetches what was changed in the game's data since this version was made.</summary>
public interface IRemoteConfigProvider
{
    /// <summary>Nothing until the first fetch has succeeded.</summary>
    Observable<DataCard?> ObserveConfig { get; }

    /// <summary>Begins a fetch. The stream tells of each card that arrives from now on, when everybody has applied it.</summary>
    /// <param name="onError">Called instead if the fetch fails.</param>
    Observable<Unit> RefreshConfig(Action? onError);
}
