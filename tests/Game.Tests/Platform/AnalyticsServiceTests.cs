/*
 * Checks how analytics events and user parameters travel from the service to its handlers. Start
 * builds a service around the handlers a test passes in, and Initialise has to run before anything
 * is let through. Listener writes down what reaches it as text, while the tests of breadcrumbs and
 * of the outside service use the real handlers, the latter against a local server. An identity
 * survives from one service to the next only through the written player settings.
 */
using R3;
using Talvik.Analytics;
using Talvik.Files;

namespace Game.Tests.Platform;

public class AnalyticsServiceTests
{
    [Fact]
    public void An_event_goes_where_its_template_says_under_the_names_used_there()
    {
        using var game = new PlayerGame();
        Listener log = new(AnalyticsProvider.Debugger), crumbs = new(AnalyticsProvider.Breadcrumbs),
            outside = new(AnalyticsProvider.Amplitude), nowhere = new(AnalyticsProvider.None);
        var service = Start(log, crumbs, outside, nowhere);
        service.Initialise();
        // Both overrides fit Amplitude, and the earlier one wins, which gives "victory"; the
        // debugger fits only the second and hears "late". Breadcrumbs are excluded and hear no
        // event.
        var template = new AnalyticsEventTemplate { GenericEventName = "won" }
            .With("excludedProviders", AnalyticsProvider.Breadcrumbs)
            .With("eventNameOverrides",
                new AnalyticsNameOverride[] { new()
                    { ParamName = "victory", Provider = AnalyticsProvider.Amplitude | AnalyticsProvider.AppsFlyer }, new()
                        { ParamName = "late", Provider = AnalyticsProvider.All } });
        // Only the debugger may see "secret", and "squad" is called "team" for Amplitude alone.
        template.With("parameters", new[]
        {
            Parameter("coins"),
            Parameter("secret").With("isProviderSpecificParam", true).With("includedProviders", AnalyticsProvider.Debugger),
            Parameter("squad").With("nameOverrides",
                new AnalyticsNameOverride[] { new() { ParamName = "team", Provider = AnalyticsProvider.Amplitude } }),
        });
        // The template inherits from itself and from another that asks for coins again. Building
        // the event has to come to an end all the same and carry coins once.
        template.With("inheritedTemplateParameters",
            new[] { template, new AnalyticsEventTemplate().With("parameters", new[] { Parameter("coins") }) });

        var cache = new AnalyticsParameterCache(service);
        cache.RegisterParamHandler("secret", () => "tea");
        cache.RegisterParamHandler("squad", () => new[] { "pim", "bruna" });
        // "coins" comes from the dictionary and the other two values from the cache. No template
        // asks for "unasked", so it must not appear in the event.
        service.RecordEvent(AnalyticsUtils.CreateEventUsingRealDataAndCustomParams(template, cache,
            new Dictionary<string, object?> { ["coins"] = 5, ["unasked"] = 1 }));
        // A user parameter passes by the template's rules, so all four listeners hear it, even the
        // one whose provider is None.
        service.RecordUserParameter("level", 3, recordOnce: true);

        Assert.Equal(["late(secret: tea, squad: [pim, bruna], coins: 5)", "level = 3 once"], log.Heard);
        Assert.Equal(["victory(team: [pim, bruna], coins: 5)", "level = 3 once"], outside.Heard);
        Assert.Equal(["level = 3 once"], crumbs.Heard);
        Assert.Equal(["level = 3 once"], nowhere.Heard);
    }

    [Fact]
    public void Nothing_is_told_before_it_is_known_who_plays()
    {
        using var game = new PlayerGame();
        var listener = new Listener(AnalyticsProvider.Debugger);
        var service = Start(listener);
        service.RecordEvent(new GameEvent(new AnalyticsEventTemplate()));
        service.RecordUserParameter("level", 3, recordOnce: false);
        // The event and the user parameter are each dropped with a message of their own, and
        // neither is kept for later.
        Assert.Equal(Enumerable.Repeat("Analytics system not fully initialised, event discarded", 2), game.Problems);
        Assert.Empty(listener.Heard);
        game.Problems.Clear();

        service.Initialise();
        service.Initialise(); // a start that was tried again
        // The second start has to change nothing: the listener was started once, and the user
        // still counts as new.
        Assert.Equal((1, UserReturningState.New), (listener.Starts, service.UserID.UserState));
        // The later service reads the identity from storage, so pending writes have to be finished
        // before it is built.
        LocalFileHandler.FinishWriting();
        var later = Start(listener);
        later.Initialise();
        // The same ID must come back, now marked as returning.
        Assert.Equal(new AnalyticsID(service.UserID.ID, UserReturningState.Returning), later.UserID);
    }

