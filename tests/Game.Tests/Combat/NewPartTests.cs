using Talvik.Abilities;

namespace Game.Tests.Combat;

public sealed class NewPartTests : ArenaTests
{
    /// <summary>"Break it!" stood over her while snow came down on two heroes, without a word about that.</summary>
    [Fact]
    public void A_great_boss_who_is_struck_past_two_new_parts_begins_one_after_the_other()
    {
        var fight = Meet(["bruna", "pim", "odell"], "madame-avalanche");
        var boss = fight.Foes[0];
        Weaken(boss, 0.55f);
        var abilities = boss.Object.Get<AbilitySet>()!.Abilities;
        var snow = abilities.Single(static ability => ability.Name == "Snowed In");
        var wall = abilities.Single(static ability => ability.Name == "Quick Change");
        Arena.Until(() => snow.BegunAt > 0 && wall.BegunAt > 0, seconds: 25);
        Assert.True(Math.Abs(snow.BegunAt - wall.BegunAt) > 2.4f);
    }
}
