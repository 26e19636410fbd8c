using Fights;
using R3;
using Talvik.Abilities;
using Talvik.Controllers;
using Talvik.Encounters;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Stats;
using Talvik.StatusEffects;

namespace Game.Tests.Combat;

/// <summary>Each great blow of a foe is a question, and the player gets the time to answer it.</summary>
public sealed class GreatBlowTests : IDisposable
{
    private const float Step = 0.1f;

    private readonly FightGame _game = new(Play.Content);

    private CombatService Combat => _game.Service<CombatService>();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void Foes_take_turns_and_begin_when_heroes_had_time_to_get_ready()
    {
        Meet("skullball", "creaky-chair", "coffin-mimic");
        List<float> begun = [];
        bool wasWoundUp = false;
        for (float time = 0; time < 60; time += Step)
        {
            _game.For(Step);
            int now = GreatBlows.FindWoundUp(Combat).Count();
            Assert.InRange(now, 0, 1);
            if (now > 0 && !wasWoundUp) begun.Add(time);
            wasWoundUp = now > 0;
        }
        Assert.InRange(begun[0], 3.9f, 8);
        Assert.All(begun.Zip(begun.Skip(1), static (last, next) => next - last), static pause => Assert.InRange(pause, 5, 8));
    }

    /// <summary>Cards recharge only in fights. Whoever spends them in this one had the choice.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_first_one_waits_for_a_card_that_the_last_fight_has_left_spent(bool wasSpentBefore)
    {
        var door = Meet("hall-monitor").Heroes[0].Own();
        _game.For(0.5f);
        door.StartChannelling(target: null);
        _game.For(0.5f);
        if (wasSpentBefore) _game.Service<EncounterService>().TriggerEvent();
        AwaitBlow(9.5f);
        Assert.Equal(wasSpentBefore, door.CanCast(target: null));
    }

    [Fact]
    public void Who_makes_a_foe_dizzy_without_need_soon_sees_its_great_blow()
    {
        var foe = Meet("creaky-chair").Foes[0];
        AwaitBlow(20);
        _game.For(8);
        MakeDizzy(foe);
        AwaitBlow(5);
    }

    [Theory]
    [InlineData("creaky-chair")]
    [InlineData("sandmaster/quicksand")]
    public void A_blow_that_nobody_stops_counts_whether_it_strikes_one_place_or_everybody(string name)
    {
        Meet(name);
        int landed = 0;
        using var watch = GreatBlows.ObserveLanded(Combat).Subscribe(_ => landed++);
        AwaitBlow(20);
        _game.Until(() => !GreatBlows.IsAnyWoundUp(Combat), 5);
        Assert.Equal(1, landed);
    }

    /// <summary>Bosses have several, and from half their health on some that do not take turns.</summary>
    [Theory]
    [InlineData("creaky-chair")]
    [InlineData("landlord")]
    [InlineData("sandmaster")]
    public void A_blow_that_is_stopped_gives_the_squad_health_and_mana_and_no_other_follows_soon(string name)
    {
        var fight = Meet(name);
        AwaitBlow(20);
        fight.Foes[0].SetHealth(fight.Foes[0].GetMaxHealth() * 0.45f);
        var hero = fight.Heroes[0];
        hero.Stats.SetHealth(hero.Stats.GetMaxHealth() / 2);
        fight.Party.ModifyMana(-50);
        float mana = fight.Party.Mana;
        MakeDizzy(fight.Foes[0]);
        _game.For(0.5f);
        Assert.InRange(hero.Stats.HealthShare, 0.52f, 0.6f);
        Assert.InRange(fight.Party.Mana - mana, 16, 28);
        for (float time = 0; time < 4; time += Step)
        {
            _game.For(Step);
            Assert.Empty(GreatBlows.FindWoundUp(Combat));
        }
    }

