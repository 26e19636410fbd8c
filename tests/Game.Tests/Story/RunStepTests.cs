/*
 * Tests the steps of lessons that reach into a fight: they ask for cards and potions, show lines
 * that stop the game, steer heroes and foes, and count the fallen. A test sets up heroes and foes,
 * starts steps with play.Teach and then acts as the player would. Afterwards it checks three
 * things above all: whether the lesson is over, whether GameTime.Scale is back from 0 to 1, and
 * whether an ability has left AbilityPhase.Idle, which means that its card was played. AwaitTea
 * and AskForTea bring Odell's card to the point where it can be used.
 */
using Engine.Loop;
using Engine.Ui;
using Fights;
using R3;
using Talvik.Abilities;
using Talvik.Barks;
using Talvik.Dialogue;
using Talvik.Encounters;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Inventory;
using Talvik.Roster;
using Talvik.Screens.CombatHud;
using Talvik.Screens.Guidance;
using Talvik.Settings;
using Talvik.StatusEffects;
using Talvik.Tutorials;
using Talvik.UI;

namespace Game.Tests.Story;

/// <summary>The steps of lessons that act in a run, tried on Odell and Bruna in an empty arena.</summary>
public class RunStepTests
{
    [Fact]
    public void A_card_is_taught_in_a_fight_only_and_its_key_counts_as_the_tap()
    {
        using var play = Play.Scene("tests/story");
        var bruna = play.Hero("Bruna");
        var rooms = play.Service<EncounterService>();
        rooms.SetEncounter(play.Asset<EncounterConfig>("encounters/first-fight"), startNewEncounter: true);
        // The encounter is set but its event is cleared, so there is a foe and a charged card and
        // still no fight. That leaves the missing fight as the reason why no finger shows after a
        // second.
        rooms.ClearEvent();
        play.Foe("creaky-chair");
        play.Teach(new TapAbilityCardTutorialStepObjective().With("requiredCharacter", bruna.Config));
        bruna.AbilitySet.ActionList[1].ChargeModule.FullyCharge();
        play.For(1);
        Assert.Null(play.Lessons().FingerPointer);

        rooms.TriggerEvent();
        play.Until(() => play.Lessons().FingerPointer != null, seconds: 15);
        // Key 1 is not the card that was asked for, so the game goes on standing still. Key 2
        // plays Bruna's card and ends the step without any tap on the finger.
        play.Press("<Keyboard>/1");
        Assert.Equal(0, GameTime.Scale);
        play.Press("<Keyboard>/2");
        play.Until(() => !play.IsTeaching(), seconds: 3);
        Assert.NotEqual(AbilityPhase.Idle, bruna.AbilitySet.ActionList[1].Phase);
    }

    [Fact]
    public void A_line_that_asks_for_a_card_is_answered_by_pressing_it()
    {
        using var play = Play.Scene("tests/story");
        var tea = AwaitTea(play);
        play.Teach(new ShowDialogInDungeonTutorialStepObjective().With("dialogueGraph", play.Asset<DialogueGraph>("dialogues/heal-call"))
            .With("pauseGame", true));
        play.For(2);
        Assert.Equal(0, GameTime.Scale);
        // Pressing the card does two things at once: it closes the line, which still holds the
        // game at a scale of 0, and it plays the ability.
        play.Ui.Click("heroes/hero-panel/button");
        play.For(0.3f);
        Assert.False(play.IsTeaching());
        Assert.NotEqual(AbilityPhase.Idle, tea.Phase);
    }

    [Fact]
    public void Whoever_closes_a_line_that_asks_for_a_card_still_presses_it_themselves()
    {
        using var play = Play.Scene("tests/story");
        var tea = AskForTea(play);
        play.For(6); // all of it is written
        // Closing the line plays nothing. The second step of AskForTea then takes over and keeps
        // the game stopped, so three seconds later the card is still idle and waits for the tap
        // that FollowFinger makes.
        play.Ui.Click("dialogue/continue");
        play.For(3);
        Assert.Equal((AbilityPhase.Idle, 0f), (tea.Phase, GameTime.Scale));
        play.FollowFinger();
        play.For(0.3f);
        Assert.NotEqual(AbilityPhase.Idle, tea.Phase);
    }

