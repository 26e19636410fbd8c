/*
 * Checks which word, mark or colour the cards, signs and health bars show when several things
 * compete for attention. Each test makes a QuietFight and brings about one situation by hand:
 * health is set, cards are dealt or spent, a foe's blow is started. Then it lets a moment pass, so
 * that the display can follow, and reads the panels. Odell's card is played with key 1, and
 * Bruna's supercharge with key 2. The waits also move the fight on, so the order of the steps
 * inside a test matters.
 */
using Engine.Ui;
using Fights;
using Talvik.Abilities;
using Talvik.Fight;
using Talvik.Roster;
using Talvik.Screens.CombatHud;
using Talvik.Stats;
using Talvik.StatusEffects;

namespace Game.Tests.Screens;

/// <summary>What a card says when there are several things to say.</summary>
public class CardWordTests
{
    [Fact]
    public void A_trap_goes_before_a_call_to_the_hero()
    {
        using var fight = new QuietFight();
        fight.GetReady();
        Give(fight, "called", seconds: 3);
        // WordsOf waits 0.2 seconds each time, so "called", which lasts 3, still runs when "Wait!"
        // takes its place.
        Assert.Equal("Answer!", WordsOf(fight));
        Assert.Equal("Answer!", fight.Read("signs/hero/tag"));
        GreatBlows.Of(fight.Foe("cactus-kid")).First(static blow => GreatBlows.AnswerTo(blow) == BlowAnswer.Wait)
            .StartChannelling(fight.Bruna.Stats);
        Assert.Equal("Wait!", WordsOf(fight));
    }

    /// <summary>Players pressed the card of whoever was caught, or nothing at all.</summary>
    [Fact]
    public void Whoever_is_snowed_in_is_freed_by_the_card_that_wears_the_shovel()
    {
        using var fight = new QuietFight();
        fight.GetReady();
        var snow = fight.Foe("madame-avalanche/snow-heap");
        // The heap is given as the source of the status. The same foe must be what Odell digs at
        // below.
        fight.Bruna.Stats.StatusEffects!.AddStatusEffect(
            new StatusEffectConfig(fight.Play.Asset<StatusEffect>("statuses/snowed-in"), 1, isMultiplier: false, duration: 9), source: snow);
        fight.Play.For(0.2f);
        // The shovel is on the card of the one who can help, and not on that of Bruna, who is
        // caught.
        Assert.Equal((true, false),
            (fight.Play.Ui.TryFind(QuietFight.OdellsPanel + "/shovel") != null, fight.BrunasPanel.Find("shovel")!.ActiveInScene));
        Assert.Equal("Free me!", fight.Read("signs/hero/tag"));
        Assert.Equal("0", fight.Read($"{QuietFight.OdellsPanel}/price")); // players saved their mana, and lost whom they could have freed
        fight.Play.Press("<Keyboard>/1");
        fight.Play.For(0.2f);
        Assert.Same(snow, fight.Odell.Digs);
        // The key made Odell dig instead of casting, so his card is still ready.
        Assert.Equal(AbilityPhase.Idle, fight.Odell.AbilitySet.UsualCard!.Phase);
        Assert.Null(fight.Play.Ui.TryFind(QuietFight.OdellsPanel + "/shovel"));
    }

    /// <summary>Players never noticed what they had learnt. Named each time, it hid what the card had to say.</summary>
    [Fact]
    public void A_skill_that_answers_by_itself_is_named_the_first_time_and_never_while_a_foe_asks_for_something()
    {
        using var fight = new QuietFight();
        // Her list is cut down to one attack and this skill, so that Single below finds exactly
        // one passive ability.
        fight.Bruna.AbilitySet.SetActionList([fight.Bruna.Config.Attacks[0], fight.Play.Asset<Ability>("abilities/bruna/good-hands")]);
        var chair = fight.Foe("creaky-chair");
        GreatBlows.Of(chair).First().StartChannelling(fight.Bruna.Stats);
        // A trigger while the chair winds up is not named, and does not count as the first time
        // either: the next one, after the chair has fallen, still is.
        Assert.False(IsNamed());
        chair.SetHealth(0);
        fight.Play.For(1);
        Assert.True(IsNamed());
        // Long enough for the first naming to leave the panel. A name read after this would come
        // from the new trigger.
        fight.Play.For(3);
        Assert.False(IsNamed());

        bool IsNamed()
        {
            // The card is told of the trigger directly, so the test need not wait for the skill to
            // act.
            fight.BrunasPanel.Get<CharacterCard>()!.OnPassiveTrigger(fight.Bruna.AbilitySet.Abilities.OfType<PassiveAbility>().Single());
            fight.Play.Frame();
            return fight.Read("heroes")!.Contains("Good Block");
        }
    }

