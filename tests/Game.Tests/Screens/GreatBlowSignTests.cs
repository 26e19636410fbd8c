/*
 * Stages single great blows of foes and checks what the player sees of them: the tag over a head,
 * the marks on the heroes' cards, the health bars and the storm on a boss's bar. Each test makes
 * its own QuietFight, calls GetReady and places its foes with Foe. Blows are then started and
 * cancelled by hand, or awaited with Play.Until, and the signs are read back from the UI or the
 * scenes. Several local functions play a fraction of a second before they read, so calling them
 * moves the fight on, and the order of calls matters.
 */
using Engine.Cameras;
using Engine.Figures;
using Engine.Objects;
using Engine.Rendering;
using Engine.Ui;
using R3;
using Talvik.Abilities;
using Talvik.Common.UI;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Screens.CombatHud;
using Talvik.Stats;

namespace Game.Tests.Screens;

/// <summary>What foes tell the player about a great blow, over their heads and on their bars.</summary>
public class GreatBlowSignTests
{
    /// <summary>Nobody knows why to break a bell who doesn't see what it does.</summary>
    [Fact]
    public void Whoever_a_bell_rings_for_stands_there_as_a_shadow_until_it_is_broken()
    {
        using var fight = new QuietFight();
        fight.GetReady();
        var blow = GreatBlows.Of(fight.Foe("wildcards/bell")).Single();
        Assert.Empty(Shadows());
        // The bell begins its blow by itself here, so the list just above must be checked before
        // this wait.
        fight.Play.Until(() => blow.Phase == AbilityPhase.Casting, 10);
        fight.Play.For(0.2f);
        // There is one entry for each model below a ComingFoes, so the same name twice means two
        // shadows.
        Assert.Equal(["foe.skullball", "foe.skullball"], Shadows());
        blow.AbilitySource.Stats!.ModifyShield(-1); // it breaks
        fight.Play.For(1);
        Assert.Empty(Shadows());

        // The query runs anew whenever an assertion walks through it, so each check sees the scene
        // of that moment.
        IEnumerable<string> Shadows() => fight.Play.Loop.Scenes.FindAll<ComingFoes>()
            .SelectMany(static coming => coming.Object.GetAllBelow<Model>()).Select(static shadow => shadow.Figure);
    }

    /// <summary>They had a word and a clock, and nobody knew what for.</summary>
    [Fact]
    public void What_takes_no_health_shows_beforehand_which_foe_it_mends()
    {
        using var fight = new QuietFight();
        fight.GetReady();
        var blow = GreatBlows.Of(fight.Foe("bat-choir")).First();
        Assert.Equal(0, CountMended());
        blow.StartChannelling(fight.Bruna.Stats);
        Assert.Equal(1, CountMended());
        blow.Cancel();
        Assert.Equal(0, CountMended());

        int CountMended()
        {
            // Time passes first, so that marks can come or go after a blow starts or is cancelled.
            // A mark that still exists but is switched off does not count.
            fight.Play.For(0.3f);
            return fight.Play.Loop.Scenes.FindAll<ComingHelp>().Sum(static help => help.Object.Children.Count(static mark => mark.Active));
        }
    }

    /// <summary>Players learnt the price of silence by paying it.</summary>
    [Fact]
    public void Whoever_is_called_by_name_sees_on_their_health_what_silence_costs()
    {
        using var fight = new QuietFight();
        fight.GetReady();
        var count = fight.Foe("count-attendance");
        // The heroes go on striking while the test waits for the call and then for its answer, and
        // he has to outlast both.
        count.IgnoreDamage = true;
        // He is asked for one blow by its name, and First throws if none of his abilities bears
        // it.
        var rollCall = count.ComponentCache.GetCachedComponent<AbilitySet>()!.Abilities.First(static ability => ability.Name == "Roll Call");
        rollCall.StartChannelling(fight.Bruna.Stats);
        // Starting the blow is not yet the call: the loss may only be checked once FindCall knows
        // of one for Bruna.
        fight.Play.Until(() => GreatBlows.FindCall(fight.Bruna.Stats) != null, 6);
        Assert.True(IsLossShown());
        // Her card costs mana, so there has to be enough before the key is pressed.
        fight.Party.ModifyMana(100);
        fight.Play.Press("<Keyboard>/2");
        fight.Play.Until(() => GreatBlows.FindCall(fight.Bruna.Stats) == null, 2);
        Assert.False(IsLossShown());

        bool IsLossShown()
        {
            fight.Play.For(0.2f);
            // A missing part would throw here, so false means that it is there and hidden, not
            // that the path has gone wrong.
            return fight.BrunasPanel.Find("health/fill/lost")!.ActiveInScene;
        }
    }

