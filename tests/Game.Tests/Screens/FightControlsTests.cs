/*
 * Plays the fight screen as a player would: a test presses keys or clicks, lets game time pass,
 * and reads texts, pictures and ability phases back. Each test owns a QuietFight and disposes it
 * at its end, so fights share nothing. Key 1 plays Odell's card and key 2 Bruna's. Frame steps
 * once, For lets seconds pass, and Until waits for a condition within a limit; what is on the
 * screen depends on this time, so the waits between a press and a reading belong to what is
 * tested. Paths such as "button/seconds" name objects in the scene, and renaming those breaks the
 * tests.
 */
using System.Globalization;
using Engine.Objects;
using Engine.Ui;
using R3;
using Talvik.Abilities;
using Talvik.Counters;
using Talvik.Encounters;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Inventory;
using Talvik.Potions;
using Talvik.Screens.CombatHud;
using Talvik.Screens.Widgets;
using Talvik.Settings;
using Talvik.Stats;
using Talvik.StatusEffects;
using Talvik.Time;
using Talvik.Treats;
using Talvik.UI;

namespace Game.Tests.Screens;

public class FightControlsTests
{
    /// <summary>
    /// Mana that Odell's card costs without any treat. From a full 100 it leaves 82, and the tests
    /// about prices stand just at and just below it.
    /// </summary>
    private const int PriceOfTeaTime = 18;

    [Fact]
    public void A_press_on_a_hero_casts_their_ability_which_is_named_and_counts_down()
    {
        using var fight = new QuietFight();
        fight.GetReady();
        fight.Play.Ui.Press($"{QuietFight.OdellsPanel}/button");
        // Asked before the release, because the cast has to start when the button goes down and
        // not when it comes up.
        Assert.Equal(AbilityPhase.Casting, fight.Odell.AbilitySet.Abilities[1].Phase);
        fight.Play.Ui.Release();
        fight.Play.For(0.5f);
        Assert.Equal("Tea Time", fight.Play.Ui.Read("cast"));
        Assert.Equal($"{100 - PriceOfTeaTime}/100", fight.Play.Ui.Read("mana"));
        Assert.Equal("9", fight.Play.Ui.Read($"{QuietFight.OdellsPanel}/button/seconds"));

        // The card still has about nine seconds to go, so this press has to be refused. Two
        // seconds later both the refusal and the name of the cast must have left the screen by
        // themselves.
        fight.Play.Press("<Keyboard>/1");
        fight.Play.For(0.3f);
        Assert.Equal("Skill not ready!", fight.Play.Ui.Read("refusal"));
        fight.Play.For(2);
        Assert.Null(fight.Play.Ui.TryFind("refusal"));
        Assert.Null(fight.Play.Ui.TryFind("cast"));
    }

    /// <summary>Players had chosen faster cards, and saw seconds that jumped.</summary>
    [Fact]
    public void A_card_that_comes_back_twice_as_fast_counts_real_seconds_beside_the_picture_of_what_does_it()
    {
        using var fight = new QuietFight();
        fight.Odell.Enjoy(fight.Play.Asset<Treat>("treats/endless-tea"));
        fight.GetReady();
        string treats = $"{QuietFight.OdellsPanel}/treats/treat";
        // The treat's picture belongs to the time in which the card recharges. It must be missing
        // here, or finding it in the loop below would prove nothing.
        Assert.Null(fight.Play.Ui.TryFind(treats));
        fight.Play.Press("<Keyboard>/1");
        fight.Play.Until(() => fight.Odell.AbilitySet.UsualCard!.Phase == AbilityPhase.Cooldown, 3);
        // Starts from whatever number the button shows and takes one off for each second of game
        // time. If the number ran at the doubled speed of the card, it would be ahead of the loop
        // after the first round. When the loop has counted to zero, the card must be ready.
        for (int seconds = int.Parse(fight.Play.Ui.Read($"{QuietFight.OdellsPanel}/button/seconds")); seconds > 0; seconds--)
        {
            Assert.Equal($"{seconds}", fight.Play.Ui.Read($"{QuietFight.OdellsPanel}/button/seconds"));
            Assert.NotNull(fight.Play.Ui.TryFind(treats));
            fight.Play.For(1);
        }
        Assert.Equal(AbilityPhase.Idle, fight.Odell.AbilitySet.UsualCard!.Phase);
    }

