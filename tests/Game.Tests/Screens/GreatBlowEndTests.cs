/*
 * Plays staged fights and checks the words, signs and card marks on the screen while a great blow
 * runs and after it has ended. A test makes its own QuietFight, deals extra cards before GetReady,
 * places foes with Foe and mostly starts a blow by hand with StartChannelling. Time passes only
 * through Play.For, Until and Frame, so the waits between a press and a reading are part of what
 * is tested. Texts are read by their path, where null means that nothing stands there. Land,
 * MeetLandlord and MakeDizzy hold the set-ups that several tests share.
 */
using Engine.Rendering;
using Engine.Ui;
using Talvik.Abilities;
using Talvik.Common.UI;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Roster;
using Talvik.Screens.CombatHud;
using Talvik.Stats;
using Talvik.StatusEffects;

namespace Game.Tests.Screens;

/// <summary>What players read when a great blow is over, or when their press for it was wrong.</summary>
public class GreatBlowEndTests
{
    /// <summary>
    /// The blow ends by Cancel 0.2 seconds after the press, with its maker 9 ahead, so the card is
    /// still on its way. The answer is looked for under "refusal", not among the signs over foes.
    /// </summary>
    [Fact]
    public void Whoever_has_run_to_a_great_blow_in_vain_is_told_what_became_of_their_card()
    {
        using var fight = new QuietFight();
        fight.GetReady();
        var blow = GreatBlows.Of(fight.Foe("creaky-chair", ahead: 9)).First();
        blow.StartChannelling(fight.Odell.Stats);
        fight.Play.For(0.2f);
        fight.Play.Press("<Keyboard>/2");
        fight.Play.For(0.2f);
        blow.Cancel();
        fight.Play.For(0.3f);
        Assert.Equal("Stopped already. Card kept!", fight.Read("refusal"));
    }

    /// <summary>A picture of the last foe as it lies there must not ask for anything.</summary>
    [Fact]
    public void Signs_and_marks_go_in_the_same_moment_as_the_last_foe()
    {
        using var fight = new QuietFight();
        fight.Deal(fight.Bruna, "abilities/pim/unlabelled-flask");
        fight.GetReady();
        // The foe falls 0, 1, 2 and 3 frames after its sign has come up, since a sign that is only
        // just appearing may take another path than one that stands.
        for (int frames = 0; frames < 4; frames++)
        {
            var chair = fight.Foe("creaky-chair");
            fight.Open(chair);
            fight.Play.Until(() => fight.Read("signs/open/tag") == "Hit hard!", 4);
            for (int i = 0; i < frames; i++) fight.Play.Frame();
            chair.Fell();
            // One frame is all that signs and marks get to go. A longer wait here would let a slow
            // fade pass.
            fight.Play.Frame();
            Assert.Null(fight.Read("signs/open/tag"));
            // A card without a mark reads as an empty string, whereas a missing sign reads as
            // null.
            Assert.All(fight.Play.Ui.Find("heroes").Children, static card => Assert.Equal("", QuietFight.MarkOf(card)));
        }
    }

    /// <summary>Nobody answers a clock that has all but run out. Whoever saw it in time can use all of it.</summary>
    [Theory]
    [InlineData(0, true)]
    [InlineData(3, false)]
    public void A_foe_asks_to_be_hit_hard_only_if_there_is_time_for_it_when_that_appears(float busyFor, bool asks)
    {
        // Both cases look at the same moment, 3.2 seconds into an opening of 4. They differ only
        // in when the card became ready: at 0 it was ready from the start and the sign may stay,
        // at 3 it comes back with about one second left, which is too little to begin asking.
        using var fight = new QuietFight();
        fight.Deal(fight.Bruna, "abilities/pim/unlabelled-flask");
        fight.GetReady();
        var chair = fight.Foe("creaky-chair");
        chair.ModifyAttackBlocks(99);
        fight.Open(chair, seconds: 4);
        var card = fight.Bruna.AbilitySet.UsualCard!;
        if (busyFor > 0)
        {
            card.Spend();
            fight.Play.For(busyFor);
            card.Recharge();
        }
        else fight.Play.For(3);
        fight.Play.For(0.2f);
        // Sign and card mark are compared as a pair, because one without the other would send the
        // player two different messages.
        Assert.Equal((asks ? "Hit hard!" : null, asks ? "fist" : ""), (fight.Read("signs/open/tag"), QuietFight.MarkOf(fight.BrunasPanel)));
    }

