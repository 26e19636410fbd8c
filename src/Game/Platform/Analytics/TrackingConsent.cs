using Engine.Streams;
using R3;

namespace Talvik.Analytics;

/// <summary>Whether the player may be followed.</summary>
public sealed class TrackingConsent : IDisposable
{
    private readonly CurrentValue<TrackingState> _state = new(TrackingState.Authorised);

    public TrackingState CurrentState => _state.Value;
    public Observable<TrackingState> ObserveState => _state;

    public void Dispose() => _state.Dispose();
}

public enum TrackingState
{
    Undefined = 0,
    Authorised = 1,
    NoTracking = 2,
    Restricted = 3,
}
