using Engine.Loop;
using Fights;
using R3;
using Talvik.Abilities;
using Talvik.Encounters;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Generation;
using Talvik.Hints;
using Talvik.Roster;
using Talvik.Run;
using Talvik.Stats;
using Talvik.StatusEffects;

namespace Game.Tests.Combat;

/// <summary>Each great blow of a foe is a question, and the player gets the time to answer it.</summary>
public sealed class GreatBlowTests : ArenaTests
{
    [Fact]
    public void Foes_take_turns_and_begin_when_heroes_had_time_to_get_ready()
    {
        Meet(["bruna", "odell"], "skullball", "creaky-chair", "coffin-mimic");
        List<double> begun = [];
        bool wasWoundUp = false;
        double start = GameTime.RealSeconds;
        Throughout(seconds: 60, () =>
        {
            int now = GreatBlows.FindWoundUp(Combat).Count();
            Assert.InRange(now, 0, 1);
            bool haveTurns = Combat.AliveEnemies.Count(static foe => !foe.IsThing) > 1; // whoever is left alone has all to itself
            if (haveTurns && now > 0 && !wasWoundUp) begun.Add(GameTime.RealSeconds - start);
            wasWoundUp = now > 0;
        });
        Assert.InRange(begun[0], 3.9f, 8);
        Assert.All(begun.Zip(begun.Skip(1), static (last, next) => next - last), static pause => Assert.InRange(pause, 5.5, 10));
    }

    /// <summary>The drummer's turn would have come before the last name, and the Count himself goes on with his fight at half his health.</summary>
    [Theory]
    [InlineData(0.85f)]
    [InlineData(0.5f)]
    public void Nobody_asks_for_anything_else_while_heroes_are_called_by_name(float left)
    {
        var fight = Meet(["bruna", "kez", "odell", "pim"], "count-attendance", "bone-drummer");
        Weaken(fight.Foes[0], 0.85f);
        Arena.Until(() => GreatBlows.IsAnyCalled(Combat), seconds: 20);
        fight.Foes[0].SetHealth(fight.Foes[0].GetMaxHealth() * left);
        bool goesOn = false;
        Throughout(seconds: 22, () =>
        {
            goesOn |= GreatBlows.IsAnyWoundUp(Combat);
            Assert.False(GreatBlows.IsAnyCalled(Combat) && GreatBlows.IsAnyWoundUp(Combat));
        });
        Assert.True(goesOn);
    }

    /// <summary>A cactus kid may ask for either of two things, and the candle for a third. Before that players see who is there.</summary>
    [Fact]
    public void A_fight_begins_as_its_run_has_chosen()
    {
        CharacterConfig[] heroes =
            [.. new[] { "bruna", "kez", "odell" }.Select(hero => Arena.Assets.Get<CharacterConfig>($"characters/{hero}"))];
        HashSet<FirstWord> begun = [];
        for (int seed = 0; seed < 8; seed++)
        {
            var fight = Fight.First(Arena, heroes, Arena.Assets.Get<EncounterEvent>("fights/wild-desert/cactus-kids-and-candle"), seed);
            MakeHarmless(fight);
            double start = GameTime.Seconds;
            var blow = AwaitBlow();
            Assert.InRange(GameTime.Seconds - start, 3.9, 6);
            var word = new FirstWord(EnemyConfig.Of(blow.AbilitySource.Stats)!, GreatBlows.AnswerTo(blow));
            Assert.Equal(Arena.Service<EncounterService>().CurrentEncounterValue!.FirstWord, word);
            begun.Add(word);
        }
        Assert.Equal(3, begun.Count);
    }

    /// <summary>Also of those who arrive in the middle of it, and would break the same.</summary>
    [Fact]
    public void Different_foes_never_ask_for_something_at_once()
    {
        var monitor = Meet(["bruna", "odell", "kez", "dom", "pim"], "hall-monitor", "janitor-mummy", "bat-choir").Foes[0];
        monitor.SetHealth(0.45f * monitor.GetMaxHealth()); // he whistles for two balls
        int asked = 0;
        bool haveArrived = false;
        Throughout(seconds: 60, () =>
        {
            haveArrived |= Array.Exists(Combat.ActiveEnemies, static foe => foe.Name == "Skullball");
            string[] makers = [.. GreatBlows.FindWoundUp(Combat).Select(static blow => blow.AbilitySource.Stats!.Name).Distinct()];
            Assert.True(makers.Length <= 1, string.Join(" and ", makers));
            asked += makers.Length;
        });
        Assert.True(asked > 0);
        Assert.True(haveArrived);
    }