    [Theory]
    [InlineData("odell/tea-time", "Help!")]
    [InlineData("tavi/bubble-wrap", "Shield!")]
    public void A_card_says_in_which_way_it_helps_whoever_is_about_to_fall(string card, string says)
    {
        using var fight = new QuietFight();
        // Bruna gets the card in question, because WordsOf reads her panel.
        fight.Deal(fight.Bruna, $"abilities/{card}");
        fight.GetReady();
        fight.Foe("dust-bunny", ahead: 8);
        fight.Odell.AbilitySet.UsualCard!.Spend(); // or he would be asked
        fight.Odell.Stats.SetHealth(fight.Odell.Stats.GetMaxHealth() * 0.2f);
        Assert.Equal(says, WordsOf(fight));
    }

    /// <summary>
    /// Three potions have to last for a run. They were drunk for heroes whom the healer would have reached in time, and missed at the boss.
    /// </summary>
    [Theory]
    [InlineData(0.35f, null)]
    [InlineData(0.2f, "Help!")]
    public void While_the_healers_card_recharges_a_potion_is_asked_for_only_if_somebody_is_nearly_down(float health, string? says)
    {
        using var fight = new QuietFight();
        fight.Play.Equip();
        fight.GetReady();
        fight.Foe("dust-bunny", ahead: 8);
        // With the healer's card recharging, only a potion could help.
        fight.Odell.AbilitySet.UsualCard!.Spend();
        fight.Odell.Stats.SetHealth(fight.Odell.Stats.GetMaxHealth() * health);
        fight.Play.For(0.2f);
        // At 0.35 of the health the potion is silent and at 0.2 it calls, so the limit lies
        // between the two.
        Assert.Equal(says, fight.Read("potions/potion-button/heal"));
    }

    /// <summary>Somebody fell to plain hits in a boss's last act, with three potions at hand and no word about them.</summary>
    [Fact]
    public void While_only_answers_hurt_a_boss_a_potion_still_calls_for_whoever_is_nearly_down_and_cards_do_not()
    {
        using var fight = new QuietFight();
        fight.Play.Equip();
        fight.GetReady();
        // The values set next put the knight into the state in which cards hardly hurt him and
        // only answers count.
        var knight = fight.Foe("sir-rattle");
        (knight.Held, knight.LeftToCards) = (1, 0.03f);
        fight.Bruna.Stats.SetHealth(fight.Bruna.Stats.GetMaxHealth() * 0.2f);
        fight.Play.For(0.2f);
        // Bruna has 0.2 of her health, so the potion asks for help, while Odell's healing card
        // must say nothing in this state.
        Assert.Equal(("Help!", null), (fight.Read("potions/potion-button/heal"), fight.Read(QuietFight.OdellsPanel + "/heal")));
    }

    /// <summary>The bar under a card is what players look at, and a shield is why it does not move.</summary>
    [Fact]
    public void The_bar_of_a_card_shows_a_shield_for_as_long_as_it_takes_blows()
    {
        using var fight = new QuietFight();
        var foe = fight.Foe("dust-bunny", ahead: 8);
        fight.Odell.Stats.ModifyShield(100);
        var strip = fight.Play.Ui.Find(QuietFight.OdellsPanel + "/health/fill/shield");
        // Each blow takes 60 from a shield of 100. The strip is full at first, shows 0.4 when 40
        // are left, and is hidden once the second blow has used up the rest. No time passes
        // between blow and check, so it has to follow at once.
        foreach (float left in new[] { 1, 0.4f, 0 })
        {
            Assert.Equal((left > 0, left), (strip.ActiveInScene, strip.Get<Image>()!.FillAmount));
            fight.Odell.Stats.ModifyHealth(new HealthChangedSource(foe, -60) { AbilityType = AbilityType.BasicAttack });
        }
    }

