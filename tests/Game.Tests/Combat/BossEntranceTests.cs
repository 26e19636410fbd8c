using Engine.Content;
using Fights;
using R3;
using Talvik.Counters;
using Talvik.Encounters;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Roster;
using Talvik.Settings;
using Talvik.Stats;
using Talvik.Time;

namespace Game.Tests.Combat;

public sealed class BossEntranceTests : ArenaTests
{
    private BaseStats? _seen;

    /// <summary>Whoever knows it only has to read, and whoever is in a hurry sees it in passing.</summary>
    [Theory]
    [InlineData(false, 1, 2.8f)]
    [InlineData(true, 1, 2)]
    [InlineData(true, 2, 1.2f)]
    public void Nobody_strikes_before_a_mini_boss_has_spoken(bool isKnown, float speed, float expected)
    {
        if (isKnown) Arena.Service<ValueTrackerService>().UpdateValue(TrackerKeyConstants.MeetFoe + "The Hall Monitor", 1);
        Arena.Service<SettingsService>().SetGameSpeed(speed);
        using var watching = Enter();
        float passed = 0;
        for (; _seen != null; passed += FightGame.FrameTime)
        {
            Assert.False(Arena.Service<EncounterService>().InEvent);
            Arena.Frame();
        }
        Assert.Equal(expected, passed, tolerance: 0.1f);
        Arena.Until(() => Arena.Service<EncounterService>().InEvent, seconds: 5);
    }

    [Fact]
    public void Whoever_pauses_while_a_mini_boss_speaks_misses_nothing()
    {
        using var watching = Enter();
        Arena.Service<TimeService>().PauseGame();
        Arena.For(5);
        Assert.NotNull(_seen);
        Arena.Service<TimeService>().ResumeGame();
        Arena.For(2);
        Assert.NotNull(_seen);
        Arena.Until(() => Arena.Service<EncounterService>().InEvent, seconds: 5);
        Assert.Null(_seen);
    }

    /// <summary>A player who comes back for it five times hears something new each time.</summary>
    [Fact]
    public void Mini_bosses_have_enough_to_say()
    {
        var known = Arena.Assets.All<EnemyConfig>().Where(static foe => foe.IsMiniBoss).ToArray();
        Assert.NotEmpty(known);
        Assert.Empty(known.Where(static foe => foe.FirstWords.Split('\n').Distinct().Count() < 6 || foe.LastWords.Split('\n').Distinct().Count() < 6)
            .Select(static foe => foe.AssetName));
    }

    /// <summary>Until the mini-boss has the picture for itself.</summary>
    private IDisposable Enter()
    {
        var room = new EncounterConfig
        {
            Scene = Arena.Asset<SceneTemplate>("scenes/rooms/crypt/lair"),
            Event = Arena.Asset<EncounterEvent>("fights/crypt/hall-monitor"),
            PowerLevel = 200,
        };
        Arena.EnterRun(room, [Arena.Asset<CharacterConfig>("characters/bruna")], first: false, seed: 1);
        var watching = Arena.Service<BossEntranceService>().ObserveEntering.Subscribe(boss => _seen = boss);
        Arena.Until(() => _seen != null, seconds: 20);
        return watching;
    }
}
