using Engine.Content;

namespace Talvik.Analytics;

/// <summary>A parameter that an event carries: where its value comes from, and who gets it under which name.</summary>
public sealed class AnalyticsParameterTemplate
{
    [Authored] private ParameterID _paramID;

    /// <summary>The name under which the sender passes the value.</summary>
    [Authored] private string _paramName = "";

    /// <summary>A sample value, which sets the parameter's type.</summary>
    [Authored(Required = true)] private IAnalyticsParameterType _sampleValue = null!;

    /// <summary>Only goes to the destinations named below. Otherwise it goes wherever the event does.</summary>
    [Authored] private bool _isProviderSpecificParam;
    [Authored] private AnalyticsProvider _includedProviders = AnalyticsProvider.All;
    [Authored] private AnalyticsProvider _excludedProviders;
    [Authored] private AnalyticsNameOverride[] _nameOverrides = [];

    public ParameterID ParamID { get => _paramID; set => _paramID = value; }
    public string GenericParameterName { get => _paramName; set => _paramName = value; }
    public IAnalyticsParameterType ValueSampleData { get => _sampleValue; set => _sampleValue = value; }
    public Type ValueType => _sampleValue.DataType();
    public AnalyticsProvider IncludedProvider { get => _includedProviders; set => _includedProviders = value; }
    public AnalyticsProvider ExcludeProvider { get => _excludedProviders; set => _excludedProviders = value; }

    public GameEventParam GenerateParam(object? value) => new(GenericParameterName, value, this);

    public string GetParameterName(AnalyticsProvider provider) => AnalyticsNameOverride.Choose(_nameOverrides, _paramName, provider);

    public bool DoesProviderHandleParameter(AnalyticsProvider provider) =>
        !_isProviderSpecificParam || AnalyticsUtils.DoesProviderHandle(provider, _includedProviders, _excludedProviders);
}

/// <summary>Where a value comes from: from the sender, or from the game itself.</summary>
public enum ParameterID
{
    Custom = 0,
    RunningTime = 1,
    DeviceID = 2,
    UserID = 3,
}