    /// <summary>Nobody is to wonder why a bar stands still.</summary>
    [Fact]
    public void A_boss_whom_nothing_hurts_for_now_is_locked_up_and_a_card_that_would_strike_him_is_kept()
    {
        using var fight = new QuietFight();
        fight.GetReady();
        fight.Bruna.AbilitySet.SetActionList([.. fight.Bruna.Config.Attacks, fight.Play.Asset<Ability>("abilities/rook/frisbee")]);
        // Fully charged, so that a refusal cannot be due to missing charge.
        fight.Bruna.AbilitySet.Supercharge!.ChargeModule.FullyCharge();
        var knight = fight.Foe("sir-rattle");
        // Free, held and free again: the last round proves that the lock also goes away.
        foreach (float held in new[] { 0, 1, 0 })
        {
            (knight.Held, knight.LeftToCards) = (held, held > 0 ? 0.03f : 0); // like a great boss
            fight.Play.For(0.1f);
            var bars = fight.Play.Loop.Scenes.FindAll<EntityHealthBar>().Where(bar => bar.Owner == knight).ToArray();
            Assert.NotEmpty(bars);
            Assert.All(bars, static bar => Assert.False(IsLocked(bar))); // it baffled players where something new began a second later
            // With the 0.1 seconds above, the lock has had 2.8 seconds to appear, or 0.3 to stay
            // away.
            fight.Play.For(held > 0 ? 2.7f : 0.2f);
            Assert.All(bars, bar => Assert.Equal(held > 0, IsLocked(bar)));
            Assert.Equal(held > 0, knight.Object.Find("low/shelter")!.ActiveInScene);
            // What follows is about a boss who is held, so only the middle round gets there.
            if (held == 0) continue;
            fight.Play.Press("<Keyboard>/2");
            fight.Play.For(0.2f);
            Assert.Equal("Can't be hurt yet. Card kept!", fight.Read("hud/refusal"));
            // Refused means kept: the card has not been started and is still ready.
            Assert.Equal(AbilityPhase.Idle, fight.Bruna.AbilitySet.Supercharge!.Phase);
            Assert.Equal("Can't be hurt yet", Why());
            // The reasons outrank one another. A living helper replaces "Can't be hurt yet", and a
            // blow that can be stopped replaces the helper.
            var helper = fight.Foe("dust-bunny", ahead: 8);
            Assert.Equal("Beat the others first", Why());
            Assert.Empty(fight.Play.Ui.Proofread());
            var blow = GreatBlows.Of(knight).First();
            blow.StartChannelling(fight.Bruna.Stats);
            Assert.Equal("Stop!", Why());
            blow.Cancel();
            // The helper has to be gone before the last round, which is again about the knight
            // alone.
            helper.Fell(by: fight.Bruna.Stats);
        }

        string? Why()
        {
            // The bar needs a moment to take up a new reason before it is read.
            fight.Play.For(0.1f);
            return fight.Read("boss/root/bar/shelter/why");
        }

        static bool IsLocked(EntityHealthBar bar) => bar.Object.Find("root/bar/shelter")!.ActiveInScene;
    }

    /// <summary>
    /// Kez can learn to shield herself with her rocket. That does nothing for the foe whom it strikes, nor for her friends.
    /// </summary>
    [Fact]
    public void A_card_that_shields_only_its_own_hero_is_not_offered_to_others()
    {
        using var fight = new QuietFight();
        var skills = fight.Play.Asset<CharacterConfig>("characters/kez").SkillTree!.Branches
            .SelectMany(static branch => branch.SkillTreeNodes);
        // From Kez's whole skill tree only the modifiers with a shield module are kept, and Bruna
        // gets them together with Kez's card.
        fight.Bruna.AbilitySet.SetAbilityModifiers([.. skills.SelectMany(static skill => skill.AbilityModifiers)
            .Where(static skill => skill.Module is AbilityShieldModule)]);
        fight.Deal(fight.Bruna, "abilities/kez/rocket-ride");
        fight.GetReady();
        // Odell's own card is out of the way, so he cannot simply help himself.
        fight.Odell.AbilitySet.UsualCard!.Spend();
        var foe = fight.Foe("dust-bunny");
        foe.SetHealth(foe.GetMaxHealth() * 0.3f);
        fight.Odell.Stats.SetHealth(fight.Odell.Stats.GetMaxHealth() * 0.2f);
        // Odell at 0.2 and the foe at 0.3 of their health are both in need, but the shield would
        // reach neither. Only when Bruna herself is low does her card speak up.
        Assert.Equal("", WordsOf(fight));
        fight.Bruna.Stats.SetHealth(fight.Bruna.Stats.GetMaxHealth() * 0.2f);
        Assert.Equal("Shield!", WordsOf(fight));
    }

