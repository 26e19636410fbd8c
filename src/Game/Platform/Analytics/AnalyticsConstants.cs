/*
 * Fixes the strings by which events and parameters find their templates. AnalyticsService compares
 * an event name with each template's GenericEventName, and an event without an equal one is
 * dropped with a warning. A sender stores its values under the parameter names, which must equal
 * the template's GenericParameterName; otherwise the value is ignored and the parameter cache is
 * asked instead. A string changed here must therefore be changed in the templates too.
 */
namespace Talvik.Analytics;

/// <summary>The names of the game's analytics events and of their parameters.</summary>
public static class AnalyticsConstants
{
    /// <summary>
    /// Reports one phase of a loading process, together with the total time.
    /// </summary>
    public const string AppLoadingTimesEvent = "app_loading_times";
    public const string CharacterProgressionEvent = "character_progression";
    /// <summary>
    /// Concerns a single challenge, given by its id and what was done with it.
    /// </summary>
    public const string DailyChallengeEvent = "daily_challenge";
    /// <summary>
    /// Sent with a whole set of challenge ids under one key, unlike the event for a single
    /// challenge.
    /// </summary>
    public const string DailyChallengesAssignedEvent = "daily_challenges_assigned";
    public const string DailyRewardEvent = "daily_reward";
    /// <summary>
    /// Carries five values each time; network, memory, battery and temperature are added only when
    /// the caller knows them.
    /// </summary>
    public const string DevicePerformanceEvent = "device_performance";
    public const string FtueFlowEvent = "ftue_flow";
    public const string GameActionEvent = "game_action";
    public const string GameEndEvent = "game_end";
    public const string GameStartEvent = "game_start";
    public const string LevelUpEvent = "level_up";
    public const string UserAttributionEvent = "user_attribution";

    public const string AdGroupIdKey = "ad_group_id";
    public const string AdSetIdKey = "ad_set_id";
    public const string BatteryLevelKey = "battery_level";
    public const string CampaignIdKey = "campaign_id";
    public const string CharacterActionKey = "character_action";
    public const string CharacterClassKey = "character_class";
    public const string CharacterIdKey = "character_id";
    public const string CharacterLevelKey = "character_level";
    public const string CharacterNameKey = "character_name";
    public const string CharacterPowerLevelKey = "character_power_level";
    public const string CharacterRankKey = "character_rank";
    public const string CharacterRarityKey = "character_rarity";
    public const string CharacterSkillKey = "character_skill";
    public const string CharacterTypeKey = "character_type";
    /// <summary>
    /// Holds "completed" or "claimed" when sent with the daily challenge event.
    /// </summary>
    public const string DailyChallengeActionKey = "daily_challenge_action";
    public const string DailyChallengeIdKey = "daily_challenge_id";
    /// <summary>
    /// The value is an array of ids, while the singular key holds one text.
    /// </summary>
    public const string DailyChallengeIdsKey = "daily_challenge_ids";
    public const string DailyRewardDayKey = "daily_reward_day";
    public const string DeviceIdKey = "device_id";
    public const string DeviceModelKey = "device_model";
    public const string FpsRateKey = "fps_rate";
    public const string GameContextKey = "game_context";
    public const string IsFirstOpenKey = "is_first_open";
    public const string IsFtueCompletedKey = "is_ftue_completed";
    public const string IsStepSkippedKey = "is_step_skipped";
    public const string LevelValueKey = "level_value";
    public const string LoadingProcessKey = "loading_process";
    /// <summary>
    /// In milliseconds, like the time of the single phase.
    /// </summary>
    public const string LoadingTotalTimeKey = "loading_total_time";
    public const string MediaSourceKey = "media_source";
    public const string MemoryGcKey = "memory_gc";
    public const string MemoryGpuKey = "memory_gpu";
    public const string MemorySystemKey = "memory_system";
    public const string NetworkTypeKey = "network_type";
    public const string PartyKey = "party";
    public const string PhaseCompletedKey = "phase_completed";
    public const string PhaseTimeKey = "phase_time";
    public const string RealmActionCategoryKey = "realm_action_category";
    public const string RealmActionContextKey = "realm_action_context";
    public const string RealmActionKey = "realm_action";
    public const string RealmIdKey = "realm_id";
    public const string RealmLevelKey = "realm_level";
    public const string RealmNameKey = "realm_name";
    public const string RealmPathKey = "realm_path";
    public const string RealmTimePlayedKey = "realm_time_played";
    public const string SuccessKey = "success";
    public const string TemperatureKey = "temperature";
    public const string TimeMeasuredKey = "time_measured";
    public const string TutorialStepDurationKey = "tutorial_step_duration";
    public const string TutorialStepIdKey = "tutorial_step_id";
    public const string TutorialStepNameKey = "tutorial_step_name";
    public const string TutorialVersionKey = "tutorial_version";

    /// <summary>
    /// Makes a new dictionary at each call, so senders share no values. Ordinal comparison tells
    /// upper from lower case: "Party" would not be found under "party".
    /// </summary>
    public static Dictionary<string, object?> NewParams() => new(StringComparer.Ordinal);
}
