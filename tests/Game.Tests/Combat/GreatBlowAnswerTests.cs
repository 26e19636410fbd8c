/*
 * Plays fights in the arena to check who is asked to answer a foe's great blow and what a pressed
 * card then does to it. A test typically sets up a lineup, waits for a blow or starts one by hand,
 * arranges cards, places and health, presses, and lets time run until the blow ends. What players
 * are told comes from BlowAnswerService and GreatBlows; what really happened is mostly read from
 * the blow's WasCalledOff. The order of waits and presses is part of each case, because time
 * passes in the waits and the answers change with it.
 */
using Fights;
using R3;
using Talvik.Abilities;
using Talvik.Fight;
using Talvik.Roster;
using Talvik.Stats;

namespace Game.Tests.Combat;

/// <summary>Who answers a great blow, and what that does about it.</summary>
public sealed class GreatBlowAnswerTests : ArenaTests
{
    /// <summary>Players tell each other: tanks stop, strikers break, healers heal. Only a charged card does all of it.</summary>
    [Theory]
    [InlineData("creaky-chair", BlowAnswer.Stop, CharacterRole.Tank)]
    [InlineData("skullball", BlowAnswer.Strike, CharacterRole.DPS)]
    [InlineData("candlewick", BlowAnswer.Strike, CharacterRole.DPS)]
    [InlineData("staring-portrait", BlowAnswer.Heal, CharacterRole.Healer)]
    public void Each_word_is_for_one_role(string foe, BlowAnswer word, CharacterRole role)
    {
        // Mistakes are gathered over all squads, so one failing run names everyone who is wrong.
        List<string> liars = [];
        foreach (string[] squad in (string[][])
            [["bruna", "kez", "odell"], ["rook", "pim", "juno"], ["dom", "marlo", "vex"], ["tavi", "corin", "hollis"]])
        {
            var fight = Meet(squad, foe);
            var maker = fight.Foes[0];
            // The wrong cards are pressed first and may hurt, so the foe gets far more health, or
            // it could fall before the right card has its turn.
            maker.AddStatModifier(Stat.MaxHealth, 100, isMultiplier: true, modifyBase: true);
            maker.SetHealth(maker.GetMaxHealth());
            foreach (var hero in fight.Heroes) hero.Stats.SetHealth(hero.Stats.GetMaxHealth() * 0.7f); // nobody asks to heal those who look well
            var blow = AwaitBlow(40, word);
            Arena.For(0.2f);
            var answers = Arena.Service<BlowAnswerService>();
            int right = Array.FindIndex(fight.Heroes, hero => hero.Config.Role == role);
            // False sorts before true, so the right slot comes last: with right = 1 the order is
            // 0, 2, 1. Pressed earlier, it would end the blow that the others still have to fail
            // against.
            foreach (int slot in Enumerable.Range(0, squad.Length).OrderBy(slot => slot == right))
            {
                // Anyone but the right hero has to be told nothing at all, hence null and not some
                // other word.
                if (answers.FindUse(slot) != (slot == right ? word : null)) liars.Add($"{squad[slot]} says {answers.FindUse(slot)}");
                Press(slot);
                // The right card may take as long as the blow lasts; a wrong one gets 0.7 s in
                // which it could do harm to the blow.
                if (slot == right) AwaitEnd(blow);
                else Arena.For(0.7f);
                if (blow.WasCalledOff != (slot == right)) liars.Add($"{squad[slot]} does the opposite");
            }
        }
        Assert.True(liars.Count == 0, string.Join('\n', liars));
    }