    /// <summary>"Hit hard!" stood over a foe whom nobody had stopped, and players wondered who had.</summary>
    [Fact]
    public void The_last_foe_stands_open_once_it_is_as_good_as_beaten_and_only_cards_say_so()
    {
        using var fight = new QuietFight();
        fight.Deal(fight.Bruna, "abilities/pim/unlabelled-flask");
        fight.GetReady();
        BaseStats chair = fight.Foe("creaky-chair"), other = fight.Foe("creaky-chair", aside: 3);
        // Far more health than usual, so that the share set below is still a large amount and the
        // chair does not fall by a stray hit.
        chair.AddStatModifier(Stat.MaxHealth, 100, isMultiplier: true, modifyBase: true);
        fight.Play.For(0.2f);
        // Leaves the chair as the last foe, which the opening further down depends on.
        other.Fell();
        var blow = GreatBlows.Of(chair).First();
        blow.StartChannelling(fight.Odell.Stats);
        fight.Play.For(0.2f);
        // Ends the blow without anybody having stopped it, so the opening that follows can only
        // come from the low health.
        blow.Cancel();
        chair.SetHealth(0.35f * chair.GetMaxHealth());
        fight.Play.Until(() => GreatBlows.FindOpening(chair) != null, 2);
        // The opening is there already. The extra second gives a wrong sign time to show up before
        // its absence is checked.
        fight.Play.For(1);
        Assert.Equal((null, "fist"), (fight.Read("signs/open/tag"), QuietFight.MarkOf(fight.BrunasPanel)));
    }

    /// <summary>Players spent their greatest card on a helper, and missed the boss.</summary>
    [Theory]
    [InlineData("creaky-chair", false)]
    [InlineData("sir-rattle", true)]
    public void Beside_a_boss_only_the_boss_asks_to_be_hit_hard_and_cards_go_for_it(string open, bool asks)
    {
        using var fight = new QuietFight();
        fight.Deal(fight.Bruna, "abilities/pim/unlabelled-flask");
        fight.GetReady();
        // Both foes stand in both cases, and only the one named by the case is opened. The helper
        // must be silent because of the boss beside it, not because it is alone.
        BaseStats[] foes = [fight.Foe("creaky-chair"), fight.Foe("sir-rattle", ahead: 3, aside: 4)];
        var stopped = foes.Single(foe => EnemyConfig.Of(foe)!.Id == open);
        fight.Open(stopped);
        bool hasAsked = false;
        // Looks 20 times over 2 seconds and remembers any sighting, as a single look could miss a
        // sign that comes late or goes early.
        for (int i = 0; i < 20; i++)
        {
            fight.Play.For(0.1f);
            hasAsked |= fight.Read("signs/open/tag") == "Hit hard!";
        }
        Assert.Equal(asks, hasAsked);
        // Cards must follow the same rule as the sign, so the rule is asked directly as well.
        Assert.Equal(asks, GreatBlows.InvitesCards(stopped, fight.Play.Service<CombatService>()));
    }