    [Fact]
    public void Whoever_lets_a_snowdrift_sleep_reads_what_that_was_good_for()
    {
        using var fight = new QuietFight();
        fight.GetReady();
        // Makes room for what the nap gives back. The line at the end names 35 mana and a further
        // number.
        fight.Party.ModifyMana(-60);
        fight.Bruna.Stats.SetHealth(0.5f * fight.Bruna.Stats.GetMaxHealth());
        var nap = GreatBlows.Of(fight.Foe("wildcards/snoring-drift")).Single();
        fight.Play.Until(() => nap.Phase == AbilityPhase.Casting, 15);
        fight.Play.Until(() => fight.Read("hud/cast")?.Contains("Well Rested") == true, 6);
        fight.Play.For(0.2f);
        // The anchors allow nothing before or after these words. Only the last number is left
        // open.
        Assert.Matches(@"^\+35 mana Well Rested \+\d+$", fight.Read("hud/cast"));
    }

    [Fact]
    public void The_bar_of_the_foe_that_strikes_next_shows_ahead_what_it_will_ask_for()
    {
        using var fight = new QuietFight();
        fight.GetReady();
        var bar = BarOf(fight.Foe("creaky-chair"));
        // The foe is left to itself, since the sign must come before any blow is wound up.
        // Starting one by hand would skip what is tested.
        fight.Play.Until(() => IsShown("foretold"), 20);
        fight.Play.Frame();
        Assert.True(bar.IsWhole);
        fight.Play.Until(() => GreatBlows.IsAnyWoundUp(fight.Play.Service<CombatService>()), 8);
        fight.Play.Frame();
        // The bar must outlive the change: only the part that foretells goes once the blow is
        // wound up.
        Assert.Equal((true, false), (bar.IsWhole, IsShown("foretold")));

        EntityHealthBar BarOf(BaseStats foe)
        {
            // A bar may only appear in the frame after its foe was placed. Single then insists on
            // exactly one bar for this foe.
            fight.Play.Frame();
            return fight.Play.Loop.Scenes.FindAll<EntityHealthBar>().Single(other => other.Owner == foe);
        }

        // A part that is missing counts as not shown, just like one that is hidden.
        bool IsShown(string part) => bar.Object.Find($"root/foe/{part}") is { ActiveInScene: true };
    }

    /// <summary>The sign of the next one takes its place.</summary>
    [Fact]
    public void Only_a_foe_who_wants_a_hero_healed_shows_their_face()
    {
        using var fight = new QuietFight();
        fight.GetReady();
        fight.Party.ModifyMana(100);
        fight.Odell.Stats.IgnoreDamage = fight.Bruna.Stats.IgnoreDamage = true;
        // The chair stands farther ahead, so the two foes and their signs are apart.
        BaseStats portrait = fight.Foe("staring-portrait"), chair = fight.Foe("creaky-chair", ahead: 12);
        var gaze = GreatBlows.Of(portrait).First(static blow => GreatBlows.CallOf(blow) == BlowAnswer.Heal);
        var ring = GreatBlows.Of(chair).First();
        foreach (var blow in (Ability[])[gaze, ring]) blow.StartChannelling(fight.Bruna.Stats);
        ring.HoldBack(8); // it comes second
        fight.Play.For(0.3f);
        // Both blows are being wound up, so the chair may have a sign too, but not one with a
        // face.
        Assert.Equal([portrait], FindThoseWithFace());
        fight.Play.Press("<Keyboard>/2"); // she has to run there
        fight.Play.Press("<Keyboard>/1");
        fight.Play.Until(() => gaze.Phase != AbilityPhase.Casting, 3);
        fight.Play.For(0.15f);
        // Single throws unless the ring is still listed once among the dangers. It is thus known,
        // but no longer open, when the faces are looked for.
        Assert.False(fight.Play.Service<BlowAnswerService>().Dangers.Single(danger => danger.Blow == ring).IsOpen);
        Assert.Empty(FindThoseWithFace());

        // Signs that are switched off are passed over, because they may still hold a face from
        // before.
        IEnumerable<BaseStats?> FindThoseWithFace() => fight.Play.Loop.Scenes.FindAll<StopSign>()
            .Where(static sign => sign.Enabled && sign.Object.Find("tag/face") is { Active: true }).Select(static sign => sign.Who);
    }

