using Engine.Navigation;
using Fights;
using R3;
using Talvik.Abilities;
using Talvik.Fight;
using Talvik.Stats;

namespace Game.Tests.Combat;

/// <summary>What a card that is pressed does about a great blow.</summary>
public sealed class GreatBlowAnswerTests : ArenaTests
{
    [Theory]
    [InlineData(BlowAnswer.Heal, "staring-portrait", "odell", true)]
    [InlineData(BlowAnswer.Heal, "staring-portrait", "marlo", false)]
    [InlineData(BlowAnswer.Strike, "skullball", "marlo", true)]
    [InlineData(BlowAnswer.Strike, "skullball", "odell", false)]
    [InlineData(BlowAnswer.Strike, "candlewick", "marlo", true)]
    [InlineData(BlowAnswer.Wait, "cactus-kid", "odell", true)]
    [InlineData(BlowAnswer.Wait, "cactus-kid", "marlo", false)]
    [InlineData(BlowAnswer.Wait, "cactus-kid", "bruna", false)]
    public void Foes_ask_for_healing_for_a_strike_at_all_of_them_or_for_patience(BlowAnswer wanted, string name, string answers, bool isRight)
    {
        var fight = Meet(["bruna", "odell", "marlo"], name, name);
        foreach (var member in fight.Heroes) member.Stats.SetHealth(member.Stats.GetMaxHealth() * 0.7f); // nobody asks to heal those who look well
        AwaitBlow(40, wanted);
        Arena.For(1.3f);
        var blows = GreatBlows.FindWoundUp(Combat).ToArray();
        var hero = Array.Find(fight.Heroes, hero => hero.ID == answers)!;
        hero.Own().Recharge();
        hero.Stats.AddStatModifier(Stat.Attack, 20, isMultiplier: false, modifyBase: false); // a healer heals by it
        bool isSaid = blows.Any(blow => GreatBlows.Stops(hero.Own(), blow));
        hero.AbilitySet.ChannelAbility(hero.Own(), hero.Own().TargetModule.CheckForTarget());
        Arena.Until(() => !GreatBlows.IsAnyWoundUp(Combat), 4);
        Assert.All(blows, blow => Assert.Equal(isRight, blow.WasCalledOff));
        Assert.Equal(isRight, GreatBlows.FindOpening(blows[0].AbilitySource.Stats!) != null);
        Assert.Equal(isRight && wanted != BlowAnswer.Wait, isSaid);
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
        var told = fight.Heroes.Select(hero => Arena.Service<BlowAnswerService>().FindLoss(hero.Stats)).ToArray();
        Assert.Contains(told, static loss => loss > 0.1f);
        float[] lost = new float[told.Length];
        using var watch = Combat.OnHealthChanged.Where(static change => change is { Delta: < 0, Source.IsUnannounced: false })
            .Subscribe(change => lost[Array.FindIndex(fight.Heroes, hero => hero.Stats == change.Target)] -= change.Delta / change.Target.GetMaxHealth());
        AwaitEnd(blow);
        Arena.For(0.5f);
        Assert.All(told.Zip(lost), static pair => Assert.Equal(pair.First, pair.Second, 0.03f));
    }

    /// <summary>Bars show shares: whoever has many health points can still look worst. Its ring goes where that hero goes.</summary>
    [Theory]
    [InlineData("staring-portrait", 0)]
    [InlineData("vulture", 0)]
    [InlineData("icicle-archer", 1)] // looks past the tanks
    public void Who_asks_for_healing_is_after_whoever_looks_worst_and_stays_with_them(string foe, int aimsAt)
    {
        var fight = Meet(["bruna", "pim", "odell"], foe);
        var (tank, other) = (fight.Heroes[0].Stats, fight.Heroes[1].Stats);
        tank.AddStatModifier(Stat.MaxHealth, 3, isMultiplier: true, modifyBase: false);
        tank.SetHealth(tank.GetMaxHealth() * 0.7f);
        other.SetHealth(other.GetMaxHealth() * 0.8f);
        Assert.True(tank.Health > other.Health);
        var hurt = fight.Heroes[aimsAt].Stats;
        var blow = AwaitBlow(40, BlowAnswer.Heal);
        Assert.Equal(hurt, blow.AimedAt);
        var struck = new HashSet<BaseStats>();
        using var watch = Combat.OnHealthChanged.Where(static change => change is { UncappedDelta: < 0, Source.IsUnannounced: false })
            .Subscribe(change => struck.Add(change.Target));
        var away = hurt.Transform.Position + new Vector3(-5, 0, -3);
        Arena.Until(() =>
        {
            fight.Heroes[aimsAt].Movement.WarpTo(away);
            return blow.State.Phase != AbilityPhase.Casting || blow.RemainingCharge < 0.2f;
        }, 4);
        var ring = Arena.Loop.Scenes.FindAll<AbilityCircularTelegraph>().Single(ring => ring.Ability == blow);
        Assert.InRange(Vector3.Distance(ring.Transform.Position, hurt.Transform.Position), 0, 0.5f);
        Arena.For(0.6f);
        Assert.Equal([hurt], struck);
    }