    /// <summary>Whoever shields somebody with the last card that stops great blows has nothing left for the next one.</summary>
    [Theory]
    [InlineData("creaky-chair", false, "")]
    [InlineData("creaky-chair", true, "Shield!")]
    [InlineData("dust-bunny", false, "Shield!")]
    public void A_card_that_also_stops_great_blows_asks_to_shield_only_if_none_can_come_or_another_is_ready(
        string foe, bool isOtherReady, string says)
    {
        using var fight = new QuietFight();
        fight.Deal(fight.Bruna, "abilities/bruna/clean-sheet");
        fight.Deal(fight.Odell, "abilities/bruna/door-slam");
        fight.GetReady();
        fight.Foe(foe, ahead: 8);
        fight.Bruna.AbilitySet.Supercharge!.Recharge();
        // Facing the chair, which has a blow to be stopped, Bruna's card is the last answer once
        // Odell's is spent, so it keeps silent. If his is ready, or the foe is a dust-bunny, she
        // may shield.
        if (!isOtherReady) fight.Odell.AbilitySet.UsualCard!.Spend();
        fight.Odell.Stats.SetHealth(fight.Odell.Stats.GetMaxHealth() * 0.2f);
        Assert.Equal(says, WordsOf(fight));
    }

    [Fact]
    public void Ice_is_seen_on_each_foe_who_wears_it()
    {
        using var fight = new QuietFight();
        fight.GetReady();
        var ice = new StatusEffectConfig(fight.Play.Asset<StatusEffect>("statuses/chilly"), 0.9f, isMultiplier: true, duration: 9);
        // Two of the three are of the same kind, so badges must belong to a single foe and not to
        // its kind.
        BaseStats[] foes = [fight.Foe("creaky-chair"), fight.Foe("dust-bunny"), fight.Foe("dust-bunny", ahead: 9)];
        foreach (object card in (object[])["one", "another"]) // no foe wears the same badge twice
            foreach (var foe in foes) foe.StatusEffects!.AddStatusEffect(ice, source: card);
        fight.Play.For(0.4f);
        // Sequences are compared by order and length: three foes with two sources each must give
        // three badges, one per foe.
        Assert.Equal(foes, fight.Play.Loop.Scenes.FindAll<StatusEffectViewModel>()
            .Select(static icon => icon.Object.GetAbove<EntityHealthBar>()!.Owner));
    }

    /// <summary>The healer's card asked to be kept while somebody was dying.</summary>
    [Theory]
    [InlineData(0.9f, null, true)]
    [InlineData(0.35f, null, true)]
    [InlineData(0.2f, "Help!", false)]
    public void The_only_healer_is_kept_for_what_a_foe_will_ask_unless_somebody_is_nearly_down(float health, string? says, bool isSoon)
    {
        using var fight = new QuietFight();
        fight.Deal(fight.Bruna, "abilities/pim/unlabelled-flask"); // nobody else answers it
        fight.GetReady();
        // Blocks keep plain hits from felling the vulture before it has announced anything.
        fight.Foe("vulture", ahead: 8).ModifyAttackBlocks(99);
        // Nobody loses health while the test waits, so the share set below is still true when the
        // card is read.
        foreach (var hero in fight.Party.Members) hero.Stats.IgnoreDamage = true;
        fight.Bruna.Stats.SetHealth(fight.Bruna.Stats.GetMaxHealth() * health);
        fight.Play.Until(() => GreatBlows.FindForetold(fight.Play.Service<CombatService>()) != null, seconds: 20);
        fight.Play.For(2.2f);
        // At 0.9 and 0.35 the card is marked as needed soon and does not call. At 0.2 the call for
        // help replaces that mark.
        Assert.Equal((says, isSoon), (fight.Read(QuietFight.OdellsPanel + "/heal"), fight.Play.Ui.TryFind(QuietFight.OdellsPanel + "/soon") != null));
    }