    /// <summary>No great blow comes that nobody can do anything about, but whose word it is does it better.</summary>
    [Theory]
    [InlineData("creaky-chair", "pim", "odell")]
    [InlineData("skullball", "bruna", "odell")]
    [InlineData("staring-portrait", "bruna", "pim")]
    [InlineData("staring-portrait", "pim", "kez")]
    public void Where_a_role_is_missing_others_save_the_squad_and_no_more(string foe, params string[] squad)
    {
        var fight = Meet(squad, foe);
        // Wounds give healing a use, so that a helper's card isn't passed over because everybody
        // looks well.
        foreach (var hero in fight.Heroes) hero.Stats.SetHealth(hero.Stats.GetMaxHealth() * 0.7f);
        var blow = AwaitBlow(40);
        Arena.For(0.2f);
        // Which word the helper gets doesn't matter here, only that the first hero is offered one.
        Assert.NotNull(Arena.Service<BlowAnswerService>().FindUse(0));
        PressFirstCard();
        AwaitEnd(blow);
        Assert.True(blow.WasCalledOff);
        // This is the "no more": a helper calls the blow off, but the foe doesn't stand open
        // afterwards.
        Assert.Null(GreatBlows.FindOpening(fight.Foes[0]));
    }

    /// <summary>They knew the next answer, too, and could only watch: all cards were grey.</summary>
    [Fact]
    public void Whoever_answers_with_their_last_mana_has_enough_for_another_answer()
    {
        var fight = Meet(["bruna", "dom", "odell"], "creaky-chair");
        var blow = AwaitBlow();
        GetReady(fight);
        Arena.For(0.3f);
        // Leaves exactly the price of the first card: with 70 mana and a cost of 30 this adds -40.
        // The press then uses it all up, so the second card is affordable only through mana gained
        // since.
        fight.Party.ModifyMana(fight.Heroes[0].Own().ManaCost - fight.Party.Mana);
        PressFirstCard();
        AwaitEnd(blow);
        Assert.True(blow.WasCalledOff);
        Assert.True(fight.Heroes[1].Own().IsAffordable);
    }

    /// <summary>Nobody is to be hit by what they hardly saw, however much more the other one costs.</summary>
    [Fact]
    public void Of_two_threats_the_player_is_asked_about_the_one_that_lands_first_and_the_press_goes_there()
    {
        var fight = Meet(["pim", "bruna", "odell"], "landlord", "dust-bunny/subtenant");
        Arena.For(1);
        var (rent, jump) = (GreatBlows.Of(fight.Foes[0]).Single(static blow => blow.Name == "Rent Is Due"), GreatBlows.Of(fight.Foes[1]).First());
        // Both blows are started by hand, 0.2 s apart and at different heroes, so that they hang
        // over the squad together and it is known which came first.
        jump.StartChannelling(fight.Heroes[2].Stats);
        Arena.For(0.2f);
        rent.StartChannelling(fight.Heroes[0].Stats);
        Arena.For(0.2f);
        // The sign and the press have to agree: the blow named here is the one that must be called
        // off below.
        Assert.Same(jump, Arena.Service<BlowAnswerService>().MostUrgent!.Blow);
        PressFirstCard();
        AwaitEnd(jump);
        Assert.True(jump.WasCalledOff);
    }

    /// <summary>
    /// A card that is pressed next all but stops a flask in the air. "Brace!" would tell players that they were too late, and so would the blow.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_blow_waits_for_an_answer_that_flies_however_slowly_and_nobody_is_asked_about_it_again(bool isShowtime)
    {
        var fight = Meet(["pim", "bruna", "odell"], "candlewick");
        var (pim, bruna, candle) = (fight.Heroes[0], fight.Heroes[1], fight.Foes[0]);
        var blow = AwaitBlow(40, BlowAnswer.Strike);
        // Nine units give the flask a long flight, and the press comes with less than 0.6 s left
        // on the blow, so that the blow has to wait for it.
        pim.Movement.WarpTo(candle.Transform.Position - new Vector3(0, 0, 9));
        pim.Own().Recharge();
        Arena.Until(() => blow.RemainingCharge < 0.6f, 5);
        PressFirstCard();
        Arena.For(0.5f);
        // Bruna's card takes the stage half a second after the press, while the flask is still
        // under way.
        if (isShowtime) Combat.RegisterShowTimeEvent(bruna.Stats, bruna.Own());
        for (int frame = 0; blow.Phase == AbilityPhase.Casting; frame++)
        {
            // The show ends after 60 frames, so that the flask can go on and the loop comes to its
            // end.
            if (frame == 60) Combat.ClearShowTime();
            Arena.Frame();
            // Looked at after every frame, as even a short flicker of the sign would make players
            // press again.
            Assert.DoesNotContain(Arena.Service<BlowAnswerService>().Dangers, static danger => danger.IsOpen);
        }
        Assert.True(blow.WasCalledOff);
    }