    /// <summary>Nobody is asked to heal a hero whom the blow will not hit.</summary>
    [Theory]
    [InlineData(1.2f, true)]
    [InlineData(0.4f, false)]
    public void Once_its_target_has_fallen_a_blow_is_stopped_by_healing_whom_its_ring_marks(float left, bool isMarked)
    {
        var fight = Meet(["bruna", "pim", "odell"], "staring-portrait");
        fight.Heroes[0].Stats.SetHealth(fight.Heroes[0].Stats.GetMaxHealth() * 0.7f);
        var blow = AwaitBlow(40, BlowAnswer.Heal);
        var (guest, healer, place) = (fight.Heroes[1], fight.Heroes[2], blow.Rings[0].Transform.Position);
        guest.Stats.SetHealth(guest.Stats.GetMaxHealth() * 0.4f);
        Arena.Until(() =>
        {
            guest.Movement.WarpTo(place + new Vector3(blow.RemainingCharge > left ? 5 : 0.5f, 0, 0));
            return blow.RemainingCharge < left - 0.2f;
        }, 4);
        blow.AimedAt!.SetHealth(0);
        Assert.Equal(isMarked, GreatBlows.Stops(healer.Own(), blow));
    }

    /// <summary>Else players who do as they are asked would see the healing go elsewhere, and the blow come.</summary>
    [Theory]
    [InlineData("odell")]
    [InlineData("juno")]
    public void Healing_that_was_asked_for_goes_to_whom_the_blow_is_aimed_at_however_hurt_others_are(string healer)
    {
        var fight = Meet(["bruna", "rook", "tavi", "pim", healer], "icicle-archer");
        fight.Foes[0].IgnoreDamage = true;
        foreach (var (i, hero) in fight.Heroes.Index()) hero.Stats.SetHealth(hero.Stats.GetMaxHealth() * (i < 3 ? 0.4f : i == 3 ? 0.7f : 1));
        var blow = AwaitBlow(40, BlowAnswer.Heal);
        Assert.Equal(fight.Heroes[3].Stats, blow.AimedAt);
        var card = fight.Heroes[4].Own();
        card.Recharge();
        fight.Heroes[4].Stats.AddStatModifier(Stat.Attack, 20, isMultiplier: false, modifyBase: false); // a healer heals by it
        fight.Heroes[4].AbilitySet.ChannelAbility(card, card.TargetModule.CheckForTarget());
        Arena.Until(() => !GreatBlows.IsAnyWoundUp(Combat), 4);
        Assert.True(blow.WasCalledOff);
    }

    /// <summary>Whether foes stand apart or in a bunch, near or far. A card that says nothing may be pressed, and one that says so must not.</summary>
    /// <param name="after">Seconds from the trap's beginning to the press.</param>
    [Theory]
    [InlineData(false, 1.3f)]
    [InlineData(true, 1.3f)]
    [InlineData(false, 2.9f)]
    public void A_card_sets_off_a_trap_if_it_says_wait_and_no_other_does(bool isCharged, float after)
    {
        List<string> liars = [];
        int setOff = 0;
        foreach (string name in (string[])["bruna", "corin", "dom", "hollis", "juno", "kez", "marlo", "odell", "pim", "rook", "tavi", "vex"])
        {
            foreach (string[] foes in (string[][])[["coffin-mimic"], ["dust-bunny", "coffin-mimic"], ["coffin-mimic", "dust-bunny", "dust-bunny"]])
            {
                var hero = Meet(new Lineup([name, name == "odell" ? "bruna" : "odell"], foes, ["creaky-chair"], Power: 200, isCharged)).Heroes[0];
                var ability = isCharged ? hero.AbilitySet.Supercharge! : hero.Own();
                var trap = AwaitBlow(60, BlowAnswer.Wait);
                Arena.For(after);
                bool isWarned = Arena.Service<BlowAnswerService>().IsTrap(0);
                PressFirstCard();
                AwaitEnd(trap);
                if (!trap.WasCalledOff) setOff++;
                if (isWarned == trap.WasCalledOff) liars.Add($"{name} against {string.Join(", ", foes)}");
            }
        }
        Assert.Empty(liars);
        Assert.InRange(setOff, 10, 36); // or it was no trap
    }