    /// <summary>
    /// The first press comes 0.4 seconds into the trap and costs nothing. The second comes at 1.3
    /// seconds (0.4 + 0.2 + 0.7), when the player could have seen what it is, and counts as a
    /// mistake.
    /// </summary>
    [Fact]
    public void A_press_just_as_a_trap_appears_is_refused_and_a_later_one_is_told_together_with_its_price()
    {
        using var fight = new QuietFight();
        fight.GetReady();
        // The foe may have other blows too, so the one that is answered by waiting is picked by
        // its answer and not by its place.
        var trap = GreatBlows.Of(fight.Foe("cactus-kid")).First(static blow => GreatBlows.AnswerTo(blow) == BlowAnswer.Wait);
        trap.StartChannelling(fight.Bruna.Stats);
        fight.Play.For(0.4f);
        fight.Play.Press("<Keyboard>/2");
        fight.Play.For(0.2f);
        Assert.Equal("Wait! Card kept.", fight.Read("refusal"));
        fight.Play.For(0.7f);
        fight.Play.Press("<Keyboard>/2");
        fight.Play.For(0.2f);
        Assert.Equal("Too soon!", fight.Read("signs/too-soon/sign/tag/word"));
        // The price may follow the word by up to a second. A single character does not pass for a
        // price.
        fight.Play.Until(() => fight.Read("signs/too-soon/sign/tag/cost") is { Length: > 1 }, 1);
    }

    /// <summary>
    /// Two foes stand in line, and only the far one is chilled. The press is meant for the near
    /// one's blow, so two messages arise together and each must be readable in its own place.
    /// </summary>
    [Fact]
    public void That_a_blow_was_stopped_stands_at_its_maker_and_what_burst_meanwhile_beside_another_foe()
    {
        using var fight = new QuietFight();
        fight.GetReady();
        var (chair, iced) = (fight.Foe("creaky-chair", ahead: 1), fight.Foe("creaky-chair", ahead: 4));
        fight.Play.Frame();
        // Nine seconds outlast the whole test, so the chill is still on when the card lands.
        iced.StatusEffects!.AddStatusEffect(
            new StatusEffectConfig(fight.Play.Asset<StatusEffect>("statuses/chilly"), 1, isMultiplier: true, duration: 9), null);
        GreatBlows.Of(chair).First().StartChannelling(fight.Bruna.Stats);
        fight.Play.Press("<Keyboard>/2");
        fight.Play.Until(() => fight.Read("signs/stopped/word") == "Stopped!", 2);
        fight.Play.For(0.3f);
        Assert.Matches(@"^Burst! \d+$", fight.Read("signs/burst/word"));
    }

