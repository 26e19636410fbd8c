using Engine.Injection;
using Engine.Objects;

namespace Talvik.Analytics;

/// <summary>Makes the analytics reachable from an object of a scene.</summary>
public sealed class AnalyticsViewer : Behaviour
{
    [Inject] private readonly AnalyticsService _service = null!;

    public AnalyticsService Service => _service;
    public AnalyticsConfig Config => _service.Config;
}