    /// <summary>The card was named and paid for, and then the finger asked for it once more.</summary>
    [Fact]
    public void Whoever_is_on_the_way_to_a_great_blow_is_not_asked_for_their_card_again()
    {
        using var fight = new QuietFight();
        fight.GetReady();
        // The foe stands 9 ahead, so Bruna has to run before she can stop the blow. Her card is
        // therefore chosen but not yet carried out when the step begins, and RunsToStop proves
        // that she is on her way.
        var blow = GreatBlows.Of(fight.Foe("creaky-chair", ahead: 9)).First();
        blow.StartChannelling(fight.Odell.Stats);
        fight.Play.For(0.3f);
        fight.Play.Press("<Keyboard>/2");
        Assert.Same(blow, fight.Bruna.RunsToStop);
        fight.Play.Teach(new TapAbilityCardTutorialStepObjective().With("requiredCharacter", fight.Bruna.Config));
        bool isAsked = false;
        // The finger is looked for on each turn, as one that came and went would be missed by a
        // check at the end. The loop stops as soon as it shows or the lesson is over, and only the
        // second is right.
        fight.Play.Until(() =>
        {
            isAsked |= fight.Play.Lessons().FingerPointer != null;
            return isAsked || !fight.Play.IsTeaching();
        }, seconds: 5);
        Assert.Equal((false, false), (isAsked, fight.Play.IsTeaching()));
    }

    /// <summary>
    /// What is pressed as a line comes up was meant for the fight before it. Nobody loses a line to that, or reads the answer to one unread.
    /// </summary>
    [Theory]
    [InlineData("heal-call")]
    [InlineData("wait-call")]
    public void A_press_that_no_foe_asks_for_is_held_back_as_a_line_comes_up_and_a_later_one_answers_the_line(string line)
    {
        using var play = Play.Scene("tests/story");
        var tea = AwaitTea(play);
        var words = play.Asset<DialogueGraph>($"dialogues/{line}");
        play.Teach(new ShowDialogInDungeonTutorialStepObjective().With("dialogueGraph", words).With("pauseGame", true));
        // The three presses fall at about 0, 0.4 and 0.8 seconds after the line came up, and none
        // of them closes it or plays the card. The press that counts follows at about 1.7 seconds,
        // after 1.2 seconds in the loop and 0.5 more.
        for (int i = 0; i < 3; i++)
        {
            play.Press("<Keyboard>/1");
            play.For(0.4f);
        }
        Assert.Equal((AbilityPhase.Idle, true), (tea.Phase, play.IsTeaching()));
        play.For(0.5f);
        play.Press("<Keyboard>/1");
        play.For(0.3f);
        // The first line's text is looked for as well, since the lesson could be over while its
        // words were still on the screen.
        Assert.Equal((false, false), (play.IsTeaching(), play.Ui.Texts().Contains(words.Nodes[0].Text)));
        Assert.NotEqual(AbilityPhase.Idle, tea.Phase);
    }

    /// <summary>It went off when the text was closed that tells players to keep that card.</summary>
    [Fact]
    public void What_is_pressed_as_an_explanation_comes_up_is_done_neither_after_that_nor_after_the_next_one()
    {
        using var play = Play.Scene("tests/story");
        var tea = AwaitTea(play, foe: "dust-bunny");
        var bruna = play.Hero("Bruna").Stats;
        bruna.SetHealth(0.3f * bruna.GetMaxHealth()); // so that the card says "Help!"
        // The first round names Bruna as the ready character and the second names nobody. The
        // press of the first round gets a second chance to go off wrongly when the next
        // explanation closes, so the card is checked after each.
        foreach (var ready in (CharacterConfig?[])[play.Hero("Bruna").Config, null])
        {
            play.Teach(new ShowDialogInDungeonTutorialStepObjective().With("dialogueGraph", play.Asset<DialogueGraph>("dialogues/choice-call"))
                .With("pauseGame", true).With("readyCharacter", ready!));
            play.Press("<Keyboard>/1");
            play.For(4);
            play.Ui.Click("dialogue/continue");
            play.For(0.3f);
            Assert.Equal((false, AbilityPhase.Idle), (play.IsTeaching(), tea.Phase));
        }
    }