    [Fact]
    public void The_last_events_are_remembered()
    {
        using var game = new PlayerGame();
        // With room for 3, the fourth event pushes out "a".
        var crumbs = new AnalyticsHandlerBreadcrumbs().With("maxBufferSize", 3);
        var service = Start(crumbs);
        service.Initialise();
        int seen = 0;
        crumbs.ObserveList().Subscribe(list => seen = list.Count);
        foreach (string name in new[] { "a", "b", "c", "d" })
            service.RecordEvent(new GameEvent(new AnalyticsEventTemplate { GenericEventName = name }));
        Assert.Equal(["b", "c", "d"], crumbs.Buffer.Select(one => one.Template.GenericEventName));
        // The total goes on counting what was pushed out, while the observed list stays at 3.
        Assert.Equal((4, 3), (crumbs.TotalCount, seen));
    }

    [Fact]
    public void An_outside_service_is_told_once_it_has_a_key()
    {
        var requests = new List<string>();
        using var server = new TestServer(request =>
        {
            // Requests arrive outside the test's own flow, so adding to the list and counting it
            // share one lock.
            lock (requests) requests.Add(request);
            return TestServer.Reply("{}");
        });
        using var game = new PlayerGame();
        var outside = new AnalyticsHandlerAmplitude().With("serverUrl", server.Address.AbsoluteUri);
        var service = Start(outside);
        // There is no key at this point, so the handler has to send nothing for the event that
        // follows.
        service.Initialise();
        service.RecordEvent(new GameEvent(new AnalyticsEventTemplate { GenericEventName = "too soon" }));

        // The handler is started again directly, because a second start of the service would not
        // reach it.
        outside.With("apiKey", "key-1").Initialise(service.UserID.ID, service);
        var won = new GameEvent(new AnalyticsEventTemplate { GenericEventName = "won" });
        service.RecordEvent(won.WithParam(Parameter("fast").GenerateParam(true)));
        service.RecordUserParameter("install_day", "today", recordOnce: true);
        // Exactly two requests are awaited: the event "won" and the user parameter. Had "too soon"
        // been kept and sent, the checks by position below would fail.
        game.WaitFor(() =>
        {
            lock (requests) return requests.Count == 2;
        });
        Assert.Contains("\"api_key\":\"key-1\"", requests[0]);
        Assert.Contains("\"event_type\":\"won\"", requests[0]);
        // The boolean travels as the text "True", not as a JSON true.
        Assert.Contains("\"event_properties\":{\"fast\":\"True\"}", requests[0]);
        // A parameter recorded once goes under $setOnce, which keeps a value that is already
        // there.
        Assert.Contains("\"user_properties\":{\"$setOnce\":{\"install_day\":\"today\"}}", requests[1]);
    }

    /// <summary>
    /// Settings and file handler are new at each call, so a second service knows of the first only
    /// what has been written to disk.
    /// </summary>
    private static AnalyticsService Start(params IAnalyticsHandler[] handlers)
    {
        var settings = new PlayerSettings(new LocalFileHandler(new JSONService()));
        return new AnalyticsService(new AnalyticsConfig().With("handlers", handlers), new Device(settings), settings);
    }

    /// <summary>
    /// The sample is an integer whatever the parameter; the tests here supply the real values
    /// themselves.
    /// </summary>
    private static AnalyticsParameterTemplate Parameter(string name) => new()
    { GenericParameterName = name, ValueSampleData = new AnalyticsParameterTypeInt() };

    /// <summary>
    /// Notes events as "name(key: value, ...)" and user properties as "name = value", with " once"
    /// added where it applies. Keys are asked for under its own provider, which is how "squad"
    /// turns into "team".
    /// </summary>
    private sealed class Listener(AnalyticsProvider provider) : IAnalyticsHandler
    {
        public List<string> Heard { get; } = [];
        public int Starts { get; private set; }
        public AnalyticsProvider Provider => provider;

        public void Initialise(string userId, AnalyticsService service) => Starts++;

        public void RecordEvent(GameEvent gameEvent, string eventName, GameEventParam[] eventParams) =>
            Heard.Add(
                $"{eventName}({string.Join(", ", eventParams.Select(parameter => $"{parameter.KeyForProvider(provider)}: {AnalyticsHandlerLogger.FormatValueString(parameter.Value)}"))})");

        public void RecordUserProperty(string propertyName, object value, bool setOnce) =>
            Heard.Add($"{propertyName} = {value}{(setOnce ? " once" : "")}");
    }
}
