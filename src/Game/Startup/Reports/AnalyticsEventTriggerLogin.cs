/*
 * Waits until the analytics service is initialised and the consent state is known, then records
 * one of two authored events, chosen by whether the user's state is New. The waiting begins when
 * the object starts, and the subscription is handed to Keep.
 */
using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using R3;
using Talvik.Analytics;
using TrackingState = Talvik.Analytics.TrackingState;

namespace Talvik.Reports;

/// <summary>Sends one event as soon as it is known who plays: another one for the first time than for all later ones.</summary>
public sealed class AnalyticsEventTriggerLogin : Behaviour
{
    [Authored(Required = true)] private AnalyticsEventTemplate _loginFirstTimeEvent = null!;
    [Authored(Required = true)] private AnalyticsEventTemplate _loginSubsequentTimesEvent = null!;

    [Inject] private AnalyticsService _service = null!;
    [Inject] private AnalyticsParameterCache _eventCache = null!;
    [Inject] private TrackingConsent _consent = null!;

    /// <summary>
    /// Any consent state other than Undefined lets the event through. Take(1) ends the stream, so
    /// later changes of consent send nothing more.
    /// </summary>
    protected override void OnStarted() => Keep(_service.Initialised
        .CombineLatest(_consent.ObserveState, (initialised, consent) => initialised && consent != TrackingState.Undefined)
        .Where(ready => ready)
        .Take(1)
        .Subscribe(_ => Send(_service.UserID.UserState == UserReturningState.New ? _loginFirstTimeEvent : _loginSubsequentTimesEvent)));

    private void Send(AnalyticsEventTemplate template) =>
        _service.RecordEvent(AnalyticsUtils.CreateEventUsingRealData(template, _eventCache));
}
