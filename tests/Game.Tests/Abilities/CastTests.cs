/*
 * Follows an ability from the press of a button to the end of its cooldown, and what stops, delays
 * or changes it on the way. Each test builds its own Skirmish, adds heroes and foes with abilities
 * from Make, and moves time on by For or Frame. The waits are chosen to stop just before or just
 * after a change of phase, so they depend on the times given to the ability. Health starts at
 * 1000, and a plain hit takes 100.
 */
using Engine.Loop;
using Talvik.Abilities;
using Talvik.Cutscenes;
using Talvik.Stats;

namespace Game.Tests.Abilities;

public class CastTests
{
    [Fact]
    public void A_cast_goes_through_its_phases_and_is_ready_again_after_its_cooldown()
    {
        using var fight = new Skirmish();
        var foe = fight.Foe(new(0, 0, 2));
        // The cast ends at 0.5 s and the blow falls 0.3 s later, at 0.8. The cooldown of 1 s
        // begins only then and ends at 1.8, so the hero is not ready at 1.7 and is at 2.0.
        var hero = fight.Hero(default,
            Make.Ability(castTime: 0.5f, recast: 1, onCast: new AbilityDamageModule().With("damageDelay", 0.3f)));
        var phases = new List<AbilityPhase>();
        // The phase at the time of subscribing is reported too, which is why the list below begins
        // with Idle.
        using var watch = R3.ObservableSubscribeExtensions.Subscribe(hero.Ability().ObservePhase(), phases.Add);

        Assert.True(hero.Casts(foe));
        // A second press during the cast is refused and must not start it anew; the list of phases
        // would show it.
        Assert.False(hero.Casts(foe));
        fight.For(0.7f);
        Assert.Equal((AbilityPhase.InProgress, 1000), (hero.Ability().Phase, foe.Health));
        fight.For(0.2f);
        Assert.Equal((AbilityPhase.Cooldown, 900), (hero.Ability().Phase, foe.Health));
        fight.For(0.8f);
        Assert.Equal(AbilityAvailabilityState.AbilityNotReady, hero.Set().CanCast(hero.Ability()));
        fight.For(0.3f);
        Assert.Equal([AbilityPhase.Idle, AbilityPhase.Casting, AbilityPhase.InProgress, AbilityPhase.Cooldown, AbilityPhase.Idle], phases);
        Assert.True(hero.Casts(foe));
    }

    [Fact]
    public void A_finished_channel_waits_while_the_game_stands_still()
    {
        using var fight = new Skirmish();
        var foe = fight.Foe(new(0, 0, 2));
        var hero = fight.Hero(default, Make.Ability(onCast: new AbilityRawDamageModule().With("damage", 10)));
        hero.Casts(foe);
        // The scale is static and holds for the whole game, so it is set back to 1 further down.
        GameTime.Scale = 0;
        fight.For(1);
        Assert.Equal(AbilityPhase.Casting, hero.Ability().Phase);
        GameTime.Scale = 1;
        // One frame is enough to end the cast and strike, as soon as time goes on.
        fight.Frame();
        Assert.Equal(990, foe.Health);
    }

    /// <summary>
    /// The seconds are the cooldown of 1 divided by the speed. At speed 0 it never ends, and 100
    /// just stands for longer than the test waits.
    /// </summary>
    [Theory]
    [InlineData(1, 1)]
    [InlineData(2, 0.5f)]
    [InlineData(0, 100)]
    public void Cooldowns_go_at_their_owners_pace_and_casts_do_not(float speed, float seconds)
    {
        using var fight = new Skirmish();
        var foe = fight.Foe(new(0, 0, 2));
        var hero = fight.Hero(default, Make.Ability(castTime: 0.5f, recast: 1));
        hero.AddStatModifier(Stat.AbilityCooldownSpeed, speed, isMultiplier: true, modifyBase: true);
        fight.Frame();
        hero.Casts(foe);
        // Just past the cast of 0.5 s, whatever the speed: were casts hastened or slowed as well,
        // the times below would not fit.
        fight.For(0.55f);
        Assert.Equal(AbilityPhase.Cooldown, hero.Ability().Phase);
        // Stops shortly before the end: at speed 2 it is 0.95 s after the press, with the end at
        // 1.0, and the next 0.1 s goes past it. Min keeps the endless case to 5 s.
        fight.For(Math.Min(seconds, 5) - 0.1f);
        Assert.Equal(AbilityPhase.Cooldown, hero.Ability().Phase);
        fight.For(0.1f);
        Assert.Equal(seconds < 5 ? AbilityPhase.Idle : AbilityPhase.Cooldown, hero.Ability().Phase);
    }