    [Fact]
    public void A_press_that_comes_a_moment_too_early_counts_as_soon_as_the_ability_is_ready()
    {
        using var fight = new QuietFight();
        fight.GetReady();
        var teaTime = fight.Odell.AbilitySet.Abilities[1];
        fight.Play.Press("<Keyboard>/1");
        // Less than 0.4 seconds are left when the key is pressed, and the test then waits 0.5. The
        // card therefore becomes ready within the wait, and the early press has to be remembered
        // until then without a refusal being shown.
        fight.Play.Until(() => teaTime.Phase == AbilityPhase.Cooldown && teaTime.RemainingCharge < 0.4f, 20);
        fight.Play.Press("<Keyboard>/1");
        Assert.NotEqual(AbilityPhase.Casting, teaTime.Phase);
        fight.Play.For(0.5f);
        Assert.Equal(AbilityPhase.Casting, teaTime.Phase);
        Assert.Null(fight.Play.Ui.TryFind("refusal"));
    }

    [Fact]
    public void A_card_that_is_pressed_between_two_fights_says_why_nothing_happens()
    {
        using var fight = new QuietFight();
        fight.GetReady();
        // Takes away the current event, which leaves the heroes between two fights. The press must
        // then give a reason and leave the card idle.
        fight.Play.Service<EncounterService>().ClearEvent();
        fight.Play.Press("<Keyboard>/1");
        fight.Play.For(0.8f);
        Assert.Equal("Cards wait for the next fight.", fight.Play.Ui.Read("refusal"));
        Assert.Equal(AbilityPhase.Idle, fight.Odell.AbilitySet.UsualCard!.Phase);
    }

    [Fact]
    public void What_is_too_dear_shows_it_and_says_so_when_it_is_pressed()
    {
        using var fight = new QuietFight();
        fight.GetReady();
        // ModifyMana adds to what is there, so the difference to the current mana leaves exactly
        // 18. That is just enough, and the sign for too little mana must stay away.
        fight.Party.ModifyMana(PriceOfTeaTime - fight.Party.Mana);
        Assert.Null(fight.Play.Ui.TryFind($"{QuietFight.OdellsPanel}/button/no-mana"));
        // Leaves 17.5. The bar rounds down and reads 17, so it never shows the full price while
        // the card can't be paid.
        fight.Party.ModifyMana(-0.5f);
        Assert.NotNull(fight.Play.Ui.TryFind($"{QuietFight.OdellsPanel}/button/no-mana"));
        Assert.Equal($"{PriceOfTeaTime - 1}/100", fight.Play.Ui.Read("mana"));
        // The spread runs the four presses here, one after the other, and keeps what each was
        // told. The first refusal carries the advice about plain hits, and the last has to do
        // without it.
        string[] told = [.. Enumerable.Range(0, 4).Select(_ =>
        {
            fight.Play.Press("<Keyboard>/1");
            fight.Play.For(0.3f);
            return fight.Play.Ui.Read("refusal");
        })];
        Assert.Equal("Too little mana! Plain hits refill it.", told[0]);
        Assert.Equal("Too little mana!", told[^1]); // by then players know
    }

    /// <summary>Players understood the mark in the blue bar only in their third fight.</summary>
    [Fact]
    public void Whoever_has_no_mana_left_for_what_comes_next_is_told_once_what_to_keep()
    {
        using var fight = new QuietFight();
        fight.Deal(fight.Odell, "abilities/pim/unlabelled-flask");
        fight.GetReady();
        // Keeps the foe alive until it has foretold a great blow. The wait below needs that, since
        // the advice about the mark is for a blow that is still to come.
        fight.Foe("candlewick").IgnoreDamage = true;
        fight.Play.Until(() => GreatBlows.FindForetold(fight.Play.Service<CombatService>()) != null, seconds: 30);
        // Takes exactly what is there, so that the next press can't be paid. The first refusal
        // then explains the mark, and the second falls back to the usual advice.
        fight.Party.ModifyMana(-fight.Party.Mana);
        string[] told = [.. Enumerable.Range(0, 2).Select(_ =>
        {
            fight.Play.Press("<Keyboard>/1");
            fight.Play.For(0.3f);
            return fight.Play.Ui.Read("refusal");
        })];
        Assert.Equal(["Too little mana! The bar marks what to keep.", "Too little mana! Plain hits refill it."], told);
        Assert.Empty(fight.Play.Ui.ProofreadAtAllSizes());
    }

    /// <summary>Three bars looked full, and there was nothing to press.</summary>
    [Fact]
    public void The_bar_of_a_great_trick_looks_full_only_when_it_is()
    {
        using var fight = new QuietFight();
        fight.Deal(fight.Odell, "abilities/bruna/clean-sheet");
        fight.GetReady();
        var charge = fight.Odell.AbilitySet.Supercharge!.ChargeModule;
        charge.StartCharging();
        fight.Odell.Enjoy(fight.Play.Asset<Treat>("treats/fizzy-pop"));
        Assert.Equal(0.5f, Look(), 2); // as it was promised
        charge.FullyCharge();
        Assert.Equal(1, Look());
        // Raises what a full charge needs by changing a stat after the charge was filled. Progress
        // falls only a little, to between 0.9 and 0.99, but the picture must fall to 0.85 or less,
        // so that nobody takes nearly full for full.
        fight.Odell.Stats.AddStatModifier(Stat.Defense, 1.03f, isMultiplier: true, modifyBase: true); // a little more is needed now
        Assert.InRange(charge.Progress, 0.9f, 0.99f);
        Assert.InRange(Look(), 0.5f, 0.85f);

        float Look()
        {
            // Six seconds pass before the picture is read, so that it is judged at rest and not on
            // its way to a new value.
            fight.Play.For(6);
            return fight.Play.Ui.Get<Image>($"{QuietFight.OdellsPanel}/supercharge/fill").FillAmount;
        }
    }