    [Fact]
    public void However_strong_a_foe_is_its_plain_blows_leave_time_for_an_answer()
    {
        var hero = new Fight(_game, new Lineup(["bruna", "odell"], ["creaky-chair"], [], Power: 5000), seed: 1).Heroes[0].Stats;
        List<float> blows = [];
        using var watch = Combat.OnHealthChanged.Where(change => change.Target == hero && change.Delta < 0)
            .Subscribe(change => blows.Add(-change.Delta / hero.GetMaxHealth()));
        _game.For(4);
        Assert.NotEmpty(blows);
        Assert.All(blows, static share => Assert.InRange(share, 0.1f, 0.2f));
    }

    /// <summary>Shields and blocks last from room to room: with enough of them the first half of a boss's fight would pass without a scratch.</summary>
    [Theory]
    [InlineData("count-attendance")]
    [InlineData("madame-avalanche")]
    [InlineData("sandmaster")]
    public void A_great_boss_is_felt_at_once_however_well_the_squad_is_shielded(string boss)
    {
        BaseStats[] heroes = [.. new Fight(_game, new Lineup(["bruna", "pim", "odell"], [boss], [], Power: 200), seed: 1).Heroes.Select(static hero => hero.Stats)];
        foreach (var hero in heroes)
        {
            hero.ModifyShield(2 * hero.GetMaxHealth());
            hero.ModifyAttackBlocks(5);
        }
        _game.For(6);
        Assert.All(heroes, static hero => Assert.Equal((0, 0), (hero.Shield, hero.AttackBlocks)));
        Assert.All(heroes, static hero => Assert.InRange(hero.HealthShare, 0, 0.95f));
    }

    /// <summary>Whoever is healed in time lives, and the sign that asks for it stands for more than a moment.</summary>
    [Fact]
    public void However_many_foes_pick_one_hero_the_player_sees_it_and_has_time_to_help()
    {
        var hero = new Fight(_game, new Lineup(["odell"], ["dust-bunny", "dust-bunny", "dust-bunny", "dust-bunny"], [], Power: 3000), seed: 1).Heroes[0].Stats;
        _game.Until(() => hero.HealthShare < 0.95f, 20);
        float untilSign = SecondsUntil(() => hero.IsFalling);
        Assert.InRange(hero.HealthShare, 0.3f, 0.65f);
        Assert.InRange(untilSign + SecondsUntil(() => hero.IsDead), 10, 25);
    }