    /// <summary>Three blows at once would be the first thing that players see of a realm.</summary>
    [Theory]
    [InlineData("skullballs-and-drummer")]
    [InlineData("skullballs")]
    public void The_crypt_shows_one_jump_before_a_bunch_jumps_together(string fight)
    {
        var foes = Arena.Assets.Get<EncounterEvent>($"fights/crypt/{fight}").FrontRowObjects;
        Meet(["pim", "kez", "odell"], [.. foes.Select(static foe => foe!.AssetName["foes/".Length..])]);
        List<int> waves = [];
        while (waves.Count < 3)
        {
            AwaitBlow();
            Arena.For(1);
            waves.Add(GreatBlows.FindWoundUp(Combat).Count());
            Arena.Until(() => !GreatBlows.IsAnyWoundUp(Combat), 4);
        }
        Assert.Equal(1, waves[0]);
        Assert.True(waves.Max() > 1, string.Join(", ", waves));
    }

    /// <summary>Each chair says so, and that the door has to wait for the second.</summary>
    [Fact]
    public void One_door_is_enough_for_a_pair_of_chairs()
    {
        Meet(["bruna", "odell"], "creaky-chair/pair", "creaky-chair/pair");
        Arena.Until(() => GreatBlows.FindWoundUp(Combat).Count() == 2, 20);
        Ability[] blows = [.. GreatBlows.FindWoundUp(Combat)];
        PressFirstCard();
        foreach (var blow in blows) AwaitEnd(blow);
        Assert.All(blows, static blow => Assert.True(blow.WasCalledOff));
    }

    /// <summary>
    /// In the run in which players learn to fight nothing is announced, so nobody can keep a card. Once foes waited for it, and nothing happened.
    /// </summary>
    [Fact]
    public void At_first_whoever_a_foe_asks_for_can_answer_at_once()
    {
        Arena.Service<DungeonService>().SetCurrentLevel(Arena.Assets.Get<DungeonInstanceDefinition>("realms/opening-run"), world: null);
        var fight = Meet(["bruna", "odell"], "hall-monitor");
        var blow = AwaitBlow();
        Arena.Until(() => blow.ChargeModule.RemainingCharge is > 0 and < 0.2f && blow.Phase == AbilityPhase.Cooldown, 40);
        foreach (var hero in fight.Heroes)
        {
            hero.Stats.AddStatModifier(Stat.AbilityCooldownSpeed, 0.62f, isMultiplier: true, modifyBase: true); // else it is back in time
            hero.Own().StartChannelling(target: null);
        }
        Arena.For(1);
        AwaitBlow(16);
        Assert.True(fight.Heroes[0].Own().CanCast(target: null));
    }

    [Fact]
    public void Who_makes_a_foe_dizzy_without_need_soon_sees_its_great_blow()
    {
        var foe = Meet(["bruna", "odell"], "creaky-chair").Foes[0];
        AwaitBlow();
        Arena.For(8);
        MakeDizzy(foe);
        AwaitBlow(5);
    }

