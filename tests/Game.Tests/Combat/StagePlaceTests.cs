/*
 * Checks where heroes and foes end up on the floor: within reach of their target, not in each
 * other's place, not hidden from the player, and not lost at the edge. The tests set fighters down
 * in an awkward place, let the arena run, and measure the distance or the offset between them.
 * Offsets are taken on x and z, with the player looking along z, so a greater z is farther back
 * and a smaller one is nearer to the player. Where a test ends with Arena.Until, that wait is
 * itself the check.
 */
using Fights;
using Talvik.Controllers;
using Talvik.Entities;
using Talvik.Stats;

namespace Game.Tests.Combat;

/// <summary>Where fighters stand who have to come close. Nobody is hurt, so that all of them stay.</summary>
public sealed class StagePlaceTests : ArenaTests
{
    /// <summary>
    /// In metres, from centre to centre: Reach is how near counts as having come close, Body about
    /// the room one fighter takes. Body has to stay a constant, because the pattern in IsBehind
    /// accepts nothing else.
    /// </summary>
    private const float Reach = 3, Body = 1.4f;

    [Theory]
    [InlineData(0, 0)]
    [InlineData(-20, 32)]
    public void A_lone_foe_reaches_a_hero_also_in_a_corner(float x, float z)
    {
        var fight = Meet(["bruna"], Bunnies(1));
        fight.Heroes[0].Movement.WarpTo(new Vector3(x, 0, z));
        Arena.Until(() => Distance(fight.Foes[0], fight.Heroes[0].Stats) < Reach, seconds: 15);
    }

    [Fact]
    public void Each_of_six_foes_has_a_place_of_its_own_around_a_hero()
    {
        var fight = Meet(["bruna"], Bunnies(6));
        Arena.For(8);
        Assert.All(fight.Foes, foe =>
        {
            Assert.True(Distance(foe, fight.Heroes[0].Stats) < Reach);
            // Neighbours may overlap a little: 0.85 * 1.4 gives 1.19 m. A foe is let off against
            // itself, where the distance is 0.
            Assert.All(fight.Foes, other => Assert.True(other == foe || Distance(foe, other) > 0.85f * Body));
        });
    }

    [Fact]
    public void Whoever_finds_no_place_waits_and_stands_still()
    {
        var fight = Meet(["bruna"], Bunnies(14));
        Arena.For(16);
        // Remembers where those out of reach stand now, to compare after two more seconds.
        var waiting = fight.Foes.Where(foe => Distance(foe, fight.Heroes[0].Stats) > Reach)
            .ToDictionary(static foe => foe, static foe => foe.Transform.Position);
        // Fourteen are meant to be too many for one hero. If all had found room, the check below
        // would have nobody to look at.
        Assert.NotEmpty(waiting);
        Arena.For(2);
        // one may have found a place
        Assert.InRange(waiting.Count(static foe => Vector3.Distance(foe.Value, foe.Key.Transform.Position) > 0.1f), 0, 1);
    }

    [Fact]
    public void Whoever_finds_no_place_at_the_tank_goes_for_somebody_else()
    {
        var fight = Meet(["bruna", "odell"], Bunnies(14));
        // Both conditions are needed: being near alone could be chance on the way to the tank, and
        // aiming alone would not show that a place was found.
        Arena.Until(() => fight.Foes.Any(foe => Distance(foe, fight.Heroes[1].Stats) < Reach
            && foe.Target() == fight.Heroes[1].Stats), seconds: 15);
    }

    /// <summary>Where no camera stands, the player counts as looking along z.</summary>
    [Fact]
    public void A_hero_steps_out_from_behind_a_great_foe_who_never_walks()
    {
        var fight = Meet(["bruna"], "madame-avalanche");
        var (hero, foe) = (fight.Heroes[0], fight.Foes[0]);
        hero.Movement.WarpTo(foe.Transform.Position + new Vector3(0, 0, 2));
        Arena.For(4);
        var place = hero.Transform.Position - foe.Transform.Position;
        // Either she is before the foe or more than 1 m to one side. She starts 2 m straight
        // behind it, where neither holds.
        Assert.True(place.Z < 0 || MathF.Abs(place.X) > 1, $"She stands at {place}.");
    }

