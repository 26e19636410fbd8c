/*
 * Stages short fights in the arena to pin down whom a great blow that wants healing is aimed at,
 * what calls it off and what the healed gain by it. Typically a test sets up a squad with Meet or
 * Begin, sets shares of health and lets AwaitBlow run the fight until a blow is wound up, so
 * health that is to sway the aim must be set before that call. Then it presses a card, moves a
 * hero or strikes by hand, and lets game time run on. Subscriptions to Combat.OnHealthChanged
 * record who is struck or healed, and must stand before the step that they watch.
 */
using Fights;
using R3;
using Talvik.Abilities;
using Talvik.Fight;
using Talvik.Stats;
using Talvik.StatusEffects;

namespace Game.Tests.Combat;

/// <summary>Great blows that are aimed at whoever looks worst, until that hero is healed.</summary>
public sealed class HealBlowTests : ArenaTests
{
    /// <summary>Bars show shares: whoever has many health points can still look worst. Its ring goes where that hero goes.</summary>
    [Theory]
    [InlineData("staring-portrait", 0)]
    [InlineData("vulture", 0)]
    [InlineData("icicle-archer", 1)] // looks past the tanks
    public void Who_asks_for_healing_is_after_whoever_looks_worst_and_stays_with_them(string foe, int aimsAt)
    {
        var fight = Meet(["bruna", "pim", "odell"], foe);
        var (tank, other) = (fight.Heroes[0].Stats, fight.Heroes[1].Stats);
        // Three times the maximum sets points against shares: from equal bases of 100, the tank
        // would have 210 points at 0.7 and the other 80 at 0.8. The tank looks worse and yet has
        // more health, which the assertion below makes sure of before the aim is judged.
        tank.AddStatModifier(Stat.MaxHealth, 3, isMultiplier: true, modifyBase: false);
        tank.SetHealth(tank.GetMaxHealth() * 0.7f);
        other.SetHealth(other.GetMaxHealth() * 0.8f);
        Assert.True(tank.Health > other.Health);
        var hurt = fight.Heroes[aimsAt].Stats;
        var blow = AwaitBlow(40);
        Assert.Equal(hurt, blow.AimedAt);
        var struck = new HashSet<BaseStats>();
        // The uncapped change also counts what goes beyond the health that is left. Blows marked
        // as unannounced are left out, so that ordinary hits on others do not spoil the set.
        using var watch = Combat.OnHealthChanged.Where(static change => change is { UncappedDelta: < 0, Source.IsUnannounced: false })
            .Subscribe(change => struck.Add(change.Target));
        var away = hurt.Transform.Position + new Vector3(-5, 0, -3);
        // Warping at each check holds the hero in the new place against its own movement. The wait
        // ends with less than 0.2 seconds of charge left, while the ring is still there to be
        // measured, or as soon as the blow is no longer being cast.
        Arena.Until(() =>
        {
            fight.Heroes[aimsAt].Movement.WarpTo(away);
            return blow.Phase != AbilityPhase.Casting || blow.RemainingCharge < 0.2f;
        }, 4);
        var ring = Arena.Loop.Scenes.FindAll<AbilityCircularTelegraph>().Single(ring => ring.Ability == blow);
        Assert.InRange(Vector3.Distance(ring.Transform.Position, hurt.Transform.Position), 0, 0.5f);
        // Longer than the 0.2 seconds that were left, so the blow has come down by the time the
        // set is read.
        Arena.For(0.6f);
        Assert.Equal([hurt], struck);
    }

    /// <summary>Its sign went on asking until the next blow came.</summary>
    [Fact]
    public void A_blow_that_is_answered_in_the_moment_in_which_it_begins_asks_for_nothing_more()
    {
        var fight = Meet(["bruna", "odell"], "staring-portrait");
        var answers = Arena.Service<BlowAnswerService>();
        Arena.Frame();
        var blow = GreatBlows.Of(fight.Foes[0]).First();
        // Started by hand rather than awaited, so that the sign, the answer and the cancelling all
        // fall between two frames. The danger is listed by Decide and not by a frame, and the next
        // frame has to clear it although the blow is already over.
        blow.StartChannelling(fight.Heroes[0].Stats);
        answers.Decide(); // as each press does
        Assert.NotEmpty(answers.Dangers);
        blow.Cancel();
        Arena.Frame();
        Assert.Empty(answers.Dangers);
    }