    /// <summary>
    /// Players had answered in time, and were struck all the same. Whoever is told to wait for "Double!" had stopped the foe too early by that, and
    /// presses anew.
    /// </summary>
    [Theory]
    [InlineData("wait-call", true)]
    [InlineData("late-stop", false)]
    public void What_answers_a_foe_as_an_explanation_comes_up_is_done_after_that_unless_it_asks_for_patience(string lesson, bool isDone)
    {
        using var fight = new QuietFight();
        fight.GetReady();
        var blow = GreatBlows.Of(fight.Foe("creaky-chair")).First();
        blow.StartChannelling(fight.Odell.Stats);
        fight.Play.For(0.3f);
        fight.Play.Teach(fight.Play.Asset<TutorialDefinition>($"tutorials/{lesson}").StepObjectives);
        // The press comes 0.1 seconds after the explanation and answers a blow that is already
        // under way, so it is kept instead of dropped. Four seconds later the text is still up and
        // nothing has happened to the blow.
        fight.Play.For(0.1f);
        fight.Play.Press("<Keyboard>/2");
        fight.Play.For(4);
        Assert.Equal((true, false), (fight.Play.IsTeaching(), blow.WasCalledOff));
        // Closes the text without a key or a click, so that no new press can be mistaken for the
        // one that was kept. With "wait-call" the kept press now stops the blow. With "late-stop"
        // it is gone, and a second press has to do it.
        fight.Play.Service<DialogueService>().SetDialogue(null);
        fight.Play.For(0.8f);
        Assert.Equal(isDone, blow.WasCalledOff);
        if (isDone) return;
        fight.Play.Press("<Keyboard>/2");
        fight.Play.For(0.8f);
        Assert.True(blow.WasCalledOff);
    }

    /// <summary>Their clock is short, and no foe wears a word that would tell the lesson whom it is about.</summary>
    [Fact]
    public void Whoever_is_called_can_answer_from_the_first_word_that_explains_it()
    {
        using var play = Play.Scene("tests/story");
        var (odell, tea) = (play.Hero("Odell"), AwaitTea(play));
        var called = play.Asset<StatusEffect>("statuses/called");
        // The call lasts 3.5 seconds, so an answer cannot wait until a text has been read. The
        // press after 0.4 seconds has to count, although a press that early is held back when a
        // line comes up that no foe's call is behind.
        odell.Stats.StatusEffects!.AddStatusEffect(new StatusEffectConfig(called, 1, isMultiplier: true, duration: 3.5f), source: null);
        play.Teach(play.Asset<TutorialDefinition>("tutorials/answer-call").StepObjectives);
        play.For(0.4f);
        play.Press("<Keyboard>/1");
        play.For(1);
        Assert.NotEqual(AbilityPhase.Idle, tea.Phase);
        Assert.Equal((false, 1f), (play.IsTeaching(), GameTime.Scale));
    }

    /// <summary>Nobody has to look for the tick.</summary>
    [Theory]
    [InlineData(0.05f)]
    [InlineData(0.6f)]
    [InlineData(0.95f)]
    public void A_click_on_the_fight_closes_what_is_said_about_it(float across)
    {
        using var play = Play.Scene("tests/story");
        play.Hero("Odell");
        play.Foe("creaky-chair");
        GameScreen.Size = new Vector2(2560, 1080);
        play.Teach(play.Asset<TutorialDefinition>("tutorials/heal-call").StepObjectives);
        play.For(1);
        // On a screen of 2560 by 1080 the clicks land at x 128, 1536 and 2432, all at a height of
        // 540. The wide window makes sure that the outer ones lie far from the middle.
        play.Ui.ClickAt(GameScreen.Size * new Vector2(across, 0.5f));
        play.For(0.1f);
        Assert.Equal((false, 1f), (play.IsTeaching(), GameTime.Scale));
    }

