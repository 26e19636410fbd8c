/*
 * Tests how FtueService starts, orders, interrupts and saves lessons, with definitions made up for
 * each test. A test opens the hub, hands its definitions to Begin, lets short stretches of time
 * pass and reads the outcome from counters, from Save or from IsBlocked. The nested Task stands
 * for a step: it counts how often it was begun and disposed of, and stays open until the test
 * calls Do. The nested Condition is a switch that the test throws to give a lesson its moment.
 */
using Engine.Streams;
using R3;
using Talvik.Conditions;
using Talvik.DailyRewards;
using Talvik.Fight;
using Talvik.Gacha;
using Talvik.Generation;
using Talvik.Roster;
using Talvik.Run;
using Talvik.Saves;
using Talvik.Scenes;
using Talvik.Time;
using Talvik.Tutorials;

namespace Game.Tests.Story;

public class LessonTests
{
    /// <summary>
    /// The step is not completed here, so the one end that is counted comes from the service
    /// disposing of it on the second load. The 0.2 seconds before that let the lesson begin, as
    /// there would be nothing to end otherwise.
    /// </summary>
    [Fact]
    public void Loading_a_save_without_a_lesson_ends_the_one_under_way()
    {
        var step = new Task();
        using var play = Play.Scene("hub", lessons: true);
        var lessons = Begin(play, new TutorialDefinition { Id = "first", Trigger = new AutoTutorialTrigger(), StepObjectives = [step] });
        play.For(0.2f);
        lessons.LoadSaveData(new SaveData { Tutorials = new TutorialsSaveData { CurrentTutorial = "" } });
        Assert.Equal(("", 1), (Save(lessons).CurrentTutorial, step.Ended));
    }

    [Fact]
    public void Lessons_follow_each_other_step_by_step_and_are_remembered()
    {
        Task look = new(), listen = new() { Wait = 0.5f }, cook = new();
        using var play = Play.Scene("hub", lessons: true);
        var first = new TutorialDefinition { Id = "first", Trigger = new AutoTutorialTrigger(), StepObjectives = [look, listen] };
        var second = new TutorialDefinition
        {
            Id = "second",
            Trigger = new TutorialCompletedTrigger().With("tutorial", first),
            StepObjectives = [cook]
        };
        var lessons = Begin(play, first, second);
        var told = new List<string>();
        lessons.ObserveTutorialUpdated().Subscribe(update => told.Add($"{update.Tutorial.Id} {update.State}"));

        play.For(0.1f);
        Assert.Equal((1, 0, 0), (look.Begun, listen.Begun, cook.Begun));
        look.Do();
        // The wait of 0.5 seconds runs on game time: a whole second passes during the pause and
        // listen has not begun. Once the game goes on, the screen is blocked for the rest of the
        // wait, and 0.6 seconds are enough to get past it.
        play.Service<TimeService>().PauseGame();
        play.For(1);
        Assert.Equal(0, listen.Begun);
        play.Service<TimeService>().ResumeGame();
        Assert.True(IsBlocked(lessons));
        play.For(0.6f);
        Assert.False(IsBlocked(lessons));
        Assert.Equal((1, 1), (look.Ended, listen.Begun));

        listen.Do();
        play.For(0.1f);
        Assert.Equal(1, cook.Begun);
        Assert.Equal(["first Started", "first InProgress", "first Completed", "second Started"], told);
        Assert.Equal("second", Save(lessons).CurrentTutorial);
        Assert.Equal(["first"], Save(lessons).CompletedTutorials!);
    }