    /// <summary>The number on a card jumped up whenever somebody showed their trick.</summary>
    [Fact]
    public void Seconds_that_stand_still_are_the_same()
    {
        using var fight = new Skirmish();
        var hero = fight.Hero(default, Make.Ability(recast: 6));
        hero.AddStatModifier(Stat.AbilityCooldownSpeed, 2, isMultiplier: true, modifyBase: true);
        fight.Frame();
        hero.Casts(fight.Foe(new(0, 0, 2)));
        fight.For(1);
        // After 1 s at double speed 2 of the 6 s are gone, and the other 4 take 2 s at that pace.
        Assert.InRange(hero.Ability().ShownCharge, 1.8f, 2.2f);
        // At speed 0 no number of seconds would be right, so the last one has to stay.
        hero.AddStatModifier(Stat.AbilityCooldownSpeed, 0, isMultiplier: true, modifyBase: true);
        Assert.InRange(hero.Ability().ShownCharge, 1.8f, 2.2f);
    }

    [Fact]
    public void A_swing_slows_down_with_whoever_swings()
    {
        using var fight = new Skirmish();
        var foe = fight.Foe(new(0, 0, 2));
        var hero = fight.Hero(default, Make.Ability(onCast: new AbilityDamageModule().With("damageDelay", 0.5f)));
        // At half pace the delay of 0.5 s takes 1 s: nothing at 0.9, the blow by 1.1.
        hero.AddStatModifier(Stat.TimeScale, 0.5f, isMultiplier: true, modifyBase: true);
        hero.Casts(foe);
        fight.For(0.9f);
        Assert.Equal(1000, foe.Health);
        fight.For(0.2f);
        Assert.Equal(900, foe.Health);
    }

    [Fact]
    public void Whoever_is_refused_learns_why()
    {
        using var fight = new Skirmish();
        var foe = fight.Foe(new(0, 0, 5));
        // The foe is 5 away: a range of 5 just reaches it, 4.9 does not.
        var hero = fight.Hero(default, Make.Ability(castTime: 1, range: 5), Make.Ability(range: 4.9f), Make.Ability(recast: 3));
        var other = fight.Hero(default, Make.Ability());
        AbilityAvailabilityState Reason(int index) => hero.Set().CanCast(hero.Ability(index));

        Assert.Equal([AbilityAvailabilityState.Ready, AbilityAvailabilityState.NoTargetsInRange], [Reason(0), Reason(1)]);
        Assert.Equal(AbilityAvailabilityState.CannotCastOther, hero.Set().CanCast(other.Ability()));
        // From here on the reasons pile up and the weightiest is told. The third ability is still
        // cooling down when the first begins, yet the running cast is named; then comes the stun,
        // and death goes before that.
        hero.Casts(foe, 2);
        fight.For(0.1f);
        Assert.Equal(AbilityAvailabilityState.AbilityNotReady, Reason(2));
        hero.Casts(foe);
        Assert.Equal(AbilityAvailabilityState.ThisAbilityIsCasting, Reason(2));
        hero.AddStatModifier(Stat.Stun, 1, isMultiplier: false, modifyBase: false);
        // The stun also breaks the running cast and sends it into its cooldown, without waiting
        // for a frame.
        Assert.Equal((AbilityAvailabilityState.AbilityDisabled, AbilityPhase.Cooldown), (Reason(0), hero.Ability().Phase));
        hero.SetHealth(0);
        Assert.Equal(AbilityAvailabilityState.CharacterIsDead, Reason(0));
    }

    [Fact]
    public void A_cutscene_comes_before_its_cast_and_stops_all_others()
    {
        using var fight = new Skirmish();
        var foe = fight.Foe(new(0, 0, 5));
        var show = new Show();
        fight.Get<CutsceneService>().RegisterCutsceneHandler(show);
        var summon = Make.Ability(castTime: 1);
        summon.CutsceneModule = new ShownBefore();
        var hero = fight.Hero(default, summon, Make.Ability());

        Assert.True(hero.Casts(foe));
        // The press was accepted, but the phase does not change until the cutscene is over. Other
        // abilities are blocked all the same.
        Assert.Equal(AbilityPhase.Idle, hero.Ability().Phase);
        Assert.Equal(AbilityAvailabilityState.CannotCastOther, hero.Set().CanCast(hero.Ability(1)));
        // The handler has kept the callback. It is null, and this line throws, if no cutscene was
        // started.
        show.End!();
        Assert.Equal(AbilityPhase.Casting, hero.Ability().Phase);
    }