    /// <summary>A card for 15 was lit at 14/100.</summary>
    [Fact]
    public void A_card_made_cheaper_costs_what_it_says()
    {
        using var fight = new QuietFight();
        fight.Odell.Enjoy(fight.Play.Asset<Treat>("treats/juice-box"));
        fight.GetReady();
        // Leaves 14.2, which the bar shows as 14 beside a price of 15. Number, price and sign are
        // read after the same frame and have to agree that the card can't be paid.
        fight.Party.ModifyMana(14.2f - fight.Party.Mana);
        fight.Play.Frame();
        Assert.Equal(("14/100", "15"), (fight.Play.Ui.Read("mana"), fight.Play.Ui.Read($"{QuietFight.OdellsPanel}/price")));
        Assert.NotNull(fight.Play.Ui.TryFind($"{QuietFight.OdellsPanel}/button/no-mana"));
    }

    [Fact]
    public void A_dizzy_hero_does_not_look_fallen_and_overspent_mana_reads_as_none()
    {
        using var fight = new QuietFight();
        var button = fight.Play.Loop.Scenes.FindAll<PlayerAbilityButton>()
            .Single(button => button.Ability?.AbilitySource == fight.Odell.AbilitySet);
        // Joins the names of all active signs, so that two at once would read "dizzy fallen" and
        // fail. The stun is not taken away before the hero falls, which proves that the fallen
        // sign replaces the dizzy one.
        string Signs() => string.Join(' ', button.Object.Children.Where(static sign => sign is { Active: true, Name: "dizzy" or "fallen" })
            .Select(static sign => sign.Name));

        fight.Odell.Stats.AddStatModifier(Stat.Stun, 1, isMultiplier: false, modifyBase: false);
        Assert.Equal("dizzy", Signs());
        fight.Odell.Stats.SetHealth(0);
        Assert.Equal("fallen", Signs());

        // Takes more than the 100 that the bar holds. What is written must stop at 0 and not show
        // a debt.
        fight.Odell.OwningParty!.ModifyMana(-114);
        Assert.Equal("0/100", fight.Play.Ui.Read("hud/mana"));
    }

    [Fact]
    public void Words_of_the_same_moment_are_written_one_after_the_other()
    {
        using var fight = new QuietFight();
        var (hit, friend) = (fight.Foe("creaky-chair"), fight.Foe("wildcards/tea-trolley"));
        // Both hits land before the next frame and would be written on top of each other. They
        // come from another foe because such a hit gets a number of its own, and evasion and
        // defence are off so that the numbers stay exactly 20 and 30.
        foreach (int harm in (int[])[20, 30])
            hit.ModifyHealth(new HealthChangedSource(friend, -harm) { IgnoreEvasion = true, IgnoreDefence = true });
        fight.Play.Frame();
        Assert.Equal("20", fight.Play.Ui.Read("numbers"));
        fight.Play.For(0.8f);
        // The second number has joined the first by now. Two spaces are read as one, since only
        // the numbers and their order matter.
        Assert.Equal("20 30", fight.Play.Ui.Read("numbers").Replace("  ", " "));
        fight.Play.For(2);
        Assert.Equal("", fight.Play.Ui.Read("numbers"));
    }

    [Fact]
    public void A_full_supercharge_takes_the_place_of_the_usual_ability_until_it_is_cast()
    {
        using var fight = new QuietFight();
        var supercharge = fight.Play.Asset<Ability>("abilities/bruna/clean-sheet");
        // Sets the list of attacks anew with the supercharge at its end. The ability is then
        // looked up by its type, because its charge belongs to the copy in this set and not to the
        // loaded asset.
        fight.Bruna.AbilitySet.SetActionList([.. fight.Bruna.Config.Attacks, supercharge]);
        var charge = fight.Bruna.AbilitySet.Abilities.Find(ability => ability.Type == AbilityType.SuperchargeAbility)!.ChargeModule;
        var bolt = fight.BrunasPanel.Find("button/super")!;
        Assert.False(bolt.ActiveInScene);

        charge.FullyCharge();
        fight.Play.For(0.2f);
        Assert.True(bolt.ActiveInScene);
        // Gives the cast somebody to strike. Once it has been cast, the bolt has to be gone again,
        // as the charge is spent.
        fight.Foe("dust-bunny", ahead: 8);
        fight.Play.Press("<Keyboard>/2");
        fight.Play.For(0.5f);
        Assert.Equal("Clean Sheet", fight.Play.Ui.Read("hud/supercharge/slip/words/ability"));
        Assert.False(bolt.ActiveInScene);
        int casts = 0;
        // Subscribing hands over the current count at once, so the subscription can be disposed in
        // the same statement. It must be 1: one press, one cast.
        fight.Play.Service<ValueTrackerService>().ObserveValue("triggerSuperchargeAbilityTank").Subscribe(value => casts = value).Dispose();
        Assert.Equal(1, casts);
    }

