using Engine.Content;

namespace Talvik.Analytics;

/// <summary>An event that the game can send: its name, what it tells, and where it goes.</summary>
public sealed class AnalyticsEventTemplate : Asset
{
    [Authored] private string _eventName = "";
    [Authored] private AnalyticsNameOverride[] _eventNameOverrides = [];
    [Authored] private AnalyticsParameterTemplate[] _parameters = [];

    /// <summary>Templates whose parameters this one inherits. They must not form a cycle.</summary>
    [Authored] private AnalyticsEventTemplate[] _inheritedTemplateParameters = [];
    [Authored] private AnalyticsProvider _includedProviders = AnalyticsProvider.All;
    [Authored] private AnalyticsProvider _excludedProviders;

    /// <summary>Hides the event from the debug menu.</summary>
    [Authored] private bool _hide;

    public string GenericEventName { get => _eventName; set => _eventName = value; }
    public bool Hidden => _hide;

    /// <summary>Its own parameters, then those that come along.</summary>
    public IEnumerable<AnalyticsParameterTemplate> TemplateParameters =>
        _parameters.Concat(_inheritedTemplateParameters.Where(template => template != this)
            .SelectMany(template => template.TemplateParameters));

    public string EventNameForProvider(AnalyticsProvider provider) =>
        AnalyticsNameOverride.Choose(_eventNameOverrides, _eventName, provider);

    public AnalyticsParameterTemplate[] EventParamsForProvider(AnalyticsProvider provider) =>
        [.. TemplateParameters.Where(parameter => parameter.DoesProviderHandleParameter(provider))];

    public bool DoesProviderHandleEvent(AnalyticsProvider provider) =>
        AnalyticsUtils.DoesProviderHandle(provider, _includedProviders, _excludedProviders);
}
