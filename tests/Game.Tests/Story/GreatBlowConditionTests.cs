/*
 * Checks when GreatBlowCondition, and in one test ThirstCondition, reports that a lesson is due. A
 * test first sets the stage (cards, health, counters, what was taught last), then observes the
 * condition, and then has a foe wind up a blow or lets the fight run until something is foretold.
 * Reports are latched into a flag or a first time, so one that holds only for a moment still
 * counts. The first test walks into a real dungeon, while the others use a QuietFight.
 */
using Fights;
using R3;
using Talvik.Abilities;
using Talvik.Conditions;
using Talvik.Counters;
using Talvik.Encounters;
using Talvik.Fight;
using Talvik.Generation;
using Talvik.Tutorials;
using Talvik.Worlds;

namespace Game.Tests.Story;

public class GreatBlowConditionTests
{
    /// <summary>
    /// Without the supercharge both the hint on the hero panel and the lesson must appear, and with
    /// it neither may. The rest of the setup is the same in both cases, so the supercharge alone
    /// decides.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)] // the card shows a supercharge that does nothing to foes
    public void The_lesson_about_waiting_comes_only_when_a_card_says_so(bool isCharged)
    {
        using var play = Play.Boot();
        play.Service<LevelEntryService>().EnterDungeon(play.Asset<DungeonInstanceDefinition>("realms/haunted-house"));
        var combat = play.Service<CombatService>();
        play.Until(() => combat.ActiveEnemies.Length > 0, seconds: 60);
        var party = play.Party();
        var bruna = play.Hero("Bruna");
        bruna.AbilitySet.SetActionList([.. bruna.Config.Attacks, play.Asset<Ability>("abilities/odell/lullaby")]);
        var maker = play.Foe("coffin-mimic", bruna.Transform.Position + new Vector3(1.5f, 0, 0));
        play.For(2);
        // Bruna, who was given the lullaby in place of her own card, is the only hero left with a
        // card that is ready. With the others' cards spent, no one else's card can bring up the
        // hint or the lesson.
        foreach (var hero in party.Members)
        {
            var card = hero.AbilitySet.ActionList[1];
            if (hero == bruna) card.Recharge();
            else card.Spend();
        }
        if (isCharged) bruna.AbilitySet.Abilities.Find(static ability => ability.Type == AbilityType.SuperchargeAbility)!.Recharge();
        // Adding what is missing fills the mana to its maximum: with 3 of 10 it adds 7. A lack of
        // mana can then not be the reason why a card keeps silent.
        party.ModifyMana(party.MaxManaValue - party.Mana);
        bool comes = false, isSaid = false;
        using var watch = new GreatBlowCondition().With("use", BlowAnswer.Wait).ObserveConditionsMet().Subscribe(holds => comes |= holds);
        var blow = GreatBlows.Of(maker).First(static blow => GreatBlows.AnswerTo(blow) == BlowAnswer.Wait);
        blow.StartChannelling(bruna.Stats);
        // The hint is no event that could be observed, so it is looked for after every frame for
        // as long as the blow is being cast.
        while (blow.Phase == AbilityPhase.Casting)
        {
            play.Frame();
            isSaid |= play.Ui.TryFind("hero-panel/wait") != null;
        }
        Assert.Equal((!isCharged, !isCharged), (isSaid, comes));
    }