    [Fact]
    public void The_foe_says_what_to_do_about_a_great_blow_and_the_cards_that_do_it_wear_its_mark()
    {
        using var fight = new QuietFight();
        fight.GetReady();
        var chair = fight.Foe("creaky-chair");
        var cards = fight.Play.Ui.Find("heroes").Children;
        Assert.Equal(("", "", ""), Signs());

        var blow = GreatBlows.Of(chair).First();
        blow.StartChannelling(fight.Bruna.Stats);
        Assert.Equal(("", "hand", "Stop!"), Signs());
        // Takes away exactly what is there, so the party is left with nothing whatever it had
        // before.
        fight.Party.ModifyMana(-fight.Party.Mana);
        Assert.Equal(("", "", "Stop!"), Signs()); // in pale, until there is mana for her card
        fight.Party.ModifyMana(100);
        // He is put back by the same 20 only after the blow is cancelled. Here the foe's part
        // reads as empty, because no tag is found.
        chair.Transform.Position += new Vector3(0, 0, 20);
        Assert.Equal(("", "hand", ""), Signs()); // she runs there, out of the picture
        blow.Cancel();
        chair.Transform.Position -= new Vector3(0, 0, 20);

        blow.StartChannelling(fight.Bruna.Stats);
        fight.Play.Until(() => blow.RemainingCharge < 0.4f, 4);
        Assert.Equal(("", "hand", "Stop! Double!"), Signs()); // until the last moment
        blow.Cancel();
        fight.Play.For(6);
        // With the chair gone, the landlord is the only one whose blows can put up a tag.
        chair.Fell(by: fight.Bruna.Stats);

        // This is set on the config itself, before a landlord is placed from it.
        fight.Play.Asset<EnemyConfig>("foes/landlord").IsWary = true;
        var landlord = fight.Foe("landlord");
        fight.Play.Frame();
        Assert.Equal(("", "hand", "Stop!"), SignsOfNotice());
        // The blow from the line before is still running, so the signs change under it without a
        // new start.
        landlord.ModifyShield(30);
        Assert.Equal(("", "hand", "Stop!"), Signs()); // nobody breaks anything in this squad, so the tank helps out
        // Takes off just what was added. That breaks the shield, which is why a long wait has to
        // follow before his next blow.
        landlord.ModifyShield(-30);
        fight.Play.For(5); // broken, it leaves him open for a while
        Assert.Equal(("", "hand", "Stop!"), SignsOfNotice());
        // The same card is needed twice: it stops the blow now, and is recharged below.
        var door = fight.Bruna.AbilitySet.Abilities[1];
        fight.Deal(fight.Odell, "abilities/tavi/bubble-wrap"); // or he would learn nothing
        door.StartChannelling(target: null);
        Assert.Equal(("", "", ""), Signs());
        fight.Play.For(1.8f);
        // With her card ready again, the empty signs that follow cannot be put down to a card that
        // is still recharging.
        door.Recharge();
        Assert.Equal(("", "", ""), Signs());
        // Now that he has seen Bruna's card, hers is marked as known and the hand passes to Odell,
        // who was dealt one that also stops blows.
        Assert.Equal(("hand", "known", "Stop!"), SignsOfNotice());
        fight.Odell.Stats.SetHealth(0);
        Assert.Equal(("", "hand", "Stop!"), Signs()); // nobody else is left
        landlord.Fell(by: fight.Bruna.Stats);
        Assert.Equal(("", "", ""), Signs());

        (string, string, string) SignsOfNotice()
        {
            // Each call begins his first great blow anew and leaves it running, so that plain
            // calls of Signs can look at it afterwards.
            GreatBlows.Of(landlord).First().StartChannelling(fight.Bruna.Stats);
            return Signs();
        }

        (string Odell, string Bruna, string Foe) Signs()
        {
            // The marks need a moment to follow. The order is Odell, Bruna, foe, and a missing tag
            // is turned into an empty text to keep the comparisons simple.
            fight.Play.For(0.2f);
            return (QuietFight.MarkOf(cards[0]), QuietFight.MarkOf(cards[1]), fight.Read("signs/stop/tag") ?? "");
        }
    }