    /// <summary>The doctor's note names it, and the advice follows. What they had lost and got back before that did not fell them.</summary>
    [Theory]
    [InlineData("creaky-chair", BlowAnswer.Stop, HintContext.RedRings)]
    [InlineData("candlewick", BlowAnswer.Strike, HintContext.PurpleRings)]
    [InlineData("yeti-cub", BlowAnswer.Strike, HintContext.PurpleRings)]
    [InlineData("sandmaster/quicksand", BlowAnswer.Either, HintContext.RedRings)]
    public void After_a_defeat_players_hear_what_took_the_last_of_their_health(string name, BlowAnswer answer, HintContext advice)
    {
        var fight = Meet(["bruna", "odell", "pim"], name);
        var (defeat, blow) = (Arena.Service<DefeatService>(), AwaitBlow(40, answer));
        Arena.Until(() => blow.RemainingCharge < 0.3f, 8); // what came before it doesn't count
        defeat.FightBegins();
        Assert.Equal((default, HintContext.PlainHits), (defeat.Worst, defeat.Trouble));
        AwaitEnd(blow);
        Arena.For(1);
        Assert.Equal((new Harm(answer), advice), (defeat.Worst, defeat.Trouble));
        Assert.InRange(Arena.Service<HintService>().GetHintsForScreenContext(HintContext.FailureScreen | advice).Count, 3, 9);
        Lose(share: 2, toPlainHits: false); // healed meanwhile
        Lose(share: 0.4f, toPlainHits: true);
        Assert.Equal((default, HintContext.PlainHits), (defeat.Worst, defeat.Trouble));

        void Lose(float share, bool toPlainHits)
        {
            var hit = new HealthChangedSource(fight.Foes[0], 0) { IsUnannounced = toPlainHits };
            foreach (var hero in fight.Heroes)
                Combat.HealthChanged(new HealthChangedEvent { Source = hit, Target = hero.Stats, Delta = -share * hero.Stats.GetMaxHealth() });
        }
    }

    /// <summary>The note sent them off to bring a Tank, who had stood there with a ready card.</summary>
    [Fact]
    public void After_a_defeat_players_hear_that_only_mana_was_missing()
    {
        var fight = Meet(["bruna", "odell"], "creaky-chair");
        var (defeat, blow) = (Arena.Service<DefeatService>(), AwaitBlow());
        fight.Heroes[0].Own().Recharge();
        Arena.Until(() => blow.RemainingCharge < 0.3f, 8);
        defeat.FightBegins();
        fight.Party.ModifyMana(-fight.Party.Mana);
        AwaitEnd(blow);
        Arena.For(1);
        Assert.Equal((new Harm(Answer: null, IsTooDear: true), HintContext.NoMana), (defeat.Worst, defeat.Trouble));
        Assert.InRange(Arena.Service<HintService>().GetHintsForScreenContext(HintContext.FailureScreen | HintContext.NoMana).Count, 3, 9);
    }

    /// <summary>
    /// Cards ask for a late press as soon as the last part of a clock begins. Whoever waits for that needs a second to see it and press. A hasty
    /// clock has no such part, and twice that time in all.
    /// </summary>
    [Fact]
    public void The_last_part_of_every_clock_leaves_time_to_press()
    {
        var bruna = Arena.Asset<CharacterConfig>("characters/bruna");
        List<string> hasty = [];
        int blows = 0;
        foreach (var config in Arena.Assets.All<EnemyConfig>())
        {
            var foe = Fight.First(Arena, [bruna], new EncounterEvent { FrontRowObjects = [config] }, seed: 1).Foes[0];
            foreach (var blow in GreatBlows.Of(foe).Where(static blow => GreatBlows.AnswerTo(blow) is BlowAnswer.Stop or BlowAnswer.Strike))
            {
                blows++;
                if (GreatBlows.IsHasty(blow) ? blow.CastTime < 2 : GreatBlows.LastPart * blow.CastTime < 1.1f)
                    hasty.Add($"{config.Id}: {blow.Name}, {blow.CastTime} s");
            }
        }
        Assert.True(hasty.Count == 0, string.Join('\n', hasty));
        Assert.True(blows > 0);
    }

    /// <summary>Whoever is dizzy has no card, and players ask what they could have done.</summary>
    [Fact]
    public void Foes_make_heroes_dizzy_only_with_what_they_announce()
    {
        var surprises =
            from foe in Arena.Assets.All<EnemyConfig>()
            from attack in foe.Attacks
            where attack.TargetType.HasFlag(AbilityTargetType.Enemy) && GreatBlows.Stuns(attack)
                && !attack.OnChannelModules.Exists(static module => module is AbilityVisualEffectModule { Effect: AbilityCasterSign })
                && !attack.OnCastModules.Exists(static module => module is AbilityRollCallModule) // whoever is called has time to answer
            select $"{foe.Id}: {attack.Name}";
        Assert.Equal("", string.Join('\n', surprises));
    }