    /// <summary>The player counts as looking along z.</summary>
    [Theory]
    [InlineData("sandmaster")]
    [InlineData("substitute-sphinx")]
    public void Heroes_who_fight_a_great_foe_hand_to_hand_stand_before_and_beside_it_and_not_behind_each_other(string name)
    {
        var fight = Meet(["bruna", "rook", "kez"], name);
        Arena.For(8); // whoever stands in a ring stays there, and the first one comes while they still look for places
        int looks = 0, hidden = 0, covered = 0;
        // Forty looks half a second apart watch 20 s of the fight, so that standing badly for long
        // counts and passing by hardly does.
        for (; looks < 40; looks++)
        {
            Arena.For(0.5f);
            Vector3[] places = [.. fight.Heroes.Select(static hero => hero.Transform.Position)];
            var foe = fight.Foes[0].Transform.Position;
            // A hero is hidden within 0.7 m of the line behind another hero, or within 1.4 m
            // behind the broader foe. Comparing a hero with itself does no harm, as a difference
            // of 0 in z is not behind.
            if (places.Any(place => places.Any(other => IsBehind(place, other, Body / 2)) || IsBehind(place, foe, Body))) hidden++;
            // The other way round: here the foe is behind a hero, and only a narrow strip of about
            // 0.47 m to each side counts as its face.
            if (places.Any(place => IsBehind(foe, place, Body / 3))) covered++;
        }
        Assert.True(hidden < 4, $"Somebody was hidden at {hidden} of {looks} looks.");
        Assert.True(covered < 8, $"Somebody stood straight before the foe's face at {covered} of {looks} looks.");

        // Behind means farther along z by less than 2.1 m and nearly in line. One who is 1 m back
        // and 0.5 m aside is behind at a width of 0.7, but not at 0.47.
        static bool IsBehind(Vector3 place, Vector3 other, float width) =>
            place.Z - other.Z is > 0 and < 1.5f * Body && MathF.Abs(place.X - other.X) < width;
    }

    /// <summary>The player counts as looking along z, and would see nothing of her behind it.</summary>
    [Fact]
    public void A_hero_who_goes_to_the_other_side_of_a_great_foe_passes_before_it()
    {
        var fight = Meet(["bruna", "pim", "odell"], "sir-rattle");
        var foe = fight.Foes[0].Transform;
        // Bruna starts behind the foe on its left, and her two companions take up the left side as
        // well.
        Vector3[] around = [new(-2, 0, 1.4f), new(-2.7f, 0, -0.7f), new(-4.5f, 0, 0.8f)];
        foreach (var (hero, way) in fight.Heroes.Zip(around)) hero.Movement.WarpTo(foe.Position + way);
        for (int look = 0; look < 40; look++)
        {
            Arena.For(0.1f);
            var place = fight.Heroes[0].Transform.Position - foe.Position;
            // Looked at every 0.1 s for 4 s, so that a short way through the strip behind the foe
            // is noticed too.
            Assert.False(place.Z > 0 && MathF.Abs(place.X) < Body / 2, $"She is at {place} after {look} looks.");
        }
    }

    [Fact]
    public void A_great_foe_comes_out_of_the_props_before_it_goes_on_striking()
    {
        var fight = Meet(["bruna"], "snow-plough");
        var (hero, foe) = (fight.Heroes[0], fight.Foes[0]);
        // Asks for the floor nearest to a point far outside, which gives a place on the right edge
        // whatever the floor's size within that range.
        Assert.True(Arena.Loop.Crowd.Floor.TryNearest(new Vector3(100, 0, 0), 200, out var edge));
        hero.Movement.WarpTo(edge - new Vector3(2, 0, 0));
        foe.Object.Get<CharacterMovement>()!.WarpTo(edge);
        // First it has to notice that it stands in the props. Only then is it given a second to
        // come out.
        Arena.Until(() => foe.Object.Get<Footwork>()!.LeavesHeap, seconds: 2);
        Arena.For(1);
        Assert.True(edge.X - foe.Transform.Position.X > 0.4f, $"It stands {edge.X - foe.Transform.Position.X} m from the edge.");
    }

    [Fact]
    public void A_foe_who_keeps_its_place_comes_back_when_it_was_pushed_away()
    {
        var fight = Meet(["bruna"], "candlewick");
        var foe = fight.Foes[0];
        var post = foe.Transform.Position;
        foe.Transform.Position += new Vector3(3, 0, 0);
        Arena.Until(() => Vector3.Distance(foe.Transform.Position, post) < 0.5f, seconds: 5);
    }