    /// <summary>
    /// The first two cases leave her a tenth of her health, so a heal is asked for, and differ in
    /// whether the blow finds her. With 80% she would live, and nobody is asked.
    /// </summary>
    [Theory]
    [InlineData(0.1f, true, "Help!")]
    [InlineData(0.1f, false, "Help!")]
    [InlineData(0.8f, true, null)]
    public void Before_a_blow_that_nobody_can_stop_whoever_would_fall_is_to_be_healed_and_nobody_is_praised_for_what_landed(
        float health, bool stays, string? says)
    {
        using var fight = new QuietFight();
        fight.GetReady();
        // Her card is used up beforehand, so that she cannot stop the blow.
        fight.Bruna.AbilitySet.UsualCard!.Spend();
        fight.Bruna.Stats.SetHealth(fight.Bruna.Stats.GetMaxHealth() * health);
        // A factor of 0 keeps her from walking out of the blow. It lasts 9 s, while the test plays
        // about 4.8 s after it: 0.3, then 1, then 3.5.
        fight.Bruna.Stats.ModifyStats(Stat.MoveSpeed, 0, isMultiplier: true, modifyBase: false, duration: 9);
        var blow = GreatBlows.Of(fight.Foe("creaky-chair")).First();
        blow.StartChannelling(fight.Bruna.Stats);
        fight.Play.For(0.3f);
        Assert.Equal((says, "Stop!"), (fight.Read(QuietFight.OdellsPanel + "/heal"), fight.Read("signs/stop/tag")));
        // Where help was asked for, it is given, or she would fall.
        if (says != null) fight.Play.Press("<Keyboard>/1");
        fight.Play.For(1);
        // She cannot walk, so in this case she is set 2.4 m back by hand and the blow lands
        // without her.
        if (!stays) fight.Bruna.Movement.WarpTo(fight.Bruna.Transform.Position - new Vector3(0, 0, 2.4f));
        HashSet<string> words = [];
        // Words of praise show only briefly, so they are looked for about 35 times instead of once
        // at the end. Empty texts add nothing when all are joined.
        for (float time = 0; time < 3.5f; time += 0.1f)
        {
            fight.Play.For(0.1f);
            words.UnionWith([fight.Read("signs/stopped") ?? "", fight.Read("signs/fizzled") ?? ""]);
        }
        Assert.Equal("", string.Concat(words));
    }

    [Fact]
    public void A_great_blow_that_only_heals_foes_looks_like_all_that_strikers_break()
    {
        using var fight = new QuietFight();
        // The squad is changed before the fight gets ready. The usual card that stops blows goes
        // to Odell, and Bruna gets the flask that strikers break things with.
        fight.Deal(fight.Odell, "abilities/bruna/door-slam");
        fight.Deal(fight.Bruna, "abilities/pim/unlabelled-flask");
        fight.GetReady();
        var candle = fight.Foe("candlewick/night-light");
        // The foe is its own target, so no hero is threatened by this blow.
        GreatBlows.Of(candle).First().StartChannelling(candle);
        fight.Play.For(0.2f);
        Assert.Equal("Break it!", fight.Read("signs/stop/tag"));
        Assert.Equal("break", fight.Play.Ui.Get<Image>("signs/stop/tag").Sprite!.Name);
        Assert.NotNull(fight.Play.Ui.TryFind("signs/stop/tag/clock")); // players see how long they may wait
    }