    [Fact]
    public void Death_ends_a_cast_but_not_the_last_word_of_those_who_have_one()
    {
        using var fight = new Skirmish();
        var foe = fight.Foe(new(0, 0, 2));
        var lastWord = Make.Ability<PassiveAbility>(0, 1, 10, AbilityType.PassiveAbility,
            [new AbilityRawDamageModule().With("damage", 500)])
            .Base("canCastOnDeath", true).Base("persistAfterDeath", true);
        // The trigger fires on death; the two flags above let the ability be cast by a dead owner
        // and outlast that owner.
        lastWord.PassiveTriggerModule = new AbilityPassiveOnDeathTrigger();
        lastWord.TargetModule = new AbilityTargetGlobalModule().With("targetType", AbilityTargetType.Enemy).With("maxRange", 10f);
        var hero = fight.Hero(default, Make.Ability(castTime: 1, onCast: new AbilityRawDamageModule().With("damage", 7)), lastWord);
        fight.Frame();
        hero.Casts(foe);
        hero.SetHealth(0);
        // Longer than the cast of 1 s, so one that went on after death would have struck and left
        // 493.
        fight.For(2);
        Assert.Equal(500, foe.Health);
    }

    [Fact]
    public void Two_who_add_an_ability_share_it_until_both_have_given_it_up()
    {
        using var fight = new Skirmish();
        var slam = Make.Ability();
        var hero = fight.Hero(default, slam);
        // The same definition gives back the ability that is there already, now with two holders:
        // the action list and this caller. An empty list gives up one hold, RemoveAbility the
        // other.
        var shared = hero.Set().AddAbility(slam);
        Assert.Same(hero.Ability(), shared);
        hero.Set().SetActionList([]);
        Assert.False(shared.IsDestroyed);
        hero.Set().RemoveAbility(shared);
        Assert.True(shared.IsDestroyed);
        Assert.Empty(hero.Set().Abilities);
    }

    [Fact]
    public void What_somebody_has_learnt_is_added_to_the_abilities_that_it_names()
    {
        using var fight = new Skirmish();
        var foe = fight.Foe(new(0, 0, 2));
        var hero = fight.Hero();
        AbilityModifier Learnt(string name) => new()
        { NameOfModifiedAbility = name, Module = new AbilityRawDamageModule().With("damage", 30) };
        // Names are compared with regard to case, so "slam" adds nothing, while the same modifier
        // twice counts twice: 100 + 30 + 30 = 160.
        hero.Set().SetAbilityModifiers([Learnt("Slam"), Learnt("slam"), Learnt("Slam")]);
        hero.Set().SetActionList([Make.Ability(onCast: new AbilityRawDamageModule().With("damage", 100))]);
        hero.Casts(foe);
        fight.For(0.1f);
        Assert.Equal(1000 - 160, foe.Health);
    }

    [Fact]
    public void Waiting_costs_no_memory_however_often_one_asks()
    {
        using var fight = new Skirmish();
        // Everybody is kept waiting: heroes have a cooldown of 100 s and a second ability too
        // short for foes 5 away, and foes cast for 100 s. So each attempt in Wait is refused, by
        // different checks.
        BaseStats[] fighters =
            [.. Enumerable.Range(0, 5).Select(i => fight.Hero(new(i, 0, 0), Make.Ability(recast: 100), Make.Ability(range: 1))),
                .. Enumerable.Range(0, 10).Select(i => fight.Foe(new(i, 0, 5), Make.Ability(castTime: 100, range: 50)))];
        foreach (var fighter in fighters) fighter.Ability().TryToStartChanneling(null);
        void Wait(int frames)
        {
            for (int i = 0; i < frames; i++)
            {
                fight.Frame();
                foreach (var fighter in fighters) Assert.False(fighter.Casts(null, fighter.Set().ActionList.Count - 1));
            }
        }

        // What is made once, on first use, has to be made before the count begins.
        Wait(200);
        // Counts this thread only, and the loop in Wait with it, so nothing in there may allocate
        // either.
        long before = GC.GetAllocatedBytesForCurrentThread();
        Wait(100);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    /// <summary>
    /// Keeps the callback instead of calling it, so that the test decides when the cutscene ends.
    /// </summary>
    private sealed class Show : ICutsceneHandler
    {
        public Action? End { get; private set; }
        public CutsceneType CutsceneType => CutsceneType.Summon;
        public void StatCutscene(BaseCutsceneData cutsceneData, Action completed) => End = completed;
    }

    /// <summary>
    /// Its data has the same cutscene type as the handler above, Summon.
    /// </summary>
    private sealed class ShownBefore : AbilityCutsceneModule
    {
        public override BaseCutsceneData CutsceneData => new SummonShow();

        private sealed class SummonShow : BaseCutsceneData
        {
            public override CutsceneType CutsceneType => CutsceneType.Summon;
        }
    }
}