    [Fact]
    public void A_foe_who_keeps_its_post_steps_out_from_behind_another_but_not_far()
    {
        var fight = Begin(["bruna"], ["candlewick", "candlewick"], power: 100);
        var (front, back) = (fight.Foes[0], fight.Foes[1]);
        // Nobody may fall in these eight seconds, or there would be no one left to step aside for.
        foreach (var who in (BaseStats[])[front, back, fight.Heroes[0].Stats]) who.IgnoreDamage = true;
        var post = front.Transform.Position + new Vector3(0, 0, Body);
        back.Transform.Position = post;
        // The controller is started anew after the move, since the new place is to count as the
        // post.
        back.Object.Get<EnemyStationaryController>()!.Enabled = false;
        back.Object.Get<EnemyStationaryController>()!.Enabled = true;
        Arena.For(8);
        var way = back.Transform.Position - front.Transform.Position;
        // An ellipse, 0.6 m to the sides and 2.1 m in depth, in which the one behind would be
        // hidden. Straight behind at 1.4 m gives 0.67 and fails; 0.5 m aside at the same depth
        // gives about 1.07 and passes.
        Assert.True(new Vector2(way.X / 0.6f, way.Z / (1.5f * Body)).Length() > 1, $"From one to the other it is {way}.");
        Assert.InRange(Vector3.Distance(back.Transform.Position, post), 0, 2.2f);
    }

    /// <summary>Although they could strike from there as well.</summary>
    [Theory]
    [InlineData("candlewick")]
    [InlineData("snow-plough")]
    public void Heroes_who_were_pushed_to_the_edge_of_the_floor_come_back(string foe)
    {
        var fight = Meet(["corin"], foe);
        var hero = fight.Heroes[0];
        hero.Movement.WarpTo(new Vector3(-5, 0, 2));
        // It starts at -5, so it has to come at least 1.5 m inwards.
        Arena.Until(() => hero.Transform.Position.X > -3.5f, seconds: 5);
    }

    [Fact]
    public void Heroes_lead_a_fight_that_has_slid_away_back_to_the_middle_of_the_floor()
    {
        var fight = Meet(["pim"], "madame-avalanche");
        var (hero, foe) = (fight.Heroes[0], fight.Foes[0]);
        foe.Object.Get<CharacterMovement>()!.WarpTo(new Vector3(2.5f, 0, 3));
        hero.Movement.WarpTo(new Vector3(3, 0, -0.5f));
        var middle = new Vector3(0, 0, 0.9f);
        // Measured at the point halfway between the two, as the fight may stand either way round.
        // It starts about 2.8 m from the middle.
        Arena.Until(() => Vector3.Distance((hero.Transform.Position + foe.Transform.Position) / 2, middle) < 1.2f, seconds: 20);
    }

    /// <summary>Even if heroes stand all around it. Otherwise the player would look at an empty floor.</summary>
    [Theory]
    [InlineData("sandmaster")]
    [InlineData("sir-rattle")]
    public void A_great_foe_that_was_led_to_the_edge_of_the_floor_comes_back(string name)
    {
        var fight = Meet(["bruna", "rook", "juno"], name);
        var foe = fight.Foes[0];
        var edge = new Vector3(-1.5f, 0, 4.4f);
        foe.Object.Get<CharacterMovement>()!.WarpTo(edge);
        // Left, before and right of the foe, so that a hero stands on the side towards the middle.
        Vector3[] around = [new(-2, 0, 0), new(0.3f, 0, -2), new(2, 0, 0)];
        foreach (var (hero, way) in fight.Heroes.Zip(around)) hero.Movement.WarpTo(edge + way);
        // The foe starts about 3.8 m from the middle, so it has to come back by almost a metre to
        // pass.
        Arena.Until(() => Vector3.Distance(foe.Transform.Position, new Vector3(0, 0, 0.9f)) < 3, seconds: 20);
    }

    [Theory]
    [InlineData("madame-avalanche")]
    [InlineData("hall-monitor")]
    public void Heroes_who_strike_from_afar_do_not_stay_behind_each_other(string foe)
    {
        var fight = Meet(["pim", "corin"], foe);
        var (front, back) = (fight.Heroes[0], fight.Heroes[1]);
        back.Movement.WarpTo(front.Transform.Position + new Vector3(0, 0, Body));
        Arena.For(6);
        var way = back.Transform.Position - front.Transform.Position;
        // One of the two is enough: 0.4 m to the side, or more than 2.1 m in depth. At the start
        // it is 0 and 1.4 m.
        Assert.True(MathF.Abs(way.X) > 0.4f || MathF.Abs(way.Z) > 1.5f * Body, $"From one to the other it is {way}.");
    }

    [Theory]
    [InlineData("madame-avalanche")]
    [InlineData("hall-monitor")]
    public void The_living_step_off_the_fallen(string foe)
    {
        var fight = Meet(["pim", "corin"], foe);
        var (fallen, living) = (fight.Heroes[0], fight.Heroes[1]);
        fallen.Stats.SetHealth(0);
        living.Movement.WarpTo(fallen.Transform.Position);
        Arena.For(6);
        // Makes sure that nobody was brought back meanwhile, as the distance would then be one
        // between two living heroes.
        Assert.True(fallen.Stats.IsDead);
        Assert.True(Distance(living.Stats, fallen.Stats) > Body / 2);
    }

