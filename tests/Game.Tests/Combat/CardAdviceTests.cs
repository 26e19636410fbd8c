/*
 * Checks what CardAdviceService writes on each hero's card at a given moment of a fight, and the
 * mana it marks as kept. Each test of a fight sets one up with Meet or Begin, steers it by setting
 * health, mana and charge directly, often waits for a great blow to be foretold or wound up, and
 * then reads Advice. The entries follow the order of the heroes in the lineup, so slot numbers in
 * the asserts depend on the names passed at the start. Tests about striking an open foe first stop
 * a blow, some of them through StopFirst.
 */
using Engine.Loop;
using Fights;
using Talvik.Abilities;
using Talvik.Fight;
using Talvik.Roster;
using Talvik.StatusEffects;

namespace Game.Tests.Combat;

/// <summary>What cards say between the rings. Players learn it from a few pictures, and then rely on it.</summary>
public sealed class CardAdviceTests : ArenaTests
{
    /// <summary>
    /// Asks the service anew on each read, so a change of health or mana shows at once, without a
    /// frame in between; several asserts rely on that.
    /// </summary>
    private IReadOnlyList<CardAdvice> Advice => Arena.Service<CardAdviceService>().Look();

    /// <summary>However it came to that.</summary>
    [Theory]
    [InlineData(0.49f, true)]
    [InlineData(0.51f, false)]
    public void Healers_are_asked_for_as_soon_as_half_of_a_heros_health_is_gone(float health, bool isAsked)
    {
        var fight = Meet(["bruna", "odell"], "dust-bunny");
        // Enough mana for the healer, so that only the health differs between the rows.
        fight.Party.ModifyMana(100);
        fight.Heroes[0].Stats.SetHealth(health * fight.Heroes[0].Stats.GetMaxHealth());
        Assert.Equal(isAsked, Advice[1].Says == CardSays.Helps);
    }

    /// <summary>Players pressed it as its card was ready, and the shovel had just gone to another one.</summary>
    [Fact]
    public void The_card_with_the_shovel_keeps_it_whichever_are_ready()
    {
        var fight = Begin(["bruna", "pim", "kez", "odell"], ["madame-avalanche"], power: 340);
        MakeHarmless(fight);
        Weaken(fight.Foes[0], 0.7f);
        Arena.Until(() => fight.Heroes.Any(static hero => hero.Load != null), seconds: 20);
        int digger = FindDigger();
        // The worst case for the digger: its own card is empty while the other one that could dig
        // is full.
        fight.Heroes[digger].Own().Spend();
        // Slots 1 and 2 add up to 3, so 3 - digger is the other of the two: 2 for 1, and 1 for 2.
        // Another lineup would need another sum.
        fight.Heroes[3 - digger].Own().Recharge(); // Pim and Kez are free
        Assert.Equal(digger, FindDigger());

        // Single is a check too: it throws when no card, or more than one, offers to free
        // somebody.
        int FindDigger() => Enumerable.Range(0, fight.Heroes.Length).Single(slot => Advice[slot].Says == CardSays.Frees);
    }

    /// <summary>Five cards that said "Soon" told nobody what to keep.</summary>
    [Fact]
    public void Of_several_cards_that_answer_what_comes_next_one_asks_to_be_kept_and_once_it_is_spent_another_does()
    {
        var fight = Meet(["bruna", "rook", "dom", "odell"], "creaky-chair");
        fight.Party.ModifyMana(100);
        Arena.Until(() => GreatBlows.FindForetold(Combat) != null, seconds: 20);
        foreach (var hero in fight.Heroes) hero.Own().Recharge();
        // Three rounds for three cards that answer. In each, exactly one may say "Soon", and
        // spending it has to pass the word to the next; after the third nobody is left to say it.
        for (int left = 3; left > 0; left--)
        {
            // Filled up in each round, so that a card falls silent for its spent charge and not
            // for lack of mana.
            fight.Party.ModifyMana(100);
            int kept = Enumerable.Range(0, fight.Heroes.Length).Single(slot => Advice[slot].Says == CardSays.Soon);
            fight.Heroes[kept].Own().Spend();
        }
        Assert.DoesNotContain(Advice, static card => card.Says == CardSays.Soon);
    }