    /// <summary>A boss had made the only healer dizzy. She fell, and her card said "Not healed".</summary>
    [Theory]
    [InlineData(false, "odell")]
    [InlineData(true, "odell", "hollis")]
    public void Whoever_alone_can_heal_does_not_get_dizzy_while_a_foe_asks_for_that(bool getsDizzy, params string[] healers)
    {
        // The first healer is at index 1 in both cases, and it is the one made dizzy. With odell
        // alone the effect must not take hold; with hollis there too, somebody else could still
        // heal, so it does.
        var fight = Meet(["bruna", .. healers], "staring-portrait");
        fight.Heroes[0].Stats.SetHealth(fight.Heroes[0].Stats.GetMaxHealth() * 0.5f);
        var blow = AwaitBlow(40, BlowAnswer.Heal);
        var healer = fight.Heroes[1].Stats;
        var dizzy = new StatusEffectConfig(Arena.Asset<StatusEffect>("statuses/dizzy"), 1, isMultiplier: false, duration: 2);
        healer.StatusEffects!.AddStatusEffect(dizzy, blow.OnCastModules[0]);
        // No frame runs between adding the effect and this check, so the protection has to work at
        // once and not a frame later.
        Assert.Equal(getsDizzy, healer.IsIncapacitated);
    }

    /// <summary>
    /// The foe has its blow in line and somebody is hurt, so the healer's dizziness is the one
    /// thing left to hold it back.
    /// </summary>
    [Fact]
    public void Nobody_asks_for_healing_before_the_only_healer_has_come_round()
    {
        var fight = Meet(["bruna", "odell"], "staring-portrait");
        fight.Heroes[0].Stats.SetHealth(fight.Heroes[0].Stats.GetMaxHealth() * 0.5f);
        // Waits until a blow is foretold but not yet wound up. Without this the quiet seconds
        // below could pass merely because the foe had nothing planned.
        Arena.Until(() => GreatBlows.FindForetold(Combat) != null, seconds: 40);
        Throughout(seconds: 7, () =>
        {
            // Renewed at each check, so that it cannot run out within the seven seconds.
            MakeDizzy(fight.Heroes[1].Stats);
            Assert.False(GreatBlows.IsAnyWoundUp(Combat));
        });
        // Nothing renews the dizziness any more, so the blow that was held back must now come.
        // This proves that it was put off and not dropped.
        AwaitBlow(10, BlowAnswer.Heal);
    }

    /// <summary>Players are told by name whom to save, and nobody else is in danger.</summary>
    [Fact]
    public void Whoever_stands_beside_its_target_is_neither_marked_nor_asked_for_once_that_has_fallen()
    {
        var fight = Meet(["bruna", "pim", "odell"], "staring-portrait");
        fight.Heroes[0].Stats.SetHealth(fight.Heroes[0].Stats.GetMaxHealth() * 0.7f);
        var blow = AwaitBlow(40, BlowAnswer.Heal);
        var guest = fight.Heroes[1];
        // Keeps the guest half a unit from the middle of the ring until 1.2 seconds are left.
        // Standing so close must not be enough to be counted among the struck.
        Arena.Until(() =>
        {
            guest.Movement.WarpTo(blow.Rings[0].Transform.Position + new Vector3(0.5f, 0, 0));
            return blow.RemainingCharge < 1.2f;
        }, 4);
        Assert.Equal([blow.AimedAt!], blow.Rings[0].FindStruck());
        blow.AimedAt!.SetHealth(0);
        // The fall is noticed in the course of a frame, with the blow still winding up.
        Arena.Frame();
        Assert.True(GreatBlows.IsWasted(blow));
    }

    /// <summary>A hero was healed as told, and fell all the same a few seconds later.</summary>
    [Theory]
    [InlineData("odell")]
    [InlineData("juno")]
    [InlineData("vex")]
    [InlineData("hollis")] // by his drone
    public void Whoever_is_healed_in_time_is_safe_for_a_moment_and_has_half_of_their_health(string healer)
    {
        var fight = Begin(["bruna", healer], ["staring-portrait"]);
        var (bruna, foe) = (fight.Heroes[0].Stats, fight.Foes[0]);
        // Keeps the foe from being beaten while the test still needs it as the source of blows.
        foe.IgnoreDamage = true;
        bruna.SetHealth(bruna.GetMaxHealth() * 0.3f);
        AwaitBlow(40, BlowAnswer.Heal);
        // Lowered only after the blow has been aimed. From a twentieth, the half that is expected
        // below has to come from the card and not from health that was left.
        bruna.SetHealth(bruna.GetMaxHealth() * 0.05f);
        Press(slot: 1);
        // Each check deals a blow as large as the whole bar, so a single gap in the three seconds
        // of protection would show as a death.
        Throughout(seconds: 3, () =>
        {
            Strike();
            Assert.False(bruna.IsDead);
        });
        Assert.InRange(bruna.HealthShare, 0.5f, 0.8f);
        // With the three seconds above, this outlasts the protection. The last strike must hurt
        // again, or a healed hero would stay beyond harm.
        Arena.For(3);
        float before = bruna.Health;
        Strike();
        Assert.True(bruna.Health < before);

        void Strike() => bruna.ModifyHealth(new HealthChangedSource(foe, -bruna.GetMaxHealth()) { IgnoreEvasion = true });
    }