    /// <summary>Its place is over "Play". A quest that pays comes before it.</summary>
    [Fact]
    public void A_story_waits_in_the_courtyard_until_the_player_asks_for_it()
    {
        Task run = new(), tale = new();
        using var play = Play.Scene("hub", lessons: true);
        var first = new TutorialDefinition { Id = "first", Trigger = new AutoTutorialTrigger(), StepObjectives = [run] };
        Begin(play, first, new TutorialDefinition
        {
            Id = "second",
            Trigger = new InvitationTrigger().With("after", first).With("text", "Story: a tale"),
            StepObjectives = [tale],
        });
        play.For(1);
        Assert.Null(play.Ui.TryFind("signs/invitation"));
        run.Do();
        var (realms, house) = (play.Service<DungeonService>(), play.Asset<DungeonInstanceDefinition>("realms/haunted-house"));
        // The progress is set by hand so that the quest and the story want the same sign at once.
        // The quest goes first: claiming it raises the house to evolution level 1, and tale is
        // still at 0 when the story gets the sign.
        realms.DebugSetQuestProgress(house, 8);
        play.For(1);
        Assert.Equal("Claim quest reward", play.Ui.Read("signs/invitation"));
        play.Visit("signs/invitation", settle: 1);
        play.Visit("stage/continue", settle: 6);
        Assert.Equal((1, 0), (realms.GetDungeonState(house).EvolutionLevel, tale.Begun));

        Assert.Equal("Story: a tale", play.Ui.Read("signs/invitation"));
        play.Visit("signs/invitation");
        Assert.Equal(1, tale.Begun);
        Assert.Null(play.Ui.TryFind("signs/invitation"));
    }

    [Fact]
    public void A_lesson_that_takes_over_leaves_nothing_of_the_other_behind()
    {
        // Both triggers fire on their own, and quick takes over while slow sits in its wait of 0.2
        // seconds. A full second later slow has still not begun, so its pending start was dropped
        // and not merely late.
        Task slow = new() { Wait = 0.2f }, quick = new();
        using var play = Play.Scene("hub", lessons: true);
        var lessons = Begin(play,
            new TutorialDefinition { Id = "slow", DisableCombos = true, Trigger = new AutoTutorialTrigger(), StepObjectives = [slow] },
            new TutorialDefinition { Id = "quick", Trigger = new AutoTutorialTrigger(), StepObjectives = [quick] });
        play.For(1);
        Assert.Equal((0, 1), (slow.Begun, quick.Begun));
        Assert.False(IsBlocked(lessons));
        Assert.False(play.Service<CombatService>().ComboDisabled);
    }

    [Fact]
    public void A_lesson_that_another_threw_out_comes_again_with_its_next_moment()
    {
        Task blow = new(), storm = new();
        Condition isStruck = new(), isStormy = new();
        using var play = Play.Scene("hub", lessons: true);
        Begin(play,
            new TutorialDefinition { Id = "blow", RequiredConditions = [isStruck], Trigger = new AutoTutorialTrigger(), StepObjectives = [blow] },
            new TutorialDefinition { Id = "storm", RequiredConditions = [isStormy], Trigger = new AutoTutorialTrigger(), StepObjectives = [storm] });
        isStruck.Holds.Value = true;
        play.For(0.1f);
        // Dropped before the storm comes, so that the condition's return further down is a new
        // change from false to true. The end of storm does not bring blow back by itself: it stays
        // at 1 until then.
        isStruck.Holds.Value = false;
        isStormy.Holds.Value = true;
        play.For(0.1f);
        storm.Do();
        play.For(0.1f);
        Assert.Equal((1, 1), (blow.Begun, storm.Begun));
        isStruck.Holds.Value = true;
        play.For(0.1f);
        Assert.Equal(2, blow.Begun);
    }

    [Fact]
    public void A_step_that_begins_another_lesson_leaves_that_one_alone()
    {
        Condition rich = new();
        Task gift = new(), shop = new();
        // Runs inside the gift's Initialize: raising rich lets shopping take over while the gift
        // is still being begun, and then the gift completes itself. That late completion must not
        // count for the lesson now running, so shop is begun once and not ended.
        gift.OnBegun = () =>
        {
            rich.Holds.Value = true;
            gift.Do();
        };
        using var play = Play.Scene("hub", lessons: true);
        var lessons = Begin(play,
            new TutorialDefinition { Id = "gift", Trigger = new AutoTutorialTrigger(), StepObjectives = [gift] },
            new TutorialDefinition
            {
                Id = "shopping",
                RequiredConditions = [rich],
                Trigger = new AutoTutorialTrigger(),
                StepObjectives = [shop]
            });
        play.For(0.2f);
        Assert.Equal((1, 0), (shop.Begun, shop.Ended));
        Assert.Equal("shopping", Save(lessons).CurrentTutorial);
    }