    /// <summary>
    /// Whoever is told "Wait!" and has pressed already, or is told to keep the very card, would have done it before they could know.
    /// </summary>
    [Theory]
    [InlineData("wait-call", "coffin-mimic", CardSays.Wait)]
    [InlineData("hit-call", "candlewick", CardSays.Soon)]
    public void What_an_explanation_warns_of_closes_it_and_is_not_done(string lesson, string foe, CardSays says)
    {
        using var fight = new QuietFight();
        var play = fight.Play;
        fight.Deal(fight.Odell, "abilities/pim/unlabelled-flask");
        fight.GetReady();
        var maker = fight.Foe(foe);
        // The advice to wait needs a blow that is to be answered by waiting, so the foe is made to
        // start one. The other case needs no help: its advice turns up as the fight goes on.
        if (says == CardSays.Wait)
            GreatBlows.Of(maker).First(static blow => GreatBlows.AnswerTo(blow) == BlowAnswer.Wait).StartChannelling(fight.Bruna.Stats);
        // The lesson may begin only when the first card really gives the advice that the case is
        // about. Taught sooner, the press below would meet a card with nothing to warn of.
        play.Until(() => play.Service<CardAdviceService>().Look()[0].Says == says, seconds: 30);
        play.Teach(play.Asset<TutorialDefinition>($"tutorials/{lesson}").StepObjectives);
        play.For(2);
        Assert.Equal((true, 0f), (play.IsTeaching(), GameTime.Scale));
        // The press closes the explanation and lets time run again, but it is used up by that, so
        // Odell's card must still be idle.
        play.Press("<Keyboard>/1");
        play.For(0.1f);
        Assert.Equal((false, 1f), (play.IsTeaching(), GameTime.Scale));
        Assert.Equal(AbilityPhase.Idle, fight.Odell.AbilitySet.UsualCard!.Phase);
    }

