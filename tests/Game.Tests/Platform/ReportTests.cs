/*
 * Sends the game's reports through the real analytics service, set up with the authored config,
 * and reads them back from the breadcrumbs handler. The report classes hand their values to the
 * sender, which works with the cache for values that are supplied elsewhere; tests register
 * handlers there for what a running game would know. The service has to be initialised before an
 * event is recorded. Told then gives one line per event and cuts each at the user ID, which is why
 * the expected lines lack their closing bracket.
 */
using Engine.Injection;
using Engine.Loop;
using Engine.Objects;
using R3;
using Talvik.Abilities;
using Talvik.Analytics;
using Talvik.Files;
using Talvik.Generation;
using Talvik.Host;
using Talvik.Reports;
using Talvik.Roster;
using Talvik.Run;
using Talvik.SkillTree;
using Talvik.Stats;
using Talvik.Worlds;

namespace Game.Tests.Platform;

/// <summary>
/// With the authored events. A value that an event asks for and nobody has would be written into the log and fail the test.
/// </summary>
public sealed class ReportTests : IDisposable
{
    /// <summary>
    /// The test framework makes a new instance of the class for each test, so no events or handlers
    /// carry over from one to the next.
    /// </summary>
    private readonly PlayerGame _game = new();
    private readonly GameContent _content = GameContent.Load("../../../../content");
    private readonly AnalyticsService _service;
    private readonly AnalyticsParameterCache _cache;
    private readonly AnalyticsSender _sender;

    public ReportTests()
    {
        var settings = new PlayerSettings(new LocalFileHandler(new JSONService()));
        _service = new AnalyticsService(_content.Assets.Get<AnalyticsConfig>("analytics/config"), new Device(settings), settings);
        _cache = new AnalyticsParameterCache(_service);
        // Sender and tests share this one cache, so a handler registered in a test supplies the
        // events sent afterwards.
        _sender = new AnalyticsSender(_service, _cache);
    }

    public void Dispose()
    {
        _game.Dispose();
        _content.Dispose();
    }

    [Fact]
    public void A_full_list_of_breadcrumbs_tells_of_each_event_once()
    {
        _service.Initialise();
        var (events, told) = (new AnalyticsEventService(_sender), 0);
        // The first value is the list as it stands on subscribing, not a change, and is skipped.
        using var watch = _service.FindHandler<AnalyticsHandlerBreadcrumbs>()!.ObserveList().Skip(1).Subscribe(_ => told++);
        // Once the list is full, dropping the oldest entry and adding the new one have to arrive
        // as a single change, or the count would exceed 60.
        for (int day = 0; day < 60; day++) events.SendDailyRewardClaimed(day);
        Assert.Equal(60, told);
    }

    [Fact]
    public void A_scene_trigger_sends_the_sample_where_nobody_has_a_value()
    {
        var template = _content.Assets.Get<AnalyticsConfig>("analytics/config").Templates.Single(static known =>
            known.GenericEventName == "daily_reward");
        // No handler is registered for the day, so the value can come only from the sample in the
        // template. The event is built but not recorded, so the service needs no start.
        var told = AnalyticsUtils.CreateEventUsingRealDataOrSamples(template, _cache).EventParameters(AnalyticsProvider.Breadcrumbs);
        Assert.NotNull(told.Single(static value => value.KeyForProvider(AnalyticsProvider.Breadcrumbs) == "daily_reward_day").Value);
        // Whatever was logged about the missing value is expected here and must not fail the test.
        _game.Problems.Clear();
    }

    [Fact]
    public void Other_features_report_at_their_own_moments()
    {
        _service.Initialise();
        var events = new AnalyticsEventService(_sender);
        events.SendAppLoadingAction("app_startup", "login", 250, 900, true);
        // Measurements that are null are left out of the event altogether, so its line ends with
        // the frame rate.
        events.SendDevicePerformanceAction("id", "a model", 60, "HUB", 59, null, null, null, null, null, null);
        events.SendDailyChallengesAssigned(["coins", "lockers"]);
        events.SendDailyChallengeAction("coins", "claimed");
        events.SendDailyRewardClaimed(3);
        // In the line of the assigned challenges, the bracket at the end closes the list of IDs,
        // not the event.
        Assert.Equal("""
            app_loading_times [loading_process: app_startup,phase_completed: login,phase_time: 250,loading_total_time: 900,is_first_open: True
            device_performance [device_id: id,device_model: a model,time_measured: 60,game_context: HUB,fps_rate: 59]
            daily_challenges_assigned [daily_challenge_ids: [coins, lockers]
            daily_challenge [daily_challenge_id: coins,daily_challenge_action: claimed
            daily_reward [daily_reward_day: 3
            """, Told());
    }

    [Fact]
    public void A_run_is_told_from_its_start_to_its_end()
    {
        _service.Initialise();
        // No dungeon is running, so the test itself supplies the party, the time played and the
        // path.
        _cache.RegisterParamHandler("party", () => new[] { "pim" });
        _cache.RegisterParamHandler("realm_time_played", () => 95);
        _cache.RegisterParamHandler("realm_path", () => "main_path");
        var reports = new RealmReports(_sender);
        var realm = new DungeonInstanceDefinition { Id = "crypt-1" };
        var world = new WorldDefinition { ID = "crypt", Name = "Crypt" };
        // The values come in their numeric order, which the expected lines follow: the start, then
        // the three kinds of end.
        foreach (var progress in Enum.GetValues<DungeonProgress>()) reports.RunUpdated(realm, world, 2, progress);
        // Without a world, the ID of the dungeon definition serves as both realm ID and name:
        // "crypt-1" where the lines above have "crypt" and "Crypt".
        reports.PlayerActed(realm, null, 0, "speed_play", "game_play", "speed_play x1.5");
        Assert.Equal("""
            game_start [realm_id: crypt,realm_name: Crypt,realm_level: 2,party: [pim],realm_time_played: 95,realm_path: main_path
            game_end [success: resurrect,realm_id: crypt,realm_name: Crypt,realm_level: 2,party: [pim],realm_time_played: 95,realm_path: main_path
            game_end [success: defeat,realm_id: crypt,realm_name: Crypt,realm_level: 2,party: [pim],realm_time_played: 95,realm_path: main_path
            game_end [success: victory,realm_id: crypt,realm_name: Crypt,realm_level: 2,party: [pim],realm_time_played: 95,realm_path: main_path
            game_action [realm_action: speed_play,realm_action_category: game_play,realm_action_context: speed_play x1.5,realm_id: crypt-1,realm_name: crypt-1,realm_level: 0,party: [pim],realm_time_played: 95,realm_path: main_path
            """, Told());
    }