    /// <summary>Bosses have several, and from half their health on some that do not take turns.</summary>
    [Theory]
    [InlineData("creaky-chair", 0.48f, true)]
    [InlineData("creaky-chair", 0.48f, false)]
    [InlineData("landlord", 0.48f, true)]
    [InlineData("madame-avalanche", 0.79f, true)] // with less her next act would answer that
    [InlineData("madame-avalanche", 0.79f, false)]
    public void Whoever_stops_a_blow_early_gets_mana_and_late_strikes_twice_as_hard_and_no_other_follows_soon(string name, float left, bool isLate)
    {
        var fight = Meet(["bruna", "odell"], name);
        var (foe, hero, blow) = (fight.Foes[0], fight.Heroes[0], AwaitBlow());
        fight.Party.ModifyMana(-50);
        float mana = fight.Party.Mana - hero.Own().ManaCost;
        if (isLate) Arena.Until(() => GreatBlows.IsLate(blow), 4);
        else Arena.For(0.1f);
        PressFirstCard();
        AwaitEnd(blow);
        foe.SetHealth(foe.GetMaxHealth() * left); // by then it has others
        Arena.For(0.5f);
        Assert.InRange(fight.Party.Mana - mana, isLate ? 0 : 12, isLate ? 8 : 24);
        Assert.Equal(isLate ? 2 : 1, GreatBlows.WeaknessOf(foe));
        Throughout(seconds: 2.5f, () => Assert.False(GreatBlows.IsAnyWoundUp(Combat)));
    }

    /// <summary>Players learnt to wait for the yellow clock, and it never came where foes used another word.</summary>
    [Theory]
    [InlineData("candlewick", "pim", BlowAnswer.Strike)]
    [InlineData("bat-choir/rehearsal", "odell", BlowAnswer.Heal)]
    public void Whatever_word_a_blow_asks_by_it_pays_to_answer_it_late(string name, string answers, BlowAnswer call)
    {
        var fight = Meet([answers, "bruna"], name);
        Arena.For(1);
        var blow = GreatBlows.Of(fight.Foes[0]).First(blow => GreatBlows.CallOf(blow) == call);
        blow.StartChannelling(fight.Heroes[1].Stats);
        fight.Heroes[1].Stats.SetHealth(0.5f * fight.Heroes[1].Stats.GetMaxHealth());
        Arena.Until(() => GreatBlows.IsLate(blow), 4);
        fight.Party.ModifyMana(100);
        fight.Heroes[0].Own().Recharge();
        PressFirstCard();
        AwaitEnd(blow);
        Assert.Equal((true, 2), (blow.WasCalledOff, GreatBlows.WeaknessOf(fight.Foes[0])));
    }

    /// <summary>Players saw it reel under stars like any other, and waited for a word that never came.</summary>
    [Theory]
    [InlineData("creaky-chair", true)]
    [InlineData("sir-rattle", false)]
    public void Only_beside_a_boss_a_small_foe_that_was_stopped_does_not_stand_open(string other, bool isOpen)
    {
        var fight = Meet(["bruna", "kez"], "creaky-chair", other);
        Arena.For(1);
        var blow = GreatBlows.Of(fight.Foes[0]).First();
        blow.StartChannelling(fight.Heroes[0].Stats);
        Arena.For(0.2f);
        fight.Party.ModifyMana(100);
        fight.Heroes[0].Own().Recharge();
        PressFirstCard();
        AwaitEnd(blow);
        Assert.Equal((true, isOpen), (blow.WasCalledOff, GreatBlows.FindOpening(fight.Foes[0]) != null));
    }

    /// <summary>A great trick costs nothing, and whoever kept one for a worse moment had no mana for anything else.</summary>
    [Theory]
    [InlineData("bruna", "kez")]
    [InlineData("bruna", "kez", "corin")]
    public void Whoever_stops_a_blow_with_their_last_mana_can_pay_for_the_hit_though_somebody_keeps_a_great_trick(params string[] squad)
    {
        var fight = Meet(new Lineup(squad, ["creaky-chair"], [], Power: 200, Charged: true));
        foreach (var hero in fight.Heroes.Take(2)) hero.AbilitySet.Supercharge!.ChargeModule.StartCharging();
        var blow = AwaitBlow();
        foreach (var hero in fight.Heroes) hero.Own().Recharge();
        fight.Party.ModifyMana(fight.Heroes[0].Own().ManaCost + 1 - fight.Party.Mana);
        Arena.Frame();
        PressFirstCard();
        AwaitEnd(blow);
        Assert.Same(fight.Heroes[1].Own(), fight.Heroes[1].ReadyCard);
    }

