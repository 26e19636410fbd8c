using Engine.Ui;
using Fights;
using R3;
using Talvik.Abilities;
using Talvik.Fight;
using Talvik.Stats;
using Talvik.Summons;

namespace Game.Tests.Screens;

/// <summary>What cards tell the player about a great blow: which of them does something about it, and which is best.</summary>
public class GreatBlowCardTests
{
    /// <summary>Plain blows do nothing more then. Nobody waits for a card, or has to guess which one.</summary>
    [Theory]
    [InlineData(1, false)]
    [InlineData(2, false)]
    [InlineData(2, true)]
    public void A_great_boss_falls_to_any_card_and_all_are_ready(int card, bool isQuick)
    {
        using var fight = new QuietFight();
        fight.Deal(fight.Odell, "abilities/dom/drum-roll"); // it strikes nobody
        var landlord = MeetLandlord(fight);
        landlord.SetHealth(landlord.GetMaxHealth() * 0.03f);
        Assert.False(landlord.AwaitsCard); // he has yet to get up once more
        fight.Party.ModifyMana(-fight.Party.Mana);
        fight.Play.Until(() => landlord.AwaitsCard, 40);
        if (isQuick)
        {
            fight.Play.Until(() => fight.Read("last-card") == "One card ends it", 1);
            Assert.NotEqual("Finish it!", fight.Read("signs/finish/tag"));
            fight.Play.Press($"<Keyboard>/{card}");
            fight.Play.Until(() => landlord.IsDead, 3);
            return;
        }
        Assert.NotEqual("One card ends it", fight.Read("last-card")); // a press counts as soon as players can read that
        fight.Play.Press($"<Keyboard>/{card}"); // by whoever was still answering
        Assert.Equal("Stopped already. Card kept!", fight.Read("refusal"));
        fight.Play.Until(() => fight.Read("signs/finish/tag") == "Finish it!", 2);
        Assert.False(landlord.IsDead);
        Assert.All(fight.Play.Ui.Find("heroes").Children, static panel => Assert.True(panel.Find("fist")!.ActiveInScene));
        fight.Play.Press($"<Keyboard>/{card}");
        fight.Play.Until(() => landlord.IsDead, 2);
    }

    /// <summary>A plain blow took the best moment of the run from players who had only looked for too long.</summary>
    [Fact]
    public void Whoever_plays_no_last_card_sees_its_clock_run_out_and_the_boss_get_up_and_kneel_again()
    {
        using var fight = new QuietFight();
        var landlord = MeetLandlord(fight);
        landlord.SetHealth(landlord.GetMaxHealth() * 0.03f);
        fight.Play.Until(() => fight.Read("signs/finish/tag") == "Finish it!", 40);
        Assert.True(fight.Play.Ui.Find("signs/finish/tag/clock").ActiveInScene);
        fight.Play.Until(() => !landlord.AwaitsCard, 10);
        landlord.ModifyHealth(new HealthChangedSource(fight.Bruna.Stats, -2) { AbilitySet = fight.Bruna.AbilitySet, IgnoreEvasion = true });
        Assert.False(landlord.IsDead);
        fight.Play.Until(() => fight.Read("signs/finish/tag") != "Finish it!", 1);
        fight.Play.Until(() => GreatBlows.Of(landlord).Any(IsWoundUp), 3); // its last blow comes until it is answered
        GreatBlows.Of(landlord).First(IsWoundUp).Cancel();
        fight.Play.Until(() => fight.Read("signs/finish/tag") == "Finish it!", 3);

        static bool IsWoundUp(Ability blow) => blow.Phase == AbilityPhase.Casting;
    }

