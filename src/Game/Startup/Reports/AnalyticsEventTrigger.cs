using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Talvik.Analytics;

namespace Talvik.Reports;

/// <summary>Sends an event when its object appears, or when a button or an animation says so.</summary>
public sealed class AnalyticsEventTrigger : Behaviour
{
    [Authored(Required = true)] private AnalyticsEventTemplate _event = null!;
    [Authored] private bool _onStart;

    [Inject] private AnalyticsService _service = null!;
    [Inject] private AnalyticsParameterCache _eventCache = null!;

    public void Trigger() => _service.RecordEvent(AnalyticsUtils.CreateEventUsingRealDataOrSamples(_event, _eventCache));

    protected override void OnStarted()
    {
        if (_onStart) Trigger();
    }
}