    /// <summary>It is a temptation once, and dull the second time, whether or not the player gave in.</summary>
    [Theory]
    [InlineData(false, "cactus-kid", "cactus-kid", "cactus-kid")]
    [InlineData(true, "cactus-kid", "cactus-kid", "cactus-kid")]
    [InlineData(false, "snow-pup", "snow-pup", "coffin-mimic")]
    public void Players_have_to_sit_still_once_a_fight_at_most(bool givesIn, params string[] foes)
    {
        Meet(["bruna", "odell"], foes);
        var trap = AwaitBlow(60, BlowAnswer.Wait);
        Arena.For(1.4f);
        if (givesIn) PressFirstCard();
        AwaitEnd(trap);
        Arena.For(1);
        Assert.Equal(givesIn, !trap.WasCalledOff);
        Throughout(seconds: 60, () => Assert.DoesNotContain(GreatBlows.FindWoundUp(Combat), static blow => GreatBlows.AnswerTo(blow) == BlowAnswer.Wait));
    }

    /// <summary>Also among foes who jump together. Fighters move on between the look at it and the press.</summary>
    [Theory]
    [InlineData("skullball", "skullball", "skullball")]
    [InlineData("snow-pup", "snow-pup", "snow-pup", "icicle-archer")]
    public void A_press_stops_the_foe_that_asks_for_it(params string[] foes)
    {
        List<string> liars = [];
        foreach (string name in (string[])["bruna", "rook", "tavi", "dom", "kez", "pim"])
        {
            foreach (float after in new[] { 0.5f, 1, 1.5f })
            {
                var hero = Meet([name, "odell"], foes).Heroes[0];
                AwaitBlow(60, BlowAnswer.Strike);
                Arena.For(after);
                hero.Own().Recharge();
                Arena.For(0.2f);
                var asked = Arena.Service<BlowAnswerService>().MostUrgent!.Blow;
                PressFirstCard();
                AwaitEnd(asked);
                if (!asked.WasCalledOff) liars.Add($"{name} after {after} s");
            }
        }
        Assert.True(liars.Count == 0, string.Join('\n', liars));
    }

    /// <summary>"No cards at me!" also means those that are for friends and make foes dizzy by the way.</summary>
    [Fact]
    public void A_card_for_friends_sets_off_a_trap_if_it_also_touches_its_maker()
    {
        var fight = Meet(new Lineup(["bruna", "odell"], ["coffin-mimic"], ["creaky-chair"], Power: 200, Charged: true));
        var trap = AwaitBlow(60, BlowAnswer.Wait);
        var maker = trap.AbilitySource.Stats!;
        fight.Heroes[0].Movement.WarpTo(maker.Transform.Position - new Vector3(0, 0, 2));
        Arena.For(1.3f);
        Assert.Equal(BlowAnswer.Wait, GreatBlows.FindUse(fight.Heroes[0].AbilitySet.Supercharge!, trap));
        PressFirstCard();
        AwaitEnd(trap);
        Assert.False(trap.WasCalledOff);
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
        candle.AddStatModifier(Stat.MaxHealth, 10, isMultiplier: true, modifyBase: true);
        candle.SetHealth(candle.GetMaxHealth());
        Arena.For(2);
        Assert.True(pim.AbilitySet.ChannelAbility(pim.Own(), candle));
        Arena.For(0.2f);
        var ring = GreatBlows.Of(candle).First();
        ring.StartChannelling(pim.Stats);
        AwaitEnd(ring);
        Assert.True(ring.WasCalledOff);
    }

    /// <summary>Whoever follows the word that was there a moment ago would set it off.</summary>
    [Fact]
    public void Nobody_sets_a_trap_while_a_friend_stands_open()
    {
        var fight = Meet(["bruna", "odell"], "cactus-kid", "creaky-chair");
        var (kid, chair) = (fight.Foes[0], fight.Foes[1]);
        var trap = GreatBlows.Of(kid).First(static blow => GreatBlows.AnswerTo(blow) == BlowAnswer.Wait);
        Arena.For(2);
        GreatBlows.Of(chair).First().StartChannelling(fight.Heroes[0].Stats);
        Arena.For(0.5f);
        GreatBlows.Of(chair).First().Cancel();
        Arena.Frame();
        Assert.NotNull(GreatBlows.FindOpening(chair));
        trap.Recharge();
        Arena.Until(() =>
        {
            if (GreatBlows.FindOpening(chair) != null) Assert.NotEqual(AbilityPhase.Casting, trap.Phase);
            return trap.Phase == AbilityPhase.Casting;
        }, 20);
    }