    /// <summary>Whoever is pushed to the edge, or left there by the camera, is to be read as well as others.</summary>
    [Fact]
    public void A_sign_stays_whole_inside_the_picture_wherever_its_foe_gets_to()
    {
        using var fight = new QuietFight();
        fight.GetReady();
        var choir = fight.Foe("bat-choir", ahead: 5);
        var middle = choir.Transform.Position;
        List<string> cut = [];
        int shown = 0;
        // From 1 to 8 in halves makes 15 distances, with two sides and ten frames each: 300
        // frames, of which more than 100 must show the sign.
        for (float aside = 1; aside <= 8; aside += 0.5f)
        {
            foreach (float side in new[] { -aside, aside })
            {
                // The pattern also fails when no blow is wound up at all. Either way a new one
                // starts before the old one runs out, so the sign has something to say nearly
                // throughout.
                if (GreatBlows.FindWoundUp(fight.Play.Service<CombatService>()).FirstOrDefault() is not { RemainingCharge: > 0.5f })
                    GreatBlows.Of(choir).First().StartChannelling(choir);
                // Counted from the middle and not from the last place, so the foe leaps from side
                // to side. The frames right after a leap are checked too.
                choir.Transform.Position = middle + new Vector3(side, 0, 0);
                for (int frame = 0; frame < 10; frame++)
                {
                    fight.Play.Frame();
                    // A frame without a sign proves nothing and is not counted. The total at the
                    // end keeps the test from passing on such frames alone.
                    if (fight.Read("signs/stop/tag") == null) continue;
                    shown++;
                    var area = UIUtils.GetScreenRect((UiRect)fight.Play.Ui.Find("signs/stop/tag").Transform);
                    // Cut signs are gathered instead of failing at once, so one run names all the
                    // places where it happens.
                    if (area.Left < 0 || area.Right > GameScreen.Width) cut.Add($"{side} m aside, {frame}: {area.Left} to {area.Right}");
                }
            }
        }
        Assert.True(cut.Count == 0, string.Join('\n', cut));
        Assert.True(shown > 100, $"{shown} were seen.");
    }

    /// <summary>Players look for it where it was, above all while they wait for the moment that counts double.</summary>
    [Fact]
    public void A_sign_stays_right_over_its_foe_whoever_passes_behind()
    {
        using var fight = new QuietFight();
        fight.GetReady();
        var chair = fight.Foe("creaky-chair");
        var passer = fight.Foe("creaky-chair", ahead: 9);
        GreatBlows.Of(chair).First().StartChannelling(fight.Bruna.Stats);
        fight.Play.For(0.5f);
        // Everything later is measured against this place, so the sign first gets half a second to
        // settle.
        var first = Offset();
        Assert.True(first.Length() < 100 * GameScreen.Scale, $"{first}");
        for (float aside = -2; aside <= 2; aside += 0.1f)
        {
            // The other foe is placed anew from the chair in each step, 1.2 m behind it, so its
            // own walking does not matter.
            passer.Transform.Position = chair.Transform.Position + new Vector3(aside, 0, 1.2f);
            fight.Play.Frame();
            Assert.NotNull(fight.Read("signs/stop/tag"));
            Assert.True(Vector2.Distance(Offset(), first) < 12 * GameScreen.Scale, $"{aside} m: {Offset()}, and {first} before");
        }

        // The foe's own place in the picture is taken off, so a camera that moves does not count
        // as a sign that strays.
        Vector2 Offset() => UIUtils.GetScreenRect((UiRect)fight.Play.Ui.Find("signs/stop/tag").Transform).Middle
            - fight.Play.Service<CameraSteps>().Main!.View.ToScreen(chair.HealthBarPosition.Position).AsVector2();
    }