    /// <summary>Nobody is to wonder why a card that had just been played is ready. A storm only marks whoever it asks for.</summary>
    [Fact]
    public void A_friend_who_makes_a_card_ready_at_once_flashes_up_on_it_and_a_foe_does_not()
    {
        using var fight = new QuietFight();
        fight.GetReady();
        var landlord = fight.Foe("landlord");
        var card = fight.Bruna.AbilitySet.UsualCard!;
        var gift = fight.BrunasPanel.Find("gift")!.Get<CanvasGroup>()!;
        // The card has to be recharging, or there would be nothing to make ready.
        card.Spend();
        var help = Make.Ability(onCast: new AbilityRechargeModule());
        help.TargetModule = new AbilityTargetGlobalModule().With("targetType", AbilityTargetType.Ally).With("maxRange", 20f);
        // The helping ability comes second in the list, which is why index 1 is cast below.
        fight.Odell.AbilitySet.SetActionList([fight.Odell.Config.Attacks[0], help]);
        fight.Odell.AbilitySet.Abilities[1].InstantCast(target: null);
        fight.Play.Frame();
        Assert.Equal(AbilityPhase.Idle, card.Phase);
        Assert.InRange(gift.Alpha, 0.5f, 1);
        // The flash must have faded before the storm begins, since the loop below allows none at
        // all.
        fight.Play.For(1.5f);
        landlord.SetHealth(0.26f * landlord.GetMaxHealth());
        fight.BeginStorm(landlord);
        // Polled until the storm asks for a blow to be stopped. Other blows are cancelled and the
        // card is spent again, so that it is the storm that makes it ready. The assertion runs at
        // every poll and would catch even a short flash.
        fight.Play.Until(() =>
        {
            Assert.Equal(0, gift.Alpha);
            var blow = GreatBlows.FindWoundUp(fight.Play.Service<CombatService>()).FirstOrDefault(Storm.Has);
            if (blow != null && GreatBlows.CallOf(blow) == BlowAnswer.Stop) return true;
            blow?.Cancel();
            card.Spend();
            return false;
        }, seconds: 40);
        fight.Play.Frame();
        // The card is ready although it had been spent, and yet nothing flashes, because a foe did
        // it.
        Assert.Equal((AbilityPhase.Idle, 0f), (card.Phase, gift.Alpha));
    }

    /// <summary>A fist and "Soon" on one card told players to press it and to keep it.</summary>
    [Fact]
    public void A_card_that_strikes_an_open_foe_says_only_that()
    {
        using var fight = new QuietFight();
        fight.Deal(fight.Bruna, "abilities/pim/unlabelled-flask");
        fight.GetReady();
        var (asking, open) = (fight.Foe("skullball"), fight.Foe("dust-bunny"));
        foreach (var foe in (BaseStats[])[asking, open]) foe.ModifyAttackBlocks(99); // only cards hurt them
        // Once a blow is foretold, "Soon" has a reason to appear. The other foe is opened only
        // then, so that both signs compete.
        fight.Play.Until(() => GreatBlows.FindForetold(asking) != null, seconds: 20);
        fight.Open(open);
        fight.Play.For(1);
        Assert.Equal((true, false), (fight.BrunasPanel.Find("fist")!.ActiveInScene, fight.BrunasPanel.Find("soon")!.ActiveInScene));
    }