    /// <summary>Players saw the sign go on asking, and spent a second card for nothing. Others read "1" on it, and were refused.</summary>
    [Theory]
    [InlineData(0.4f)]
    [InlineData(0.95f)]
    public void A_foe_asks_no_more_once_a_card_is_pressed_that_needs_another_moment(float seconds)
    {
        var card = Meet(["bruna", "dom", "odell"], "creaky-chair").Heroes[0].Own();
        var blow = AwaitBlow(40);
        // The card has to recharge almost fully first, for up to 25 s, and the blow must not land
        // in that time.
        blow.HoldBack(30);
        card.Spend();
        Arena.Until(() => card.RemainingCharge < seconds, 25);
        // The foe does ask before the press; otherwise the silence checked below would prove
        // nothing.
        Assert.Contains(Arena.Service<BlowAnswerService>().Dangers, static danger => danger.IsOpen);
        // The card still needs up to 0.95 s here. The press has to be remembered and carried out
        // once the card is ready, or the blow would not be called off.
        Press(slot: 0);
        Arena.For(0.15f);
        while (blow.Phase == AbilityPhase.Casting)
        {
            Assert.DoesNotContain(Arena.Service<BlowAnswerService>().Dangers, static danger => danger.IsOpen);
            // Dom could answer too, but must not be asked to spend a second card while the first
            // is on its way.
            Assert.Null(Arena.Service<BlowAnswerService>().FindUse(hero: 1));
            Arena.Frame();
        }
        Assert.True(blow.WasCalledOff);
    }

    /// <summary>
    /// Follows one blow through two answers: the first closes the question, a stun spoils it, and
    /// the question opens again for the second hero.
    /// </summary>
    [Fact]
    public void If_an_answer_comes_to_nothing_the_foe_asks_again_and_leaves_time_for_another()
    {
        var fight = Meet(["bruna", "dom", "odell"], "creaky-chair");
        var blow = AwaitBlow(40);
        var (first, second) = blow.AimedAt == fight.Heroes[0].Stats ? (1, 0) : (0, 1); // or its ring would lie where nobody stands
        Arena.Until(() => blow.RemainingCharge < 0.6f, 5);
        // From nine units away the first answer can't arrive at once, which leaves time to spoil
        // it.
        fight.Heroes[first].Movement.WarpTo(fight.Foes[0].Transform.Position - new Vector3(0, 0, 9));
        Press(first);
        Arena.For(0.3f);
        Assert.False(Arena.Service<BlowAnswerService>().Dangers.Single().IsOpen);
        // Five seconds of stun outlast the rest of the blow's wait, so the first hero can't try
        // again in time.
        fight.Heroes[first].Stats.ModifyStats(Stat.Stun, 1, isMultiplier: false, modifyBase: false, duration: 5);
        Arena.Until(() => Arena.Service<BlowAnswerService>().FindUse(second) != null, 1);
        // Less than 0.6 s was left when the first card was pressed, so at least 1.9 s here means
        // that the blow was given time back for the second one.
        Assert.InRange(blow.RemainingCharge, 1.9f, 4);
        Press(second);
        AwaitEnd(blow);
        Assert.True(blow.WasCalledOff);
    }