    /// <summary>
    /// Players spent their mana on great numbers that did nothing. When such a card was dimmed, they wondered why it was dark without a number.
    /// </summary>
    [Fact]
    public void A_card_that_would_hurt_nobody_looks_ready_and_is_kept_until_a_foe_asks_for_it()
    {
        using var fight = new QuietFight();
        fight.GetReady();
        var landlord = fight.Foe("landlord");
        landlord.IgnoreDamage = true;
        fight.Play.Frame();
        landlord.SetHealth(0.26f * landlord.GetMaxHealth());
        fight.BeginStorm(landlord);
        fight.Play.Until(() => fight.Read("storm-breaks") != null, 2);
        fight.Play.Until(() => fight.Read("storm-breaks") == null, 6);
        float mana = Press();
        Assert.Equal(mana, fight.Party.Mana);
        Assert.EndsWith("Card kept!", fight.Read("hud/refusal"));
        Assert.True(fight.BrunasPanel.Find("price")!.ActiveInScene);
        GreatBlows.Of(landlord).First(static blow => GreatBlows.CallOf(blow) == BlowAnswer.Stop).StartChannelling(fight.Bruna.Stats);
        fight.Play.For(0.2f);
        mana = Press();
        fight.Play.Until(() => fight.Party.Mana < mana, 5); // once the storm's name has been read, and she has run there

        float Press()
        {
            fight.Party.ModifyMana(100);
            float before = fight.Party.Mana;
            fight.Play.Press("<Keyboard>/2");
            fight.Play.For(0.1f);
            return before;
        }
    }

    /// <summary>
    /// Players could not tell whether an open card was a right answer, and healed a moment before that would have counted. A drum stops foes, but
    /// only hurries friends along otherwise.
    /// </summary>
    [Fact]
    public void Between_two_blows_of_a_storm_only_healers_and_what_it_asks_for_next_are_open_and_a_press_counts_for_that()
    {
        using var fight = new QuietFight();
        fight.Deal(fight.Bruna, "abilities/dom/drum-roll");
        fight.GetReady();
        var (landlord, combat) = (fight.Foe("landlord"), fight.Play.Service<CombatService>());
        landlord.SetHealth(0.45f * landlord.GetMaxHealth());
        fight.Play.Until(() => GreatBlows.IsAnyWoundUp(combat), 10);
        GreatBlows.FindWoundUp(combat).Single().Cancel(); // what comes before the storm
        landlord.SetHealth(0.26f * landlord.GetMaxHealth());
        fight.Play.Until(() => fight.Read("storm-breaks") != null, 20);
        fight.Play.Until(() => fight.Read("storm-breaks") == null, 6);
        foreach (var (key, marks) in ((string, string)[])[("1", "heart "), ("2", " hand")])
        {
            int answers = Storm.Of(landlord)!.Answers;
            fight.Party.ModifyMana(100);
            fight.Play.For(0.15f);
            Assert.False(GreatBlows.IsAnyWoundUp(combat));
            Assert.Equal(marks, string.Join(' ', fight.Play.Ui.Find("heroes").Children.Select(QuietFight.MarkOf)));
            fight.Play.Press($"<Keyboard>/{key}");
            fight.Play.Until(() => Storm.Of(landlord)!.Answers > answers, 4);
        }
    }