    [Theory]
    [InlineData("sandmaster")]
    [InlineData("landlord")]
    public void One_great_blow_leaves_a_healthy_hero_standing_however_strong_its_maker_is(string boss)
    {
        var fight = new Fight(_game, new Lineup(["bruna", "odell"], [boss], [], Power: 5000), seed: 1);
        int landed = 0;
        using var watch = GreatBlows.ObserveLanded(Combat).Subscribe(_ => landed++);
        for (float time = 0; time < 20 && landed == 0; time += Step)
        {
            foreach (var hero in fight.Heroes) hero.Stats.SetHealth(hero.Stats.GetMaxHealth());
            _game.For(Step);
        }
        _game.For(0.5f);
        Assert.Equal(1, landed);
        Assert.All(fight.Heroes, static hero => Assert.False(hero.Stats.IsDead));
        Assert.Contains(fight.Heroes, static hero => hero.Stats.HealthShare < 0.5f);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Whose_blow_is_stopped_stands_open_for_some_seconds_and_abilities_strike_critically(bool isStopped)
    {
        var fight = Meet("creaky-chair");
        var (foe, ability) = (fight.Foes[0], fight.Heroes[0].Own());
        List<HealthChangedEvent> hits = [];
        using var watch = Combat.OnHealthChanged.Subscribe(change => { if (change.Target == foe && change.Source.AbilityType == ability.Type) hits.Add(change); });
        AwaitBlow(20);
        if (isStopped) MakeDizzy(foe);
        else _game.Until(() => !GreatBlows.IsAnyWoundUp(Combat), 5);
        for (int i = 0; i < 8; i++) Strike();
        Assert.Equal(isStopped, GreatBlows.FindOpening(foe) != null);
        Assert.Equal(isStopped, hits.TrueForAll(static hit => hit.Source.Crit));
        _game.For(5);
        Assert.Null(GreatBlows.FindOpening(foe));

        void Strike()
        {
            ability.OnCastBehaviour([foe]);
            _game.For(0.2f);
        }
    }

    [Theory]
    [InlineData(2.5f, true)]
    [InlineData(8, false)]
    public void Heroes_turn_to_a_foe_that_stands_open_if_it_is_near(float metres, bool turns)
    {
        var fight = Meet("dust-bunny", "creaky-chair");
        var (hero, bunny, chair) = (fight.Heroes[0], fight.Foes[0], fight.Foes[1]);
        AwaitBlow(20);
        var place = hero.Transform.Position;
        bunny.Transform.Position = place + Vector3.UnitX;
        chair.Transform.Position = place - metres * Vector3.UnitX;
        _game.Frame();
        Assert.Same(bunny, TargetOf(hero));
        MakeDizzy(chair);
        _game.For(0.1f);
        Assert.Same(turns ? chair : bunny, TargetOf(hero));

        static BaseStats? TargetOf(Character hero) => hero.ComponentCache.GetCachedComponent<TargetTracker>()!.Target;
    }

    [Theory]
    [InlineData(BlowAnswer.Heal, "staring-portrait", "odell", true)]
    [InlineData(BlowAnswer.Heal, "staring-portrait", "marlo", false)]
    [InlineData(BlowAnswer.Strike, "skullball", "marlo", true)]
    [InlineData(BlowAnswer.Strike, "skullball", "odell", false)]
    [InlineData(BlowAnswer.Wait, "cactus-kid", "odell", true)]
    [InlineData(BlowAnswer.Wait, "cactus-kid", "marlo", false)]
    [InlineData(BlowAnswer.Wait, "cactus-kid", "bruna", false)]
    public void Foes_ask_for_healing_for_a_strike_at_all_of_them_or_for_patience(BlowAnswer wanted, string name, string answers, bool isRight)
    {
        var fight = Meet(new Lineup(["bruna", "odell", "marlo"], [name, name], [], Power: 200));
        _game.Until(() => GreatBlows.FindWoundUp(Combat).Any(blow => GreatBlows.AnswerTo(blow) == wanted), 40);
        _game.For(1);
        var blows = GreatBlows.FindWoundUp(Combat).ToArray();
        var hero = Array.Find(fight.Heroes, hero => hero.ID == answers)!;
        hero.Own().Recharge();
        hero.Stats.AddStatModifier(Stat.Attack, 20, isMultiplier: false, modifyBase: false); // a healer heals by it
        bool isSaid = blows.Any(blow => GreatBlows.Stops(hero.Own(), blow));
        hero.AbilitySet.ChannelAbility(hero.Own(), hero.Own().TargetModule.CheckForTarget());
        _game.Until(() => !GreatBlows.IsAnyWoundUp(Combat), 4);
        Assert.All(blows, blow => Assert.Equal(isRight, blow.WasCalledOff));
        Assert.Equal(isRight, GreatBlows.FindOpening(blows[0].AbilitySource.Stats!) != null);
        Assert.Equal(isRight && wanted != BlowAnswer.Wait, isSaid);
    }

    /// <summary>Foes who stand apart or in a bunch, near or far: what sets the trap off has been told to wait, and whoever does not wait sets it off.</summary>
    /// <param name="after">Seconds from the trap's beginning to the press.</param>
    [Theory]
    [InlineData(false, 1)]
    [InlineData(true, 1)]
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
                var ability = isCharged ? hero.Supercharge()! : hero.Own();
                _game.Until(() => GreatBlows.FindWoundUp(Combat).Any(static blow => GreatBlows.AnswerTo(blow) == BlowAnswer.Wait), 60);
                var trap = GreatBlows.FindWoundUp(Combat).First(static blow => GreatBlows.AnswerTo(blow) == BlowAnswer.Wait);
                _game.For(after);
                bool isWarned = GreatBlows.Provokes(ability, trap.AbilitySource.Stats!);
                _game.Loop.Scenes.FindAll<PlayerController>()[0].TriggerAbility(0);
                _game.Until(() => trap.State.Phase != AbilityPhase.Casting, 4);
                if (!trap.WasCalledOff) setOff++;
                if (isWarned == trap.WasCalledOff) liars.Add($"{name} against {string.Join(", ", foes)}");
            }
        }
        Assert.Empty(liars);
        Assert.InRange(setOff, 12, 36); // or it was no trap
    }

    [Fact]
    public void Whoever_gets_dizzy_in_the_middle_of_a_cast_can_cast_again_afterwards()
    {
        var hero = Meet("dust-bunny").Heroes[0];
        var door = hero.Own();
        _game.Until(() => door.TryToStartChanneling(target: null), 20);
        hero.Stats.ModifyStats(Stat.Stun, 1, isMultiplier: false, modifyBase: false, duration: 0.5f);
        _game.For(0.2f);
        Assert.True(door.WasCalledOff);
        Assert.Equal(AbilityPhase.Idle, door.State.Phase);
    }

    [Fact]
    public void Whoever_is_pressed_just_as_a_trap_appears_keeps_still()
    {
        var door = Meet("coffin-mimic", "creaky-chair").Heroes[0].Own();
        _game.Until(() => GreatBlows.FindWoundUp(Combat).Any(static blow => GreatBlows.AnswerTo(blow) == BlowAnswer.Wait), 60);
        _game.For(0.4f);
        Assert.Equal(AbilityPhase.Idle, door.State.Phase);
        _game.Loop.Scenes.FindAll<PlayerController>()[0].TriggerAbility(0);
        _game.For(1);
        Assert.Equal(AbilityPhase.Idle, door.State.Phase);
        _game.Loop.Scenes.FindAll<PlayerController>()[0].TriggerAbility(0);
        Assert.Equal(AbilityPhase.Casting, door.State.Phase);
    }

    [Fact]
    public void What_makes_dizzy_only_by_luck_stops_no_great_blow()
    {
        var foe = Meet("creaky-chair").Foes[0];
        var luck = new StatusEffectConfig(_game.Asset<StatusEffect>("statuses/dizzy"), 1, isMultiplier: false, duration: 1).With("chance", 0.99f);
        AwaitBlow(20);
        for (int i = 0; i < 5; i++) foe.StatusEffects!.AddStatusEffect(luck, null);
        Assert.True(GreatBlows.IsAnyWoundUp(Combat));
        _game.Until(() => !GreatBlows.IsAnyWoundUp(Combat), 4);
        for (int i = 0; i < 5; i++) foe.StatusEffects!.AddStatusEffect(luck, null);
        Assert.True(foe.IsIncapacitated);
        _game.For(3); // the runner waits for all that the test itself has begun, and no frame comes after it
    }

    /// <summary>Feet are red in all of the ring.</summary>
    [Fact]
    public void A_ring_hits_whoever_stands_in_it_however_far_from_its_maker()
    {
        var fight = Meet("creaky-chair");
        AwaitBlow(20);
        var blow = GreatBlows.FindWoundUp(Combat).Single();
        var (middle, foe) = (blow.TargetModule.TargetPosition, fight.Foes[0]);
        foe.Transform.Position = middle + new Vector3(0, 0, blow.MaxRange - 0.5f);
        var hero = fight.Heroes[0];
        bool isHit = false;
        using var watch = hero.Stats.OnHealthChanged.Where(static change => change.Source.AbilityType != AbilityType.BasicAttack).Subscribe(_ => isHit = true);
        _game.Until(() =>
        {
            hero.Movement.WarpTo(middle - new Vector3(0, 0, blow.ShapeSecondarySize - 0.3f));
            return blow.State.Phase != AbilityPhase.Casting;
        }, 4);
        _game.For(0.2f);
        Assert.True(isHit);
    }

    [Fact]
    public void A_great_foe_is_not_fooled_twice_in_a_row_by_the_same_ability_unless_nobody_else_is_left_nor_behind_a_shield()
    {
        var fight = Meet(new Lineup(["bruna", "tavi"], ["count-attendance"], [], Power: 200));
        var bruna = fight.Heroes[0];
        var (door, cleanSheet) = (bruna.Own(), bruna.AbilitySet.AddAbility(_game.Assets.Get<Ability>("abilities/bruna/clean-sheet")));
        Answer(door, stops: true);
        Answer(door, stops: false);
        Answer(door, stops: true);
        Answer(cleanSheet, stops: true);
        Answer(door, stops: true);
        fight.Heroes[1].Stats.SetHealth(0);
        Answer(door, stops: true);
        fight.Foes[0].ModifyShield(1000);
        Answer(cleanSheet, stops: false);

        void Answer(Ability ability, bool stops)
        {
            _game.Until(() => !GreatBlows.IsAnyWoundUp(Combat), 5);
            AwaitBlow(40);
            var blow = GreatBlows.FindWoundUp(Combat).Single();
            Assert.False(GreatBlows.IsAnswered(blow, fight.Heroes));
            fight.Party.ModifyMana(100);
            ability.Recharge();
            _game.For(0.3f);
            Assert.Equal(stops, GreatBlows.Stops(ability, blow));
            ability.StartChannelling(target: null);
            Assert.Equal(stops, GreatBlows.IsAnswered(blow, fight.Heroes));
            _game.Until(() => blow.State.Phase != AbilityPhase.Casting, 4);
            Assert.Equal(stops, blow.WasCalledOff);
        }
    }

    /// <summary>A squad in which only one hero makes foes dizzy can plan by his rule too: each of his blows asks for another hero.</summary>
    [Fact]
    public void The_landlord_remembers_the_only_trick_there_is_until_he_has_asked_for_something_else()
    {
        var fight = new Fight(_game, new Lineup(["bruna", "odell"], ["landlord"], [], Power: 100), seed: 1);
        var (bruna, odell, wariness) = (fight.Heroes[0].Own(), fight.Heroes[1].Own(), GreatBlows.WarinessOf(fight.Foes[0])!);
        foreach (var (answer, wanted) in (ReadOnlySpan<(Ability, BlowAnswer)>)[(bruna, BlowAnswer.Stop), (odell, BlowAnswer.Heal), (bruna, BlowAnswer.Stop)])
        {
            AwaitBlow(40);
            var blow = GreatBlows.FindWoundUp(Combat).Single();
            Assert.Equal(wanted, GreatBlows.AnswerTo(blow));
            Assert.Equal(answer != bruna, wariness.HasSeenThrough(bruna));
            fight.Party.ModifyMana(100);
            answer.Recharge();
            _game.For(0.3f);
            answer.StartChannelling(answer == odell ? blow.AimedAt : null);
            _game.Until(() => blow.State.Phase != AbilityPhase.Casting, 4);
            Assert.True(blow.WasCalledOff);
        }
    }

    /// <summary>Their words tell players to break it. Whoever has done so must not be hit all the same, nor need another card.</summary>
    [Theory]
    [InlineData("landlord", "Rent Is Due")]
    [InlineData("janitor-mummy", "Big Flush")]
    public void Whoever_breaks_the_shield_of_a_foe_that_winds_up_stops_it_also_by_a_trick_that_it_knows(string name, string blowName)
    {
        var fight = Meet(new Lineup(["bruna", "tavi"], [name], [], Power: 200));
        var (foe, door) = (fight.Foes[0], fight.Heroes[0].Own());
        AwaitBlow(40);
        if (foe.Shield == 0)
        {
            door.StartChannelling(target: null);
            _game.For(1);
            Assert.True(GreatBlows.WarinessOf(foe)!.HasSeenThrough(door));
        }
        foe.SetHealth(foe.GetMaxHealth() * 0.45f);
        _game.Until(() => GreatBlows.FindWoundUp(Combat).Any(blow => blow.BaseModule.Name == blowName), 60);
        var blow = GreatBlows.FindWoundUp(Combat).Single();
        _game.For(0.5f);
        Assert.False(GreatBlows.ClearsTheWay(door, blow)); // it is too weak
        foe.ModifyHealth(new HealthChangedSource(fight.Heroes[0].Stats, 1 - foe.Shield));
        Assert.Equal(AbilityPhase.Casting, blow.State.Phase);

        fight.Heroes[0].Stats.AddStatModifier(Stat.Attack, 20, isMultiplier: false, modifyBase: false);
        Assert.True(GreatBlows.ClearsTheWay(door, blow));
        door.StartChannelling(target: null);
        _game.Until(() => blow.State.Phase != AbilityPhase.Casting, 1);
        Assert.True(blow.WasCalledOff);
        Assert.NotNull(GreatBlows.FindOpening(foe));
    }

    [Theory]
    [InlineData("bruna", false)]
    [InlineData("bruna", true)]
    [InlineData("rook", false)]
    [InlineData("rook", true)]
    [InlineData("dom", false)]
    [InlineData("dom", true)]
    [InlineData("tavi", false)]
    [InlineData("tavi", true)]
    public void Whoever_is_pressed_while_the_card_still_says_so_stops_the_blow_whatever_else_stands_closer_by(string name, bool isCharged)
    {
        float last = 0;
        var ability = Begin();
        AwaitBlow(20);
        var blow = GreatBlows.FindWoundUp(Combat).Single();
        _game.Until(() =>
        {
            if (blow.State.Phase != AbilityPhase.Casting) return true;
            if (GreatBlows.Stops(ability, blow)) last = blow.RemainingCharge;
            return false;
        }, 4);
        Assert.InRange(last, 0, 0.2f); // as long as the blow's clock runs

        Begin();
        AwaitBlow(20);
        blow = GreatBlows.FindWoundUp(Combat).Single();
        _game.Until(() => blow.RemainingCharge <= last + Step, 4);
        _game.Loop.Scenes.FindAll<PlayerController>()[0].TriggerAbility(0);
        _game.Until(() => blow.State.Phase != AbilityPhase.Casting, 4);
        Assert.True(blow.WasCalledOff);
        _game.For(2); // until the cast is over

        Ability Begin()
        {
            var hero = Meet(new Lineup([name, "odell"], ["dust-bunny", "dust-bunny"], ["creaky-chair"], Power: 200, isCharged)).Heroes[0];
            return isCharged ? hero.Supercharge()! : hero.Own();
        }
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
        AwaitBlow(20);
        var blow = GreatBlows.FindWoundUp(Combat).Single();
        _game.Loop.Scenes.FindAll<PlayerController>()[0].TriggerAbility(0);
        _game.Until(() => blow.State.Phase != AbilityPhase.Casting, 4);
        Assert.True(blow.WasCalledOff);
    }

    [Fact]
    public void Whoever_is_pressed_on_the_way_to_somebody_else_stands_still_until_it_has_struck()
    {
        var fight = Meet("creaky-chair");
        var (bruna, chair) = (fight.Heroes[0], fight.Foes[0]);
        AwaitBlow(20);
        var blow = GreatBlows.FindWoundUp(Combat).Single();
        bruna.Movement.WarpTo(chair.Transform.Position - new Vector3(0, 0, 4.8f));
        bruna.Movement.NavigateTo(chair.Transform.Position - new Vector3(0, 0, 12));
        _game.Loop.Scenes.FindAll<PlayerController>()[0].TriggerAbility(0);
        _game.Until(() => blow.State.Phase != AbilityPhase.Casting, 3);
        Assert.True(blow.WasCalledOff);
    }

    [Theory]
    [InlineData(8, true)]
    [InlineData(14, false)]
    public void Whoever_is_pressed_far_from_a_great_blow_runs_there_if_there_is_time_and_strikes_nobody_before(float metres, bool stops)
    {
        var fight = Meet("creaky-chair", "dust-bunny");
        var (bruna, door, chair) = (fight.Heroes[0], fight.Heroes[0].Own(), fight.Foes[0]);
        AwaitBlow(20);
        var blow = GreatBlows.FindWoundUp(Combat).Single();
        var towards = bruna.Transform.Position - chair.Transform.Position;
        bruna.Movement.WarpTo(chair.Transform.Position + towards * (metres / towards.Length()));
        fight.Foes[1].Transform.Position = bruna.Transform.Position + new Vector3(0, 0, 1);
        Assert.Equal(stops, GreatBlows.Stops(door, blow));
        _game.Loop.Scenes.FindAll<PlayerController>()[0].TriggerAbility(0);
        _game.For(0.1f);
        Assert.Equal(stops, door.State.Phase == AbilityPhase.Idle);
        Assert.Equal(stops, GreatBlows.IsAnswered(blow, fight.Heroes));
        _game.Until(() => blow.State.Phase != AbilityPhase.Casting, 3);
        Assert.Equal(stops, blow.WasCalledOff);
    }

    [Fact]
    public void A_heal_that_was_pressed_in_time_stops_a_blow_however_slowly_it_works()
    {
        var fight = Meet(new Lineup(["bruna", "odell"], ["staring-portrait"], [], Power: 200, Charged: true));
        var (bruna, odell) = (fight.Heroes[0], fight.Heroes[1]);
        var lullaby = odell.Supercharge()!;
        bruna.Stats.SetHealth(bruna.Stats.GetMaxHealth() * 0.5f);
        AwaitBlow(40);
        var blow = GreatBlows.FindWoundUp(Combat).Single();
        odell.Stats.AddStatModifier(Stat.Attack, 1, isMultiplier: false, modifyBase: false); // next to nothing
        Assert.Equal(BlowAnswer.Heal, GreatBlows.FindUse(lullaby, blow));
        lullaby.StartChannelling(lullaby.TargetModule.CheckForTarget());
        _game.Until(() => blow.State.Phase != AbilityPhase.Casting, 4);
        Assert.True(blow.WasCalledOff);
    }

    /// <summary>Players are told so, and it must stay true until the blow comes.</summary>
    [Fact]
    public void A_blow_is_hopeless_only_if_no_card_is_ready_before_it_and_none_was_just_pressed()
    {
        var fight = Meet("creaky-chair");
        var (door, blow) = (fight.Heroes[0].Own(), GreatBlows.Of(fight.Foes[0]).First());
        door.StartChannelling(target: null);
        Assert.False(IsHopelessAfter(0.1f));
        Assert.True(IsHopelessAfter(4));
        _game.Until(() => door.RemainingCharge < 1, 10);
        Assert.False(IsHopelessAfter(0));
        _game.For(2);
        fight.Party.ModifyMana(-200);
        Assert.False(IsHopelessAfter(0));

        bool IsHopelessAfter(float seconds)
        {
            _game.For(seconds);
            blow.StartChannelling(fight.Heroes[1].Stats);
            bool isHopeless = GreatBlows.IsHopeless(blow, fight.Heroes);
            blow.Cancel();
            return isHopeless;
        }
    }

    [Fact]
    public void No_foe_begins_a_blow_while_a_hero_has_the_stage()
    {
        var fight = Meet("dust-bunny", "dust-bunny");
        bool Strikes() => fight.Foes.Any(static foe => foe.Set().AbilityInProgress());
        _game.Until(Strikes, seconds: 10);
        Combat.RegisterShowTimeEvent(fight.Heroes[0].Stats, fight.Heroes[0].Own());
        _game.Until(() => !Strikes(), seconds: 10);
        foreach (var foe in fight.Foes) foe.Ability().Recharge();
        for (float time = 0; time < 1; time += Step)
        {
            _game.For(Step);
            Assert.False(Strikes());
        }
        Combat.ClearShowTime();
        _game.Until(Strikes, seconds: 0.5f);
    }

    /// <summary>Bruna and Odell do nothing, and nothing hurts them.</summary>
    private Fight Meet(params string[] foes) => Meet(new Lineup(["bruna", "odell"], foes, [], Power: 200));

    private Fight Meet(Lineup lineup)
    {
        var fight = new Fight(_game, lineup, seed: 1);
        foreach (var hero in fight.Heroes)
        {
            hero.Stats.IgnoreDamage = true;
            hero.Stats.AddStatModifier(Stat.Attack, 0, isMultiplier: true, modifyBase: false);
        }
        return fight;
    }

    private float SecondsUntil(Func<bool> condition)
    {
        float seconds = 0;
        for (; !condition() && seconds < 60; seconds += Step) _game.For(Step);
        return seconds;
    }

    private void AwaitBlow(float longest) => _game.Until(() => GreatBlows.FindWoundUp(Combat).Any(), longest);

    private static void MakeDizzy(BaseStats foe) => foe.ModifyStats(Stat.Stun, 1, isMultiplier: false, modifyBase: false, duration: 1);
}