    /// <summary>However weak the strike, however nimble the foe, and whoever else stands nearer: the card goes for whom it fells.</summary>
    [Theory]
    [InlineData("corin/bullseye", "staring-portrait")]
    [InlineData("kez/rocket-ride", "dust-bunny")]
    [InlineData("marlo/feedback", "vulture")]
    [InlineData("pim/unlabelled-flask", "dust-bunny")]
    public void A_card_that_would_fell_a_foe_does(string card, string name)
    {
        using var fight = new QuietFight();
        fight.Deal(fight.Odell, $"abilities/{card}");
        fight.GetReady();
        var (foe, nearer) = (fight.Foe(name, ahead: 4), fight.Foe("creaky-chair"));
        // With 250 more health, no single card should fell the foe at first, as the first Look
        // confirms.
        foreach (var other in (BaseStats[])[foe, nearer]) other.AddStatModifier(Stat.MaxHealth, 250, isMultiplier: false, modifyBase: false);
        foe.Set().SetActionList([]); // a vulture would mend itself by each blow
        Assert.False(Look());
        // The loop below takes one percent at a time and stops as soon as Fells agrees. That
        // leaves the foe just within reach, which is the hardest case for the promise.
        var ability = fight.Odell.AbilitySet.UsualCard!;
        while (!Finish.Fells(ability, foe)) foe.SetHealth(foe.Health * 0.99f);
        float left = foe.Health;
        Assert.True(Look());
        // A shield of 1000 puts the foe out of reach, and so does being held, even by 0.01. Each
        // is undone before the next check.
        foe.ModifyShield(1000);
        Assert.False(Look());
        foe.ModifyShield(-foe.Shield);
        foe.Held = 0.01f;
        Assert.False(Look());
        foe.Held = 0;
        // Time has passed in each Look, so the health is set back to the value for which the
        // promise was made.
        foe.SetHealth(left);
        Assert.True(Look());
        using var luck = new ScriptedRandom(0); // that of the foe, who dodges whatever it can
        // FindGoal must choose the foe that can be felled, though the chair stands nearer.
        ability.StartChannelling(fight.Odell.FindGoal(ability));
        fight.Play.For(1.5f);
        Assert.True(foe.IsDead);

        bool Look()
        {
            // The choice is not made at once when health changes, so some time has to pass before
            // it is read.
            fight.Play.For(0.25f);
            return fight.Odell.FoeToFinish == foe;
        }
    }

    /// <summary>Red from half of the health on, it was on so often that players stopped looking.</summary>
    [Theory]
    [InlineData(0.3f, false, false)]
    [InlineData(0.2f, false, true)]
    [InlineData(0.3f, true, true)]
    public void Both_bars_of_a_hero_are_red_only_when_little_is_left_or_an_announced_blow_would_take_it(float health, bool isAnnounced, bool isRed)
    {
        using var fight = new QuietFight();
        var bruna = fight.Bruna.Stats;
        bruna.SetHealth(health * bruna.GetMaxHealth());
        // A health of 0.3 is not low by itself. In the third case the announced blow would take
        // it, and that alone turns the bars red.
        if (isAnnounced)
            GreatBlows.Of(fight.Foe("landlord")).First(static blow => blow.Name == "Service Charge").StartChannelling(target: null);
        fight.Play.For(0.3f);
        var overHead = fight.Play.Loop.Scenes.FindAll<EntityHealthBar>().Single(bar => bar.Owner == bruna).Object;
        var colour = overHead.Find("root/bar/fill")!.Get<Image>()!.Colour;
        // Three places must agree: the panel, the sign over the head and the fill of that bar,
        // which counts as red when it has more red than green.
        Assert.Equal((isRed, isRed, isRed), (fight.BrunasPanel.Find("low")!.ActiveInScene, overHead.Find("root/hero/low")!.ActiveInScene,
            colour.R > colour.G));
    }