    [Fact]
    public void Whoever_gets_dizzy_in_the_middle_of_a_cast_can_cast_again_afterwards()
    {
        var hero = Meet(["bruna", "odell"], "dust-bunny").Heroes[0];
        var door = hero.Own();
        Arena.Until(() => door.TryToStartChanneling(target: null), 20);
        MakeDizzy(hero.Stats);
        Arena.For(0.2f);
        Assert.True(door.WasCalledOff);
        Assert.Equal(AbilityPhase.Idle, door.State.Phase);
    }

    [Fact]
    public void Whoever_is_pressed_just_as_a_trap_appears_keeps_still()
    {
        var door = Meet(["bruna", "odell"], "coffin-mimic", "creaky-chair").Heroes[0].Own();
        AwaitBlow(60, BlowAnswer.Wait);
        Arena.For(0.4f);
        Assert.Equal(AbilityPhase.Idle, door.State.Phase);
        PressFirstCard();
        Arena.For(1);
        Assert.Equal(AbilityPhase.Idle, door.State.Phase);
        PressFirstCard();
        Assert.Equal(AbilityPhase.Casting, door.State.Phase);
    }

    [Fact]
    public void A_great_foe_is_not_fooled_twice_in_a_row_by_the_same_hero_charged_or_not_unless_nobody_else_is_left_nor_behind_a_shield()
    {
        var fight = Meet(["bruna", "tavi"], "snow-plough");
        var bruna = fight.Heroes[0];
        var (door, cleanSheet) = (bruna.Own(), bruna.AbilitySet.AddAbility(Arena.Asset<Ability>("abilities/bruna/clean-sheet")));
        Answer(door, stops: true);
        Answer(door, stops: false);
        Answer(door, stops: true);
        Answer(cleanSheet, stops: false);
        Answer(door, stops: true);
        Arena.For(0.3f);
        fight.Heroes[1].Stats.SetHealth(0);
        Answer(door, stops: true, opens: false);
        fight.Foes[0].ModifyShield(fight.Foes[0].GetMaxHealth() * 0.1f);
        Answer(cleanSheet, stops: true);

        void Answer(Ability ability, bool stops, bool? opens = null)
        {
            Arena.Until(() => !GreatBlows.IsAnyWoundUp(Combat), 5);
            var blow = AwaitBlow(40);
            Assert.False(GreatBlows.IsAnswered(blow, fight.Heroes));
            fight.Party.ModifyMana(100);
            ability.Recharge();
            Arena.For(0.3f);
            Assert.Equal(stops, GreatBlows.Stops(ability, blow));
            ability.StartChannelling(target: null);
            Assert.Equal(stops, GreatBlows.IsAnswered(blow, fight.Heroes));
            AwaitEnd(blow);
            Assert.Equal(stops, blow.WasCalledOff);
            Assert.Equal(opens ?? stops, GreatBlows.FindOpening(fight.Foes[0]) != null);
        }
    }

    /// <summary>A squad in which only one hero makes foes dizzy can plan by its rule too: each of its blows asks for another hero.</summary>
    [Fact]
    public void A_wary_foe_remembers_the_only_trick_there_is_until_it_has_asked_for_something_else()
    {
        var fight = Begin(["bruna", "odell"], ["landlord"], power: 100);
        var (bruna, odell, wariness) = (fight.Heroes[0].Own(), fight.Heroes[1].Own(), GreatBlows.WarinessOf(fight.Foes[0])!);
        wariness.LearnsTricks = true;
        fight.Heroes[0].Stats.SetHealth(fight.Heroes[0].Stats.GetMaxHealth() / 2);
        foreach (var (answer, wanted) in (ReadOnlySpan<(Ability, BlowAnswer)>)[(bruna, BlowAnswer.Stop), (odell, BlowAnswer.Heal), (bruna, BlowAnswer.Stop)])
        {
            var blow = AwaitBlow(40);
            Assert.Equal(wanted, GreatBlows.AnswerTo(blow));
            Assert.Equal(answer != bruna, wariness.HasSeenThrough(bruna));
            fight.Party.ModifyMana(100);
            answer.Recharge();
            Arena.For(0.3f);
            answer.StartChannelling(answer == odell ? blow.AimedAt : null);
            AwaitEnd(blow);
            Assert.True(blow.WasCalledOff);
        }
    }