    /// <summary>
    /// The same blow is cast at a Bruna with half her health, once with a press and once without.
    /// Only without the press may the lesson come.
    /// </summary>
    [Theory]
    [InlineData(false, true)]
    [InlineData(true, false)]
    public void Whoever_heals_while_a_foe_says_to_wait_is_not_told_to(bool heals, bool isExplained)
    {
        using var fight = new QuietFight();
        fight.Deal(fight.Bruna, "abilities/pim/unlabelled-flask");
        fight.GetReady();
        var blow = GreatBlows.Of(fight.Foe("coffin-mimic")).First(static blow => GreatBlows.AnswerTo(blow) == BlowAnswer.Wait);
        fight.Bruna.Stats.SetHealth(fight.Bruna.Stats.GetMaxHealth() * 0.5f);
        bool comes = false;
        using var watch = new GreatBlowCondition().With("use", BlowAnswer.Wait).ObserveConditionsMet().Subscribe(holds => comes |= holds);
        blow.StartChannelling(fight.Bruna.Stats);
        // The flag is never reset, so in the healing case a report within this first 0.1 s would
        // fail the test too. The condition has to hold back for a moment before it speaks.
        fight.Play.For(0.1f);
        if (heals) fight.Play.Press("<Keyboard>/1");
        // Waiting for the end of the cast, and not just for a moment after the press, also catches
        // a lesson that comes late.
        fight.Play.Until(() => blow.Phase != AbilityPhase.Casting, seconds: 10);
        Assert.Equal(isExplained, comes);
    }

    /// <summary>Its sign says "Heal!" all the same, and players wonder what that means.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Healing_is_explained_as_soon_as_a_blow_asks_for_it_whoever_is_ready_but_not_just_after_a_press(bool isLeftAlone)
    {
        using var fight = new QuietFight();
        fight.GetReady();
        var blow = GreatBlows.Of(fight.Foe("staring-portrait")).First();
        // Odell's card starts to charge, so it is not ready when the blow begins, and the
        // explanation has to come nevertheless.
        if (isLeftAlone) fight.Odell.AbilitySet.UsualCard!.ChargeModule.StartCharging();
        fight.Bruna.Stats.SetHealth(fight.Bruna.Stats.GetMaxHealth() * 0.1f);
        double? at = null;
        // Time into the blow is the whole cast less what remains: a cast of 4 s with 3.7 s left
        // gives 0.3. Only the first report is kept, because later ones would move the time back.
        using var watch = new GreatBlowCondition().With("use", BlowAnswer.Heal).ObserveConditionsMet().Where(static holds => holds)
            .Subscribe(_ => at ??= blow.CastTime - blow.RemainingCharge);
        blow.StartChannelling(fight.Bruna.Stats);
        // In the case with a press nothing may be reported at all, so not in these 0.2 s either.
        // Left alone, the report must come within 0.5 s. A change to the delay has to keep to both
        // limits.
        fight.Play.For(0.2f);
        if (!isLeftAlone) fight.Play.Press("<Keyboard>/1");
        fight.Play.For(2);
        if (isLeftAlone) Assert.InRange(at!.Value, 0, 0.5);
        else Assert.Null(at);
    }

    /// <summary>Signs and marks teach most players by themselves.</summary>
    [Fact]
    public void Only_whoever_has_let_such_a_blow_come_down_is_told_about_the_next_one()
    {
        using var fight = new QuietFight();
        bool comes = false;
        using var watch = new GreatBlowCondition().With("use", BlowAnswer.Heal).With("onceMissed", true).ObserveConditionsMet()
            .Subscribe(holds => comes |= holds);
        LetItCome();
        Assert.False(comes);
        LetItCome();
        Assert.True(comes);

        // Lets one blow run its full cast without any answer. Bruna is made ready and set to half
        // her health each time, so what the first blow did to her does not change the second
        // round.
        void LetItCome()
        {
            fight.GetReady();
            var blow = GreatBlows.Of(fight.Foe("staring-portrait")).First();
            fight.Bruna.Stats.SetHealth(fight.Bruna.Stats.GetMaxHealth() * 0.5f);
            blow.StartChannelling(fight.Bruna.Stats);
            fight.Play.Until(() => blow.Phase != AbilityPhase.Casting, seconds: 6);
            fight.Play.For(1);
        }
    }