    [Fact]
    public void Potions_are_counted_and_rest_after_a_sip()
    {
        using var fight = new QuietFight();
        var potions = fight.Play.Service<PotionsService>();
        Assert.Null(fight.Play.Ui.TryFind("potions/potion-button"));
        potions.SetPotions([fight.Play.Asset<PotionItemDefinition>("items/potion-health")], triggerSave: false);
        potions.ResetPotionCharges();
        fight.Play.Frame();
        // Three charges, then the key that drinks one. After a sip the seconds of rest stand in
        // front: "12 x2 Q" means twelve seconds, two charges left.
        Assert.Equal("x3 Q", fight.Play.Ui.Read("potions"));
        fight.Play.Ui.Click("potions/potion-button");
        fight.Play.For(0.5f);
        Assert.Equal("12 x2 Q", fight.Play.Ui.Read("potions"));
        Assert.Equal("Health Potion", fight.Play.Ui.Read("drink"));
        int refused = 0;
        // Counts how often the button refuses. The key is pressed while the potion rests, so
        // exactly one refusal has to arrive, and at once, without a frame in between.
        using var shakes = fight.Play.Ui.Find("potions/potion-button").Get<Refusal>()!.Refused.Subscribe(_ => refused++);
        fight.Play.Press("<Keyboard>/q");
        Assert.Equal(1, refused);

        // Lets the rest of twelve seconds run out first, so that only the missing fight can stop
        // the next click. The charges must stay at 2, for a refused click costs nothing.
        fight.Play.For(12);
        fight.Play.Service<EncounterService>().ClearEvent();
        fight.Play.Ui.Click("potions/potion-button");
        fight.Play.For(0.5f);
        Assert.Equal("In fights x2 Q", fight.Play.Ui.Read("potions"));

        potions.SetPotions([], triggerSave: false);
        Assert.Null(fight.Play.Ui.TryFind("potions/potion-button"));
    }

    /// <summary>"IMMUNE" beside somebody else's fireworks was taken for theirs, while it was ice that had failed.</summary>
    [Theory]
    [InlineData("candlewick", "chilly", "IMMUNE to ice")]
    [InlineData("staring-portrait", "painted", "IMMUNE to paint")]
    [InlineData("creaky-chair", "painted", "")]
    public void A_foe_says_what_does_not_take_hold_of_it(string name, string status, string told)
    {
        using var fight = new QuietFight();
        var foe = fight.Foe(name);
        fight.Play.For(0.5f);
        foe.StatusEffects!.AddStatusEffect(
            new StatusEffectConfig(fight.Play.Asset<StatusEffect>($"statuses/{status}"), 1, isMultiplier: true, duration: 2), null);
        fight.Play.For(0.8f);
        // Gathers the news from every bar on which it can be seen. With none in sight the result
        // is an empty string, which is what the chair's row expects: paint takes hold of it.
        Assert.Equal(told, string.Concat(fight.Play.Ui.Find("bars").Children.Select(bar => bar.Find("root/foe/news"))
            .Where(static news => news?.ActiveInScene == true).Select(news => fight.Play.Ui.Read(news!))));
    }

    [Fact]
    public void Status_effects_are_announced_and_those_that_do_not_take_hold_too()
    {
        using var fight = new QuietFight();
        var dizzy = fight.Play.Asset<StatusEffect>("statuses/dizzy");
        Assert.Equal("Dizzy", Hear());
        // Longer than the two seconds that the effect lasts, so that the first one is over and its
        // news gone before the second is tried.
        fight.Play.For(3);
        // From here on the hero resists what just worked. The same call must now announce the
        // failure instead of the name.
        fight.Bruna.Stats.Config!.StatusEffectResistances = [dizzy];
        Assert.Equal("IMMUNE", Hear());

        string Hear()
        {
            fight.Bruna.Stats.StatusEffects!.AddStatusEffect(new StatusEffectConfig(dizzy, 1, isMultiplier: false, duration: 2), null);
            fight.Play.For(0.3f);
            return fight.Play.Ui.Read("news");
        }
    }