    /// <summary>A candle melts it. Whoever stands beside the candle does not.</summary>
    [Theory]
    [InlineData("Only hits", "candlewick")]
    [InlineData(null, "candlewick", "creaky-chair")]
    public void Ice_is_praised_only_where_somebody_takes_it(string? deed, params string[] foes)
    {
        var fight = Begin(["pim", "kez", "bruna"], foes);
        MakeHarmless(fight);
        AwaitBlow(answer: BlowAnswer.Strike);
        GetReady(fight);
        Arena.For(0.3f);
        // The candle alone gives "Only hits"; with a chair beside it there is no such remark.
        // IsChoice is checked along with it in both rows, since the remark belongs to cards among
        // which the player chooses, and a null without a choice would prove nothing.
        Assert.Equal((true, deed), (Advice[0].IsChoice, Advice[0].Gain));
    }

    [Theory]
    [InlineData("Makes dizzy", "creaky-chair")]
    [InlineData(null, "creaky-chair", "creaky-chair")]
    public void Nobody_reads_of_many_where_one_foe_is_left(string? deed, params string[] foes)
    {
        var fight = Begin(["bruna", "tavi"], foes);
        MakeHarmless(fight);
        AwaitBlow(answer: BlowAnswer.Stop);
        GetReady(fight);
        Arena.For(0.3f);
        // One chair gives "Makes dizzy", two give null, while the card stays a choice in both
        // rows. The number of foes is all that differs.
        Assert.Equal((true, deed), (Advice[0].IsChoice, Advice[0].Gain));
    }

    [Theory]
    [InlineData("candlewick", false)]
    [InlineData("staring-portrait", true)]
    public void Nobody_is_told_to_burst_ice_that_does_not_stick(string foe, bool isPrepared)
    {
        var fight = Meet(["pim", "bruna"], foe);
        bool wasPrepared = false;
        Throughout(8, () =>
        {
            // Readied again each time, so that an empty card or bar cannot be the reason why no
            // prepared foe is found.
            GetReady(fight);
            // Gathers over the whole eight seconds: the portrait needs a single moment in which
            // the card finds a prepared foe, while the candle may not offer one at any time.
            wasPrepared |= Combat.FindPrepared(fight.Heroes[0].AbilitySet.Card!) != null;
        });
        Assert.Equal(isPrepared, wasPrepared);
    }

    /// <summary>Each of two cards alone would have left enough, but players pressed both.</summary>
    [Fact]
    public void The_mana_for_what_a_foe_has_announced_is_marked_however_full_the_bar_is()
    {
        var fight = Meet(["bruna", "kez"], "creaky-chair");
        fight.Party.ModifyMana(100);
        // The bar is full, but nothing is announced yet, so nothing is kept. The mark has to come
        // from the announcement.
        Assert.Null(Arena.Service<CardAdviceService>().FindKeptMana());
        Arena.Until(() => GreatBlows.FindForetold(Combat) != null, seconds: 20);
        Assert.Equal(CardSays.Soon, Advice[0].Says);
        // The kept amount is the cost of the very card that says "Soon", together with the answer
        // it is kept for, even though the bar could pay for more.
        Assert.Equal(new KeptMana(fight.Heroes[0].Own().ManaCost, BlowAnswer.Stop), Arena.Service<CardAdviceService>().FindKeptMana());
    }

    /// <summary>Whoever kept it read "Not twice!" when the time had come, also beside another foe.</summary>
    [Fact]
    public void No_card_asks_to_be_kept_for_a_foe_who_knows_it()
    {
        var fight = Meet(["bruna", "rook"], "snow-plough", "dust-bunny");
        // Keeps the bunny standing to the end, as the rule must also hold with a second foe
        // around.
        fight.Foes[1].IgnoreDamage = true;
        var blow = AwaitBlow(40);
        fight.Party.ModifyMana(100);
        fight.Heroes[0].Own().Recharge();
        Arena.For(0.3f);
        // Bruna's card stops the first blow, and from then on the plough knows it. It is started
        // directly, not by a press.
        fight.Heroes[0].Own().StartChannelling(target: null);
        AwaitEnd(blow);
        // Full health again, so that the foe lives to announce another blow.
        fight.Foes[0].SetHealth(fight.Foes[0].GetMaxHealth());
        Arena.Until(() => GreatBlows.FindForetold(fight.Foes[0]) != null, seconds: 40);
        GetReady(fight);
        Arena.For(0.2f);
        // Bruna's card is ready and paid for, but known, so the request goes to Rook's.
        Assert.Equal([false, true], Advice.Select(static card => card.Says == CardSays.Soon));
    }

