/*
 * Builds a GameEvent by going through a template's parameters and asking a function for the value
 * of each. The public methods that create events differ only in that function: sample data, the
 * cache, the cache with samples in place of null, or the sender's values ahead of the cache.
 * AnalyticsSender uses the last of these. The remaining helpers test provider flags, convert
 * between text and data, and reach the container.
 */
using System.ComponentModel;
using Talvik.Common.Services;
using Talvik.Files;
using Container = Engine.Injection.Container;

namespace Talvik.Analytics;

/// <summary>Makes events from their templates.</summary>
public static class AnalyticsUtils
{
    /// <summary>Whether all of the destination is included, and not all of it excluded.</summary>
    public static bool DoesProviderHandle(AnalyticsProvider provider, AnalyticsProvider includedProviders,
        AnalyticsProvider excludedProviders) =>
        (provider & ~excludedProviders) != 0 && (provider & ~includedProviders) == 0;

    public static string GetDeviceID() => GetDiContainer().Resolve<Device>().Id;

    public static Container GetDiContainer() => InjectionUtils.GetContainer();

    public static T? ConvertStringToData<T>(string text) => (T?)ConvertStringToData(text, typeof(T));

    /// <summary>
    /// The invariant culture keeps results independent of the device's language: "1.5" read as a
    /// float is one and a half even where a comma is the decimal sign.
    /// </summary>
    public static object? ConvertStringToData(string text, Type type) => TypeDescriptor.GetConverter(type).ConvertFromInvariantString(text);

    public static string? ConvertDataToString(object data, Type type) => TypeDescriptor.GetConverter(type).ConvertToInvariantString(data);

    public static GameEvent CreateEventUsingSampleTemplateData(AnalyticsEventTemplate template) =>
        Create(template, parameter => parameter.ValueSampleData.GenericData());

    public static GameEvent CreateEventUsingRealData(AnalyticsEventTemplate template, AnalyticsParameterCache cache) =>
        Create(template, cache.GetValue);

    /// <summary>
    /// The sample steps in only when the cache returns null; values such as 0 or an empty text
    /// stay.
    /// </summary>
    public static GameEvent CreateEventUsingRealDataOrSamples(AnalyticsEventTemplate template, AnalyticsParameterCache cache) =>
        Create(template, parameter => cache.GetValue(parameter) ?? parameter.ValueSampleData.GenericData());

    /// <param name="customParams">Values by the names of their parameters. What the template does not ask for is left out.</param>
    public static GameEvent CreateEventUsingRealDataAndCustomParams(AnalyticsEventTemplate template, AnalyticsParameterCache cache,
        IReadOnlyDictionary<string, object?> customParams) =>
        Create(template,
            parameter => customParams.TryGetValue(parameter.GenericParameterName, out var value) ? value : cache.GetValue(parameter));

    /// <summary>
    /// Values are fetched one by one in the template's order. If two parameters produce the same
    /// key, WithParam keeps the later one.
    /// </summary>
    private static GameEvent Create(AnalyticsEventTemplate template, Func<AnalyticsParameterTemplate, object?> valueOf)
    {
        var gameEvent = new GameEvent(template);
        foreach (var parameter in template.TemplateParameters) gameEvent.WithParam(parameter.GenerateParam(valueOf(parameter)));
        return gameEvent;
    }
}