    [Fact]
    public void What_a_foe_does_to_a_hero_wears_the_foes_portrait()
    {
        using var fight = new QuietFight();
        var chair = fight.Foe("creaky-chair", ahead: 20);
        Assert.Null(SetOff(by: null));
        var abilities = chair.ComponentCache.GetCachedComponent<AbilitySet>()!.Abilities;
        // Any on-hit module of the chair will do as the maker: it leads back to the foe whose
        // portrait is wanted. Without a module, as above, there must be no portrait at all.
        Assert.NotNull(SetOff(abilities.SelectMany(static ability => ability.OnHitModules).First()));

        SceneObject? SetOff(AbilityModule? by)
        {
            // Outlasts the two seconds of the chill from the call before, so that its news can't
            // be mistaken for the new one.
            fight.Play.For(3);
            fight.Bruna.Stats.StatusEffects!.AddStatusEffect(
                new StatusEffectConfig(fight.Play.Asset<StatusEffect>("statuses/chilly"), 1, isMultiplier: false, duration: 2), by);
            fight.Play.For(0.3f);
            return fight.Play.Ui.TryFind("news/maker");
        }
    }

    /// <summary>Lasting damage is done by whoever suffers from it.</summary>
    [Theory]
    [InlineData(AbilityType.BasicAttack, null, "")] // a name alone would read as that of the speaker
    [InlineData(AbilityType.PhysicalAbility, null, "Door Slam, by Bruna")]
    [InlineData(null, "statuses/soaked", "Defence down")]
    public void What_has_felled_a_great_boss_stands_beside_its_last_words(AbilityType? type, string? status, string told)
    {
        using var fight = new QuietFight();
        var boss = fight.Foe("landlord");
        // Clears both values that would keep a great boss from falling to an ordinary hit. The
        // blow of twice its health then surely ends it.
        boss.Held = boss.LeftToCards = 0;
        // With a status the boss is its own source, as lasting damage is booked on the sufferer.
        // The words must then name the effect and no hero.
        boss.ModifyHealth(new HealthChangedSource(status == null ? fight.Bruna.Stats : boss, -2 * boss.Health)
        {
            AbilityType = type,
            StatusEffect = status == null ? null : fight.Play.Asset<StatusEffect>(status),
            IgnoreEvasion = true,
        });
        fight.Play.For(0.2f);
        Assert.Equal(told, fight.Read("last-words/blow/card") ?? "");
    }

    /// <summary>A trick took 3121 from a boss who had 522 left for its last spark, and players read "522". A lullaby has no such number.</summary>
    [Theory]
    [InlineData(false, "1500")]
    [InlineData(true, null)]
    public void The_last_blow_tells_all_that_its_card_has_done_and_no_leftover(bool isOrder, string? told)
    {
        using var fight = new QuietFight();
        var boss = fight.Foe("great-aunt");
        boss.AddStatModifier(Stat.MaxHealth, 100, isMultiplier: true, modifyBase: true);
        boss.AddStatModifier(Stat.Defense, -boss.GetStatValue(Stat.Defense), isMultiplier: false, modifyBase: true);
        // Read after both modifiers, so that it fits the changed boss. Harm is given in multiples
        // of it, which makes the expected text simple: 1000 and 500 of the same card make "1500".
        float bar = boss.Endurance;
        if (!isOrder) Hit(1000);
        // Leaves almost nothing for the last hit. The number must still be the sum of what the
        // card did, and not the 20 that were left to take.
        boss.SetHealth(20);
        boss.Held = 0;
        Hit(isOrder ? 20 : 500);
        fight.Play.For(0.2f);
        // Missing and empty text both count as no number. That the boss is dead is checked along
        // with it, since last words without a death would prove nothing.
        Assert.Equal((true, told), (boss.IsDead, fight.Read("last-words/blow/harm") is { Length: > 0 } harm ? harm : null));

        void Hit(float harm)
        {
            var card = fight.Bruna.AbilitySet.UsualCard!;
            boss.ModifyHealth(new HealthChangedSource(fight.Bruna.Stats, -harm * bar)
            {
                Ability = card,
                AbilityType = card.Type,
                IgnoreEvasion = true,
                IgnoreDefence = isOrder,
            });
        }
    }

