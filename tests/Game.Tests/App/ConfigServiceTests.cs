/*
 * Checks that an observer of a kind of settings gets the current ones on subscribing, if there are
 * any, and then each set that is put in.
 */
using R3;
using Talvik.Config;
using Talvik.Fight;
using Talvik.Quality;

namespace Game.Tests.App;

public class ConfigServiceTests
{
    [Fact]
    public void Everybody_has_the_newest_settings_at_once()
    {
        using var game = new PlayerGame();
        var config = new ConfigService(new DefaultConfig { CombatConfig = new CombatConfig { MaxPartySize = 5 } });
        var sizes = new List<int>();
        config.ObserveConfig<CombatConfig>().Subscribe(combat => sizes.Add(combat.MaxPartySize));
        config.UpsertConfig(new CombatConfig { MaxPartySize = 3 });
        config.UpsertConfig(new CombatConfig { MaxPartySize = 3 });
        // The 5 comes from the defaults at once. The second 3 shows that equal settings are passed
        // on again and not held back.
        Assert.Equal([5, 3, 3], sizes);
    }

    [Fact]
    public void Settings_that_nobody_has_made_yet_are_waited_for()
    {
        using var game = new PlayerGame();
        var config = new ConfigService(new DefaultConfig());
        var shown = new List<bool>();
        config.ObserveConfig<DebugQualityConfig>().Subscribe(quality => shown.Add(quality.ShowFPS));
        // Settings of another type must not wake this observer.
        config.UpsertConfig(new DebugPerformanceConfig());
        Assert.Empty(shown);
        config.UpsertConfig(new DebugQualityConfig { ShowFPS = true });
        config.UpsertConfig(new DebugQualityConfig());
        Assert.Equal([true, false], shown);
    }
}
