/*
 * Plays the taught game from its start, or from a small save, and checks which lesson comes when,
 * what it asks and when it keeps quiet. A pupil plays up to a named lesson or condition; the test
 * then takes over, clicks or calls a service itself, and lets some seconds pass before it looks.
 * That wait matters where no lesson is expected, for one that starts late would otherwise go
 * unnoticed. Two tests play nothing and hold the authored assets to a rule instead.
 */
using Engine.Content;
using Lessons;
using R3;
using Talvik.Counters;
using Talvik.Hub;
using Talvik.Player;
using Talvik.Potions;
using Talvik.Roster;
using Talvik.SkillTree;
using Talvik.Squad;
using Talvik.Tutorials;
using Talvik.UI;
using Talvik.Worlds;

namespace Game.Tests.Story;

/// <summary>The authored lessons and barks in the whole game. The long forms are in tools/Lessons.</summary>
public class CurriculumTests
{
    [Fact]
    public void Who_does_only_what_the_screen_says_comes_through_all_lessons_to_the_courtyard()
    {
        using var play = Play.Boot(lessons: true);
        var pupil = new Pupil(play);
        Curriculum.Learn(play, pupil, Curriculum.Of(play)[^1].Id);
        pupil.PlayUntil(() => play.Place.Name == "scenes/hub");
        Assert.False(play.IsTeaching());
    }

    /// <summary>Whoever has just won wants to fight again, or to look around.</summary>
    [Fact]
    public void After_the_opening_run_little_is_asked_before_the_player_may_choose()
    {
        using var play = Play.Boot(lessons: true);
        List<string> clicks = [];
        var pupil = new Pupil(play) { Clicked = clicks.Add };
        pupil.PlayUntil(() => pupil.HasLearnt("opening-run"));
        // The pupil keeps writing to this same list, so emptying it here leaves only the clicks
        // between the two lessons to be counted.
        clicks.Clear();
        pupil.PlayUntil(() => pupil.HasLearnt("nine-missing"));
        play.For(2);
        Assert.False(play.IsTeaching());
        // The lower bounds matter too: if the pupil's names for its clicks changed, both counts
        // would fall to 0 and fail instead of passing unseen.
        Assert.InRange(clicks.Count(static click => click == "the finger"), 1, 4);
        Assert.InRange(clicks.Count(static click => click.Contains("dialogue", StringComparison.Ordinal)), 2, 6); // two for each line
        play.Ui.Click("play");
        Assert.NotNull(play.Service<LevelEntryService>().ObserveDungeonPreviewModel().Now()); // the only realm needs no choice
        Assert.Same(play.Item("potion-health"), play.Service<PotionsService>().PotionSlots[0].PotionItemDefinition);
    }

    /// <summary>They want to see what their first skill has opened.</summary>
    [Theory]
    [InlineData("college")]
    [InlineData("realms")]
    public void Whoever_has_learnt_a_skill_stays_on_its_page_until_they_leave_it(string tab)
    {
        using var play = Play.Boot(lessons: true);
        var pupil = new Pupil(play);
        pupil.PlayUntil(() => pupil.HasLearnt("skill-board"));
        play.For(6);
        Assert.False(play.IsTeaching());
        play.Ui.Click("skill-tree/back");
        play.For(1);
        play.Ui.Click("hero/back");
        play.For(3);
        Assert.False(play.IsTeaching());
        // Leaving the two pages is not enough to start the next lesson. The click on a tab does
        // it, and whichever tab it was, the player is found on the hub screen.
        play.Ui.Click(tab);
        play.For(2);
        Assert.Equal("nine-missing", play.Lessons().ActiveTutorial?.Id);
        Assert.Equal(FrontEndScreenType.Hub, play.Service<FrontendNavigationService>().ObserveActiveScreen().Now());
    }

    /// <summary>Nothing can be clicked until somebody speaks, and nothing shows it.</summary>
    [Fact]
    public void Who_speaks_in_the_courtyard_speaks_before_a_button_is_pressed_in_vain()
    {
        using var play = Play.Boot();
        var speeches = play.Assets.All<TutorialDefinition>().SelectMany(static lesson => lesson.StepObjectives)
            .Where(static step => step is ShowDialogueInHubTutorialStepObjective or ShowPostFtuePopupStep).ToList();
        // Assert.All passes on an empty list, so without this line the rule would hold even if the
        // filter found no speech at all.
        Assert.NotEmpty(speeches);
        Assert.All(speeches, static speech => Assert.InRange(speech.Delay, 0, 0.5f));
    }

    [Fact]
    public void Whoever_has_trained_Bruna_alone_is_not_led_to_her_page_and_still_learns_the_rest()
    {
        using var play = Play.Boot(lessons: true);
        var pupil = new Pupil(play);
        Curriculum.Learn(play, pupil, "first-fall");
        // The gifts pay for a level that is bought through the service, before any lesson has led
        // there. The result is checked because a refused level would leave the test without its
        // premise.
        play.Give("coin", 1000);
        play.Give("level-notes", 10);
        Assert.True(play.Service<CharacterService>().LevelUpCharacter(play.Student("bruna")));
        pupil.PlayUntil(() => play.Place.Name == "scenes/hub");
        play.For(3);
        Assert.NotEqual("first-homework", play.Lessons().ActiveTutorial?.Id);
        // UpdateValue is handed a difference, not a total: with one win counted it gets 2, with
        // none 3, and the counter stands at 3 either way.
        var counters = play.Service<ValueTrackerService>();
        // Whether the first run was won or lost.
        counters.UpdateValue("completeRealmHauntedHouse", 3 - counters.GetValue("completeRealmHauntedHouse"));
        play.Service<IPlayerService>().AddPlayerXp(110, updateSave: true); // as three wins bring: it opens the locker hall
        pupil.PlayUntil(() => pupil.HasLearnt("leave-lockers"), seconds: 90);
    }