    /// <summary>In a crowd the head of one foe is where the sign of another stands.</summary>
    [Fact]
    public void Neither_praise_nor_numbers_lie_under_a_sign()
    {
        using var fight = new QuietFight();
        fight.Deal(fight.Odell, "abilities/kez/rocket-ride");
        fight.GetReady();
        // Six foes in three rows of two, the nearer row first: foes[0] and foes[1] stand at 1, the
        // last two at 3.4.
        BaseStats[] foes =
            [.. from ahead in (float[])[1, 2.2f, 3.4f] from aside in (float[])[-1, 1] select fight.Foe("creaky-chair", ahead, aside)];
        int words = 0;
        var covered = new Dictionary<Label, int>();
        for (int i = 0; i < 400; i++)
        {
            // All six begin together at frames 0, 80, 160, 240 and 320, which crowds the screen
            // with signs.
            if (i % 80 == 0) foreach (var foe in foes) GreatBlows.Of(foe).First().StartChannelling(fight.Bruna.Stats);
            // Stuns one foe 30 frames into each round: frame 30 takes foes[0], frame 110 foes[1],
            // and frame 350 foes[4]. The index stays below six as long as the loop ends at 400.
            if (i % 80 == 30) foes[i / 80].ModifyStats(Stat.Stun, 1, isMultiplier: false, modifyBase: false, duration: 0.2f);
            // Numbers rise from every foe each 20 frames. The first foe is hit by the second and
            // the others by the first, so nobody is the source of their own damage.
            if (i % 20 == 0)
                foreach (var foe in foes)
                    foe.ModifyHealth(new HealthChangedSource(foe == foes[0] ? foes[1] : foes[0], -10) { IgnoreEvasion = true });
            fight.Play.Frame();
            // Hidden tags are left out, as their rectangles would count as covering words although
            // nobody sees them.
            Area[] signs = [.. fight.Play.Loop.Scenes.FindAll<StopSign>().Select(static sign => sign.Object.Find("tag")!)
                .Where(static tag => tag.ActiveInScene)
                .Select(static tag => UIUtils.GetScreenRect((UiRect)tag.Transform))];
            Label[] seen = [.. fight.Play.Loop.Scenes.FindAll<DamageTextUI>().Select(static text => text.Object.GetBelow<Label>()!),
                .. from word in (string[])["stopped", "fizzled"]
                   where fight.Read($"signs/{word}") != null
                   select fight.Play.Ui.Get<Label>($"signs/{word}/word")];
            foreach (var word in seen)
            {
                // Counts only words seen while a sign is up. Without the check of this count at
                // the end, the test would pass if signs and words never met.
                if (signs.Length > 0) words++;
                // An overlap counts only if it is more than 6 both high and wide, so touching
                // edges are allowed.
                bool isCovered =
                    Array.Exists(signs, sign => UIUtils.GetScreenRect(word).Shared(sign) is { IsEmpty: false, Height: > 6, Width: > 6 });
                // Counts frames in a row for each label: 14 covered frames and then a clear one
                // start again at 0, while a 15th in a row fails.
                covered[word] = isCovered ? covered.GetValueOrDefault(word) + 1 : 0;
                Assert.True(covered[word] < 15, $"{word.Text}, frame {i}"); // it makes way, and does not jump
            }
        }
        Assert.True(words > 100);
    }

    /// <summary>Both belong over the same place.</summary>
    [Fact]
    public void A_chance_makes_way_for_what_needs_an_answer()
    {
        // The signs are shown directly, without any blow or opening, so only their placing is
        // under test.
        using var fight = new QuietFight();
        // The foes stand almost in one spot, which makes both signs want the same place.
        BaseStats[] foes = [fight.Foe("creaky-chair"), fight.Foe("creaky-chair", aside: 0.1f)];
        fight.Play.Frame();
        string[] signs = ["stop", "open"];
        // Pairs each sign with its own foe, "stop" with the first and "open" with the second. The
        // long word makes the tags wide and harder to keep apart.
        foreach (var (i, sign) in signs.Index())
            fight.Play.Ui.Find($"signs/{sign}").Get<StopSign>()!.Show(foes[i], word: "Somebody has to read this");
        for (int i = 0; i < 60; i++)
        {
            fight.Play.Frame();
            Area[] seen = [.. signs.Select(sign => UIUtils.GetScreenRect((UiRect)fight.Play.Ui.Find($"signs/{sign}/tag").Transform))];
            // Frames 0 to 10 are left for moving apart. From frame 11 to 59 the tags may not share
            // any area.
            if (i > 10) Assert.True(seen[0].Shared(seen[1]).IsEmpty, $"frame {i}");
        }
    }

    /// <summary>
    /// The blow must be ended by the shield breaking, not by a card. That is why the damage is a
    /// basic attack by Odell, why it equals the shield of 1000, and why the word is expected under
    /// "fizzled" while "stopped" stays empty.
    /// </summary>
    [Fact]
    public void Whoever_breaks_a_shield_by_plain_blows_and_ends_a_great_blow_with_that_is_named()
    {
        using var fight = new QuietFight();
        fight.GetReady();
        var landlord = fight.Foe("landlord");
        landlord.ModifyShield(1000);
        GreatBlows.Of(landlord).First().StartChannelling(fight.Bruna.Stats);
        fight.Play.For(1);
        landlord.ModifyHealth(new HealthChangedSource(fight.Odell.Stats, -1000) { AbilityType = AbilityType.BasicAttack });
        fight.Play.For(0.3f);
        Assert.Equal($"{fight.Odell.Stats.Name} broke it!", fight.Read("signs/fizzled"));
        Assert.Null(fight.Read("signs/stopped"));
    }