    /// <summary>It went on waiting for a strike that had gone to somebody else, and nobody was asked any more.</summary>
    [Fact]
    public void A_foe_whose_answer_went_elsewhere_asks_again()
    {
        var fight = Meet(["bruna", "dom", "odell"], "creaky-chair", "dust-bunny");
        var blow = AwaitBlow(40);
        fight.Heroes[0].Movement.WarpTo(fight.Foes[0].Transform.Position - new Vector3(0, 0, 13));
        // The bunny stands one unit from bruna and the chair thirteen, so her card goes to the
        // bunny although the chair's blow is what needs an answer.
        fight.Foes[1].Transform.Position = fight.Heroes[0].Transform.Position + new Vector3(0, 0, 1);
        Arena.For(0.2f);
        Assert.True(fight.Heroes[0].TriggerAbility(fight.Heroes[0].Own()));
        // Keeps the blow from landing before the two seconds are over in which the second hero has
        // to be asked.
        blow.HoldBack(6);
        Arena.Until(() => Arena.Service<BlowAnswerService>().FindUse(1) != null, 2);
    }

    /// <summary>
    /// Two clocks are compared: the sign turns to the more urgent blow at once, but a press still
    /// goes to the earlier one until players have had time to read the new word.
    /// </summary>
    [Fact]
    public void Whoever_presses_before_a_new_word_can_be_read_stops_the_foe_that_asked_before()
    {
        var fight = Meet(["bruna", "odell"], "creaky-chair", "creaky-chair");
        Ability[] blows = [.. fight.Foes.Select(static chair => GreatBlows.Of(chair).First())];
        Arena.For(3);
        blows[0].StartChannelling(fight.Heroes[1].Stats);
        // Held back, the first blow lands later than the second, which makes the second one the
        // most urgent as soon as it begins.
        blows[0].HoldBack(9);
        Arena.For(1);
        blows[1].StartChannelling(fight.Heroes[1].Stats);
        Arena.For(0.3f);
        Assert.Same(blows[1], Arena.Service<BlowAnswerService>().MostUrgent?.Blow);
        // After 0.3 s the press still belongs to the first blow; 0.4 s later, at 0.7 s, it has
        // moved on to the second.
        Assert.Same(blows[0], fight.Heroes[0].BlowToStop);
        Arena.For(0.4f);
        Assert.Same(blows[1], fight.Heroes[0].BlowToStop);
    }

    /// <summary>Also among foes who jump together. Fighters move on between the look at it and the press.</summary>
    [Theory]
    [InlineData("skullball", "skullball", "skullball")]
    [InlineData("snow-pup", "snow-pup", "snow-pup", "icicle-archer")]
    public void A_press_stops_the_foe_that_asks_for_it(params string[] foes)
    {
        List<string> liars = [];
        int pressed = 0;
        foreach (string name in (string[])["corin", "kez", "marlo", "pim"])
        {
            foreach (float after in new[] { 0.5f, 1, 1.5f })
            {
                // Kez gets pim as a partner, as the same hero can't fill both places of this
                // comparison.
                var hero = Meet([name, name == "kez" ? "pim" : "kez", "bruna"], foes).Heroes[0];
                AwaitBlow(60, BlowAnswer.Strike);
                Arena.For(after);
                // Recharged only after the wait, so that the card is ready at each of the three
                // moments, whatever was cast until then.
                hero.Own().Recharge();
                Arena.For(0.2f);
                if (Arena.Service<BlowAnswerService>().MostUrgent?.Blow is not { } asked) continue; // everybody has left its ring
                pressed++;
                PressFirstCard();
                AwaitEnd(asked);
                if (!asked.WasCalledOff) liars.Add($"{name} after {after} s");
            }
        }
        Assert.True(liars.Count == 0, string.Join('\n', liars));
        // Four heroes at three moments make twelve tries. At least seven must really have been
        // pressed, or skipped ones could let the test pass.
        Assert.True(pressed > 6);
    }