    /// <summary>A card said "Heal!", and its hero lay on the floor before anybody could press it.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Where_a_healer_is_ready_a_great_blow_that_leaves_next_to_nothing_leaves_time_to_save_that_hero(bool isReady)
    {
        var fight = Begin(["bruna", "odell"], ["staring-portrait"]);
        var (bruna, foe) = (fight.Heroes[0].Stats, fight.Foes[0]);
        // Spends the healer's card beforehand, so that nobody is ready and the hero may fall.
        if (!isReady) Press(slot: 1);
        bruna.SetHealth(bruna.GetMaxHealth() * 0.3f);
        // From 0.3 this takes 0.2 and leaves about a tenth. It counts as announced, which is what
        // earns the respite; defence and evasion are ignored so that the share is exact.
        Strike(0.2f, isUnannounced: false);
        Arena.For(1.2f); // to read, and to find the card
        // The minimum only ever lowers health, so a hero who already has less than 2% is not
        // helped by the setup.
        bruna.SetHealth(MathF.Min(bruna.Health, bruna.GetMaxHealth() * 0.02f));
        Strike(1, isUnannounced: true);
        Assert.Equal(!isReady, bruna.IsDead);
        if (!isReady) return;
        Press(slot: 1);
        Arena.For(1);
        Assert.InRange(bruna.HealthShare, 0.5f, 1);

        void Strike(float share, bool isUnannounced) => bruna.ModifyHealth(new HealthChangedSource(foe, -share * bruna.GetMaxHealth())
        {
            IgnoreDefence = true,
            IgnoreEvasion = true,
            IsUnannounced = isUnannounced,
        });
    }

    /// <summary>Else players who do as they are asked would see the healing go elsewhere, and the blow come.</summary>
    [Theory]
    [InlineData("odell")]
    [InlineData("juno")]
    [InlineData("hollis")] // by his drone
    public void Healing_that_was_asked_for_goes_to_whom_the_blow_is_aimed_at_however_hurt_others_are(string healer)
    {
        var fight = Meet(["bruna", "rook", "tavi", "pim", healer], "icicle-archer");
        fight.Foes[0].IgnoreDamage = true;
        // The first three are at 0.4 and look worse than the fourth at 0.7, while the healer is
        // full. A heal that simply sought the lowest share would go to one of the three, so only
        // the aim of the blow can lead it to the fourth.
        foreach (var (i, hero) in fight.Heroes.Index())
            hero.Stats.SetHealth(hero.Stats.GetMaxHealth() * (i < 3 ? 0.4f : i == 3 ? 0.7f : 1));
        var blow = AwaitBlow(40);
        Assert.Equal(fight.Heroes[3].Stats, blow.AimedAt);
        var card = fight.Heroes[4].Own();
        card.Recharge();
        fight.Heroes[4].Stats.AddStatModifier(Stat.Attack, 20, isMultiplier: false, modifyBase: false); // a healer heals by it
        List<BaseStats> healed = [];
        // Only healing that comes from somebody's set of abilities is listed, in the order in
        // which it arrives; the first entry decides the test.
        using var watch = Combat.OnHealthChanged.Where(static change => change is { Delta: > 0, Source.AbilitySet: not null })
            .Subscribe(change => healed.Add(change.Target));
        fight.Heroes[4].AbilitySet.ChannelAbility(card, card.TargetModule.CheckForTarget());
        Arena.Until(() => healed.Count > 0, 4);
        Assert.True(blow.WasCalledOff);
        Assert.Equal(fight.Heroes[3].Stats, healed[0]);
    }

    /// <summary>
    /// With so little healed, what stops the blow must be that the right card was used in time, and
    /// not how much health came back before the end.
    /// </summary>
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

    [Fact]
    public void The_landlord_keeps_a_deposit_only_when_somebody_looks_hurt()
    {
        var hero = Meet(["bruna", "odell"], "landlord").Heroes[0].Stats;
        // Other blows may be wound up in these 25 seconds; only one that takes either answer is
        // forbidden while nobody has been hurt by the test.
        Throughout(seconds: 25, () =>
            Assert.DoesNotContain(GreatBlows.FindWoundUp(Combat), static blow => GreatBlows.AnswerTo(blow) == BlowAnswer.Either));
        hero.SetHealth(hero.GetMaxHealth() / 2);
        Assert.Equal(hero, AwaitBlow(20, BlowAnswer.Either).AimedAt);
    }

    /// <summary>Then it asks to be pressed, as one that heals does.</summary>
    [Fact]
    public void A_card_that_shields_helps_whoever_is_about_to_fall_and_has_no_shield()
    {
        var fight = Meet(["tavi", "marlo"], "dust-bunny");
        var (wrap, marlo) = (fight.Heroes[0].Own(), fight.Heroes[1].Stats);
        // Asked three times with one thing changed in between: nobody in need, then marlo at a
        // fifth, then marlo at a fifth but with a shield. Only the second may say yes.
        Assert.False(Rescue.Helps(wrap));
        marlo.SetHealth(marlo.GetMaxHealth() * 0.2f);
        Assert.True(Rescue.Helps(wrap));
        marlo.ModifyShield(100);
        Assert.False(Rescue.Helps(wrap));
    }
}