    /// <summary>A mug of tea ended the Landlord, and the game missed the joke: a plain blow had come before it, or a card that was faster.</summary>
    [Theory]
    [InlineData(AbilityType.BasicAttack, false)]
    [InlineData(AbilityType.PhysicalAbility, true)]
    public void Whoever_first_plays_a_card_on_a_kneeling_boss_has_the_last_word(AbilityType blow, bool isCounted)
    {
        using var fight = new QuietFight();
        fight.GetReady();
        var boss = fight.Foe("landlord");
        fight.Play.Press("<Keyboard>/1");
        fight.Play.For(0.4f);
        // In the second case Bruna plays a card too, but later than Odell. Her blow fells the boss
        // in both cases, and the last word must still go to Odell, who was first.
        if (isCounted) fight.Play.Press("<Keyboard>/2");
        fight.Play.For(0.1f);
        boss.Held = boss.LeftToCards = 0;
        // Puts the start of the wait before both presses, so that they count as answers to the
        // kneeling boss although they were made before this line.
        boss.AwaitsCardSince = 0;
        boss.ModifyHealth(new HealthChangedSource(fight.Bruna.Stats, -2 * boss.Health) { AbilityType = blow, IgnoreEvasion = true });
        fight.Play.For(0.2f);
        Assert.Equal("Tea Time, by Odell", fight.Read("last-words/blow/card"));
    }

    /// <summary>Players saw a friend lie there, and a face, and did not know what they should have done.</summary>
    [Theory]
    [InlineData(false, 0, "Plain hits")]
    [InlineData(true, 0, "Not stopped")] // whatever struck last
    [InlineData(true, 4, "Plain hits")] // players had answered the next great blow meanwhile
    public void A_card_tells_why_its_hero_has_fallen_and_leaves_what_was_lost_before_to_the_bar(
        bool isBlowMissed, float secondsBetween, string told)
    {
        using var fight = new QuietFight();
        var chair = fight.Foe("creaky-chair", ahead: 20);
        // Half of full health goes to a great blow that should have been stopped, or to a plain
        // hit. The hero survives it, so the card has nothing to explain yet.
        Hit(0.5f, isBlowMissed ? GreatBlows.Of(chair).First(static blow => GreatBlows.AnswerTo(blow) == BlowAnswer.Stop) : null);
        Assert.Equal("", Told());
        fight.Play.For(secondsBetween);
        // Leaves one point, so that the plain hit after it is sure to fell the hero. With no time
        // in between the missed blow is still to blame; four seconds later it is forgotten and
        // "Plain hits" remains.
        fight.Odell.Stats.SetHealth(1);
        Hit(1);
        // The reason has to stay for as long as the hero lies there, and not pass like other news.
        // It goes only when health comes back.
        fight.Play.For(12);
        Assert.Equal(told, Told());
        fight.Odell.Stats.Change(500);
        fight.Play.Frame();
        Assert.Equal("", Told());

        void Hit(float share, Ability? blow = null) => fight.Odell.Stats.ModifyHealth(
            new HealthChangedSource(chair, -share * fight.Odell.Stats.GetMaxHealth()) { Ability = blow, IgnoreEvasion = true });

        string Told()
        {
            fight.Play.Frame();
            return fight.Read($"{QuietFight.OdellsPanel}/hit") ?? "";
        }
    }

    /// <summary>All others have a slender line of health.</summary>
    [Fact]
    public void Only_who_matters_now_has_a_whole_bar()
    {
        using var fight = new QuietFight();
        var odell = fight.Odell.Stats;
        Assert.Empty(Whole(isHero: true));
        // Health goes from 100 to 70 percent and the bar becomes whole, then slender again after
        // three seconds. The next tenth alone does not bring it back, but another tenth right
        // after it does.
        odell.Change(-0.3f * odell.GetMaxHealth());
        Assert.Equal([odell], Whole(isHero: true));
        fight.Play.For(3);
        Assert.Empty(Whole(isHero: true));
        odell.Change(-0.1f * odell.GetMaxHealth());
        Assert.Empty(Whole(isHero: true));
        odell.Change(-0.1f * odell.GetMaxHealth());
        Assert.Equal([odell], Whole(isHero: true));
        fight.Play.For(3);
        Assert.Empty(Whole(isHero: true));
        odell.SetHealth(0.2f * odell.GetMaxHealth());
        Assert.Equal([odell], Whole(isHero: true));

        fight.Foe("bat-choir", ahead: 3);
        var chair = fight.Foe("creaky-chair", ahead: 6);
        // A foe's bar becomes whole because it winds up a great blow. The other foe stands nearer
        // and must keep its slender line, so distance does not decide.
        GreatBlows.Of(chair).First().StartChannelling(fight.Bruna.Stats);
        Assert.Equal([chair], Whole(isHero: false));

        BaseStats[] Whole(bool isHero)
        {
            fight.Play.For(0.1f);
            return [.. fight.Play.Loop.Scenes.FindAll<EntityHealthBar>().Where(static bar => bar.IsWhole).Select(static bar => bar.Owner!)
                .Where(owner => owner.IsPlayer() == isHero)];
        }
    }