    /// <summary>A mark that never leaves is no signal.</summary>
    [Theory]
    [InlineData("creaky-chair", BlowAnswer.Stop, "pim/unlabelled-flask", " hand")]
    [InlineData("skullball", BlowAnswer.Strike, "pim/unlabelled-flask", "hammer ")]
    [InlineData("staring-portrait", BlowAnswer.Heal, "odell/tea-time", "heart ")]
    [InlineData("cactus-kid", BlowAnswer.Wait, "pim/unlabelled-flask", " ")]
    public void While_a_foe_asks_for_something_exactly_those_cards_are_marked_that_do_it(
        string foe, BlowAnswer asked, string odells, string marks)
    {
        using var fight = new QuietFight();
        fight.Deal(fight.Odell, $"abilities/{odells}");
        fight.GetReady();
        var blow = GreatBlows.Of(fight.Foe(foe)).First(blow => GreatBlows.AnswerTo(blow) == asked);
        fight.Play.For(0.2f);
        // Before a foe asks, neither card has a mark, and two empty marks joined by a space leave
        // just the space.
        Assert.Equal(" ", Marks());
        blow.StartChannelling(fight.Bruna.Stats);
        fight.Play.For(0.2f);
        Assert.Equal(marks, Marks());
        // A spent card cannot answer, so its mark has to go. Bruna's comes last in the text, which
        // therefore ends with the space.
        fight.Bruna.AbilitySet.UsualCard!.Spend();
        fight.Play.For(0.2f);
        Assert.EndsWith(" ", Marks());

        // Marks stand in the order of the panels, Odell's before Bruna's: " hand" is a hand on
        // hers alone, "hammer " a hammer on his alone.
        string Marks() => string.Join(' ', fight.Play.Ui.Find("heroes").Children.Select(QuietFight.MarkOf));
    }

    /// <summary>Players took a gift for a threat: both had a hammer and a clock.</summary>
    [Fact]
    public void A_gift_tells_what_players_get_and_a_fist_is_on_the_card_that_takes_it_while_no_foe_asks_for_anything()
    {
        using var fight = new QuietFight();
        fight.Deal(fight.Odell, "abilities/pim/unlabelled-flask");
        fight.GetReady();
        var hourglass = fight.Foe("wildcards/hourglass");
        fight.Play.Until(() => GreatBlows.IsAnyWoundUp(fight.Play.Service<CombatService>()), 10);
        Assert.Equal(("Hit it: readies all cards", "fist"), Look());
        var ring = GreatBlows.Of(fight.Foe("creaky-chair")).First();
        ring.StartChannelling(fight.Bruna.Stats);
        // The threat goes before the gift: its sign replaces the other, and the fist leaves
        // Odell's card, which cannot stop a blow.
        Assert.Equal(("Stop!", ""), Look());
        ring.Cancel();
        Assert.Equal(("Hit it: readies all cards", "fist"), Look());
        fight.Deal(fight.Bruna, "abilities/odell/tea-time");
        // Ready at once, so that Bruna's card can call for help while the gift is still there.
        fight.Bruna.AbilitySet.UsualCard!.Recharge();
        fight.Odell.Stats.SetHealth(fight.Odell.Stats.GetMaxHealth() * 0.2f);
        // Somebody in need does not displace the gift, as it is Bruna's card that can heal him and
        // Odell's that takes the gift.
        Assert.Equal(("Hit it: readies all cards", "fist"), Look());
        Assert.Equal("Help!", WordsOf(fight));
        // The card with the fist has to do what it promised and fell the hourglass within 3
        // seconds.
        fight.Play.Press("<Keyboard>/1");
        fight.Play.Until(() => hourglass.IsDead, 3);

        (string? Sign, string Mark) Look()
        {
            fight.Play.For(0.3f);
            return (fight.Read("signs/stop/tag"), QuietFight.MarkOf(fight.Play.Ui.Find(QuietFight.OdellsPanel)));
        }
    }

    /// <summary>
    /// Without a source, so the status is tied to no foe or hero.
    /// </summary>
    private static void Give(QuietFight fight, string status, float seconds) => fight.Bruna.Stats.StatusEffects!.AddStatusEffect(
        new StatusEffectConfig(fight.Play.Asset<StatusEffect>($"statuses/{status}"), 1, isMultiplier: false, seconds), source: null);

    private static string WordsOf(QuietFight fight)
    {
        // Signs follow the state with a delay, so each reading costs 0.2 seconds of the fight.
        fight.Play.For(0.2f);
        // Only signs that are shown and bear one of these four names count; the price and the rest
        // are left out. With none shown the result is the empty text that some tests expect.
        return string.Join(' ', fight.BrunasPanel.Children
            .Where(static sign => sign is { ActiveInScene: true, Name: "stop" or "heal" or "wait" or "dig" }).Select(fight.Play.Ui.Read));
    }
}