    /// <summary>Whoever is short of mana has a reason to answer at once: the hit is always paid for, and the next card is nearer.</summary>
    [Fact]
    public void An_early_stop_brings_mana_beyond_that_for_the_hit()
    {
        float[] left = Array.ConvertAll([false, true], isLate =>
        {
            var fight = Meet(new Lineup(["bruna", "kez"], ["creaky-chair"], [], Power: 200));
            var blow = AwaitBlow();
            foreach (var hero in fight.Heroes) hero.Own().Recharge();
            if (isLate) Arena.Until(() => GreatBlows.IsLate(blow), 4);
            fight.Party.ModifyMana(fight.Heroes[0].Own().ManaCost + 1 - fight.Party.Mana);
            Arena.Frame();
            PressFirstCard();
            AwaitEnd(blow);
            Arena.For(0.5f);
            return fight.Party.Mana - fight.Heroes[1].Own().ManaCost;
        });
        Assert.InRange(left[1], 0, 5);
        Assert.InRange(left[0] - left[1], 9, 15);
    }

    /// <summary>One press stops them all: the others would count as stopped early, though the player had waited.</summary>
    [Fact]
    public void A_bunch_that_is_stopped_late_stands_wide_open_and_brings_no_mana()
    {
        var fight = Meet(["kez", "bruna"], "snow-pup", "snow-pup");
        Arena.For(1);
        Ability[] blows = [.. fight.Foes.Select(static foe => GreatBlows.Of(foe).First())];
        foreach (var blow in blows) blow.StartChannelling(fight.Heroes[1].Stats);
        Arena.Until(() => GreatBlows.IsLate(blows[0]), 4);
        fight.Heroes[0].Own().Recharge();
        fight.Party.ModifyMana(60 - fight.Party.Mana);
        float left = 60 - fight.Heroes[0].Own().ManaCost;
        PressFirstCard();
        AwaitEnd(blows[0]);
        Arena.For(0.3f);
        Assert.All(fight.Foes, static foe => Assert.Equal(2, GreatBlows.WeaknessOf(foe)));
        Assert.InRange(fight.Party.Mana - left, 0, 8);
    }

    /// <summary>
    /// The first great boss leaves a way back after a blow that has landed. That is no prize for a card that came to nothing.
    /// </summary>
    [Fact]
    public void Who_was_pressed_late_and_stopped_nothing_strikes_no_harder()
    {
        var fight = Meet(["bruna", "odell"], "landlord/first-visit");
        var (foe, hero, blow) = (fight.Foes[0], fight.Heroes[0], AwaitBlow());
        Arena.Until(() => GreatBlows.IsLate(blow), 4);
        PressFirstCard();
        MakeDizzy(hero.Stats);
        AwaitEnd(blow);
        Arena.Frame();
        Assert.False(blow.WasCalledOff);
        Assert.NotNull(GreatBlows.FindOpening(foe));
        Assert.Equal(1, GreatBlows.WeaknessOf(foe));
    }

    /// <summary>Nobody can answer what comes without a sign, so it is felt, and no more.</summary>
    [Theory]
    [InlineData("creaky-chair")]
    [InlineData("vulture", "vulture", "cactus-kid", "ski-goblin")]
    public void However_strong_and_many_foes_are_their_plain_blows_never_come_as_a_burst(params string[] foes)
    {
        var hero = Begin(["bruna", "odell"], foes, power: 5000).Heroes[0].Stats;
        hero.Config!.BaseEvasion = 0; // no luck
        List<(double Second, float Share)> blows = [];
        double start = GameTime.Seconds;
        using var watch = Combat.OnHealthChanged.Where(change => change.Target == hero && change.Source.IsUnannounced && change.Delta < 0)
            .Subscribe(change => blows.Add((GameTime.Seconds - start, -change.Delta / hero.GetMaxHealth())));
        Throughout(seconds: 12, () => hero.SetHealth(hero.GetMaxHealth()));
        Assert.All(blows, blow => Assert.InRange(LostWithin(blow.Second, blow.Second + 4), 0, 0.125f));
        Assert.InRange(LostWithin(0, 12), 0.1f, 0.28f);

        float LostWithin(double from, double to) => blows.Where(blow => blow.Second >= from && blow.Second < to)
            .Sum(static blow => blow.Share);
    }