    /// <summary>A foe said "Break it!", and no card was marked.</summary>
    [Theory]
    [InlineData("snow-pup", BlowAnswer.Strike)]
    [InlineData("creaky-chair", BlowAnswer.Stop)]
    public void While_no_card_does_what_is_asked_the_first_to_be_back_says_so(string name, BlowAnswer asked)
    {
        var fight = Meet(["bruna", "rook", "pim", "kez"], name);
        // The slot in the lineup whose card is brought back first: Kez for a strike, Rook for a
        // stop.
        int first = asked == BlowAnswer.Strike ? 3 : 1;
        var blow = GreatBlows.Of(fight.Foes[0]).First(blow => GreatBlows.AnswerTo(blow) == asked);
        fight.Party.ModifyMana(100);
        foreach (var hero in fight.Heroes) hero.Own().Spend();
        var card = fight.Heroes[first].Own();
        // Dividing by Delta turns seconds into the frame-sized units that Charge takes. With 6 s
        // remaining, this adds 5 s' worth.
        card.ChargeModule.Charge((card.RemainingCharge - 1) / GameTime.Delta); // a second is left
        // Started by hand, because the foe might otherwise choose a blow that asks for another
        // answer.
        blow.StartChannelling(fight.Heroes[0].Stats);
        Arena.For(0.3f);
        Assert.Equal((CardSays.Soon, asked), (Advice[first].Says, Advice[first].Answer));
        // The other cards are spent and further from ready, so they must stay silent; two promises
        // would leave the player guessing.
        Assert.Single(Advice, static card => card.Says != CardSays.Nothing);
        // Once the card is back, "Soon" has to turn into an answer to the same blow, which is
        // still being wound up.
        Arena.Until(() => card.Phase == AbilityPhase.Idle, seconds: 1);
        Arena.For(0.2f);
        Assert.Equal((CardSays.Answers, asked), (Advice[first].Says, Advice[first].Answer));
    }

    /// <summary>Beside "Stop or heal!" it was silent, and a press did nothing.</summary>
    [Theory]
    [InlineData(BlowAnswer.Stop)]
    [InlineData(BlowAnswer.Either)]
    public void The_card_that_a_foe_knows_says_so_whatever_else_would_do(BlowAnswer asked)
    {
        var fight = Meet(["bruna", "rook", "odell"], "deputy-head");
        var (foe, stopped) = (fight.Foes[0], AwaitBlow(40, BlowAnswer.Stop));
        GetReady(fight);
        Arena.For(0.3f);
        fight.Heroes[0].Own().StartChannelling(target: foe);
        AwaitEnd(stopped);
        foe.SetHealth(foe.GetMaxHealth());
        // Two things must hold before the next blow: the foe has learnt Bruna's card, and it is no
        // longer dizzy from being stopped, so that it can begin one.
        Arena.Until(() => GreatBlows.WarinessOf(foe)!.HasSeenThrough(fight.Heroes[0].Own()) && !foe.IsIncapacitated, seconds: 10);
        var next = GreatBlows.Of(foe).First(blow => GreatBlows.AnswerTo(blow) == asked);
        next.StartChannelling(fight.Heroes[1].Stats);
        GetReady(fight);
        Arena.For(0.3f);
        Assert.False(GreatBlows.Stops(fight.Heroes[0].Own(), next));
        // Checked for "Stop" and for "Either": the known card says so in both, although Rook's
        // would do and is marked as the answer.
        Assert.Equal((CardSays.Known, CardSays.Answers), (Advice[0].Says, Advice[1].Says));
    }