    /// <summary>Whoever is named comes in time, charged or not, also those who help out where a role is missing.</summary>
    [Theory]
    [InlineData("candlewick")]
    [InlineData("snow-pup/lodger")]
    public void Each_card_that_could_be_named_stops_the_blow_also_at_the_last_moment(string foe)
    {
        List<string> failures = [];
        int named = 0;
        foreach (string name in (string[])["bruna", "corin", "dom", "juno", "kez", "marlo", "pim", "rook", "tavi", "vex"])
        {
            foreach (bool isCharged in (bool[])[false, true])
            {
                // A new fight for each of the twenty pairs of hero and charge, so no cooldown,
                // place or wound carries over.
                var fight = Meet(new Lineup([name, "odell"], [foe, "dust-bunny"], [], Power: 200, isCharged));
                var (hero, maker) = (fight.Heroes[0], fight.Foes[0]);
                hero.Stats.AddStatModifier(Stat.Attack, 5, isMultiplier: false, modifyBase: false); // what hurts nobody stops nobody
                var blow = AwaitBlow(40);
                Arena.Until(() => blow.RemainingCharge <= 0.3f, 6);
                hero.Movement.WarpTo(maker.Transform.Position - new Vector3(0, 0, 6));
                // The bunny is much closer to the hero than the maker of the blow, which tempts
                // the card to go to the wrong foe.
                fight.Foes[1].Transform.Position = hero.Transform.Position + new Vector3(1, 0, 1);
                // Read before the press, because afterwards the card is no longer ready and would
                // count as not named.
                bool isSaid = hero.ReadyCard is { } card && GreatBlows.FindUse(card, blow) != null;
                if (isSaid) named++;
                PressFirstCard();
                AwaitEnd(blow);
                // A card that wasn't named may fail; only a promise that was shown and not kept
                // counts.
                if (isSaid && !blow.WasCalledOff) failures.Add($"{name}, {(isCharged ? "charged" : "usual")}");
            }
        }
        Assert.Empty(failures);
        // Guards against an empty success: if hardly any card were named, no promise could be
        // broken.
        Assert.True(named >= 5, $"{named} cards could be named.");
    }

    /// <summary>All candles say so, and players don't tell them apart.</summary>
    [Theory]
    [InlineData("candlewick")]
    [InlineData("candlewick/level-1")]
    [InlineData("candlewick/night-light")]
    public void A_flask_that_flew_before_a_candles_ring_began_puts_it_out_when_it_lands(string name)
    {
        var fight = Begin(["pim", "odell"], [name]);
        var (pim, candle) = (fight.Heroes[0], fight.Foes[0]);
        // Ten times the health keeps the candle alive when the flask lands, so that the ring ends
        // by being put out and not by its maker's death.
        candle.AddStatModifier(Stat.MaxHealth, 10, isMultiplier: true, modifyBase: true);
        candle.SetHealth(candle.GetMaxHealth());
        Arena.For(2);
        Assert.True(pim.AbilitySet.ChannelAbility(pim.Own(), candle));
        Arena.For(0.2f);
        var ring = GreatBlows.Of(candle).First();
        // The ring begins 0.2 s after the throw, so the flask left when there was nothing to stop
        // yet.
        ring.StartChannelling(pim.Stats);
        AwaitEnd(ring);
        Assert.True(ring.WasCalledOff);
    }

    /// <summary>
    /// Evasion is set to the full 1, under which an ordinary hit is dodged, so the blow can end
    /// only if the answer ignores evasion.
    /// </summary>
    [Theory]
    [InlineData("bruna", false)]
    [InlineData("tavi", false)]
    [InlineData("rook", true)]
    public void However_nimble_a_foe_is_it_cannot_dodge_what_stops_its_great_blow(string name, bool isCharged)
    {
        var fight = Meet(new Lineup([name, "odell"], ["bat-choir"], [], Power: 200, isCharged));
        fight.Foes[0].Config!.BaseEvasion = 1;
        fight.Heroes[0].Stats.AddStatModifier(Stat.Attack, 1, isMultiplier: false, modifyBase: false); // nobody dodges what doesn't hurt
        var blow = AwaitBlow();
        PressFirstCard();
        AwaitEnd(blow);
        Assert.True(blow.WasCalledOff);
    }