    /// <summary>Whoever is healed in time lives, and the sign that asks for it stands for more than a moment.</summary>
    [Fact]
    public void However_many_foes_pick_one_hero_the_player_sees_it_and_has_time_to_help()
    {
        var hero = Begin(["odell"], ["dust-bunny", "dust-bunny", "dust-bunny", "dust-bunny"], power: 3000).Heroes[0].Stats;
        hero.SetHealth(0.6f * hero.GetMaxHealth());
        Arena.Until(() => hero.NeedsHelp, seconds: 30);
        double asked = GameTime.Seconds;
        Arena.Until(() => hero.IsDead, seconds: 80);
        Assert.InRange(GameTime.Seconds - asked, 7, 80);
    }

    /// <summary>Whoever looks on once, or is a moment late, is hurt but can go on.</summary>
    [Theory]
    [InlineData("yeti-cub")]
    [InlineData("creaky-chair", "cactus-kid")]
    [InlineData("snow-pup", "snow-pup", "snow-pup", "snow-pup")] // they all jump at once
    public void One_wave_of_great_blows_leaves_a_healthy_hero_about_half_of_their_health_however_strong_foes_are(params string[] foes)
    {
        for (int seed = 1; seed <= 5; seed++)
        {
            var fight = Begin(["bruna", "pim", "odell"], foes, power: 3000, seed);
            foreach (var hero in fight.Heroes) // no luck: nobody dodges, or happens to walk out of a ring
            {
                hero.Stats.Config!.BaseEvasion = 0;
                hero.Stats.ModifyStats(Stat.MoveSpeed, 0, isMultiplier: true, modifyBase: false, duration: 40);
            }
            var lost = fight.Heroes.ToDictionary(static hero => hero.Stats, static _ => 0f);
            using var watch = Combat.OnHealthChanged
                .Where(change => change is { Delta: < 0, Source: { IsUnannounced: false, StatusEffect: null } }
                    && lost.ContainsKey(change.Target))
                .Subscribe(change => lost[change.Target] -= change.Delta / change.Target.GetMaxHealth());
            Arena.Until(() =>
            {
                foreach (var hero in fight.Heroes) hero.Stats.SetHealth(hero.Stats.GetMaxHealth());
                return lost.Values.Max() > 0;
            }, seconds: 30);
            Arena.For(2);
            Assert.InRange(lost.Values.Max(), 0.32f, 0.52f);
        }
    }

    /// <summary>Players look at the bar, and expect whoever has more than half of their health to live through one blow.</summary>
    [Theory]
    [InlineData(170)]
    [InlineData(0)] // a room that nobody has given any power
    public void Half_of_their_health_is_enough_for_a_great_blow_with_all_plain_ones_around_it(int power)
    {
        var fight = Begin(["bruna", "odell"], ["creaky-chair"]);
        Combat.MeasureFoes(power);
        var hero = fight.Heroes[0].Stats;
        Arena.For(4); // plain blows are light at first
        hero.SetHealth(hero.GetMaxHealth() * 0.55f);
        foreach (bool isUnannounced in (bool[])[true, true, false, true, false, true])
            hero.ModifyHealth(new HealthChangedSource(fight.Foes[0], -1e6f) { IsUnannounced = isUnannounced, IgnoreEvasion = true });
        Assert.InRange(hero.HealthShare, 0.01f, 0.15f);
    }