    /// <summary>A tank was kept for "Stop!", and then a shield was to be broken.</summary>
    [Fact]
    public void What_comes_from_behind_a_shield_is_announced_by_the_word_that_it_comes_with()
    {
        var fight = Meet(["bruna", "pim"], "snow-plough");
        Arena.Until(() => GreatBlows.FindForetold(fight.Foes[0]) != null, seconds: 40);
        // The shield goes up after the blow was foretold, so the advice has to follow the foe's
        // present state and not the one at the announcement.
        fight.Foes[0].ModifyShield(fight.Foes[0].GetMaxHealth());
        GetReady(fight);
        Arena.For(0.2f);
        Assert.Equal((CardSays.Soon, BlowAnswer.Strike), (Advice[1].Says, Advice[1].Answer));
        // Holds the promise against the blow itself: the word that it comes with within ten
        // seconds must be the one that Pim's card announced.
        Assert.Equal(BlowAnswer.Strike, GreatBlows.CallOf(AwaitBlow(10)));
    }

    /// <summary>Whoever reads both has time for both, and mana.</summary>
    [Theory]
    [InlineData(38, CardSays.Helps)]
    [InlineData(37, CardSays.Nothing)]
    public void While_a_foe_asks_to_be_stopped_a_healer_is_asked_for_only_if_somebody_is_nearly_down_and_the_answer_still_comes_in_time(
        int mana, CardSays says)
    {
        var fight = Meet(["bruna", "odell"], "creaky-chair");
        var blow = AwaitBlow();
        foreach (var hero in fight.Heroes) hero.Own().Recharge();
        fight.Heroes[0].Stats.SetHealth(0.2f * fight.Heroes[0].Stats.GetMaxHealth());
        Arena.Until(() => blow.RemainingCharge < 0.5f, seconds: 5);
        // ModifyMana adds, so the difference sets the bar to exactly the wanted amount: from 100
        // down to 38 it adds -62. It is read in the same frame, before any mana can flow back.
        fight.Party.ModifyMana(mana - fight.Party.Mana);
        // One point decides. At 38 both cards speak; at 37 the healer keeps silent, and the answer
        // alone is marked.
        Assert.Equal((CardSays.Answers, says), (Advice[0].Says, Advice[1].Says));
        if (says == CardSays.Nothing) return;
        // Plays the advice out: the heal first, the stop 0.8 s later. Less than 0.5 s of the
        // wind-up was left, so the blow must hold back during the heal for the stop to come in
        // time.
        Press(slot: 1);
        Arena.For(0.8f);
        Press(slot: 0);
        AwaitEnd(blow);
        Assert.True(blow.WasCalledOff);
    }

    /// <summary>A yellow bolt beside a shovel promised an explosion, and with four shovels nobody knew whom to send.</summary>
    [Fact]
    public void One_card_gets_out_whoever_is_caught_and_never_a_charged_one()
    {
        var fight = Meet(["bruna", "pim", "odell", "kez"], "madame-avalanche/snow-heap");
        fight.Party.ModifyMana(100);
        var kez = fight.Heroes[3];
        // SetActionList gets the hero's usual attacks as well, so that the charged card is added
        // to them. This has to come before Supercharge is used below.
        kez.AbilitySet.SetActionList([.. kez.Config.Attacks, Arena.Assets.Get<Ability>("abilities/kez/grand-finale")]);
        foreach (var hero in fight.Heroes) hero.AbilitySet.Card?.Recharge();
        kez.AbilitySet.Supercharge!.Recharge();
        fight.Heroes[0].Stats.StatusEffects!.AddStatusEffect(
            new StatusEffectConfig(Arena.Assets.Get<StatusEffect>("statuses/snowed-in"), 1, isMultiplier: false, duration: 20),
            source: fight.Foes[0]);
        // Pim alone is sent. Bruna is the one who is caught, and Kez stays silent although the
        // charged card is ready.
        Assert.Equal([CardSays.Nothing, CardSays.Frees, CardSays.Nothing, CardSays.Nothing], Advice.Select(static card => card.Says));
    }