    /// <summary>Players are told to wait for it. All foes are met, with each great blow that they have.</summary>
    [Fact]
    public void Every_clock_that_is_to_be_stopped_turns_yellow_at_the_same_share()
    {
        using var fight = new QuietFight();
        fight.Deal(fight.Odell, "abilities/corin/bullseye");
        fight.GetReady();
        var door = fight.Bruna.AbilitySet.UsualCard!;
        List<string> liars = [];
        int told = 0;
        string foes = Path.Combine(Play.Content, "foes");
        // Sorted by plain character codes, so that the foes come in the same order on each
        // machine.
        foreach (string file in Directory.EnumerateFiles(foes, "*.json", SearchOption.AllDirectories).Order(StringComparer.Ordinal))
        {
            // Turns a file into the name that Foe takes: "wildcards/bell.json" below the folder
            // becomes "wildcards/bell", with slashes on each system.
            var maker = fight.Foe(Path.ChangeExtension(Path.GetRelativePath(foes, file), null).Replace('\\', '/'));
            maker.IgnoreDamage = true; // the heroes go on striking
            // The list is fixed before the loop, which itself starts and cancels these blows.
            foreach (var blow in GreatBlows.Of(maker).Where(static blow => GreatBlows.AnswerTo(blow) == BlowAnswer.Stop).ToArray())
            {
                // Each blow meets the same party: healthy, with mana and with the card ready.
                // Otherwise what the last one cost would decide whether this one is asked about.
                foreach (var hero in fight.Party.Members) hero.Stats.SetHealth(hero.Stats.GetMaxHealth());
                fight.Party.ModifyMana(100);
                door.Recharge();
                blow.StartChannelling(fight.Bruna.Stats);
                // The clock counts down, so this is the time left at which it should turn, as a
                // share of this blow's own cast time.
                float due = GreatBlows.LastPart * blow.CastTime;
                // Blows of a storm and hasty ones never offer the moment that counts double, so
                // their clocks must show no yellow at all.
                bool turnsYellow = !Storm.Has(blow) && !GreatBlows.IsHasty(blow);
                bool isAsked = false, isLie = false, hadShield = false;
                // The next frame is played in the head of the loop, so that a continue still moves
                // time on. It ends at 0.3 s, before the blow can land.
                for (; blow.Phase == AbilityPhase.Casting && blow.RemainingCharge > 0.3f; fight.Play.Frame())
                {
                    // Once a shield was seen, the rest of this blow is left out, even after the
                    // shield is gone.
                    hadShield |= maker.Shield > 0; // then it asks for something else
                    if (hadShield || fight.Read("signs/stop/tag") is not "Stop!") continue;
                    // A hero in mid-strike is ready too late to be asked.
                    if (QuietFight.MarkOf(fight.BrunasPanel) != "hand" || fight.Play.Ui.TryFind("signs/stop/tag/mark") == null) continue;
                    isAsked = true;
                    float yellow = FillOf("last");
                    bool isYellow = yellow >= FillOf("left");
                    isLie |= yellow > 0 != turnsYellow; // it shows from the start whether it is worth waiting for
                    // Within 0.15 s of the turn either answer will do. If it is due at 1 s, a
                    // yellow clock is a lie with 1.2 s left, but not with 1.1 s.
                    isLie |= isYellow != (blow.RemainingCharge <= due && turnsYellow) && MathF.Abs(blow.RemainingCharge - due) > 0.15f;
                }
                blow.Cancel();
                fight.Play.For(0.2f); // until its sign is gone
                if (isAsked) told++;
                if (isLie) liars.Add($"{blow.BaseModule.Name} of {file}");
            }
            maker.IgnoreDamage = false;
            // The place is cleared for the next file, or signs of foes left over would be read as
            // its own.
            foreach (var foe in fight.Play.Foes()) foe.Fell(by: fight.Bruna.Stats); // it may have called others
            fight.Play.For(0.3f);
        }
        Assert.True(liars.Count == 0, string.Join('\n', liars));
        // Without this the test would also pass if no blow had ever asked to be stopped.
        Assert.True(told > 30, $"{told} blows asked for it.");

        float FillOf(string part) => fight.Play.Ui.Find($"signs/stop/tag/clock/{part}").Get<Image>()!.FillAmount;
    }

    /// <summary>The card is better kept for the next one.</summary>
    [Fact]
    public void Nobody_is_asked_to_stop_a_great_blow_that_will_hit_nobody()
    {
        using var fight = new QuietFight();
        fight.GetReady();
        var blow = GreatBlows.Of(fight.Foe("creaky-chair")).First();
        // The ring must stay where the test puts it, and not go after Bruna.
        blow.TargetModule.FollowsTarget = false;
        blow.StartChannelling(fight.Bruna.Stats);
        var place = blow.Rings[0].Transform.Position;
        // There and back: the sign has to go when the ring is 20 m aside, and come again for the
        // same blow.
        foreach (var (aside, sign) in new[] { (0, "Stop!"), (20, null), (0, "Stop!") })
        {
            blow.Rings[0].Transform.Position = place + new Vector3(aside, 0, 0);
            fight.Play.For(0.2f);
            Assert.Equal(sign, fight.Read("signs/stop/tag"));
        }
    }