    /// <summary>However far apart they stand, if one is a little later, and if the card fells the other.</summary>
    [Theory]
    [InlineData("skullball", "abilities/corin/bullseye", "abilities/kez/rocket-ride")]
    [InlineData("snow-pup", "abilities/corin/bullseye", "abilities/pim/unlabelled-flask")]
    [InlineData("creaky-chair", "abilities/tavi/bubble-wrap", "abilities/dom/drum-roll")]
    [InlineData("janitor-mummy", "abilities/corin/bullseye", "abilities/kez/rocket-ride")] // behind shields
    public void Two_foes_of_a_kind_that_ask_for_the_same_are_both_stopped_by_one_card(string name, string odells, string brunas)
    {
        using var fight = new QuietFight();
        fight.Deal(fight.Odell, odells);
        fight.Deal(fight.Bruna, brunas);
        fight.GetReady();
        foreach (var (pressed, isFelled) in new[] { (1, false), (2, false), (1, true), (2, true) })
        {
            foreach (var member in fight.Party.Members) member.AbilitySet.UsualCard!.Recharge();
            fight.Party.ModifyMana(100);
            BaseStats[] foes = [fight.Foe(name, ahead: 1, aside: -4), fight.Foe(name, ahead: 5, aside: 5)];
            foreach (var foe in foes) foe.AddStatModifier(Stat.MaxHealth, 1000, isMultiplier: true, modifyBase: true);
            foreach (var foe in foes) foe.SetHealth(foe.GetMaxHealth());
            fight.Play.Frame();
            Ability[] blows = [.. foes.Select(static foe => GreatBlows.Of(foe).First())];
            foreach (var blow in blows)
            {
                blow.StartChannelling(fight.Bruna.Stats);
                fight.Play.For(0.3f);
            }
            if (isFelled) foes[0].SetHealth(1);
            var answers = fight.Play.Service<BlowAnswerService>();
            Assert.Same(blows[0], answers.MostUrgent!.Blow);
            fight.Play.Press($"<Keyboard>/{pressed}");
            fight.Play.For(0.2f);
            Assert.False(answers.IsAsking);
            fight.Play.Until(() => blows.All(static blow => blow.Phase != AbilityPhase.Casting), 8);
            Assert.All(blows, static blow => Assert.True(blow.WasCalledOff));
            foreach (var foe in foes) foe.Fell(by: fight.Bruna.Stats);
            fight.Play.For(6);
        }
    }

    [Theory]
    [InlineData("abilities/bruna/door-slam")]
    [InlineData("abilities/rook/come-on-then")]
    [InlineData("abilities/tavi/bubble-wrap")]
    public void A_card_that_reaches_several_foes_stops_all_of_them(string card)
    {
        using var fight = new QuietFight();
        fight.Deal(fight.Odell, "abilities/kez/rocket-ride");
        fight.Deal(fight.Bruna, card);
        fight.GetReady();
        BaseStats[] foes = [fight.Foe("creaky-chair", aside: -1), fight.Foe("creaky-chair", aside: 1)];
        fight.Play.Frame();
        Ability[] blows = [.. foes.Select(static foe => GreatBlows.Of(foe).First())];
        foreach (var blow in blows) blow.StartChannelling(fight.Bruna.Stats);
        fight.Play.For(0.4f);
        fight.Play.Press("<Keyboard>/2");
        fight.Play.Until(() => blows.All(static blow => blow.Phase != AbilityPhase.Casting), 4);
        Assert.All(blows, static blow => Assert.True(blow.WasCalledOff));
    }

    /// <summary>
    /// While one foe is better left alone the player reads on each card that would set it off, and on no other, that it has to wait.
    /// </summary>
    [Fact]
    public void Beside_a_trap_whatever_does_not_say_so_may_be_played()
    {
        using var fight = new QuietFight();
        fight.Play.Equip();
        fight.Play.Service<SummonService>().SetPlayerSummon(fight.Play.Asset<SummonAbility>("summons/mascot-bear"));
        fight.GetReady();
        fight.Party.PartySummonAbility!.ChargeModule.FullyCharge();
        var cactus = fight.Foe("cactus-kid");
        cactus.IgnoreDamage = true;
        var trap = GreatBlows.Of(cactus).First(static blow => GreatBlows.AnswerTo(blow) == BlowAnswer.Wait);
        trap.StartChannelling(fight.Bruna.Stats);
        fight.Play.For(1.3f);
        Assert.Null(fight.Read(QuietFight.OdellsPanel + "/wait"));
        Assert.Equal("Wait!", fight.Play.Ui.Read(fight.BrunasPanel.Find("wait")!));
        fight.Odell.Stats.SetHealth(fight.Odell.Stats.GetMaxHealth() * 0.2f);
        fight.Play.For(0.2f);
        Assert.Equal(("Help!", null), (fight.Read(QuietFight.OdellsPanel + "/heal"), fight.Read("potions/potion-button/heal")));
        foreach (string harmless in new[] { "q", "e", "1" }) fight.Play.Press($"<Keyboard>/{harmless}");
        fight.Play.Until(() => trap.Phase != AbilityPhase.Casting, 4);
        Assert.True(trap.WasCalledOff);
        fight.Play.For(0.3f);
        Assert.Equal("Well waited!", fight.Read("signs/stopped"));
    }