    /// <summary>Their words tell players to break it. Whoever has done so must not be hit all the same, nor need another card.</summary>
    [Theory]
    [InlineData("landlord", "Rent Is Due")]
    [InlineData("janitor-mummy", "Big Flush")]
    public void Whoever_breaks_the_shield_of_a_foe_that_winds_up_stops_it_also_by_a_trick_that_it_knows(string name, string blowName)
    {
        var fight = Meet(["bruna", "tavi"], name);
        var (foe, door) = (fight.Foes[0], fight.Heroes[0].Own());
        GreatBlows.WarinessOf(foe)!.LearnsTricks = true;
        AwaitBlow(40);
        if (foe.Shield == 0)
        {
            door.StartChannelling(target: null);
            Arena.For(1);
            Assert.True(GreatBlows.WarinessOf(foe)!.HasSeenThrough(door));
        }
        foe.SetHealth(foe.GetMaxHealth() * 0.48f);
        Arena.Until(() => GreatBlows.FindWoundUp(Combat).Any(blow => blow.BaseModule.Name == blowName), 60);
        var blow = GreatBlows.FindWoundUp(Combat).Single();
        Arena.For(0.5f);
        Assert.Equal(BlowAnswer.Strike, GreatBlows.FindUse(door, blow));
        foe.ModifyHealth(new HealthChangedSource(fight.Heroes[0].Stats, 1 - foe.Shield));
        Assert.Equal(AbilityPhase.Casting, blow.State.Phase);

        fight.Heroes[0].Stats.AddStatModifier(Stat.Attack, 20, isMultiplier: false, modifyBase: false);
        door.StartChannelling(target: null);
        AwaitEnd(blow);
        Assert.True(blow.WasCalledOff);
        Assert.NotNull(GreatBlows.FindOpening(foe));
    }

    /// <summary>His lodgers stand nearer, and the card that strikes him is the weakest of all.</summary>
    [Theory]
    [InlineData(240, false)]
    [InlineData(240, true)]
    [InlineData(340, false)]
    [InlineData(340, true)]
    public void The_rent_is_paid_by_whoever_only_watches_and_not_by_whoever_presses_what_strikes_the_landlord(int power, bool isPressed)
    {
        var fight = Begin(["bruna", "pim", "odell"], ["landlord"], power);
        Arena.For(3);
        fight.Foes[0].SetHealth(fight.Foes[0].GetMaxHealth() * 0.49f);
        Arena.Until(() => fight.Foes[0].Shield > 0, 10);
        var blow = GreatBlows.FindWoundUp(Combat).Single();
        Arena.For(1.5f);
        Assert.Equal(BlowAnswer.Strike, GreatBlows.FindUse(fight.Heroes[0].Own(), blow));
        if (isPressed) PressFirstCard();
        Arena.Until(() => blow.State.Phase != AbilityPhase.Casting, 6);
        Assert.Equal(isPressed, blow.WasCalledOff);
        Assert.Equal(0, fight.Foes[0].Shield);
    }

    [Fact]
    public void The_landlord_asks_for_healing_only_when_somebody_looks_hurt()
    {
        var hero = Meet(["bruna", "odell"], "landlord").Heroes[0].Stats;
        Throughout(seconds: 25, () => Assert.DoesNotContain(GreatBlows.FindWoundUp(Combat), static blow => GreatBlows.AnswerTo(blow) == BlowAnswer.Heal));
        hero.SetHealth(hero.GetMaxHealth() / 2);
        Assert.Equal(hero, AwaitBlow(20, BlowAnswer.Heal).AimedAt);
    }

    /// <summary>Players plan by who stops great blows.</summary>
    [Theory]
    [InlineData("bruna")]
    [InlineData("dom")]
    [InlineData("kez")]
    [InlineData("rook")]
    [InlineData("tavi")]
    public void Who_stops_great_blows_stops_every_one_until_its_clock_has_run_out_however_far_it_is_and_whoever_stands_closer_by(string name)
    {
        List<string> failures = [];
        foreach (bool isCharged in (bool[])[false, true])
        {
            foreach (float metres in (float[])[2, 7, 13])
            {
                foreach (float left in (float[])[1.5f, 0.06f])
                {
                    var fight = Meet(new Lineup([name, "odell"], ["creaky-chair", "dust-bunny", "dust-bunny", "dust-bunny", "dust-bunny"], [], Power: 200, isCharged));
                    var (hero, chair) = (fight.Heroes[0], fight.Foes[0]);
                    var blow = AwaitBlow();
                    Arena.Until(() => blow.RemainingCharge <= left, 4);
                    hero.Movement.WarpTo(chair.Transform.Position - new Vector3(0, 0, metres));
                    foreach (var (i, bunny) in fight.Foes.Skip(1).Index()) bunny.Transform.Position = hero.Transform.Position + new Vector3(i - 1.5f, 0, 1);
                    PressFirstCard();
                    AwaitEnd(blow);
                    if (!blow.WasCalledOff) failures.Add($"{metres} m away, {left} s before, {(isCharged ? "charged" : "usual")}");
                }
            }
        }
        Assert.Empty(failures);
    }

