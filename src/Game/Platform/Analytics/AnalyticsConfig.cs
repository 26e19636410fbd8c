using Engine.Content;
using Talvik.Common.Data;

namespace Talvik.Analytics;

/// <summary>All events, and where they can go.</summary>
public sealed class AnalyticsConfig : Database<AnalyticsEventTemplate>
{
    /// <summary>The destinations of events, served in this order.</summary>
    [Authored] private IAnalyticsHandler[] _handlers = [];

    public List<AnalyticsEventTemplate> Templates => GetAllContents();
    public IAnalyticsHandler[] Handlers => _handlers;
}