    /// <summary>
    /// A number is the key that is pressed, and null means that the player does nothing. Without a
    /// press, the chair is stopped by Bruna's own trick, while the others are left to run to their
    /// end.
    /// </summary>
    [Theory]
    [InlineData("creaky-chair", 2, "Stopped!")]
    [InlineData("creaky-chair", null, "Bruna stopped it!")]
    [InlineData("cactus-kid", null, "Well waited!")]
    [InlineData("wildcards/piggy-bank", 2, "100 coins!")]
    [InlineData("wildcards/piggy-bank", null, "Gone with 100 coins!")]
    [InlineData("cactus-kid", 2, "Too soon!")]
    public void What_the_player_does_about_a_great_blow_is_cheered_or_scolded_and_what_happens_by_itself_is_told(
        string name, int? pressed, string told)
    {
        using var fight = new QuietFight();
        fight.GetReady();
        var foe = fight.Foe(name);
        foe.AddStatModifier(Stat.MaxHealth, 100, isMultiplier: true, modifyBase: true);
        // Only the cactus has to be searched for its trap. For the others the first blow will do.
        var blow = GreatBlows.Of(foe).First(blow => name != "cactus-kid" || GreatBlows.AnswerTo(blow) == BlowAnswer.Wait);
        // A thing starts its blow by itself, so the test waits for that instead of starting one.
        if (foe.IsThing) fight.Play.Until(() => blow.Phase == AbilityPhase.Casting, 10); // it is out of reach before
        else blow.StartChannelling(fight.Bruna.Stats);
        fight.Play.For(name == "creaky-chair" ? 1 : 1.6f); // nobody can have noticed a trap before
        if (pressed != null) fight.Play.Press($"<Keyboard>/{pressed}");
        else if (name == "creaky-chair") MakeDizzy(fight, foe, by: fight.Bruna);
        fight.Play.Until(() => blow.Phase != AbilityPhase.Casting, 7);
        fight.Play.For(0.3f);
        // The three places are joined, with null adding nothing. The expected text must therefore
        // stand in one of them and the other two must be empty, or the strings would run together.
        Assert.Equal(told, fight.Read("signs/stopped") + fight.Read("signs/too-soon/sign/tag/word") + fight.Read("signs/fizzled"));
    }

    /// <summary>
    /// Tries seven distances, from 2 to 14, since a foe further back stands elsewhere on the screen
    /// and would drag a word tied to it up among the buttons.
    /// </summary>
    [Fact]
    public void What_became_of_a_blow_can_be_read_below_the_buttons_however_far_back_its_maker_stands()
    {
        using var fight = new QuietFight();
        fight.GetReady();
        int told = 0;
        for (int ahead = 2; ahead <= 14; ahead += 2)
        {
            var foe = fight.Foe("landlord", ahead);
            var blow = GreatBlows.Of(foe).First();
            blow.StartChannelling(fight.Bruna.Stats);
            fight.Play.For(0.5f);
            MakeDizzy(fight, foe, by: fight.Bruna);
            fight.Play.For(0.4f);
            // A distance at which nothing is told is passed over here. The count after the loop
            // demands at least three that did tell something.
            if (fight.Read("signs/fizzled") != null)
            {
                told++;
                // Screen heights grow upwards, so being below means that the word's top is no
                // higher than the button's lower edge.
                Assert.True(AreaOf("signs/fizzled/word").Top <= AreaOf("hud/auto").Bottom, $"{ahead} m");
            }
            // Clears the field and lets the old word go, so that the next distance reads only its
            // own.
            foe.Fell(by: fight.Bruna.Stats);
            fight.Play.For(3);
        }
        Assert.True(told > 2);

        Area AreaOf(string path) => UIUtils.GetScreenRect((UiRect)fight.Play.Ui.Find(path).Transform);
    }