    /// <summary>
    /// Compares the same hit before and during an opening: the foe dodges an ability while it
    /// casts, no longer dodges it once its blow is cancelled, and goes on dodging basic attacks.
    /// </summary>
    [Fact]
    public void Nobody_who_stands_open_dodges_a_card_however_nimble()
    {
        var foe = Meet(["bruna", "odell"], "bat-choir").Foes[0];
        foe.Config!.BaseEvasion = 1;
        var blow = AwaitBlow();
        Assert.True(IsDodged(AbilityType.PhysicalAbility));
        blow.Cancel();
        // One frame lets the fight take note of the cancelled blow before the opening is looked
        // up.
        Arena.Frame();
        Assert.NotNull(GreatBlows.FindOpening(foe));
        Assert.False(IsDodged(AbilityType.PhysicalAbility));
        Assert.True(IsDodged(AbilityType.BasicAttack));

        // Sends a hit of one point with no attacker and reads from its result whether it was
        // dodged.
        bool IsDodged(AbilityType type) => foe.ModifyHealth(new HealthChangedSource(null, -1) { AbilityType = type })!.Dodged;
    }

    /// <summary>
    /// A cast broken off by a stun has to end in Idle; left in another phase, the card couldn't be
    /// started again.
    /// </summary>
    [Fact]
    public void Whoever_gets_dizzy_in_the_middle_of_a_cast_can_cast_again_afterwards()
    {
        var hero = Meet(["bruna", "odell"], "dust-bunny").Heroes[0];
        var door = hero.Own();
        // The condition itself tries to start the cast, again and again, until the card is ready
        // and accepts.
        Arena.Until(() => door.TryToStartChanneling(target: null), 20);
        MakeDizzy(hero.Stats);
        Arena.For(0.2f);
        Assert.True(door.WasCalledOff);
        Assert.Equal(AbilityPhase.Idle, door.Phase);
    }

    /// <summary>Health bars tell it while the blow can still be stopped.</summary>
    [Theory]
    [InlineData("creaky-chair")]
    [InlineData("skullball")]
    [InlineData("hall-monitor")]
    [InlineData("bone-drummer")]
    public void What_players_are_told_that_a_great_blow_will_cost_is_what_it_costs(string name)
    {
        var fight = Meet(["bruna", "pim", "odell"], name);
        var blow = AwaitBlow(40);
        Arena.Until(() => blow.RemainingCharge < 0.15f, 5);
        // ToArray fixes the numbers now. Left lazy, the query would run only after the blow and no
        // longer give what players had read.
        var told = fight.Heroes.Select(hero => Arena.Service<BlowAnswerService>().FindLoss(hero.Stats)).ToArray();
        // Somebody has to be threatened with more than a tenth of their health, or zeros on both
        // sides would match.
        Assert.Contains(told, static loss => loss > 0.1f);
        float[] lost = new float[told.Length];
        // Sums each hero's losses as shares of their maximum: a change of -30 at 200 health adds
        // 0.15. Hits marked as unannounced are left out, since the health bars don't foretell
        // them.
        using var watch = Combat.OnHealthChanged.Where(static change => change is { Delta: < 0, Source.IsUnannounced: false })
            .Subscribe(change =>
                lost[Array.FindIndex(fight.Heroes, hero => hero.Stats == change.Target)] -= change.Delta / change.Target.GetMaxHealth());
        AwaitEnd(blow);
        Arena.For(0.5f);
        // The two shares may differ by three hundredths of full health.
        Assert.All(told.Zip(lost), static pair => Assert.Equal(pair.First, pair.Second, 0.03f));
    }

    /// <summary>Nothing hurts whoever has just been revived, for a moment. A blow that lands after it does, and they are told.</summary>
    [Theory]
    [InlineData(0.2f, false)]
    [InlineData(4.5f, true)]
    public void Only_whoever_is_still_safe_when_a_blow_lands_is_told_of_no_loss(float later, bool isTold)
    {
        var fight = Meet(["bruna", "pim", "odell"], "creaky-chair");
        fight.Party.Revive();
        // Sets how much of the protection is used up when the blow begins: after 0.2 s it still
        // covers the landing, after 4.5 s it doesn't.
        Arena.For(later);
        GreatBlows.Of(fight.Foes[0]).First().StartChannelling(fight.Heroes[0].Stats);
        Arena.For(0.3f);
        var answers = Arena.Service<BlowAnswerService>();
        Assert.Equal(isTold, fight.Heroes.Any(hero => answers.FindLoss(hero.Stats) > 0.1f));
    }