    /// <summary>Players saw "Heal!" and no card that did it.</summary>
    [Theory]
    [InlineData(4, "Heal!")]
    [InlineData(1.5f, "Heal!")]
    [InlineData(0.9f, null)]
    public void A_potion_answers_for_a_healer_who_is_not_back_in_a_moment(float seconds, string? says)
    {
        using var fight = new QuietFight();
        fight.Play.Equip();
        fight.GetReady();
        var portrait = fight.Foe("staring-portrait");
        var card = fight.Odell.AbilitySet.UsualCard!;
        card.Spend();
        fight.Play.Until(() => card.RemainingCharge < seconds, 20);
        var blow = GreatBlows.Of(portrait).First(static blow => GreatBlows.CallOf(blow) == BlowAnswer.Heal);
        blow.StartChannelling(fight.Bruna.Stats);
        fight.Play.For(0.2f);
        Assert.Equal(says, fight.Read("potions/potion-button/heal"));
    }

    /// <summary>Foes fall in the middle of a frame, between those who decide what cards say and those who show it.</summary>
    [Fact]
    public void No_card_says_wait_once_the_fight_is_over()
    {
        using var fight = new QuietFight();
        fight.GetReady();
        for (int frames = 0; frames < 7; frames++)
        {
            var cactus = fight.Foe("cactus-kid");
            GreatBlows.Of(cactus).First(static blow => GreatBlows.AnswerTo(blow) == BlowAnswer.Wait).StartChannelling(fight.Bruna.Stats);
            fight.Play.For(1);
            Assert.Equal("Wait!", fight.Play.Ui.Read(fight.BrunasPanel.Find("wait")!));
            for (int i = 0; i < frames; i++) fight.Play.Frame();
            using var fall = Observable.EveryUpdate().Take(1).Subscribe(_ => cactus.SetHealth(0));
            fight.Play.For(0.5f);
            Assert.False(fight.BrunasPanel.Find("wait")!.ActiveInScene);
        }
    }

    /// <summary>Also where the landlord has yet to learn tricks: the lesson about bubbles comes just before him.</summary>
    [Theory]
    [InlineData("landlord")]
    [InlineData("landlord/first-visit")]
    public void A_striker_is_asked_to_break_a_shield_which_falls_to_them_at_once(string name)
    {
        using var fight = new QuietFight();
        fight.Deal(fight.Odell, "abilities/pim/unlabelled-flask");
        fight.GetReady();
        var landlord = fight.Foe(name);
        landlord.AddStatModifier(Stat.MaxHealth, 1000, isMultiplier: true, modifyBase: true);
        landlord.ModifyShield(landlord.GetMaxHealth() * 0.13f);
        var blow = GreatBlows.Of(landlord).First();
        blow.StartChannelling(fight.Bruna.Stats);
        fight.Play.For(0.2f);
        Assert.Equal("Break it!", fight.Read("signs/stop/tag"));
        Assert.Equal(["hammer", ""], fight.Play.Ui.Find("heroes").Children.Select(QuietFight.MarkOf));
        Assert.True(landlord.Object.Find("low/hideout")!.ActiveInScene);
        fight.Play.Press("<Keyboard>/1");
        fight.Play.Until(() => blow.Phase != AbilityPhase.Casting, 4);
        Assert.True(blow.WasCalledOff);
        Assert.Equal(0, landlord.Shield);
    }