    /// <summary>
    /// The counter is set before the condition is observed. At 0 the lesson is still due, and a
    /// single answer is enough to silence it.
    /// </summary>
    [Theory]
    [InlineData(0, true)]
    [InlineData(1, false)]
    public void Whoever_has_answered_a_word_needs_nobody_to_explain_it(int answers, bool isExplained)
    {
        using var fight = new QuietFight();
        fight.GetReady();
        fight.Play.Service<ValueTrackerService>().UpdateValue("answerBlowHeal", answers, updateSave: false);
        bool comes = false;
        using var watch = new GreatBlowCondition().With("use", BlowAnswer.Heal).ObserveConditionsMet().Subscribe(holds => comes |= holds);
        fight.Bruna.Stats.SetHealth(fight.Bruna.Stats.GetMaxHealth() * 0.1f);
        GreatBlows.Of(fight.Foe("staring-portrait")).First().StartChannelling(fight.Bruna.Stats);
        fight.Play.For(2);
        Assert.Equal(isExplained, comes);
    }

    /// <summary>
    /// Thirst is brought about in a room where a step has already been taught. The condition must
    /// keep silent for a second, then report within 0.3 s of the next party set-up.
    /// </summary>
    [Fact]
    public void Where_something_was_taught_no_other_lesson_stops_the_fight_before_the_next_room()
    {
        using var fight = new QuietFight();
        fight.Play.Teach(new AwardInventoryItemStep());
        fight.GetReady();
        fight.GetReady();
        fight.Foe("dust-bunny");
        bool comes = false;
        using var watch = new ThirstCondition().ObserveConditionsMet().Subscribe(holds => comes |= holds);
        fight.Play.Equip();
        fight.Bruna.Stats.SetHealth(fight.Bruna.Stats.GetMaxHealth() * 0.2f);
        fight.Play.For(1);
        Assert.False(comes);
        // Nothing else changes between the two checks, neither health nor foes, so this call is
        // what lets the waiting lesson through.
        fight.Play.Service<EncounterService>().SetEncounterPartyInitialised();
        fight.Play.For(0.3f);
        Assert.True(comes);
    }

    /// <summary>Whoever hears of it only when the sign is there has often just spent the card. Another lesson in the room does not matter.</summary>
    [Fact]
    public void What_a_card_is_to_be_kept_for_can_be_told_before_it_is_asked_for()
    {
        using var fight = new QuietFight();
        fight.Deal(fight.Odell, "abilities/pim/unlabelled-flask");
        fight.GetReady();
        // The foe has to live until it foretells its blow, which may take up to 30 s.
        fight.Foe("candlewick").IgnoreDamage = true;
        var combat = fight.Play.Service<CombatService>();
        fight.Play.Teach(new AwardInventoryItemStep());
        bool comes = false;
        using var watch = new GreatBlowCondition().With("use", BlowAnswer.Strike).With("isForetold", true).ObserveConditionsMet()
            .Subscribe(holds => comes |= holds);
        fight.Play.Until(() => comes, seconds: 30);
        // Both checks look at the very moment of the report: the blow is already foretold, but no
        // foe has begun to wind one up.
        Assert.NotNull(GreatBlows.FindForetold(combat));
        Assert.Empty(GreatBlows.FindWoundUp(combat));
    }

    /// <summary>
    /// Players wonder about a word on the very first sign that says it, and later nobody explains it any more. But nobody takes in two things at
    /// once.
    /// </summary>
    [Theory]
    [InlineData(15, false)]
    [InlineData(20, true)]
    public void What_a_foe_asks_for_is_explained_at_once_unless_something_else_has_just_been_taught(float secondsAgo, bool isExplained)
    {
        using var fight = new QuietFight();
        fight.Deal(fight.Odell, "abilities/pim/unlabelled-flask");
        fight.GetReady();
        fight.Play.Teach(new AwardInventoryItemStep());
        // The test watches for one more second after this wait. So the lesson must still be held
        // back about 16 s after the last one, and must have come by about 21 s.
        fight.Play.For(secondsAgo);
        var blow = GreatBlows.Of(fight.Foe("candlewick")).First(static blow => GreatBlows.CallOf(blow) == BlowAnswer.Strike);
        bool comes = false;
        using var watch = new GreatBlowCondition().With("use", BlowAnswer.Strike).ObserveConditionsMet().Subscribe(holds => comes |= holds);
        blow.StartChannelling(fight.Bruna.Stats);
        fight.Play.For(1);
        Assert.Equal(isExplained, comes);
    }
}