    /// <summary>Some foes ask for any card. Whoever is named for them comes in time too, charged or not.</summary>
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
                var fight = Meet(new Lineup([name, "odell"], [foe, "dust-bunny"], [], Power: 200, isCharged));
                var (hero, maker) = (fight.Heroes[0], fight.Foes[0]);
                hero.Stats.AddStatModifier(Stat.Attack, 5, isMultiplier: false, modifyBase: false); // what hurts nobody stops nobody
                var blow = AwaitBlow(40);
                Arena.Until(() => blow.RemainingCharge <= 0.3f, 6);
                hero.Movement.WarpTo(maker.Transform.Position - new Vector3(0, 0, 6));
                fight.Foes[1].Transform.Position = hero.Transform.Position + new Vector3(1, 0, 1);
                bool isSaid = hero.ReadyCard is { } card && GreatBlows.FindUse(card, blow) != null;
                if (isSaid) named++;
                PressFirstCard();
                AwaitEnd(blow);
                if (isSaid && !blow.WasCalledOff) failures.Add($"{name}, {(isCharged ? "charged" : "usual")}");
            }
        }
        Assert.Empty(failures);
        Assert.True(named >= 5, $"{named} cards could be named.");
    }

    [Theory]
    [InlineData("bruna", false)]
    [InlineData("kez", false)]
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

    [Fact]
    public void Nobody_who_stands_open_dodges_a_card_however_nimble()
    {
        var foe = Meet(["bruna", "odell"], "bat-choir").Foes[0];
        foe.Config!.BaseEvasion = 1;
        var blow = AwaitBlow();
        Assert.True(IsDodged(AbilityType.PhysicalAbility));
        blow.Cancel();
        Arena.Frame();
        Assert.NotNull(GreatBlows.FindOpening(foe));
        Assert.False(IsDodged(AbilityType.PhysicalAbility));
        Assert.True(IsDodged(AbilityType.BasicAttack));

        bool IsDodged(AbilityType type) => foe.ModifyHealth(new HealthChangedSource(null, -1) { AbilityType = type })!.Dodged;
    }

    [Fact]
    public void Whoever_is_pressed_on_the_way_to_somebody_else_stands_still_until_it_has_struck()
    {
        var fight = Meet(["bruna", "odell"], "creaky-chair");
        var (bruna, chair) = (fight.Heroes[0], fight.Foes[0]);
        var blow = AwaitBlow();
        bruna.Movement.WarpTo(chair.Transform.Position - new Vector3(0, 0, 4.8f));
        bruna.Movement.NavigateTo(chair.Transform.Position - new Vector3(0, 0, 12));
        PressFirstCard();
        AwaitEnd(blow);
        Assert.True(blow.WasCalledOff);
    }

    [Fact]
    public void Whoever_is_pressed_far_from_a_great_blow_runs_there_and_strikes_nobody_before()
    {
        var fight = Meet(["bruna", "odell"], "creaky-chair", "dust-bunny");
        var (bruna, door, chair) = (fight.Heroes[0], fight.Heroes[0].Own(), fight.Foes[0]);
        var blow = AwaitBlow();
        var towards = bruna.Transform.Position - chair.Transform.Position;
        bruna.Movement.WarpTo(chair.Transform.Position + towards * (8 / towards.Length()));
        fight.Foes[1].Transform.Position = bruna.Transform.Position + new Vector3(0, 0, 1);
        Assert.True(GreatBlows.Stops(door, blow));
        PressFirstCard();
        Arena.For(0.1f);
        Assert.Equal(AbilityPhase.Idle, door.State.Phase);
        Assert.True(GreatBlows.IsAnswered(blow, fight.Heroes));
        AwaitEnd(blow);
        Assert.True(blow.WasCalledOff);
    }

    /// <summary>Also at the last moment, and by somebody who has just turned away.</summary>
    [Theory]
    [InlineData(0.4f)]
    [InlineData(0.7f)]
    [InlineData(1.2f)]
    public void However_far_a_hero_has_to_run_the_blow_waits_if_the_card_said_that_it_stops_it(float left)
    {
        var fight = Meet(["bruna", "odell"], "creaky-chair");
        var (bruna, chair) = (fight.Heroes[0], fight.Foes[0]);
        var blow = AwaitBlow();
        Arena.Until(() => blow.RemainingCharge < left, 4);
        var away = new Vector3(0, 0, -1);
        float metres = 12;
        do bruna.Movement.WarpTo(chair.Transform.Position + away * (metres -= 0.1f));
        while (!GreatBlows.Stops(bruna.Own(), blow));
        bruna.Movement.NavigateTo(chair.Transform.Position + away * 16);
        PressFirstCard();
        Assert.Same(blow, bruna.RunsToStop);
        AwaitEnd(blow);
        Assert.True(blow.WasCalledOff);
    }

    [Fact]
    public void Who_gets_dizzy_on_the_way_to_a_great_blow_has_not_been_pressed_without_a_word()
    {
        var fight = Meet(["bruna", "odell"], "creaky-chair");
        var (bruna, chair) = (fight.Heroes[0], fight.Foes[0]);
        AwaitBlow();
        bruna.Movement.WarpTo(chair.Transform.Position - new Vector3(0, 0, 9));
        List<AbilityAvailabilityState> told = [];
        using var telling = bruna.AbilitySet.AbilityCastFailed.Subscribe(told.Add);
        PressFirstCard();
        MakeDizzy(bruna.Stats);
        Arena.For(0.2f);
        Assert.Equal([AbilityAvailabilityState.AbilityDisabled], told);
    }

    /// <summary>No press may vanish without a word.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Who_is_on_the_way_when_somebody_else_stops_a_great_blow_stops_the_next_one_or_says_that_none_is_left(bool isAnother)
    {
        var fight = Meet(["bruna", "odell"], "creaky-chair", "creaky-chair");
        var bruna = fight.Heroes[0];
        Arena.For(3);
        Ability[] blows = [.. fight.Foes.Select(static chair => GreatBlows.Of(chair).First())];
        bruna.Movement.WarpTo(fight.Foes[0].Transform.Position - new Vector3(0, 0, 8));
        foreach (var blow in isAnother ? blows : blows[..1]) blow.StartChannelling(fight.Heroes[1].Stats);
        int spared = 0;
        using var telling = bruna.ObserveSpared.Subscribe(_ => spared++);
        PressFirstCard();
        var first = bruna.RunsToStop!;
        Arena.For(0.3f);
        first.Cancel();
        Arena.For(0.1f);
        Assert.Equal(isAnother ? 0 : 1, spared);
        var second = Array.Find(blows, blow => blow != first)!;
        Assert.Equal(isAnother ? second : null, bruna.RunsToStop);
        if (!isAnother) return;
        AwaitEnd(second);
        Assert.True(second.WasCalledOff);
    }

    /// <summary>Nobody moves by themselves in somebody else's showtime. What was rushed before must not last into the next room.</summary>
    [Fact]
    public void Nobody_rushes_on_when_the_great_blow_is_over_not_even_in_a_showtime()
    {
        var fight = Meet(["bruna", "odell"], "creaky-chair");
        var (bruna, odell) = (fight.Heroes[0], fight.Heroes[1]);
        var blow = AwaitBlow();
        bruna.Movement.WarpTo(fight.Foes[0].Transform.Position - new Vector3(0, 0, 9));
        PressFirstCard();
        Arena.For(0.1f);
        Assert.True(bruna.Object.Get<Walker>()!.MindsNobody);
        Combat.RegisterShowTimeEvent(odell.Stats, odell.Own());
        Arena.For(0.1f);
        blow.Cancel();
        Arena.For(0.1f);
        Assert.False(bruna.Object.Get<Walker>()!.MindsNobody);
    }

    /// <summary>Of a bunch that strikes together the card says that it stops them all.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(-1)]
    public void Whoever_runs_to_one_of_a_bunch_stops_all_that_their_card_reaches(int side)
    {
        var fight = Meet(["bruna", "odell"], "creaky-chair", "creaky-chair");
        var (bruna, chairs) = (fight.Heroes[0], fight.Foes);
        Arena.For(3);
        chairs[1].Transform.Position = chairs[0].Transform.Position + new Vector3(0, 0, 2.5f * side);
        bruna.Movement.WarpTo(chairs[0].Transform.Position - new Vector3(0, 0, 9));
        Ability[] blows = [.. chairs.Select(static chair => GreatBlows.Of(chair).First())];
        foreach (var blow in blows) blow.StartChannelling(fight.Heroes[1].Stats);
        Arena.For(0.9f);
        PressFirstCard();
        Assert.NotNull(bruna.RunsToStop);
        Assert.All(blows, blow => Assert.True(GreatBlows.IsAnswered(blow, fight.Heroes)));
        foreach (var blow in blows) AwaitEnd(blow);
        Assert.All(blows, static blow => Assert.True(blow.WasCalledOff));
    }

    [Fact]
    public void A_heal_that_was_pressed_in_time_stops_a_blow_however_slowly_it_works()
    {
        var fight = Meet(new Lineup(["bruna", "odell"], ["staring-portrait"], [], Power: 200, Charged: true));
        var (bruna, odell) = (fight.Heroes[0], fight.Heroes[1]);
        var lullaby = odell.AbilitySet.Supercharge!;
        bruna.Stats.SetHealth(bruna.Stats.GetMaxHealth() * 0.5f);
        var blow = AwaitBlow(40);
        odell.Stats.AddStatModifier(Stat.Attack, 1, isMultiplier: false, modifyBase: false); // next to nothing
        Assert.Equal(BlowAnswer.Heal, GreatBlows.FindUse(lullaby, blow));
        lullaby.StartChannelling(lullaby.TargetModule.CheckForTarget());
        AwaitEnd(blow);
        Assert.True(blow.WasCalledOff);
    }

    /// <summary>Any card would do it. Those with a red hand are known for it, and healers and full supercharges are better kept.</summary>
    [Theory]
    [InlineData("juno", "pim", "bruna", "kez", "odell")]
    [InlineData("corin", "dom", "juno", "marlo", "bruna")]
    [InlineData("juno", "kez", "odell")] // and healers are no second choice
    public void Of_many_cards_that_would_do_it_all_are_marked_and_one_that_stops_rings_is_the_best(params string[] heroes)
    {
        var fight = Meet(heroes, "snow-pup/lodger");
        var blow = AwaitBlow(40);
        Arena.For(0.3f);
        var answers = Arena.Service<BlowAnswerService>();
        Assert.Equal(fight.Heroes.Where(hero => GreatBlows.FindUse(hero.Own(), blow) != null), fight.Heroes.Where((_, slot) => answers.FindUse(slot) != null));
        Assert.True(GreatBlows.Stuns(fight.Heroes[answers.Best!.Value].Own()));
    }

    /// <summary>Then it asks to be pressed, as one that heals does.</summary>
    [Fact]
    public void A_card_that_shields_helps_whoever_is_about_to_fall_and_has_no_shield()
    {
        var fight = Meet(["tavi", "marlo"], "dust-bunny");
        var (wrap, marlo) = (fight.Heroes[0].Own(), fight.Heroes[1].Stats);
        Assert.False(Rescue.Helps(wrap));
        marlo.SetHealth(marlo.GetMaxHealth() * 0.2f);
        Assert.True(Rescue.Helps(wrap));
        marlo.ModifyShield(100);
        Assert.False(Rescue.Helps(wrap));
    }

    [Fact]
    public void Nobody_is_warned_of_a_blow_that_only_heals_its_makers_friends()
    {
        var fight = Meet(["bruna", "odell"], "bat-choir", "creaky-chair");
        var door = fight.Heroes[0].Own();
        door.StartChannelling(target: null);
        Arena.For(4);
        foreach (var foe in fight.Foes)
        {
            var blow = GreatBlows.Of(foe).First();
            blow.StartChannelling(foe);
            Assert.Equal(blow.TargetType != AbilityTargetType.Ally, GreatBlows.IsHopeless(blow, fight.Heroes));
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
        Assert.False(IsHopelessAfter(0.1f));
        Assert.True(IsHopelessAfter(4));
        Arena.Until(() => door.RemainingCharge < 1, 10);
        Assert.False(IsHopelessAfter(0));
        Arena.For(2);
        fight.Party.ModifyMana(-200);
        Assert.False(IsHopelessAfter(0));

        bool IsHopelessAfter(float seconds)
        {
            Arena.For(seconds);
            blow.StartChannelling(fight.Heroes[1].Stats);
            bool isHopeless = GreatBlows.IsHopeless(blow, fight.Heroes);
            blow.Cancel();
            return isHopeless;
        }
    }
}