    [Theory]
    [InlineData("hit-call", "\"Break it!\"")]
    [InlineData("heal-call", "\"Heal!\"")]
    [InlineData("answer-call", "\"Answer!\"")]
    public void Lines_about_a_fight_can_be_read_whole_in_their_slim_box(string lines, string begins)
    {
        using var play = Play.Scene("tests/story");
        play.Service<DialogueService>().SetDialogue(play.Asset<DialogueGraph>($"dialogues/{lines}"));
        play.For(3);
        // Makes sure that the line is on the screen at all. The proofreading would find nothing
        // wrong with a box that never opened.
        Assert.Contains(play.Ui.Texts(), text => text.StartsWith(begins, StringComparison.Ordinal));
        Assert.Empty(play.Ui.ProofreadAtAllSizes());
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_potion_that_is_drunk_while_a_line_speaks_of_it_lets_the_fight_go_on(bool byKey)
    {
        using var play = Play.Scene("tests/story");
        play.Hero("Odell");
        play.Foe("dust-bunny");
        play.Equip();
        play.Teach(play.Asset<TutorialDefinition>("tutorials/first-potion").StepObjectives);
        play.For(2);
        // The line must still be up before the potion is drunk, or the check below would pass
        // without the potion having closed anything.
        Assert.True(play.IsTeaching());
        if (byKey) play.Press("<Keyboard>/q");
        else play.Ui.Click("potions/potion-button");
        play.For(0.3f);
        Assert.Equal((false, 1f), (play.IsTeaching(), GameTime.Scale));
    }

    [Fact]
    public void The_key_of_a_hidden_card_does_nothing_until_the_card_is_back()
    {
        using var play = Play.Scene("tests/story");
        var slam = play.Hero("Bruna").AbilitySet.ActionList[1];
        play.Foe("sir-rattle");
        play.Teach(new GenericDungeonTutorialStepObjective().With("hideAbilityCards", true));
        // The card has to be ready first. Otherwise the key would do nothing for want of charge,
        // and the hidden card would prove nothing.
        play.Until(() => slam.Phase == AbilityPhase.Idle, seconds: 15);
        play.Press("<Keyboard>/2");
        play.For(0.3f);
        Assert.Equal(AbilityPhase.Idle, slam.Phase);
        play.Teach(new GenericDungeonTutorialStepObjective().With("showAbilityCards", true));
        play.Press("<Keyboard>/2");
        play.For(0.3f);
        Assert.NotEqual(AbilityPhase.Idle, slam.Phase);
    }

    [Fact]
    public void Cards_can_be_played_while_the_next_step_waits_for_its_time()
    {
        using var play = Play.Scene("tests/story");
        var slam = play.Hero("Bruna").AbilitySet.ActionList[1];
        play.Foe("sir-rattle");
        play.Until(() => slam.Phase == AbilityPhase.Idle, seconds: 15);
        // A step with a delay of 5 seconds is under way but has not begun to act. The press and
        // its 0.3 seconds fall well within that wait, so the lesson must still be running when the
        // card is played.
        play.Teach(new GenericDungeonTutorialStepObjective().With("delay", 5f));
        play.Press("<Keyboard>/2");
        play.For(0.3f);
        Assert.NotEqual(AbilityPhase.Idle, slam.Phase);
        Assert.True(play.IsTeaching());
    }

    [Fact]
    public void The_finger_does_not_wait_for_a_fallen_hero()
    {
        using var play = Play.Scene("tests/story");
        var bruna = play.Hero("Bruna");
        play.Foe("creaky-chair");
        play.Teach(new TapAbilityCardTutorialStepObjective().With("requiredCharacter", bruna.Config));
        play.Until(() => play.Lessons().FingerPointer != null, seconds: 15);
        bruna.Stats.Fell();
        // No time passes between the fall and these checks, so the finger has to go and the clock
        // has to run in the very moment the hero falls. Nobody could tap the card any more, and
        // the game would stand still for good.
        Assert.Null(play.Lessons().FingerPointer);
        Assert.Equal(1, GameTime.Scale);
    }

    [Fact]
    public void Only_the_listed_heroes_and_their_cards_are_seen()
    {
        using var play = Play.Scene("tests/story");
        var bruna = play.Hero("Bruna");
        var odell = play.Hero("Odell");
        var spot = new Vector3(4, 0, 5);
        var only = new AbstractDungeonTutorialStepObjective.CharacterPosition
        {
            Character = bruna.Config,
            ForceOffset = true,
            NewPos = spot
        };
        // Naming a list of heroes hides those who are not on it, and ForceOffset moves the listed
        // one to its spot. The hero may end up to 1.5 away from it, so the exact place is not
        // promised.
        play.Teach(new CompleteRoomTutorialStepObjective().With("forceCharacters", new[] { only }.ToList()));
        Assert.Equal((false, true), (odell.Object.Active, bruna.Object.Active));
        Assert.True(Vector3.Distance(spot, bruna.Transform.Position) < 1.5f);
        Assert.Equal(["bruna"], Cards());

        play.Teach(new GenericDungeonTutorialStepObjective().With("hideAbilityCards", true));
        Assert.Empty(Cards());
        // Bringing the cards back must not bring back Odell's, since Odell himself is still
        // hidden.
        play.Teach(new GenericDungeonTutorialStepObjective().With("showAbilityCards", true));
        Assert.Equal(["bruna"], Cards());

        static IEnumerable<string> Cards() =>
            GameLoop.Current.Scenes.FindAll<CombatCharacterPanelViewModel>().Select(card => card.Model!.CharacterId);
    }

    [Theory]
    [InlineData(false, 0, 1)]
    [InlineData(false, 2, 2)]
    [InlineData(false, 9, 3)]
    [InlineData(true, 0, 3)]
    public void Fallen_foes_are_counted_although_they_fade_away(bool all, int required, int expected)
    {
        using var play = Play.Scene("tests/story");
        var foes = new[] { play.Foe("dust-bunny"), play.Foe("dust-bunny"), play.Foe("dust-bunny") };
        play.Teach(new KillEnemyTutorialStepObjective().With("allEnemiesDead", all).With("requiredDeadEnemies", required));
        int fallen = 0;
        while (play.IsTeaching())
        {
            // The foe is destroyed right after it falls, so the step has to count the fall itself
            // and cannot look for bodies later. If the lesson did not end after the third, the
            // next turn would reach past the array and throw.
            foes[fallen].Fell();
            foes[fallen++].Object.DestroyNow();
        }
        // A requirement of 0 still needs one fall, 2 needs two, and 9 is met by three because no
        // more foes are left. When all must be dead the number is not what decides, and it takes
        // three.
        Assert.Equal(expected, fallen);
    }

    [Fact]
    public void A_foe_casts_on_cue_although_its_ability_is_not_charged()
    {
        using var play = Play.Scene("tests/story");
        play.Service<EncounterService>().ClearEvent();
        var chair = play.Foe("creaky-chair");
        Ability? cast = null;
        chair.Set().AbilityCastSuccess.Subscribe(ability => cast = ability);
        // Puts the ability on cooldown, so that a cast can come only from the step. The
        // subscription above is made before the step starts, or the cast could slip by unseen.
        chair.Ability(1).EnterCooldownState();
        play.Teach(new ForceAbilityTutorialStepObjective().With("enemy", play.Asset<EnemyConfig>("foes/creaky-chair"))
            .With("abilityIndex", 1).With("abilityUsageDelay", 1f));
        Assert.True(play.IsTeaching());
        play.Until(() => !play.IsTeaching(), seconds: 1);
        Assert.Same(chair.Ability(1), cast);
    }

    [Fact]
    public void The_party_is_rigged_and_stays_so()
    {
        using var play = Play.Scene("tests/story");
        var bruna = play.Hero("Bruna");
        var odell = play.Hero("Odell");
        play.Service<EncounterService>().ClearEvent();
        var padded = new StatusEffectConfig().With("statusEffect", play.Asset<StatusEffect>("statuses/padded")).With("duration", 60f);
        var spot = new MoveCharacterTutorialStep.CharacterPosition { Character = bruna.Config, Position = new Vector3(5, 0, 5) };
        CharacterConfig[] rooted = [bruna.Config];
        // Odell falls before the party is healed, so full health at the end means that the step
        // revives as well as heals.
        odell.Stats.Fell();
        // The steps run one after another, and Bruna is locked before she is moved. The lock holds
        // her own movement and must not keep the step from bringing her to the spot.
        play.Teach(
            new HealPartyTutorialStepObjective(),
            new ApplyStatusEffectTutorialStepObjective().With("character", bruna.Config).With("statusEffect", padded),
            new LockMovementTutorialStepObjective().With("charactersToLock", rooted),
            new MoveCharacterTutorialStep().With("characters", new[] { spot }.ToList()));
        play.For(2);
        Assert.Equal(odell.Stats.GetMaxHealth(), odell.Stats.Health);
        Assert.True(bruna.Stats.StatusEffects!.HasStatusEffect(padded.StatusEffect!));
        Assert.True(Vector3.Distance(spot.Position, bruna.Transform.Position) < 0.2f);

        // To remove the effect the step names the hero but no effect. Both steps are over at once,
        // as the checks follow without any time passing.
        play.Teach(
            new ApplyStatusEffectTutorialStepObjective().With("character", bruna.Config).With("removeStatusEffect", true),
            new UnlockMovementTutorialStepObjective().With("charactersToUnlock", rooted));
        Assert.False(bruna.Stats.StatusEffects.HasStatusEffect(padded.StatusEffect!));
        Assert.True(bruna.Movement.CanMove());
    }

    [Fact]
    public void A_button_step_waits_for_its_anchor_and_then_stops_the_game_until_the_potion_is_drunk()
    {
        using var play = Play.Scene("tests/story");
        var bruna = play.Hero("Bruna");
        var bottle = play.Asset<PotionItemDefinition>("items/potion-health");
        play.Equip(bottle);
        play.Foe("dust-bunny");
        // Takes enough health away to leave room for the potion, as a hero at full health could
        // not gain the 200 asked for below.
        bruna.Stats.Change(-1000);
        play.Teach(new TapPotionButtonTutorialStepObjective().With("uiElementName", "late").With("pauseGame", true)
            .With("darkenAndBlock", true).With("potionAbility", bottle.Ability));
        Assert.Equal(1, GameTime.Scale);
        // No anchor has the id "late" until now, so the step waits and the game runs on. Adding it
        // stops the game at once, before a frame has passed.
        play.Ui.Find("strength/power").Add(new TutorialUI().With("id", "late"));
        Assert.Equal(0, GameTime.Scale);
        float before = bruna.Stats.Health;
        play.TapFinger();
        play.For(2);
        Assert.True(!play.IsTeaching() && bruna.Stats.Health > before + 200);
    }

    [Fact]
    public void A_hidden_hero_stays_silent_when_a_lesson_revives_the_party()
    {
        using var play = Play.Scene("tests/story");
        var bruna = play.Hero("Bruna");
        bruna.Stats.Fell();
        bruna.ToggleActive(false);
        play.Teach(new HealPartyTutorialStepObjective());
        // The speaker is fetched once and read again after Bruna is shown, so it has to follow her
        // by itself. She is revived but hidden, and a speaker counts as alive only if she is also
        // on the scene.
        var speaker = play.Service<BarkService>().ObserveSpeakers().Now().Single(speaker => speaker.Key.Id == bruna.Config.Id).Value;
        Assert.Equal((false, false), (bruna.Stats.IsDead, speaker.Alive));
        bruna.ToggleActive(true);
        Assert.True(speaker.Alive);
    }

    [Fact]
    public void A_helper_points_at_an_unused_card_but_rests_during_a_lesson()
    {
        using var play = Play.Scene("tests/story");
        var bruna = play.Hero("Bruna");
        var odell = play.Hero("Odell");
        play.AllowHelpers();
        play.Foe("sir-rattle");
        // This helper gives its hint once. It leaves the player some time of their own first:
        // after two seconds there is still no finger.
        var task = new TapAbilityCardTask().With("repeatable", false);
        task.Activate();
        play.For(2);
        Assert.Null(play.Lessons().FingerPointer);
        play.Until(() => play.Lessons().FingerPointer != null, seconds: 15);

        // A lesson takes precedence over the helper. Four seconds pass with the popup open and no
        // finger shows, and after it is dismissed the finger can be tapped again.
        play.Teach(new ShowPostFtuePopupStep());
        play.For(4);
        Assert.Null(play.Lessons().FingerPointer);
        play.Ui.Click("after-lessons/panel/dismiss");
        play.TapFinger();
        play.Until(() => play.Lessons().FingerPointer == null, seconds: 3);
        // Whoever was pressed may have to run to a great blow first.
        play.Until(() => Array.Exists([odell, bruna], static hero => hero.AbilitySet.ActionList[1].Phase != AbilityPhase.Idle), seconds: 3);
        // Helpers are not run by a lesson that would end them, so the test stops this one itself.
        task.ClearDisposables();
    }

    [Fact]
    public void The_reminder_of_the_cards_stops_the_fight_and_goes_with_auto_play_and_with_a_cast_by_key()
    {
        using var play = Play.Scene("tests/story");
        play.Hero("Bruna");
        play.AllowHelpers();
        play.Foe("sir-rattle");
        var task = new TapAbilityCardTask();
        task.Activate();
        play.Until(() => play.Lessons().FingerPointer != null, seconds: 15);
        play.For(0.1f);
        Assert.Equal(0, GameTime.Scale);

        // A cutscene covers the finger or hides the card, and needs the fight's time to end.
        var ui = play.Service<UIService>();
        ui.FadeToBlack(on: true, instant: true);
        play.For(0.1f);
        Assert.Equal(1, GameTime.Scale);
        // The HUD is hidden before the black goes, so there is no moment between the two in which
        // the reminder could stop the game again. It comes back and stops the fight once the HUD
        // is shown.
        ui.SetHudVisibility(HudElement.None);
        ui.FadeToBlack(on: false, instant: true);
        play.For(1);
        Assert.Equal(1, GameTime.Scale);
        ui.SetHudVisibility(HudElement.All);
        play.For(1);
        Assert.Equal(0, GameTime.Scale);

        // Auto play makes the reminder pointless, so the finger goes and time runs within a frame.
        // Switching it off brings the reminder back without activating the task anew.
        play.Service<SettingsService>().SetAutoPlayActive(true);
        play.Frame();
        Assert.Null(play.Lessons().FingerPointer);
        Assert.Equal(1, GameTime.Scale);

        play.Service<SettingsService>().SetAutoPlayActive(false);
        play.Until(() => play.Lessons().FingerPointer != null, seconds: 15);
        play.Press("<Keyboard>/1");
        play.Until(() => play.Lessons().FingerPointer == null, seconds: 2);
        task.ClearDisposables();
    }

    [Fact]
    public void Helpers_of_anchors_point_at_what_is_seen_and_leave_the_finger_of_others_alone()
    {
        using var play = Play.Scene("tests/story");
        play.AllowHelpers();
        var auto = play.Ui.Get<Toggle>("hud/auto");
        var enable = new EnableAutoPlayTask().With("autoPlayUiElement", "hud_autoplay");
        // The task is activated while its target is hidden. It has to keep watching, because the
        // finger is expected as soon as the toggle appears and no second call is made before the
        // tap.
        auto.Object.Active = false;
        enable.Activate();
        Assert.Null(play.Lessons().FingerPointer);
        auto.Object.Active = true;
        play.TapFinger();
        // Auto play is on by now, so activating the task again must show nothing.
        enable.Activate();
        Assert.True(auto.On && play.Lessons().FingerPointer == null);

        var tap = new TapUIButtonTask().With("uiElementName", "hud_autoplay");
        tap.Activate();
        Assert.NotNull(play.Lessons().FingerPointer);
        play.Service<UIService>().SetHudVisibility(HudElement.None);
        play.Frame();
        Assert.Null(play.Lessons().FingerPointer);
        play.Service<UIService>().SetHudVisibility(HudElement.All);
        play.Frame();
        Assert.NotNull(play.Lessons().FingerPointer);
        // This finger belongs to someone else and replaces the helper's own. Clearing the helper
        // may take away only what it has shown itself, so the finger must still be there
        // afterwards.
        play.Lessons().ShowFingerPointer(play.Ui.Get<Button>("hud/speed"));
        tap.ClearDisposables();
        Assert.NotNull(play.Lessons().FingerPointer);
    }

    /// <summary>A fight begins, and goes on until Odell's card is ready.</summary>
    private static Ability AwaitTea(Play play, string foe = "creaky-chair")
    {
        var tea = play.Hero("Odell").AbilitySet.ActionList[1];
        play.Foe(foe);
        // Idle is the phase in which a card is charged and unused, so callers can later tell that
        // it was played from the phase being anything else. The foe is put in place first, since
        // the card gets ready in the course of the fight.
        play.Until(() => tea.Phase == AbilityPhase.Idle, seconds: 15);
        return tea;
    }

    /// <summary>A line asks for Odell's card, which is ready, and the game stands still for it.</summary>
    private static Ability AskForTea(Play play)
    {
        var tea = AwaitTea(play);
        // Returns while the line is still up, with the finger's step queued behind it. With
        // chargeAbility set, that step does not depend on the card having kept its charge.
        play.Teach(
            new ShowDialogInDungeonTutorialStepObjective().With("dialogueGraph", play.Asset<DialogueGraph>("dialogues/heal-call"))
                .With("pauseGame", true).With("readyCharacter", play.Hero("Odell").Config),
            new TapAbilityCardTutorialStepObjective().With("requiredCharacter", play.Hero("Odell").Config).With("chargeAbility", true));
        return tea;
    }
}
