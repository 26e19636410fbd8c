using Engine.Diagnostics;
using Engine.Loop;

namespace Talvik.Analytics;

/// <summary>Supplies the values of event parameters that the sender does not pass.</summary>
public sealed class AnalyticsParameterCache(AnalyticsService service)
{
    /// <summary>Gives the present value of a parameter.</summary>
    public delegate object? ValueGetter();

    private readonly Dictionary<string, ValueGetter> _parameterLookupByName = [];

    /// <summary>Asked for the value whenever an event carries a parameter of this name.</summary>
    public void RegisterParamHandler(string paramName, ValueGetter getter) => _parameterLookupByName[paramName] = getter;

    public void UnregisterParamHandler(string paramName) => _parameterLookupByName.Remove(paramName);

    public object? GetValue(AnalyticsParameterTemplate template)
    {
        switch (template.ParamID)
        {
            case ParameterID.RunningTime: return (float)GameTime.RealSeconds;
            case ParameterID.DeviceID: return service.DeviceID;
            case ParameterID.UserID: return service.UserID.ID;
        }
        if (_parameterLookupByName.TryGetValue(template.GenericParameterName, out var getter)) return getter();
        Log.Warning($"Analytics: Couldn't find delegate for {template.ParamID} when resolving {template.GenericParameterName}. "
            + "Returning default value");
        return template.ValueSampleData.GenericData();
    }
}