    [Fact]
    public void Of_several_great_blows_the_player_is_asked_about_one_at_a_time()
    {
        using var fight = new QuietFight();
        fight.Deal(fight.Bruna, "abilities/kez/rocket-ride"); // it strikes one foe alone
        fight.GetReady();
        var next = WindUp(aside: 0);
        // WindUp lets time pass before it starts a blow, so this one is sure to come second.
        var later = WindUp(aside: 1.5f);
        Assert.Equal([next.AbilitySource.Stats], FindSpeaking());
        Assert.True(StrengthOf(next) > 2 * StrengthOf(later));
        next.Cancel();
        Assert.Equal([later.AbilitySource.Stats], FindSpeaking());
        // Its ring was held at less than half the strength of the other, and comes up to full
        // strength once it is its turn.
        Assert.Equal(1, StrengthOf(later));

        Ability WindUp(float aside)
        {
            var ball = fight.Foe("skullball", aside: aside);
            fight.Play.For(0.2f);
            var blow = GreatBlows.Of(ball).First();
            blow.StartChannelling(fight.Bruna.Stats);
            return blow;
        }

        IEnumerable<BaseStats?> FindSpeaking()
        {
            // Signs take a moment to change hands, and only those that are switched on count as
            // speaking.
            fight.Play.For(0.4f);
            return fight.Play.Loop.Scenes.FindAll<StopSign>().Where(static sign => sign.Enabled).Select(static sign => sign.Who);
        }

        // Matches the ring on the ground to the blow itself, since both foes are of the same kind.
        float StrengthOf(Ability blow) => fight.Play.Loop.Scenes.FindAll<AbilityCircularTelegraph>()
            .Find(ring => ring.Ability == blow)!.Object.Get<GroundSign>()!.Strength;
    }

    [Fact]
    public void Whoever_asks_for_something_else_meanwhile_says_so_until_it_is_their_turn()
    {
        using var fight = new QuietFight();
        fight.Deal(fight.Odell, "abilities/kez/rocket-ride");
        fight.GetReady();
        var (first, second) = (GreatBlows.Of(fight.Foe("creaky-chair")).First(), GreatBlows.Of(fight.Foe("frost-radio", aside: 3)).First());
        // The one that starts first is asked about first. The other has to make do with the
        // smaller sign.
        first.StartChannelling(fight.Bruna.Stats);
        second.StartChannelling(fight.Bruna.Stats);
        fight.Play.For(0.4f);
        Assert.Equal(("Stop!", "Break it!"), (fight.Read("signs/stop/tag"), fight.Read("signs/next/tag")));
        // Kept to show below that the very same mark moves from the small sign to the large one.
        string mark = MarkOf("next");
        Assert.NotEqual(MarkOf("stop"), mark);
        first.Cancel();
        fight.Play.For(0.4f);
        Assert.Equal(("Break it!", mark, null), (fight.Read("signs/stop/tag"), MarkOf("stop"), fight.Read("signs/next/tag")));

        string MarkOf(string sign) => fight.Play.Ui.Get<Image>($"signs/{sign}/tag/mark").Sprite!.Name;
    }

    [Fact]
    public void The_bar_of_a_great_boss_names_its_storm_and_what_ends_it()
    {
        using var fight = new QuietFight();
        fight.GetReady();
        var landlord = fight.Foe("landlord");
        landlord.IgnoreDamage = true;
        Assert.Null(Told());
        landlord.SetHealth(0.26f * landlord.GetMaxHealth());
        fight.Play.For(1);
        Assert.Null(Told()); // players answered what else he asked for, and nothing was ticked
        // Low health alone has not named a storm on the bar, as the check above shows, so it is
        // begun outright.
        fight.BeginStorm(landlord);
        landlord.IgnoreDamage = false; // only answers hurt him
        fight.Play.For(0.5f);
        Assert.Equal("Three Bills Only right answers hurt now Heal! Stop or heal! Stop! ?", fight.Read("storm-breaks"));
        fight.Play.For(3.2f);
        Assert.Null(fight.Read("storm-breaks"));
        List<string?> told = [];
        // Copied first, because the storm moves on while its blows are answered.
        foreach (var blow in Storm.BlowsOf(landlord).ToArray())
        {
            // Read before the blow starts, so the first entry holds all the words and each later
            // one lacks those already answered.
            told.Add(Told());
            blow.StartChannelling(fight.Bruna.Stats);
            fight.Play.For(0.2f);
            fight.Bruna.AbilitySet.Abilities[1].StartChannelling(target: null); // or it would not be the player's merit
            blow.Cancel();
            // After the last answer the wait is short, since the words that it is over must still
            // be showing when they are read below.
            fight.Play.For(Storm.Of(landlord)!.IsOver ? 0.1f : 0.7f); // until its maker no longer reels
        }
        Assert.Equal(["Three Bills Heal! Stop or heal! Stop! ?", "Three Bills Stop or heal! Stop! ?", "Three Bills Stop! ?"], told);
        Assert.Equal("Three Bills ?", Told());
        Assert.Equal("Three Bills over!", fight.Read("signs/stopped"));
        // The question mark stands for a blow that is named only now.
        fight.Play.Until(() => Told() == "Three Bills Stop!", 6); // he gets up
        // A great blow outside the storm, to see that stopping it earns the ordinary word again.
        var ring = GreatBlows.Of(landlord).First(static blow => !Storm.Has(blow));
        ring.StartChannelling(fight.Bruna.Stats);
        fight.Play.For(0.2f);
        fight.Bruna.AbilitySet.Abilities[1].StartChannelling(target: null);
        ring.Cancel();
        fight.Play.For(0.2f);
        Assert.Equal("Stopped!", fight.Read("signs/stopped"));

        string? Told()
        {
            fight.Play.For(0.2f);
            return fight.Read("boss/root/storm");
        }
    }

