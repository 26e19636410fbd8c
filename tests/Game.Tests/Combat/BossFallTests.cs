using R3;
using Talvik.Abilities;
using Talvik.Fight;
using Talvik.Settings;
using Talvik.UI;

namespace Game.Tests.Combat;

/// <summary>What happens when a great boss has no health left.</summary>
public sealed class BossFallTests : ArenaTests
{
    [Fact]
    public void A_great_boss_takes_its_helpers_and_all_that_they_have_under_way_with_it()
    {
        var fight = Begin(["bruna", "odell"], ["landlord", "icicle-archer", "sir-rattle"]);
        var boss = fight.Foes[0];
        fight.Foes[2].ModifyShield(1e5f);
        Arena.Until(() => GreatBlows.FindWoundUp(Combat).Any() && ThrownByFoes() > 0, 30);
        var hero = fight.Heroes[0].Stats;
        boss.Fell();
        Arena.Frame();
        Assert.Empty(Combat.AliveEnemies);
        Assert.Equal(0, ThrownByFoes());
        float health = hero.Health;
        hero.Change(-1, by: boss);
        Assert.Equal(health, hero.Health);

        int ThrownByFoes() => Arena.Loop.Scenes.FindAll<AbilityVisualEffect>()
            .Count(static effect => effect.AbilitySource?.Stats is { } maker && !maker.IsPlayer());
    }

    [Theory]
    [InlineData("landlord", true)]
    [InlineData("sir-rattle", false)]
    public void Only_a_great_boss_ends_its_fight(string foe, bool isEnd)
    {
        var fight = Meet(["bruna"], foe, "skullball");
        fight.Foes[0].Fell();
        Assert.Equal(isEnd, fight.Foes[1].IsDead);
    }

    /// <summary>Whoever has seen it before need not wait, nor whoever lets the game play by itself.</summary>
    [Theory]
    [InlineData(false, false, 1.4f, 4)]
    [InlineData(true, false, 0.4f, 3)]
    [InlineData(false, true, 0, 0.1f)]
    public void The_game_holds_its_breath_for_last_words(bool autoPlay, bool isSkipped, float shortest, float longest)
    {
        Arena.Service<SettingsService>().SetAutoPlayActive(autoPlay);
        var (falls, visible) = (Arena.Service<BossFallService>(), HudElement.All);
        using var watching = Arena.Service<UIService>().ObserveHudVisible().Subscribe(now => visible = now);
        var fight = Meet(["bruna"], "landlord");
        fight.Foes[0].Fell();
        if (isSkipped) falls.Skip();
        float passed = 0;
        while (visible == HudElement.None && passed < 10)
        {
            Arena.Frame();
            passed += Fights.FightGame.FrameTime;
        }
        Assert.InRange(passed, shortest, longest);
    }
}