    [Fact]
    public void A_lesson_that_was_under_way_is_noted_until_another_begins()
    {
        using var play = Play.Scene("hub", lessons: true);
        var lessons = play.Service<FtueService>();
        // Loaded before Begin, which loads null afterwards. The new definition cannot start,
        // because its condition stays false, so the name in the final save is the one noted here,
        // carried through the second load.
        lessons.LoadSaveData(new SaveData { Tutorials = new TutorialsSaveData { CurrentTutorial = "shopping" } });
        Begin(play, new TutorialDefinition
        {
            Id = "shopping",
            RequiredConditions = [new Condition()],
            Trigger = new AutoTutorialTrigger(),
            StepObjectives = [new Task()]
        });
        play.For(0.1f);
        Assert.Equal("shopping", Save(lessons).CurrentTutorial);
    }

    [Fact]
    public void A_lesson_waits_for_its_conditions_and_then_for_nothing_else()
    {
        Task only = new();
        Condition rich = new(), brave = new();
        using var play = Play.Scene("hub", lessons: true);
        Begin(play, new TutorialDefinition
        {
            Id = "shopping",
            RequiredConditions = [rich, brave],
            Trigger = new AutoTutorialTrigger(),
            StepObjectives = [only]
        });
        rich.Holds.Value = true;
        play.For(0.1f);
        Assert.Equal(0, only.Begun);
        // Both conditions hold for a moment only and are false again before any time passes. The
        // lesson begins all the same, so what counts is the moment when the last one turns true,
        // not the state a frame later.
        brave.Holds.Value = true;
        rich.Holds.Value = false;
        brave.Holds.Value = false;
        play.For(0.1f);
        Assert.Equal(1, only.Begun);
    }

    [Fact]
    public void What_can_wait_comes_neither_into_a_lesson_nor_between_two_of_a_chain_nor_over_a_gift()
    {
        Task look = new(), cook = new(), greet = new(), greetToo = new();
        using var play = Play.Scene("hub", lessons: true);
        var first = new TutorialDefinition { Id = "first", Trigger = new AutoTutorialTrigger(), StepObjectives = [look] };
        // The patient lessons stand before second in the list, so they would get their chance here
        // if the gap after first counted as calm.
        Begin(play, first, Patient("greet", greet), Patient("greet too", greetToo), new TutorialDefinition
        {
            Id = "second",
            Trigger = new TutorialCompletedTrigger().With("tutorial", first),
            StepObjectives = [cook]
        });
        play.For(1);
        look.Do();
        play.For(1);
        Assert.Equal((1, 0), (cook.Begun, greet.Begun));
        var lockers = play.Service<GachaService>();
        lockers.ShowGachaScreen();
        cook.Do();
        play.For(0.8f);
        Assert.Equal(0, greet.Begun);
        var (gifts, roster) = (play.Service<DailyRewardService>(), play.Service<CharacterService>());
        // The next screens open before the lockers close, so the courtyard is not free in between.
        // Closing the gifts leaves the upgrade screen, whose rank-up click leads to yet another
        // one.
        gifts.ShowDailyRewardScreen();
        roster.ShowUpgradeScreen(play.Student("bruna"));
        lockers.ObserveGachaScreenModel().Now()!.DismissClicked!();
        gifts.ObserveDailyRewardScreenModel().Now()!.OnCloseClicked!();
        roster.ObserveUpgradeScreenModel().Now()!.OnRankUpClicked!();
        play.For(0.8f);
        Assert.Equal(0, greet.Begun);
        // The gifts open again before both roster screens close. This one screen is enough to keep
        // greet at 0, and closing it lets greet begin within a second.
        gifts.ShowDailyRewardScreen();
        roster.ObserveRankUpScreenModel().Now()!.OnDismissClicked!();
        roster.ObserveUpgradeScreenModel().Now()!.OnDismissClicked!();
        play.For(0.8f);
        Assert.Equal(0, greet.Begun);
        gifts.ObserveDailyRewardScreenModel().Now()!.OnCloseClicked!();
        play.For(1);
        Assert.Equal((1, 0, 0), (greet.Begun, greet.Ended, greetToo.Begun));
        greet.Do();
        play.For(1);
        Assert.Equal(1, greetToo.Begun);

        static TutorialDefinition Patient(string id, Task step) => new()
        {
            Id = id,
            RequiredConditions = [new CalmCourtyardCondition()],
            Trigger = new AutoTutorialTrigger(),
            StepObjectives = [step]
        };
    }