    [Fact]
    public void What_begins_and_ends_out_of_sight_is_right_when_the_panel_comes_back()
    {
        using var fight = new QuietFight();
        var panel = fight.BrunasPanel;
        // This effect begins in sight and runs out while the panel is off; the next one begins
        // while it is off and lasts beyond. On return only the second may be read, so the panel
        // has to catch up with both.
        Add("dizzy", seconds: 0.5f);
        panel.Active = false;
        Add("chilly", seconds: 9);
        fight.Play.For(1);
        panel.Active = true;
        fight.Play.For(0.3f);
        Assert.Equal("Slow card", fight.Play.Ui.Read(panel.Find("tags/news")!));

        void Add(string status, float seconds)
        {
            var effect = fight.Play.Asset<StatusEffect>("statuses/" + status);
            fight.Bruna.Stats.StatusEffects!.AddStatusEffect(new StatusEffectConfig(effect, 1, isMultiplier: false, seconds), null);
            fight.Play.Frame();
        }
    }

    /// <summary>
    /// By ice players plan the next press. For other small pictures they asked what those mean, and could do nothing about it. Paint does the same as
    /// ice, and looked nearly the same beside it.
    /// </summary>
    [Fact]
    public void A_foes_bar_shows_what_bursts_and_nothing_else()
    {
        using var fight = new QuietFight();
        var foe = fight.Foe("count-attendance");
        fight.Play.Frame();
        foreach (string status in (string[])["chilly", "painted", "bored", "padded"])
            foe.StatusEffects!.AddStatusEffect(
                new StatusEffectConfig(fight.Play.Asset<StatusEffect>($"statuses/{status}"), 1, isMultiplier: false, duration: 4), null);
        fight.Play.Frame();
        var statuses = fight.Play.Ui.Find("boss/root/signs/statuses");
        statuses.Active = false;
        fight.Play.For(1);
        statuses.Active = true;
        fight.Play.For(1);
        // Of the four effects one picture is left. Two of its four seconds have passed, one of
        // them out of sight, so half must remain: the time has to run on while the signs are
        // hidden.
        Assert.Equal(0.5f, Assert.Single(statuses.Children).Find("left")!.Get<Image>()!.FillAmount, 0.05f);
    }

    [Fact]
    public void Only_whoever_leads_a_fight_has_the_large_bar()
    {
        using var fight = new QuietFight();
        var bunny = fight.Play.Asset<EnemyConfig>("foes/dust-bunny");
        var combat = fight.Play.Service<CombatService>();
        combat.CreateEnemy(bunny, 200, new Vector3(0, 0, 5), Quaternion.Identity, null, isActive: true);
        fight.Play.For(0.1f);
        Assert.Null(fight.Play.Ui.TryFind("boss-bar"));
        // The count must still be 3 when the mini boss has joined, because it gets the large bar
        // instead of a small one.
        Assert.Equal(3, fight.Play.Ui.Find("bars").Children.Count);

        var miniBoss = fight.Play.Asset<EnemyConfig>("foes/sir-rattle");
        var boss = combat.CreateEnemy(miniBoss, 200, new Vector3(2, 0, 5), Quaternion.Identity, null, isActive: true);
        fight.Play.Frame();
        Assert.Contains("Sir Rattle", fight.Play.Ui.Read("boss"));
        Assert.Equal(3, fight.Play.Ui.Find("bars").Children.Count);
        boss.StatusEffects!.AddStatusEffect(
            new StatusEffectConfig(fight.Play.Asset<StatusEffect>("statuses/chilly"), 1, isMultiplier: false, duration: 2), null);
        fight.Play.For(0.3f);
        Assert.Single(fight.Play.Ui.Find("boss/root/signs/statuses").Children);
        boss.Fell();
        // Read without another frame, so the large bar has to go at the moment of the fall.
        Assert.Null(fight.Play.Ui.TryFind("boss"));
        Assert.Null(fight.Play.Ui.TryFind("strength/power")); // it would rate a boss who has fallen

        var rooms = fight.Play.Service<EncounterService>();
        // An encounter with an event shows the strength of the party, and one without it hides it
        // again.
        rooms.SetEncounter(new EncounterConfig { Event = new EncounterEvent() }, startNewEncounter: true);
        Assert.NotNull(fight.Play.Ui.TryFind("strength/power"));
        rooms.SetEncounter(new EncounterConfig(), startNewEncounter: true);
        Assert.Null(fight.Play.Ui.TryFind("strength/power"));
    }

