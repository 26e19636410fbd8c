using Engine.Diagnostics;
using Engine.Streams;
using R3;

namespace Talvik.Analytics;

/// <summary>Whether the player has agreed to tracking.</summary>
public sealed class TrackingConsent : IDisposable
{
    private readonly CurrentValue<TrackingState> _state = new(TrackingState.Authorised);

    public TrackingState CurrentState => _state.Value;
    public Observable<TrackingState> ObserveState => _state;

    /// <summary>Takes the answer of a system that asks the player. It is only logged.</summary>
    public void ReportTrackingStatus(int status) => Log.Info($"Tracking status received: {status} {CurrentState}");

    public void Dispose() => _state.Dispose();
}

public enum TrackingState
{
    Undefined = 0,
    Authorised = 1,
    NoTracking = 2,
    Restricted = 3,
}