    [Fact]
    public void Heroes_are_told_of_when_they_learn()
    {
        _service.Initialise();
        var reports = new CharacterReports(_sender);
        var pim = new CharacterConfig
        {
            Id = "pim",
            Name = "Pim",
            Role = CharacterRole.DPS,
            Rarity = new()
            {
                Name = "Very Rare",
            },
            StatsConfig = new StatsConfig { BasePowerLevel = 7 }
        };
        var state = new CharacterState { Level = 4, Rank = 1 };
        reports.Upgraded(pim, state, CharacterStateChangeType.RankUp);
        // A node that modifies no ability has no skill to name and is not reported, so three calls
        // give two lines.
        reports.SkillLearnt(pim, state, new SkillTreeNode());
        reports.SkillLearnt(pim, state, new SkillTreeNode { AbilityModifiers = [new AbilityModifier { NameOfModifiedAbility = "Flask" }] });
        // Role and rarity appear in snake case, "Very Rare" as very_rare. The type is not set and
        // stays empty, but its key is still written.
        const string Pim =
            "character_id: pim,character_name: Pim,character_level: 4,character_rank: 1,character_class: dps,character_rarity: very_rare,character_type: ,character_power_level: 7";
        // The first line ends with a blank, because a rise in rank has no skill to name; an editor
        // that trims line ends would break the comparison.
        Assert.Equal($"""
            character_progression [character_action: rank_up,{Pim},character_skill: 
            character_progression [character_action: skill_upgraded,{Pim},character_skill: Flask
            """, Told());
    }

    [Fact]
    public void A_player_whom_nobody_sent_came_by_chance()
    {
        _service.Initialise();
        var reports = new AttributionReports(_sender, _service);
        // A source that is null is reported as organic. Values that are null or missing otherwise
        // appear as empty, and numbers are accepted as well as text.
        reports.PlayerCame(new() { ["campaign_id"] = 12, ["media_source"] = null });
        reports.PlayerCame(new() { ["adset_id"] = "7", ["media_source"] = "a friend" });
        Assert.Equal("""
            user_attribution [media_source: organic,campaign_id: 12,ad_group_id: ,ad_set_id: 
            user_attribution [media_source: a friend,campaign_id: ,ad_group_id: ,ad_set_id: 7
            """, Told());
    }

    [Fact]
    public void The_first_login_is_told_even_if_the_screen_was_there_before_it_was_known_who_plays()
    {
        // The trigger gets its services from the container of its scene, so they are bound here as
        // a real login screen would have them.
        var scene = GameLoop.Current.Scenes.Create("login", Container.Build(bind =>
        {
            bind.Value(_service);
            bind.Value(_cache);
            bind.Single<TrackingConsent>();
        }));
        // The object stays inactive until both templates are set, so the trigger can't start
        // without them.
        var screen = new SceneObject("screen", scene) { Active = false };
        screen.Add<AnalyticsEventTriggerLogin>()
            .With("loginFirstTimeEvent", new AnalyticsEventTemplate { GenericEventName = "first" })
            .With("loginSubsequentTimesEvent", new AnalyticsEventTemplate { GenericEventName = "again" });
        screen.Active = true;
        // Two frames let the trigger start while the service still isn't initialised; it has to
        // wait for that and not lose its event.
        _game.Frames(2);
        _service.Initialise();
        // Only the event for the first login may be sent. It has no parameters, so there is no
        // user ID to cut at and its brackets stay whole.
        Assert.Equal("first []", Told());
    }

    [Fact]
    public void Names_are_reported_in_snake_case()
    {
        _service.Initialise();
        var reports = new CharacterReports(_sender);
        // The names cover a blank between words, capitals followed by a word, capitals alone,
        // blanks at the ends and doubled, a digit before a capital, an underscore already there,
        // and no name at all.
        foreach (string name in (string[])["Fire Mage", "HPBar", "DPS", " two  words ", "Level2Up_Now", ""])
            reports.Upgraded(new CharacterConfig { Rarity = new() { Name = name } }, default, CharacterStateChangeType.Unlock);
        // Each line is cut down to what stands between the rarity key and the next comma, which
        // for the last name is nothing.
        Assert.Equal(["fire_mage", "hp_bar", "dps", "two_words", "level2_up_now", ""],
            Told().Split('\n').Select(static line => line.Split("character_rarity: ")[1].Split(',')[0]));
    }

    /// <summary>Without the ids, which differ from run to run.</summary>
    private string Told() => string.Join('\n', _service.FindHandler<AnalyticsHandlerBreadcrumbs>()!.Describe().TrimEnd('\n').Split('\n')
        .Select((line, number) => line.Replace($"{number}: ", "", StringComparison.Ordinal).Split(",user_id: ")[0]));
}