    /// <summary>Players took a full one without a mark for a lost answer, and wasted it to get that back.</summary>
    [Fact]
    public void A_charged_card_that_answers_is_marked_too_and_asks_to_be_pressed_only_if_no_usual_one_is_ready()
    {
        var fight = Meet(["bruna", "kez"], "creaky-chair");
        var (bruna, kez) = (fight.Heroes[0], fight.Heroes[1]);
        kez.AbilitySet.SetActionList([.. kez.Config.Attacks, Arena.Assets.Get<Ability>("abilities/kez/grand-finale")]);
        AwaitBlow();
        fight.Party.ModifyMana(100);
        bruna.Own().Recharge();
        kez.AbilitySet.Supercharge!.Recharge();
        Arena.For(0.2f);
        // Both are marked as answers, but IsOrder is true for the usual card only, so a player is
        // not urged to spend the charged one.
        Assert.Equal([(CardSays.Answers, true), (CardSays.Answers, false)], Advice.Select(static card => (card.Says, card.IsOrder)));
        bruna.Own().Spend();
        Arena.For(0.2f);
        // With Bruna's card gone, the charged one is the only ready answer and becomes the order.
        Assert.Equal((CardSays.Answers, true), (Advice[1].Says, Advice[1].IsOrder));
    }

    /// <summary>Two cards wore the same hand, and players pressed whichever.</summary>
    [Fact]
    public void Cards_that_answer_the_same_foe_are_a_choice_and_a_single_one_is_not()
    {
        var fight = Meet(["bruna", "rook", "odell"], "creaky-chair");
        AwaitBlow();
        GetReady(fight);
        Arena.For(0.2f);
        // Bruna and Rook can both stop the chair, so each is a choice; Odell's card does not
        // answer and is none.
        Assert.Equal([true, true, false], Advice.Select(static card => card.IsChoice));
        fight.Heroes[1].Own().Spend();
        Arena.For(0.2f);
        // One answer is left, so nothing remains to choose, yet Bruna's card must go on saying
        // that it answers.
        Assert.DoesNotContain(Advice, static card => card.IsChoice);
        Assert.Equal(CardSays.Answers, Advice[0].Says);
    }

    /// <summary>A fist, "Heal!" and "Soon" at once were more than anybody could read.</summary>
    [Fact]
    public void No_card_asks_to_be_kept_while_one_is_to_strike_and_another_to_heal()
    {
        var fight = Meet(["bruna", "pim", "odell"], "creaky-chair", "snow-plough");
        StopFirst(fight);
        Arena.Until(() =>
        {
            // Cards and mana are refilled at each try, so the wait ends as soon as one foe stands
            // open while another blow is foretold.
            GetReady(fight);
            return Says(CardSays.Strikes) && Says(CardSays.Soon);
        }, seconds: 40);
        fight.Heroes[1].Stats.SetHealth(0.15f * fight.Heroes[1].Stats.GetMaxHealth());
        // Read right after the wound, with no frame between: "Strikes" stays, "Helps" joins it,
        // and "Soon" is the one to give way.
        Assert.Equal((true, true, false), (Says(CardSays.Strikes), Says(CardSays.Helps), Says(CardSays.Soon)));

        bool Says(CardSays what) => Advice.Any(card => card.Says == what);
    }

    /// <summary>Players did as the fist said, and lacked the mana for "Stop!".</summary>
    [Fact]
    public void No_card_is_to_strike_that_would_take_the_mana_for_what_comes_next()
    {
        var fight = Meet(["bruna", "pim"], "creaky-chair", "snow-plough");
        StopFirst(fight);
        Arena.Until(() =>
        {
            GetReady(fight);
            return (Advice[0].Says, Advice[1].Says) == (CardSays.Soon, CardSays.Strikes);
        }, seconds: 40);
        // Sets the bar to the sum of both costs. If they were 20 and 15, it would hold 35:
        // striking leaves just the 20 for the stop.
        fight.Party.ModifyMana(fight.Heroes[0].Own().ManaCost + fight.Heroes[1].Own().ManaCost - fight.Party.Mana);
        Assert.Equal(CardSays.Strikes, Advice[1].Says);
        // One point less, 34 in that example, and a strike would leave 19 of the 20 needed, so the
        // card must stop asking for it.
        fight.Party.ModifyMana(-1);
        Assert.Equal((CardSays.Nothing, false), (Advice[1].Says, Arena.Service<CardAdviceService>().IsStrikeToCome));
        // The card itself could still be played. Its silence comes from the mana kept for the
        // stop, not from its charge.
        Assert.NotNull(fight.Heroes[1].ReadyCard);
    }

