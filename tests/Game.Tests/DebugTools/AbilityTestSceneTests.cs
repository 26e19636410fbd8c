/*
 * Plays the ability test scene through its screen, as a person would: choose a hero by portrait or
 * arrows, choose an ability in the list, press cast. What comes of it is then read from the stats,
 * the ability's phase or the texts on screen. Each test starts the scene anew, so choices and
 * wounds do not carry over. Time passes in play.For and play.Until, and the latter is given a
 * limit in seconds.
 */
using Engine.Rendering;
using Engine.Ui;
using Talvik.Abilities;
using Talvik.DebugTools.AbilityTest;
using Talvik.Parties;
using Talvik.Stats;

namespace Game.Tests.DebugTools;

public class AbilityTestSceneTests
{
    private const string Page = "screen/page/", Rows = Page + "rows/list/";

    [Fact]
    public void Everybody_can_cast_everything_they_have()
    {
        using var play = Play.Scene("abilities");
        var test = play.Find("test").Get<AbilityTestUI>()!;
        // Refusals are collected and checked at the end, so one run names all abilities that
        // failed and not just the first.
        var refused = new List<string>();
        foreach (var member in play.Find("party").Get<Party>()!.Members)
        {
            play.Ui.Click("portraits/faces/" + member.ID);
            foreach (var ability in member.AbilitySet.Abilities)
            {
                // The list is longer than its window may show, so the row is scrolled into view at
                // once before it is clicked.
                play.Ui.Get<ScrollView>(Page + "rows").Show((UiRect)play.Ui.Find($"{Rows}own/{ability.Name}").Transform, instant: true);
                play.Ui.Click($"{Rows}own/{ability.Name}");
                play.Ui.Click("screen/cast");
                // A cast that was accepted has left Idle by the time the click returns. This has
                // to be read before time passes, since a short ability may be Idle again later.
                if (ability.Phase == AbilityPhase.Idle) refused.Add($"{member.ID}: {ability.Name}");
                // Covers the cast time and half a second more in steps of 0.1, so that effects are
                // prepared for painting all along the way and not just at the end.
                for (float left = 0.5f + ability.CastTime; left > 0; left -= 0.1f)
                {
                    play.For(0.1f);
                    play.Service<StageHand>().Prepare(); // an effect that cannot be painted is a problem of the game
                }
                // Some stand open for a while once nobody has fallen for their trick.
                play.Until(() => member.Stats.IsDead || !member.Stats.IsIncapacitated, seconds: 10);
            }
            Assert.Equal(member, test.ActiveCharacter);
        }
        Assert.Empty(refused);
    }

    [Fact]
    public void The_list_of_heroes_goes_round()
    {
        using var play = Play.Scene("abilities");
        string first = play.Ui.Read(Page + "who");

        // The scene opens with the first hero, so one step back must come out at the last, and one
        // step forward at the first again.
        play.Ui.Click(Page + "previous");
        string last = play.Ui.Read(Page + "who");
        play.Ui.Click(Page + "next");

        Assert.Equal("Bruna (Tank)", first);
        Assert.Equal("Yeti Cub (DPS)", last);
        Assert.Equal(first, play.Ui.Read(Page + "who"));
    }

    [Fact]
    public void Tea_is_for_the_friend_who_needs_it_most_and_no_enemy_is_there()
    {
        using var play = Play.Scene("abilities");
        play.Ui.Click("portraits/faces/odell");
        play.Ui.Click(Rows + "own/Tea Time");
        var friend = play.Find("friends/left").Get<BaseStats>()!;
        play.For(0.2f);
        // Read just before the cast, so that a rise in health after the click can be put down to
        // the tea.
        float before = friend.Health;

        play.Ui.Click("screen/cast");
        play.Until(() => friend.Health > before, seconds: 3);

        Assert.True(play.Find("friends").Active);
        Assert.False(play.Find("enemies").Active);
    }

    [Fact]
    public void A_potion_gets_the_fallen_dummy_up()
    {
        using var play = Play.Scene("abilities");
        var fallen = play.Find("friends/fallen").Get<BaseStats>()!;
        play.Ui.Click(Rows + "party/Revive Potion");
        play.For(3);
        // Taken after three seconds and before the cast. Without it the test would also pass if
        // the dummy had never been down or had got up by itself.
        bool lay = fallen.IsDead;

        play.Ui.Click("screen/cast");
        play.For(0.5f);

        Assert.True(lay);
        Assert.False(fallen.IsDead);
        Assert.Contains("+2500", play.Ui.Texts());
    }

    [Fact]
    public void The_caster_stands_in_the_middle_again_when_the_next_cast_is_ready()
    {
        using var play = Play.Scene("abilities");
        var hero = play.Find("test").Get<AbilityTestUI>()!.ActiveCharacter!;
        play.Ui.Click("screen/cast");
        // Moves the caster away while the ability is under way. Being back at the centre once it
        // is Idle is then the scene's doing; height is left out of the comparison.
        hero.Transform.Position = new Vector3(2, 0, 1);

        play.Until(() => hero.AbilitySet.Abilities[0].Phase == AbilityPhase.Idle, seconds: 5);

        Assert.Equal(Vector3.Zero, hero.Transform.Position with { Y = 0 });
    }

    [Fact]
    public void Only_crits_are_dealt_while_the_player_wants_it()
    {
        using var play = Play.Scene("abilities");
        var stats = play.Find("test").Get<AbilityTestUI>()!.ActiveCharacter!.Stats;
        float usual = stats.GetStatValue(Stat.CritChance);

        play.Ui.Click("screen/crits/toggle");
        float forced = stats.GetStatValue(Stat.CritChance);
        // Leaves the hero and comes back while crits are forced. If the bonus were added a second
        // time, switching it off once would leave some of it, and the chance would differ from the
        // usual one.
        play.Ui.Click(Page + "next");
        play.Ui.Click(Page + "previous"); // who comes back is not forced twice
        play.Ui.Click("screen/crits/toggle");

        Assert.True(forced >= 1);
        Assert.Equal(usual, stats.GetStatValue(Stat.CritChance));
    }
}