    /// <summary>The first run brings a skill, before anybody has spoken of skills, and opens the locker hall.</summary>
    [Fact]
    public void The_very_first_rewards_lead_to_a_skill_and_to_a_locker_and_whoever_follows_is_led_on()
    {
        using var play = Play.Boot(lessons: true);
        var (bruna, skills) = (play.Student("bruna"), play.Service<SkillTreeService>());
        var pupil = new Pupil(play);
        // Whichever comes first ends the wait. If the button never appeared, the pupil would go on
        // to the later lesson, and the next line would tell so.
        pupil.PlayUntil(() => play.Ui.TryFind("reward-summary/grow") != null || pupil.HasLearnt("nine-missing"));
        Assert.False(pupil.HasLearnt("nine-missing"));
        play.For(1.5f);
        Assert.Equal("Bruna can learn \"Clean Sheet\": shields for everybody", play.Ui.Read("reward-summary/reason"));
        play.Ui.Click("reward-summary/grow");
        play.Until(() => play.Ui.TryFind("skill-tree") != null, seconds: 20);
        Assert.True(skills.ObserveSkillTreeNodePurchaseInformation().Now()!.PurchaseEnabled);
        // The skill is learnt through the service, without a click on the board. Two things then
        // have to be closed, so escape is pressed twice; the words in the array only name what
        // each press closes.
        skills.LearnSupercharge(bruna);
        foreach (string _ in (string[])["its note", "the skill tree"])
        {
            play.Press("<Keyboard>/escape");
            play.For(1);
        }
        pupil.PlayUntil(() => pupil.HasLearnt("nine-missing"));
        var hub = play.Service<HubService>();
        Assert.Equal(HubInteractionState.ReadyToUnlock, hub.ObserveBuildingState(HubBuilding.Gacha).Now());

        // Whoever has opened the hall and turns back sees that something waits there.
        hub.GetHubInteration(HubBuilding.Gacha)!.StartInteraction();
        play.For(2);
        Assert.True(play.Lessons().IsBeforeFirstRun);
        Assert.Equal("Locker Hall !", play.Ui.Read("labels/locker-hall"));
    }

    /// <summary>Four minutes of menus lay between their first two runs. Nearly all of that can wait.</summary>
    [Fact]
    public void Before_the_first_run_of_their_own_players_are_only_called_to_a_single_trick()
    {
        using var play = Play.Boot(lessons: true);
        var pupil = new Pupil(play);
        pupil.PlayUntil(() => pupil.HasLearnt("nine-missing"));
        play.For(2);
        var (roster, bruna) = (play.Service<CharacterService>(), play.Student("bruna"));
        // Somebody could grow already, and ten tokens make a rank possible as well. Only with both
        // proved do the nulls below mean that the game holds its advice back, and not that there
        // was nothing to advise.
        Assert.Contains(play.Service<SquadService>().CurrentSquadCharacters, roster.CanLevelUpCharacter);
        roster.AddTokens(bruna, 10, updateSave: false);
        Assert.True(roster.CanRankUpCharacter(bruna));
        Assert.Null(roster.FindWhoCanGrow([bruna]));
        Assert.Null(roster.FindNextStep([bruna]));
        Assert.Null(play.Service<NextStepService>().ObserveNextStep().Now());
        Assert.False(roster.IsWorthARank(bruna, [bruna]));
        roster.RankUpCharacter(bruna);
        Assert.Equal(0, roster.FindPointsToSpend(bruna));
    }

    /// <summary>They have just beaten their first great boss. The lab stands open to whoever is curious.</summary>
    [Theory]
    [InlineData(1, false, false)]
    [InlineData(1, true, true)]
    [InlineData(2, false, true)]
    public void The_lab_waits_for_the_second_win_or_for_the_players_own_click(int wins, bool isClicked, bool isTaught)
    {
        // With two dollar signs, single braces are plain JSON and only the doubled ones around
        // wins are filled in. One win alone gives no lesson, one win and a click gives potion-lab,
        // and two wins give it unasked.
        using var play = Play.Boot(lessons: true, save: $$"""
            { "enabled": true, "version": 1, "player": { "level": 3 }, "valueTracker": { "values": { "completeRealmHauntedHouse": {{wins}} } },
              "tutorials": { "completedTutorials": ["opening-run", "skill-board", "nine-missing", "first-run", "first-homework", "house-letter"] } }
            """);
        play.For(3);
        if (isClicked) play.Service<HubService>().GetHubInteration(HubBuilding.PotionCrafting)!.StartInteraction();
        play.For(1);
        Assert.Equal(isTaught ? "potion-lab" : null, play.Lessons().ActiveTutorial?.Id);
    }

    [Fact]
    public void The_catalogue_lists_exactly_the_anchors_of_the_screens()
    {
        using var play = Play.Boot();
        var listed = play.Asset<UIElementsCatalogue>("config/anchors").Buttons.Select(entry =>
        {
            TutorialHelper.GetUIElementData(entry, out string id);
            return id;
        });
        var offered = play.Assets.All<SceneTemplate>().SelectMany(scene => scene.Root.GetAllBelow<TutorialUI>(withInactive: true));
        // Sorting both sides makes their sequence irrelevant. An anchor may stand in several
        // scenes, hence Distinct on that side alone: an id listed twice in the catalogue fails.
        Assert.Equal(listed.Order(), offered.Select(anchor => anchor.Id).Distinct().Order());
    }
}