    [Fact]
    public void The_Count_does_not_hide_the_helpers_whom_he_calls()
    {
        var fight = Meet(["bruna"], "count-attendance");
        var (hero, count) = (fight.Heroes[0].Stats, fight.Foes[0]);
        Arena.Until(() => Distance(count, hero) < Reach, seconds: 15);
        // Just under half of his health, which is when he calls. The three enemies awaited next
        // are the count and two helpers.
        count.SetHealth(count.GetMaxHealth() * 0.49f);
        Arena.Until(() => Combat.ActiveEnemies.Length == 3, seconds: 5);
        Assert.All(Combat.ActiveEnemies.Where(foe => foe != count), helper =>
        {
            var place = helper.Transform.Position - count.Transform.Position;
            // A helper may stand before him at any width, but behind him only if it is more than
            // 1.4 m to the side.
            Assert.True(place.Z < 0 || MathF.Abs(place.X) > Body, $"One is at {place}.");
        });
    }

    /// <summary>
    /// Wherever chance has put them, there is a step to make. Only where a great blow comes down they stay, so that it hits whom the player
    /// was told to save.
    /// </summary>
    [Fact]
    public void No_hero_stands_still_for_long()
    {
        for (int seed = 1; seed <= 10; seed++)
        {
            var fight = Meet(new Lineup(["bruna", "pim", "odell"], ["madame-avalanche"], [], Power: 200), seed);
            Arena.For(5);
            // For each hero the place last noted and the second in which that was.
            var last = fight.Heroes.ToDictionary(static hero => hero, static hero => (Place: hero.Transform.Position, Since: 0));
            for (int second = 1; second <= 60; second++)
            {
                Arena.For(1);
                foreach (var hero in fight.Heroes)
                {
                    // Compared with the place noted, not with that of a second ago, so slow steps
                    // add up: at 0.05 m a second the fifth one counts as a move.
                    bool moves = Vector3.Distance(hero.Transform.Position, last[hero].Place) > 0.2f;
                    if (moves || hero.Object.Get<StagePlace>()!.IsInRing) last[hero] = (hero.Transform.Position, second);
                    // A hero who last moved in second 20 fails in second 32. Time spent in a ring
                    // does not count, because the line above notes the hero anew.
                    Assert.True(second - last[hero].Since < 12,
                        $"Seed {seed}: {hero.Stats.Name} has stood since second {last[hero].Since}.");
                }
            }
        }
    }

    [Theory]
    [InlineData(0, -2)]
    [InlineData(-2, 0)]
    public void A_great_foe_goes_behind_its_target_or_to_the_right_of_it(float x, float z)
    {
        var fight = Meet(["bruna"], "sir-rattle");
        var (hero, foe) = (fight.Heroes[0].Transform, fight.Foes[0]);
        foe.Object.Get<CharacterMovement>()!.WarpTo(hero.Position + new Vector3(x, 0, z));
        Arena.For(5);
        var place = foe.Transform.Position - hero.Position;
        // Both starts fail this check, one with z at -2 and the other with x at -2, so the foe
        // must have moved to pass.
        Assert.True(place.Z > -0.8f && place.X > -Body, $"It stands at {place}.");
    }

    [Fact]
    public void A_hero_who_falls_among_foes_comes_to_lie_beside_them()
    {
        var fight = Meet(["bruna", "odell"], Bunnies(4));
        Arena.For(8);
        // The foes are stunned so that they do not make room themselves: it is the fallen hero who
        // has to come out from among them.
        foreach (var foe in fight.Foes) foe.AddStatModifier(Stat.Stun, 1, isMultiplier: false, modifyBase: true);
        var fallen = fight.Heroes[0];
        fallen.Movement.WarpTo(fight.Foes[0].Transform.Position + new Vector3(0.5f, 0, 0));
        fallen.Stats.SetHealth(0);
        Arena.For(1.5f);
        // From 1.4 to 5.6 m from each foe: clear of their bodies, but still beside them and not
        // flung across the floor.
        Assert.All(fight.Foes, foe => Assert.InRange(Distance(fallen.Stats, foe), Body, 4 * Body));
    }

    private static string[] Bunnies(int count) => [.. Enumerable.Repeat("dust-bunny", count)];

    private static float Distance(BaseStats one, BaseStats other) => Vector3.Distance(one.Transform.Position, other.Transform.Position);
}