    /// <summary>What a card is good for stands on it while others do the same, and on prizes.</summary>
    [Fact]
    public void Each_card_of_a_hero_has_words_for_what_it_does() =>
        Assert.Empty(Arena.Assets.All<CharacterConfig>().SelectMany(static hero => hero.Attacks).Where(static ability => ability.Type.IsCard())
            .Concat(Arena.Assets.All<Ability>().Where(static ability => ability.Type == AbilityType.SuperchargeAbility))
            .Where(static card => card.Deed == "").Select(static card => card.Name));

    /// <summary>Players had done it right, and nothing told them so.</summary>
    [Fact]
    public void Whoever_has_stopped_a_foe_is_told_to_strike_it_also_while_there_is_too_little_mana()
    {
        var fight = Meet(["bruna", "pim"], "creaky-chair");
        var blow = AwaitBlow();
        GetReady(fight);
        fight.Heroes[0].Own().StartChannelling(target: null);
        AwaitEnd(blow);
        fight.Foes[0].SetHealth(fight.Foes[0].GetMaxHealth());
        // Taking away what is there leaves exactly 0, whatever the bar held.
        fight.Party.ModifyMana(-fight.Party.Mana);
        // Without mana the card cannot ask, so IsStrikeToCome carries the news instead; once mana
        // is back, the two swap over.
        Assert.Equal((CardSays.Nothing, true), (Advice[1].Says, Arena.Service<CardAdviceService>().IsStrikeToCome));
        fight.Party.ModifyMana(100);
        Assert.Equal((CardSays.Strikes, false), (Advice[1].Says, Arena.Service<CardAdviceService>().IsStrikeToCome));
    }

    /// <summary>Whoever read "Heal!" beside a "Stop!" lost the friend whom the other card would have saved.</summary>
    [Fact]
    public void While_a_foe_asks_to_be_stopped_nobody_asks_to_heal_until_the_answer_is_on_its_way()
    {
        var fight = Meet(["bruna", "odell"], "creaky-chair");
        var blow = AwaitBlow();
        GetReady(fight);
        // Low enough that a healer would speak up if no blow were being wound up.
        fight.Heroes[0].Stats.SetHealth(0.3f * fight.Heroes[0].Stats.GetMaxHealth());
        Arena.For(0.2f);
        Assert.Equal((CardSays.Answers, CardSays.Nothing), (Advice[0].Says, Advice[1].Says));
        Press(slot: 0);
        Arena.Until(() => Advice[1].Says == CardSays.Helps, seconds: 1);
        // The blow is still under way, so the healer was let in by the pressed answer and not by
        // the end of the threat.
        Assert.Equal(AbilityPhase.Casting, blow.Phase);
    }

    /// <summary>The second of two was taken for the first, and the first one landed.</summary>
    [Fact]
    public void Of_two_foes_that_ask_at_once_the_first_has_its_cards_marked_and_the_best_for_the_second_says_soon()
    {
        var fight = Meet(["bruna", "pim"], "creaky-chair", "candlewick");
        fight.Party.ModifyMana(100);
        Arena.For(2);
        Ability[] blows = [.. fight.Foes.Select(static foe => GreatBlows.Of(foe).First())];
        // The second foe begins 0.8 s before the first, so the order of the blows is the reverse
        // of the order in the lineup. Advice that went by slots would be caught here.
        blows[1].StartChannelling(fight.Heroes[0].Stats);
        Arena.For(0.8f);
        blows[0].StartChannelling(fight.Heroes[0].Stats);
        foreach (var hero in fight.Heroes) hero.Own().Recharge();
        Arena.For(0.2f);
        Assert.Equal((CardSays.Soon, CardSays.Answers), (Advice[0].Says, Advice[1].Says));
        // Once the earlier blow has its answer on the way, Bruna's card must turn from "Soon" into
        // an answer for the later one.
        Press(slot: 1);
        Arena.Until(() => Advice[0].Says == CardSays.Answers, seconds: 1);
    }

    /// <summary>The first great blow of these foes, who outlive all that follows.</summary>
    private void StopFirst(Fight fight)
    {
        // The foes stay unhurt after the return as well, so callers can wait long for the next
        // blow without one of them falling.
        foreach (var foe in fight.Foes) foe.IgnoreDamage = true;
        var blow = AwaitBlow(40);
        GetReady(fight);
        // The hero in slot 0 must have a card that stops the blow; both callers put Bruna there.
        fight.Heroes[0].Own().StartChannelling(target: null);
        AwaitEnd(blow);
    }
}