    [Fact]
    public void The_player_chooses_how_fast_the_fight_is_and_who_casts()
    {
        using var fight = new QuietFight();
        var settings = fight.Play.Service<SettingsService>();
        foreach (string speed in (string[])["1x", "1.5x", "2x", "1x"])
        {
            Assert.Equal(speed, fight.Play.Ui.Read("speed"));
            fight.Play.Ui.Click("speed");
        }
        // Three is not among the speeds that the button offers. From such a value one click has to
        // lead back to 1x.
        settings.SetGameSpeed(3);
        fight.Play.Ui.Click("speed");
        Assert.Equal("1x", fight.Play.Ui.Read("speed"));

        bool isAuto = false;
        using var following = settings.ObserveAutoPlayActive().Subscribe(now => isAuto = now);
        fight.Play.Ui.Click("auto");
        Assert.True(isAuto);
        settings.SetAutoPlayActive(false);
        Assert.NotNull(fight.Play.Ui.TryFind("auto/off"));
    }

    [Fact]
    public void A_fast_fight_takes_its_time_while_the_player_is_asked_to_answer_a_great_blow()
    {
        using var fight = new QuietFight();
        fight.GetReady();
        // Holds the factor itself rather than its value, so that later readings follow each change
        // of pace.
        var (settings, pace) = (fight.Play.Service<SettingsService>(), fight.Play.Service<TimeService>().TimeScaleFactor);
        fight.Play.Service<EncounterService>().SetEncounterLoadingComplete();
        settings.SetGameSpeed(2);
        Assert.Equal(1, PaceOfBlow());
        Assert.Equal("2x", fight.Play.Ui.Read("speed"));

        // When the game plays by itself nobody is asked to answer, so the fight keeps its chosen
        // speed. Afterwards the heroes are made ready again, as automatic play can have used their
        // cards and mana.
        settings.SetAutoPlayActive(true);
        Assert.Equal(2, PaceOfBlow());
        settings.SetAutoPlayActive(false);
        fight.GetReady();
        Assert.Equal(1, PaceOfBlow());
        fight.Party.ModifyMana(-fight.Party.Mana);
        Assert.Equal(2, PaceOfBlow()); // nobody can

        float PaceOfBlow()
        {
            var chair = fight.Foe("creaky-chair");
            fight.Play.Frame();
            GreatBlows.Of(chair).First().StartChannelling(fight.Bruna.Stats);
            fight.Play.For(0.5f);
            // Kept before the foe falls, since the pace changes after that. Each call also checks
            // that the chosen speed of 2 returns once the blow is gone.
            float then = pace.Value;
            chair.Fell(by: fight.Bruna.Stats);
            fight.Play.For(1);
            Assert.Equal(2, pace.Value);
            return then;
        }
    }

    [Fact]
    public void What_can_still_be_seen_while_the_picture_fades_can_be_clicked()
    {
        using var fight = new QuietFight();
        var ui = fight.Play.Service<UIService>();
        // Fades slowly on purpose: after 0.2 seconds the picture is only partly dark, and the
        // button below has to take the click.
        ui.FadeToBlack(on: true, instant: false);
        fight.Play.For(0.2f);
        fight.Play.Ui.Click("auto");
        Assert.NotNull(fight.Play.Ui.TryFind("auto/on"));
    }

    [Fact]
    public void Buttons_that_count_down_or_shine_use_no_memory()
    {
        using var fight = new QuietFight();
        fight.Bruna.AbilitySet.SetActionList([.. fight.Bruna.Config.Attacks, fight.Play.Asset<Ability>("abilities/bruna/clean-sheet")]);
        fight.Bruna.AbilitySet.Abilities[^1].ChargeModule.FullyCharge();
        fight.GetReady();
        fight.Play.Press("<Keyboard>/1");
        // By now the first frames with countdown and shine have passed, so one-time allocations
        // are not counted. The hundred frames that follow may not allocate a single byte on this
        // thread.
        fight.Play.For(2.5f);

        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < 100; i++) fight.Play.Frame();
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    /// <summary>Cards showed "3", and were ready a blink later.</summary>
    [Fact]
    public void The_seconds_of_a_card_that_comes_back_early_run_out_in_sight()
    {
        using var fight = new QuietFight();
        fight.GetReady();
        var card = fight.Odell.AbilitySet.UsualCard!;
        card.Spend();
        fight.Play.For(0.5f);
        // Makes the card ready long before its time. The number on the button now has to run down
        // quickly instead of vanishing.
        card.Recharge();
        List<int> seen = [];
        for (int i = 0; i < 30; i++)
        {
            fight.Play.Frame();
            // Frames without a number are left out, so the length of the list tells for how many
            // of the 30 frames one was seen.
            if (fight.Read($"{QuietFight.OdellsPanel}/button/seconds") is { Length: > 0 } left)
                seen.Add(int.Parse(left, CultureInfo.InvariantCulture));
        }
        // At least three different numbers must pass in falling order, where repeats are allowed.
        // They must be seen for ten frames or more, but not for all 30, so the countdown ends
        // within the loop.
        Assert.InRange(seen.Distinct().Count(), 3, 20);
        Assert.Equal(seen.OrderDescending(), seen);
        Assert.InRange(seen.Count, 10, 29);
    }
}