    /// <summary>
    /// The same card stops the same boss twice, and the second time its partner has fallen. With no
    /// other card to turn to, the boss must not hold the repeat against her.
    /// </summary>
    [Fact]
    public void To_stop_a_boss_late_is_well_timed_also_again_by_the_only_card_that_is_left()
    {
        using var fight = new QuietFight();
        var blow = MeetLandlord(fight);
        Assert.Equal("Well timed!", Stop());
        fight.Play.For(3);
        fight.Odell.Stats.Fell();
        Assert.Equal("Well timed!", Stop());

        string Stop()
        {
            fight.Bruna.AbilitySet.Card!.Recharge();
            blow.StartChannelling(fight.Bruna.Stats);
            // Pressing only once the blow counts as late is what earns "Well timed!" here.
            fight.Play.Until(() => GreatBlows.IsLate(blow), 4);
            fight.Play.Press("<Keyboard>/2");
            fight.Play.Until(() => blow.Phase != AbilityPhase.Casting, 4);
            fight.Play.For(0.3f);
            // Both places are joined, so a word under "fizzled" would spoil the match even if the
            // praise were right.
            return fight.Read("signs/stopped") + fight.Read("signs/fizzled");
        }
    }

    /// <summary>
    /// Presses half a second into the blow, unlike the late stops of the test before. The first try
    /// passes without a scolding and the second, with the same card, is seen through.
    /// </summary>
    [Fact]
    public void Who_is_tried_with_a_trick_that_they_know_is_told_so()
    {
        using var fight = new QuietFight();
        var blow = MeetLandlord(fight);
        Assert.Equal("", Try());
        fight.Play.For(3);
        Assert.Equal("The Landlord knows that one!", Try());

        string Try()
        {
            fight.Bruna.AbilitySet.Card!.Recharge();
            // Filled up again for each try, so that the second cannot fail for want of mana
            // instead.
            fight.Party.ModifyMana(100);
            blow.StartChannelling(fight.Bruna.Stats);
            fight.Play.For(0.5f);
            fight.Play.Press("<Keyboard>/2");
            fight.Play.For(1.2f);
            return fight.Read("signs/too-soon") ?? "";
        }
    }

    /// <summary>A word that has just appeared stays true for as long as people need to read it and press.</summary>
    [Theory]
    [InlineData("landlord", "Eviction Notice")]
    [InlineData("madame-avalanche", "Avalanche")]
    public void Whoever_presses_most_of_a_second_after_the_clock_has_turned_yellow_still_stops_the_blow(string name, string blowName)
    {
        using var fight = new QuietFight();
        fight.GetReady();
        var blow = GreatBlows.Of(fight.Foe(name)).Single(blow => blow.Name == blowName);
        blow.StartChannelling(fight.Bruna.Stats);
        // The 0.9 seconds are counted from the moment the word can be read, not from the start of
        // the blow, so the test holds for blows of different length.
        fight.Play.Until(() => fight.Read("signs/stop/tag") == "Stop! Double!", 4);
        fight.Play.For(0.9f);
        fight.Play.Press("<Keyboard>/2");
        fight.Play.Until(() => blow.Phase != AbilityPhase.Casting, 4);
        // The phase leaves Casting whether the blow lands or is stopped. Only this tells which of
        // the two it was.
        Assert.True(blow.WasCalledOff);
    }