    /// <summary>On the first evening there is one for each word, and it takes six seconds until a door can be slammed again.</summary>
    [Theory]
    [InlineData("bed")]
    [InlineData("row")]
    [InlineData("keeper")]
    public void In_the_greenhouse_one_hero_of_each_role_is_enough(string name)
    {
        CharacterConfig[] heroes =
            [.. new[] { "bruna", "pim", "odell" }.Select(hero => Arena.Assets.Get<CharacterConfig>($"characters/{hero}"))];
        var fight = Fight.First(Arena, heroes, Arena.Assets.Get<EncounterEvent>($"fights/greenhouse/{name}"), seed: 1);
        MakeHarmless(fight);
        int landed = 0, stopped = 0;
        Ability? pressedFor = null;
        using var watch = GreatBlows.ObserveLanded(Combat).Subscribe(_ => landed++);
        Throughout(seconds: 60, () =>
        {
            fight.Party.ModifyMana(100);
            if (GreatBlows.FindWoundUp(Combat).FirstOrDefault() is not { } blow) pressedFor = null;
            else if (pressedFor == null && blow.RemainingCharge < 1
                && Array.FindIndex(fight.Heroes, hero => GreatBlows.Stops(hero.Own(), blow)) is >= 0 and var slot)
            {
                Press(slot);
                pressedFor = blow;
                stopped++;
            }
        });
        Assert.Equal(0, landed);
        Assert.InRange(stopped, 4, 10);
    }