    /// <summary>What a helper would ask for next was pushed up behind it.</summary>
    [Fact]
    public void Nothing_over_the_heads_of_helpers_lies_under_the_bar_of_their_boss()
    {
        using var fight = new QuietFight();
        fight.GetReady();
        fight.Foe("sandmaster", ahead: 4, aside: 6);
        BaseStats[] helpers = [fight.Foe("creaky-chair"), fight.Foe("creaky-chair"), fight.Foe("staring-portrait")];
        foreach (var (i, helper) in helpers.Index())
        {
            // The three stand only 0.1 m apart, so that their bars crowd each other and are pushed
            // about.
            helper.Transform.Position = fight.Bruna.Transform.Position + new Vector3(-3 + 0.1f * i, 2.5f, 6); // at the upper edge of the picture
            GreatBlows.Of(helper).First().StartChannelling(fight.Bruna.Stats);
        }
        fight.Play.For(0.8f);
        Area[] boss = [AreaOf(fight.Play.Ui.Find("boss/root")), AreaOf(fight.Play.Ui.Find("boss/root/portrait"))];
        EntityHealthBar[] bars = [.. fight.Play.Loop.Scenes.FindAll<EntityHealthBar>()
            .Where(bar => helpers.Contains(bar.Owner) && bar.Object.ActiveInScene)];
        // All three bars must be there, or the checks below would have too little to look at.
        Assert.Equal(3, bars.Length);
        foreach (var sign in bars.SelectMany(static bar => (SceneObject[])[bar.Object, bar.Object.Find("root/foe/foretold")!]))
            Assert.All(boss, part => Assert.True(part.Shared(AreaOf(sign)).IsEmpty));

        static Area AreaOf(SceneObject part) => UIUtils.GetScreenRect((UiRect)part.Transform);
    }

    /// <summary>Players had counted four words on the bar, and were asked five times.</summary>
    [Theory]
    [InlineData("landlord", 4)]
    [InlineData("madame-avalanche", 5)]
    [InlineData("sandmaster", 5)]
    [InlineData("count-attendance", 5)]
    public void The_bar_of_a_great_boss_has_a_place_for_each_blow_until_its_end(string name, int blows)
    {
        using var fight = new QuietFight();
        fight.GetReady();
        var boss = fight.Foe(name);
        boss.SetHealth(0.26f * boss.GetMaxHealth());
        fight.BeginStorm(boss);
        int answered = 0;
        fight.Play.Until(() => Places().Length > 0, 8);
        // The condition does the work: whenever it is asked, it checks the bar and cancels the
        // blow that is wound up. It is met only when the boss awaits the card.
        fight.Play.Until(() =>
        {
            if (boss.AwaitsCard) return true;
            // Holds at each look: the number of places stays as it was at the start, and as many
            // are ticked as blows were answered.
            Assert.Equal((blows, answered), (Places().Length, Places().Count(static place => place.Find("done")!.Active)));
            if (GreatBlows.FindWoundUp(fight.Play.Service<CombatService>()).FirstOrDefault() is not { } blow) return false;
            blow.Cancel();
            // Other great blows are cancelled as well, but have no place on the bar and must not
            // be counted.
            if (Storm.Has(blow) || boss.Object.Get<LastStand>()!.LastBlows.Contains(blow)) answered++; // he may owe what comes before
            // Gives the bar time to tick the place before the condition is asked again.
            fight.Play.For(0.1f);
            return false;
        }, 40);
        Assert.Equal(blows, answered);

        // Places that are not in use may lie hidden in the list, so only those in the scene count.
        SceneObject[] Places() => [.. fight.Play.Ui.Find("boss/root").Find("storm/steps")!.Children.Where(static place => place.ActiveInScene)];
    }
}