    /// <summary>Players read "Broken!" while the whole squad was hit, and never knew that they had missed something.</summary>
    [Fact]
    public void A_great_blow_that_gets_through_is_the_news_and_takes_the_place_of_praise()
    {
        using var fight = new QuietFight();
        fight.GetReady();
        // The friend stands apart and only serves as the source of the hit further down.
        var (chair, friend) = (fight.Foe("creaky-chair"), fight.Foe("creaky-chair", ahead: 9));
        var blow = GreatBlows.Of(chair).First();
        blow.StartChannelling(fight.Bruna.Stats);
        fight.Play.For(1);
        fight.Play.Press("<Keyboard>/2");
        fight.Play.Until(() => fight.Read("signs/stopped") == "Stopped!", 3);
        // Takes 30 per cent of full health at once while the praise is still up. Evasion is
        // ignored, as a dodge would leave nothing to report.
        fight.Odell.Stats.ModifyHealth(new HealthChangedSource(friend, -0.3f * fight.Odell.Stats.GetMaxHealth()) { IgnoreEvasion = true });
        fight.Play.For(0.2f);
        Assert.Null(fight.Read("signs/stopped"));
        Assert.Matches(@"^Too late! -\d+$", fight.Read("signs/too-soon"));
    }

    /// <summary>Card and mana were gone, and nothing had come of it.</summary>
    [Fact]
    public void Whoever_is_a_moment_too_late_reads_that_and_keeps_card_and_mana()
    {
        // Land returns as the blow ends, so the press below comes when the clock has already run
        // out.
        using var fight = new QuietFight();
        Land(fight);
        fight.Play.Until(() => fight.Read("signs/too-soon") != null, 0.5f);
        float mana = fight.Party.Mana;
        fight.Play.Press("<Keyboard>/2");
        fight.Play.For(0.3f);
        Assert.Matches(@"^Too late! -\d+$", fight.Read("signs/too-soon"));
        Assert.Equal(AbilityPhase.Idle, fight.Bruna.AbilitySet.Card!.Phase);
        // Mana may have grown in the meantime, but it must not have been paid.
        Assert.True(fight.Party.Mana >= mana);
    }

    /// <summary>Two signs side by side for two foes are one too many.</summary>
    [Fact]
    public void What_was_missed_makes_room_for_the_next_foe_who_asks_once_it_is_read()
    {
        using var fight = new QuietFight();
        // Placed before the blow lands, so that it is only its asking that changes the screen
        // later.
        var next = fight.Foe("creaky-chair", aside: 2);
        Land(fight);
        fight.Play.Until(() => fight.Read("signs/too-soon") != null, 0.5f);
        GreatBlows.Of(next).First().StartChannelling(fight.Bruna.Stats);
        fight.Play.For(0.5f);
        Assert.NotNull(fight.Read("signs/too-soon"));
        // The old sign must still stand 0.5 seconds after the next blow began, and by 1.2 seconds
        // it must have given way to the new one.
        fight.Play.For(0.7f);
        Assert.Equal((null, true), (fight.Read("signs/too-soon"), fight.Read("signs/stop/tag") != null));
    }

    /// <summary>"Too late!" told nobody what to do better.</summary>
    [Fact]
    public void Whoever_is_hit_for_want_of_mana_reads_that()
    {
        using var fight = new QuietFight();
        // The set-up of the tests above with 3 mana instead of 100. That alone turns "Too late!"
        // into "No mana!".
        Land(fight, mana: 3);
        fight.Play.For(0.5f);
        Assert.Matches(@"^No mana! -\d+$", fight.Read("signs/too-soon"));
    }

    /// <summary>Nobody stops a chair's great blow, for which this much mana is left.</summary>
    private static void Land(QuietFight fight, float mana = 100)
    {
        // Gets the fight ready itself, so callers pass a new one, with any further foes already
        // placed.
        fight.GetReady();
        var blow = GreatBlows.Of(fight.Foe("creaky-chair")).First();
        fight.Bruna.Movement.WarpTo(fight.Odell.Transform.Position + new Vector3(5, 0, 0)); // or it would stun her
        blow.StartChannelling(fight.Odell.Stats);
        fight.Play.Until(() =>
        {
            // Runs at each check of the wait and holds mana at the wanted value. ModifyMana takes
            // a difference: with 10 there and 3 wanted, it is given -7.
            fight.Party.ModifyMana(mana - fight.Party.Mana);
            return blow.Phase != AbilityPhase.Casting;
        }, 4);
    }

