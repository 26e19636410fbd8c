/*
 * Keeps one live value per config type, in a dictionary keyed by that type. The constructor fills
 * it from DefaultConfig, and later calls of UpsertConfig replace a value in place, so existing
 * watchers stay connected. ObserveConfig also serves types that have no record yet, by waiting for
 * the event that announces a new key.
 */
using Engine.Streams;
using R3;

namespace Talvik.Config;

public sealed class ConfigService : IConfigService
{
    private readonly Dictionary<Type, object> _configuration = [];
    private readonly Event<Type> _configurationKeysChanged = new();

    public ConfigService(DefaultConfig defaultConfig)
    {
        UpsertConfig(defaultConfig.CameraConfig);
        UpsertConfig(defaultConfig.CombatUIConfig);
        UpsertConfig(defaultConfig.CombatConfig);
        UpsertConfig(defaultConfig.FrontendConfig);
        UpsertConfig(defaultConfig.GachaConfig);
        UpsertConfig(defaultConfig.CraftingConfig);
        UpsertConfig(defaultConfig.TutorialConfig);
        UpsertConfig(defaultConfig.BuildConfig);
        UpsertConfig(defaultConfig.AutoCombatConfig);
        UpsertConfig(defaultConfig.PotionsConfig);
        UpsertConfig(defaultConfig.PotionCraftingConfig);
        UpsertConfig(defaultConfig.HintsConfig);
        UpsertConfig(defaultConfig.TowerTrialConfig);
        UpsertConfig(defaultConfig.AbilityDisplayConfig);
    }

    /// <summary>
    /// Defer postpones the lookup to each subscription, so a record added between call and
    /// subscription is found.
    /// </summary>
    public Observable<T> ObserveConfig<T>() where T : struct => Observable.Defer(() =>
        Find<T>() ?? _configurationKeysChanged.Where(type => type == typeof(T)).Take(1).SelectMany(_ => Find<T>()!));

    public void UpsertConfig<T>(T value) where T : struct
    {
        if (Find<T>() is { } known)
        {
            known.Value = value;
            return;
        }
        // Must precede Publish: waiting observers call Find while the event is handled and rely on
        // a result.
        _configuration[typeof(T)] = new CurrentValue<T>(value);
        _configurationKeysChanged.Publish(typeof(T));
    }

    private CurrentValue<T>? Find<T>() where T : struct => (CurrentValue<T>?)_configuration.GetValueOrDefault(typeof(T));
}