    /// <summary>Players have read the word by then, so that the card wears its mark however little time is left.</summary>
    [Theory]
    [InlineData(1.6f)]
    [InlineData(0.4f)]
    public void While_the_card_recharges_that_could_stop_it_no_card_is_marked(float left)
    {
        using var fight = new QuietFight();
        fight.GetReady();
        var chair = fight.Foe("creaky-chair");
        chair.IgnoreDamage = true;
        var blow = GreatBlows.Of(chair).First();
        var card = fight.Bruna.AbilitySet.UsualCard!;
        blow.StartChannelling(fight.Odell.Stats);
        card.Spend();
        fight.Play.Until(() => blow.RemainingCharge <= left, 4);
        Assert.Equal(("Stop!", ""), Signs());
        card.Recharge();
        fight.Play.For(0.2f);
        Assert.Equal(("Stop!", "hand"), Signs());

        (string? Word, string Card) Signs() => (fight.Read("signs/stop/tag/word"), QuietFight.MarkOf(fight.BrunasPanel));
    }

    /// <summary>An opening that ends before the strike comes, and a foe that falls anyway, are no moment for it.</summary>
    [Theory]
    [InlineData(1, 5, true)]
    [InlineData(1, 1.2f, false)]
    [InlineData(0.01f, 5, false)]
    public void A_card_calls_an_opening_only_while_its_strike_is_worth_something(float health, float seconds, bool calls)
    {
        using var fight = new QuietFight();
        fight.Deal(fight.Bruna, "abilities/pim/unlabelled-flask");
        fight.GetReady();
        var chair = fight.Foe("creaky-chair");
        chair.SetHealth(chair.GetMaxHealth() * health);
        fight.Open(chair, seconds);
        fight.Play.For(0.3f);
        Assert.Equal((null, ""), Call()); // first the foe is seen to be stopped
        fight.Play.For(0.7f);
        Assert.Equal(calls ? ("Hit hard!", "fist") : (null, ""), Call());

        (string? Sign, string Card) Call() => (fight.Read("signs/open/tag"), QuietFight.MarkOf(fight.BrunasPanel));
    }

    [Fact]
    public void The_card_of_a_hero_who_runs_to_a_great_blow_stays_down_until_there_is_nothing_to_stop()
    {
        using var fight = new QuietFight();
        fight.GetReady();
        var chair = fight.Foe("creaky-chair", ahead: 9);
        var cover = fight.BrunasPanel.Find("button/recharge")!.Get<Image>()!;
        float up = cover.FillAmount;
        var blow = GreatBlows.Of(chair).First();
        blow.StartChannelling(fight.Bruna.Stats);
        fight.Play.Press("<Keyboard>/2");
        fight.Play.For(0.2f);
        for (int frame = 0; frame < 12; frame++)
        {
            Assert.Same(blow, fight.Bruna.RunsToStop);
            Assert.NotEqual(up, cover.FillAmount);
            fight.Play.Frame();
        }
        blow.Cancel();
        fight.Play.For(0.2f);
        Assert.Equal(up, cover.FillAmount);
    }

    [Fact]
    public void Whoever_falls_is_called_no_longer()
    {
        using var fight = new QuietFight();
        fight.GetReady();
        var chair = fight.Foe("creaky-chair");
        GreatBlows.Of(chair).First().StartChannelling(fight.Odell.Stats);
        fight.Play.Until(() => fight.Read("signs/stop/tag") == "Stop!", 1);
        fight.Bruna.Stats.SetHealth(0);
        fight.Play.Frame();
        Assert.Null(fight.Read("signs/stop/tag")); // nobody else could do it
        Assert.Equal("", QuietFight.MarkOf(fight.BrunasPanel));
    }

    /// <summary>Nobody answers his last blows, nor is hurt by them.</summary>
    private static BaseStats MeetLandlord(QuietFight fight)
    {
        fight.GetReady();
        var landlord = fight.Foe("landlord/first-visit");
        foreach (var hero in fight.Party.Members) hero.Stats.IgnoreDamage = true;
        fight.Play.Frame();
        return landlord;
    }
}
