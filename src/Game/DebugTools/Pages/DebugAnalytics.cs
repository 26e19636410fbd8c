/*
 * Lets a tester inspect the analytics identity, send events made from templates and read back the
 * latest ones. AddRows builds the page from top to bottom; its dropdowns write the chosen template
 * and the previewed provider, which the send buttons and the event list then read. Labels whose
 * values change are updated in place through their ids.
 */
using Engine.Injection;
using Engine.Loop;
using Engine.Streams;
using R3;
using Talvik.Analytics;

namespace Talvik.DebugTools.Pages;

public sealed class DebugAnalytics() : DebugPage("Analytics")
{
    [Inject] private AnalyticsService _analyticsService = null!;
    [Inject] private AnalyticsParameterCache _analyticsParamCache = null!;
    [Inject] private TrackingConsent _consent = null!;
    [Inject] private HostProgram _program = null!;

    /// <summary>
    /// Affects only how past events are displayed, not where test events are sent.
    /// </summary>
    private readonly CurrentValue<AnalyticsProvider> _previewProvider = new(AnalyticsProvider.Debugger);
    private AnalyticsEventTemplate? _selectedTemplate;

    /// <summary>
    /// Fills the template with sample data, where the method below takes the values from the
    /// parameter cache. Without a selected template neither sends anything.
    /// </summary>
    public void SendTestEvent()
    {
        if (_selectedTemplate != null) _analyticsService.RecordEvent(AnalyticsUtils.CreateEventUsingSampleTemplateData(_selectedTemplate));
    }

    public void SendTestEventWithRuntimeData()
    {
        if (_selectedTemplate == null) return;
        _analyticsService.RecordEvent(AnalyticsUtils.CreateEventUsingRealData(_selectedTemplate, _analyticsParamCache));
    }

    protected override void AddRows()
    {
        var templates = _analyticsService.Config.Templates;
        // Gives the send buttons a template before the dropdown is touched; with no templates it
        // stays null.
        _selectedTemplate = templates.FirstOrDefault();

        AddLabel($"Opt in: {_consent.CurrentState}");
        AddButton("Copy UserID to clipboard", () => _program.CopyText(_analyticsService.UserID.ID));
        int user = AddLabel();
        // The label is created empty, then rewritten with the new id and its creation time
        // whenever the observed user changes.
        Follow(_analyticsService.ObserveUserID,
            id => Menu.ConfigureLabel(user, $"UserID: {id.ID}\nCreated: {AnalyticsULID.ULIDTimestamp(id)}"));
        AddButton("Copy DeviceID to clipboard", () => _program.CopyText(_analyticsService.DeviceID));
        AddLabel($"DeviceID: {_analyticsService.DeviceID}");
        AddDropdown(null, templates.FindAll(template => !template.Hidden), template => template.GenericEventName,
            template => _selectedTemplate = template);
        AddButton("Send Event (Sample Data)", SendTestEvent);
        AddButton("Send Event (Runtime Data)", SendTestEventWithRuntimeData);
        // Each listed name must also be a name in AnalyticsProvider, or Enum.Parse throws when it
        // is picked.
        AddDropdown(null, AnalyticsProviderNames.ProviderNames, name => name,
            name => _previewProvider.Value = Enum.Parse<AnalyticsProvider>(name));

        // Without the breadcrumbs handler there is no history to show and the page ends here, so
        // rows that do not depend on it belong above this line.
        if (_analyticsService.FindHandler<AnalyticsHandlerBreadcrumbs>() is not { } breadcrumbs) return;
        AddLabel("Previous events:-");
        int list = AddLabel(Describe(breadcrumbs, _previewProvider.Value));
        // CombineLatest waits for a value from both sides, so the current buffer is prepended;
        // otherwise a change of provider would not redraw the list until another event came. The
        // list it carries is ignored because Describe reads the buffer afresh.
        Follow(_previewProvider.CombineLatest(breadcrumbs.ObserveList().Prepend(breadcrumbs.Buffer), static (provider, _) => provider),
            provider => Menu.ConfigureLabel(list, Describe(breadcrumbs, provider)));
    }

    /// <summary>The last events as this provider gets them, the newest first.</summary>
    private static string Describe(AnalyticsHandlerBreadcrumbs breadcrumbs, AnalyticsProvider provider) =>
        string.Join('\n', Enumerable.Reverse(breadcrumbs.Buffer).Select((told, age) =>
        {
            var values = told.EventParameters(provider)
                .Select(param => $"{param.KeyForProvider(provider)}: {AnalyticsHandlerLogger.FormatValueString(param.Value)}");
            // Numbers count from 0 over all events, not just those still buffered: with a
            // TotalCount of 12 the newest is 11 and the one before it 10.
            return $"{breadcrumbs.TotalCount - 1 - age} {told.EventName(provider)} [{string.Join(',', values)}]";
        }));
}
