/*
 * Pairs a template with the values gathered for it, and lets the template decide what each
 * provider receives and under which names.
 */
namespace Talvik.Analytics;

/// <summary>Something that happened. Nothing changes it once it is sent.</summary>
public sealed class GameEvent(AnalyticsEventTemplate template)
{
    public AnalyticsEventTemplate Template => template;
    public List<GameEventParam> Parameters { get; } = [];

    public string EventName(AnalyticsProvider provider) => template.EventNameForProvider(provider);

    public IEnumerable<GameEventParam> EventParameters(AnalyticsProvider provider) =>
        Parameters.Where(parameter => parameter.TemplateParam.DoesProviderHandleParameter(provider));

    /// <summary>Adds a parameter, replacing one of the same name.</summary>
    public GameEvent WithParam(GameEventParam param)
    {
        // Removing first keeps keys unique. Adding "party" twice leaves one entry, with the second
        // value, at the end of the list.
        Parameters.RemoveAll(known => known.Key == param.Key);
        Parameters.Add(param);
        return this;
    }
}

public record struct GameEventParam(string Key, object? Value, AnalyticsParameterTemplate TemplateParam)
{
    /// <summary>
    /// Key stays the same for all providers; this name may differ between them.
    /// </summary>
    public readonly string KeyForProvider(AnalyticsProvider provider) => TemplateParam.GetParameterName(provider);
}