    [Fact]
    public void Whoever_wants_the_first_word_waits_for_the_next_time_that_the_player_comes_home()
    {
        Task greet = new(), tell = new(), tellMore = new();
        using var play = Play.Scene("hub", lessons: true);
        Begin(play, new TutorialDefinition { Id = "greet", Trigger = new AutoTutorialTrigger(), StepObjectives = [greet] },
            FirstWord("tell", tell), FirstWord("tell more", tellMore));
        greet.Do();
        play.For(2);
        Assert.Equal(0, tell.Begun);
        GoAwayAndComeBack();
        // One homecoming gives one first word. Tell takes it, and tellMore waits for another trip
        // even though tell is done and two seconds pass.
        Assert.Equal((1, 0), (tell.Begun, tellMore.Begun));
        tell.Do();
        play.For(2);
        Assert.Equal(0, tellMore.Begun);
        GoAwayAndComeBack();
        Assert.Equal(1, tellMore.Begun);

        // A scene change takes time, so the way back is asked for only after the dungeon has
        // become the current place. The last two seconds leave room for a lesson to begin at home.
        void GoAwayAndComeBack()
        {
            var places = play.Service<SceneLoaderService>();
            places.ChangeGameEnvironmentScene("scenes/dungeon", persistState: false);
            play.Until(() => play.Place.Name == "scenes/dungeon", seconds: 20);
            places.ChangeGameEnvironmentScene("scenes/hub", persistState: false);
            play.Until(() => play.Place.Name == "scenes/hub", seconds: 20);
            play.For(2);
        }

        static TutorialDefinition FirstWord(string id, Task step) => new()
        {
            Id = id,
            RequiredConditions = [new CalmCourtyardCondition().With("isFirstWord", true)],
            Trigger = new AutoTutorialTrigger(),
            StepObjectives = [step]
        };
    }

    /// <summary>
    /// Puts the definitions in by clearing and refilling the very list that the database returns,
    /// so it depends on the service reading that list. The service hears that its assets are ready,
    /// and gets a save to load, only after that. The save is null, so no progress comes with it.
    /// </summary>
    private static FtueService Begin(Play play, params TutorialDefinition[] definitions)
    {
        var known = play.Service<TutorialsDatabase>().GetAllContents();
        known.Clear();
        known.AddRange(definitions);
        var lessons = play.Service<FtueService>();
        lessons.SetAssetsInitialised(true);
        lessons.LoadSaveData(null);
        return lessons;
    }

    private static TutorialsSaveData Save(FtueService lessons)
    {
        var save = new SaveData();
        lessons.GetSaveData(save);
        return save.Tutorials!;
    }

    /// <summary>
    /// Needs no time to pass, because it counts on the stream giving its present value on
    /// subscribing. If nothing came at once, the answer would be false.
    /// </summary>
    private static bool IsBlocked(FtueService lessons)
    {
        bool blocked = false;
        lessons.ObserveFtueScreenBlocker().Take(1).Subscribe(value => blocked = value);
        return blocked;
    }

    /// <summary>
    /// Hands out Holds itself as the stream, so a value set by the test reaches the observers
    /// directly. Dispose does nothing, which leaves the condition usable after a lesson was thrown
    /// out.
    /// </summary>
    private sealed class Condition : IGameCondition
    {
        public CurrentValue<bool> Holds { get; } = new(false);

        public Observable<bool> ObserveConditionsMet() => Holds;

        public void Dispose()
        {
        }
    }

    private sealed class Task : AbstractTutorialStepObjective
    {
        public float Wait { init => this.With("delay", value); }
        public int Begun { get; private set; }
        public int Ended { get; private set; }
        public Action? OnBegun { get; set; }

        public void Do() => Complete();

        /// <summary>
        /// Begun rises before the callback runs, so a callback that completes the step or starts
        /// another lesson finds it counted already. Ended rises on disposal, whether the step was
        /// completed or thrown out.
        /// </summary>
        public override void Initialize()
        {
            base.Initialize();
            Begun++;
            OnBegun?.Invoke();
        }

        public override void Dispose() => Ended++;
    }
}