    /// <summary>Whoever presses while the clock still runs is in time, or reads that they were not.</summary>
    [Fact]
    public void No_press_at_the_last_moment_goes_without_a_word()
    {
        // Failures are gathered and shown together at the end, so that one run names all cards and
        // distances that stay silent.
        List<string> silent = [];
        int pressed = 0;
        using var fight = new QuietFight();
        fight.GetReady();
        foreach (var hero in fight.Play.Assets.All<CharacterConfig>())
        {
            // Bruna plays each hero's second attack in turn beside her own first one, so the key
            // and the hero stay the same while the card changes.
            fight.Bruna.AbilitySet.SetActionList([fight.Bruna.Config.Attacks[0], hero.Attacks[1]]);
            fight.Play.For(0.2f);
            // A card that cannot stun is no answer to the blow, so it is left out and not counted.
            if (!GreatBlows.Stuns(fight.Bruna.AbilitySet.Card!)) continue;
            foreach (float ahead in new[] { 2, 8 })
            {
                var chair = fight.Foe("creaky-chair", ahead);
                // Mana, card and health are restored before each press, or an earlier round could
                // decide how this one ends.
                fight.Party.ModifyMana(100);
                fight.Bruna.AbilitySet.Card!.Recharge();
                foreach (var member in fight.Party.Members) member.Stats.SetHealth(member.Stats.GetMaxHealth());
                var blow = GreatBlows.Of(chair).First();
                blow.StartChannelling(fight.Bruna.Stats);
                fight.Play.Until(() => blow.RemainingCharge < 0.1f, 4);
                fight.Play.Press("<Keyboard>/2");
                pressed++;
                string told = "";
                // Reads after every one of 90 frames, because a word may come and go before the
                // last of them.
                for (int frame = 0; frame < 90; frame++)
                {
                    fight.Play.Frame();
                    told += fight.Read("signs/stopped") + fight.Read("signs/too-soon");
                }
                if (told.Length == 0) silent.Add($"{hero.Id} at {ahead} m: {fight.Read("refusal")}, called off: {blow.WasCalledOff}");
                chair.Fell(by: fight.Bruna.Stats);
                fight.Play.For(3);
            }
        }
        Assert.True(silent.Count == 0, string.Join('\n', silent));
        // Each stunning card gives two presses, so at least four such cards must have been tried.
        // This fails if the filter above ever skips nearly all of them.
        Assert.True(pressed > 6);
    }

    /// <summary>Two cards stop his blow, which he learns from.</summary>
    private static Ability MeetLandlord(QuietFight fight)
    {
        fight.Deal(fight.Odell, "abilities/dom/drum-roll");
        fight.GetReady();
        // Set before the foe is placed, so that he is wary from the beginning.
        fight.Play.Asset<EnemyConfig>("foes/landlord").IsWary = true;
        var foe = fight.Foe("landlord");
        // The tests try him more than once, and he must not fall to the cards in between.
        foe.IgnoreDamage = true;
        // Takes a blow that is to be stopped and has no Storm, as he may have others that call for
        // a different answer.
        return GreatBlows.Of(foe).First(static blow => GreatBlows.AnswerTo(blow) == BlowAnswer.Stop && !Storm.Has(blow));
    }

    /// <summary>By a trick of their own, for which nobody has pressed anything.</summary>
    private static void MakeDizzy(QuietFight fight, BaseStats foe, Character by) => foe.StatusEffects!.AddStatusEffect(
        new StatusEffectConfig(fight.Play.Asset<StatusEffect>("statuses/dizzy"), 1, isMultiplier: false, duration: 1),
            by.AbilitySet.Abilities[0].OnCastModules[0]);
}