    [Theory]
    [InlineData("sandmaster")]
    [InlineData("landlord")]
    public void One_great_blow_leaves_a_healthy_hero_standing_however_strong_its_maker_is(string boss)
    {
        var fight = Begin(["bruna", "odell"], [boss], power: 5000);
        int landed = 0;
        using var watch = GreatBlows.ObserveLanded(Combat).Subscribe(_ => landed++);
        Arena.Until(() =>
        {
            if (landed > 0) return true;
            foreach (var hero in fight.Heroes) hero.Stats.SetHealth(hero.Stats.GetMaxHealth());
            return false;
        }, seconds: 20);
        Arena.For(0.5f);
        Assert.Equal(1, landed);
        Assert.All(fight.Heroes, static hero => Assert.False(hero.Stats.IsDead));
        Assert.Contains(fight.Heroes, static hero => hero.Stats.HealthShare < 0.5f);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Whose_blow_is_stopped_stands_open_for_some_seconds_and_abilities_strike_critically(bool isStopped)
    {
        var fight = Meet(["bruna", "odell"], "creaky-chair");
        var (foe, ability) = (fight.Foes[0], fight.Heroes[0].Own());
        List<HealthChangedEvent> hits = [];
        using var watch = Combat.OnHealthChanged.Where(change => change.Target == foe && change.Source.AbilityType == ability.Type)
            .Subscribe(hits.Add);
        AwaitBlow();
        if (isStopped) MakeDizzy(foe);
        else Arena.Until(() => !GreatBlows.IsAnyWoundUp(Combat), 5);
        for (int i = 0; i < 8; i++) Strike();
        Assert.Equal(isStopped, GreatBlows.FindOpening(foe) != null);
        Assert.Equal(isStopped, hits.TrueForAll(static hit => hit.Source.Crit));
        Arena.For(5);
        Assert.Null(GreatBlows.FindOpening(foe));

        void Strike()
        {
            ability.OnCastBehaviour([foe]);
            Arena.For(0.2f);
        }
    }

    [Theory]
    [InlineData(2.5f, true)]
    [InlineData(8, false)]
    public void Heroes_turn_to_a_foe_that_stands_open_if_it_is_near(float metres, bool turns)
    {
        var fight = Meet(["bruna", "odell"], "dust-bunny", "creaky-chair");
        var (hero, bunny, chair) = (fight.Heroes[0], fight.Foes[0], fight.Foes[1]);
        AwaitBlow();
        var place = hero.Transform.Position;
        bunny.Transform.Position = place + Vector3.UnitX;
        chair.Transform.Position = place - metres * Vector3.UnitX;
        Arena.Frame();
        Assert.Same(bunny, hero.Stats.Target());
        MakeDizzy(chair);
        Arena.For(0.1f);
        Assert.Same(turns ? chair : bunny, hero.Stats.Target());
    }

    [Fact]
    public void What_makes_dizzy_only_by_luck_stops_no_great_blow()
    {
        var foe = Meet(["bruna", "odell"], "creaky-chair").Foes[0];
        var luck = new StatusEffectConfig(Arena.Asset<StatusEffect>("statuses/dizzy"), 1, isMultiplier: false, duration: 1)
            .With("chance", 0.99f);
        AwaitBlow();
        for (int i = 0; i < 5; i++) foe.StatusEffects!.AddStatusEffect(luck, null);
        Assert.True(GreatBlows.IsAnyWoundUp(Combat));
        Arena.Until(() => !GreatBlows.IsAnyWoundUp(Combat), 4);
        for (int i = 0; i < 5; i++) foe.StatusEffects!.AddStatusEffect(luck, null);
        Assert.True(foe.IsIncapacitated);
    }

    /// <summary>Feet are red in all of the ring.</summary>
    [Fact]
    public void A_ring_hits_whoever_stands_in_it_however_far_from_its_maker()
    {
        var fight = Meet(["bruna", "odell"], "creaky-chair");
        var blow = AwaitBlow();
        var (middle, foe) = (blow.TargetModule.TargetPosition, fight.Foes[0]);
        foe.Transform.Position = middle + new Vector3(0, 0, blow.MaxRange - 0.5f);
        var hero = fight.Heroes[0];
        bool isHit = false;
        using var watch = hero.Stats.OnHealthChanged.Subscribe(change => isHit |= change.Source.AbilityType != AbilityType.BasicAttack);
        Arena.Until(() =>
        {
            hero.Movement.WarpTo(middle - new Vector3(0, 0, blow.ShapeSecondarySize - 0.3f));
            return blow.Phase != AbilityPhase.Casting;
        }, 4);
        Arena.For(0.2f);
        Assert.True(isHit);
    }

    [Fact]
    public void No_foe_begins_a_blow_while_a_hero_has_the_stage()
    {
        var fight = Meet(["bruna", "odell"], "dust-bunny", "dust-bunny");
        bool Strikes() => fight.Foes.Any(static foe => foe.Set().AbilityInProgress());
        Arena.Until(Strikes, seconds: 10);
        Combat.RegisterShowTimeEvent(fight.Heroes[0].Stats, fight.Heroes[0].Own());
        Arena.Until(() => !Strikes(), seconds: 10);
        foreach (var foe in fight.Foes) foe.Ability().Recharge();
        Throughout(seconds: 1, () => Assert.False(Strikes()));
        Combat.ClearShowTime();
        Arena.Until(Strikes, seconds: 0.5f);
    }

    /// <summary>Nobody wants to see the last of several foes nibbled down: it falls to any card. One that came alone fights on.</summary>
    [Theory]
    [InlineData(true, true)]
    [InlineData(false, false)]
    public void Whoever_is_left_alone_stands_open_once_it_is_half_beaten_and_falls_to_any_card(bool hadFriend, bool falls)
    {
        var fight = Meet(["bruna", "pim", "odell"], hadFriend ? ["creaky-chair", "dust-bunny"] : ["creaky-chair"]);
        var chair = fight.Foes[0];
        AwaitEnd(AwaitBlow());
        chair.SetHealth(chair.GetMaxHealth() * 0.35f);
        Arena.For(0.5f);
        Assert.Null(GreatBlows.FindOpening(chair));
        foreach (var friend in fight.Foes.Skip(1)) friend.SetHealth(0);
        Arena.For(0.5f);
        Assert.Equal(falls, GreatBlows.FindOpening(chair) != null);
        chair.SetHealth(chair.GetMaxHealth() * 0.35f);
        foreach (var type in (AbilityType[])[AbilityType.BasicAttack, AbilityType.PhysicalAbility])
        {
            Assert.False(chair.IsDead);
            chair.ModifyHealth(new HealthChangedSource(fight.Heroes[0].Stats, -1) { AbilityType = type, IgnoreEvasion = true });
        }
        Assert.Equal(falls, chair.IsDead);
    }

    /// <summary>A fight that is won but for one small foe would else begin anew.</summary>
    [Fact]
    public void What_rolls_out_of_the_last_foe_is_left_alone_from_the_start()
    {
        var fight = Meet(["bruna", "pim", "odell"], "coffin-mimic");
        fight.Foes[0].SetHealth(0);
        BaseStats? skullball = null;
        Arena.Until(() => (skullball = Array.Find(Combat.ActiveEnemies, foe => foe != fight.Foes[0])) != null, seconds: 2);
        Arena.For(0.2f);
        skullball!.SetHealth(0.35f * skullball.GetMaxHealth());
        skullball.ModifyHealth(
            new HealthChangedSource(fight.Heroes[0].Stats, -1) { AbilityType = AbilityType.PhysicalAbility, IgnoreEvasion = true });
        Assert.True(skullball.IsDead);
    }
}