    /// <summary>
    /// Each foe's first blow is cast while no answer is at hand, so only its target type decides:
    /// one aimed at allies is not called hopeless, any other is.
    /// </summary>
    [Fact]
    public void Nobody_is_warned_of_a_blow_that_only_heals_its_makers_friends()
    {
        var fight = Meet(["bruna", "odell"], "bat-choir", "creaky-chair");
        var door = fight.Heroes[0].Own();
        door.StartChannelling(target: null);
        // Four seconds after the press the door no longer counts as an answer under way and isn't
        // back yet either.
        Arena.For(4);
        foreach (var foe in fight.Foes)
        {
            var blow = GreatBlows.Of(foe).First();
            blow.StartChannelling(foe);
            Assert.Equal(blow.TargetType != AbilityTargetType.Ally, GreatBlows.IsHopeless(blow, fight.Heroes));
            // Clears the blow away, so that the next foe's is judged by itself.
            blow.Cancel();
        }
    }

    /// <summary>Players are told so, and it must stay true until the blow comes.</summary>
    [Fact]
    public void A_blow_is_hopeless_only_if_no_card_is_ready_before_it_and_none_was_just_pressed()
    {
        var fight = Meet(["bruna", "odell"], "creaky-chair");
        var (door, blow) = (fight.Heroes[0].Own(), GreatBlows.Of(fight.Foes[0]).First());
        door.StartChannelling(target: null);
        // The calls build on each other, as each lets time pass. Just after the press the door may
        // still help; four seconds later it is spent and far from ready.
        Assert.False(IsHopelessAfter(0.1f));
        Assert.True(IsHopelessAfter(4));
        // With less than a second to go, the card will be back before a blow that starts now can
        // land.
        Arena.Until(() => door.RemainingCharge < 1, 10);
        Assert.False(IsHopelessAfter(0));
        Arena.For(2);
        // Takes the mana away once the card is charged: a lack of mana alone doesn't make a blow
        // hopeless.
        fight.Party.ModifyMana(-200);
        Assert.False(IsHopelessAfter(0));

        // Lets the time pass first, then starts the blow just long enough to ask, and cancels it
        // so that the next call can start it afresh.
        bool IsHopelessAfter(float seconds)
        {
            Arena.For(seconds);
            blow.StartChannelling(fight.Heroes[1].Stats);
            bool isHopeless = GreatBlows.IsHopeless(blow, fight.Heroes);
            blow.Cancel();
            return isHopeless;
        }
    }

    /// <summary>The sign had said "Break it!", and the card of whoever fell to that "Not stopped".</summary>
    [Theory]
    [InlineData("creaky-chair", false)]
    [InlineData("snow-plough", true)]
    public void What_nobody_has_answered_is_told_by_the_word_that_players_had_read(string foe, bool isShielded)
    {
        var fight = Meet(["bruna", "pim"], foe);
        // Either way bruna can't stop this blow: the foe is behind a huge shield, or she has
        // fallen. It has to be so before the blow begins, as that decides the word players read.
        if (isShielded) fight.Foes[0].ModifyShield(1e5f);
        else fight.Heroes[0].Stats.SetHealth(0);
        var blow = AwaitBlow(longest: 30, BlowAnswer.Stop);
        // The blow was awaited as one to stop, yet it calls for a strike, because that is what can
        // still help.
        Assert.Equal(BlowAnswer.Strike, GreatBlows.CallOf(blow));
        AwaitEnd(blow);
        Arena.Frame();
        // The word afterwards follows the call that was shown, so it is "Not broken" although the
        // blow is by nature one to stop.
        Assert.Equal("Not broken", GreatBlows.WordForMissed(blow));
    }
}
