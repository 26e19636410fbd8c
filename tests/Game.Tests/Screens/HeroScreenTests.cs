/*
 * Checks the screens on which heroes and summons are found, raised and chosen: levels, ranks,
 * skill trees, the album and the summons' list. Nearly all the tests start their own game with
 * Play.Boot, hand out what they need through Give or the services, and then click their way by UI
 * paths. What is shown is compared with what the services hold. Play.Restart shows what was saved,
 * and heroes and services are fetched again after it. OpenBruna, Found, Filter and Hold at the end
 * are the steps that several tests share.
 */
using System.Text.RegularExpressions;
using Engine.Cameras;
using Engine.Ui;
using R3;
using Runs;
using Talvik.Abilities;
using Talvik.Common.UI;
using Talvik.Generation;
using Talvik.Parties;
using Talvik.Roster;
using Talvik.Run;
using Talvik.Screens.Heroes;
using Talvik.SkillTree;
using Talvik.Squad;
using Talvik.Stats;
using Talvik.Summons;
using Talvik.Time;
using Talvik.Worlds;

namespace Game.Tests.Screens;

/// <summary>
/// Levels are held from 0 and shown from 1: a hero whose state says 12 reads "Level 13" on the
/// page.
/// </summary>
public class HeroScreenTests
{
    [Fact]
    public void A_hero_pays_the_shown_price_for_each_level_up_to_the_cap_and_fights_with_the_new_health()
    {
        using var play = Play.Boot();
        var bruna = OpenBruna(play);
        play.Ui.Click("hero/stage/page/level-up");
        // A refused click must cost nothing, so the coins are checked together with the level.
        Assert.Equal((0, 100), (State(play, bruna).Level, play.Held("coin"))); // the coins are there, the notes are not
        Assert.Equal("1 Note missing:\nchests, Crafting, Shop", play.Ui.Read("level-up/gain"));

        play.Give("level-notes", 1);
        // One note pays for one level, so four of the five clicks must do nothing. The coins fall
        // from 100 to 60 just once.
        for (int click = 0; click < 5; click++) play.Ui.Click("hero/stage/page/level-up"); // a click every other frame
        Assert.Equal((1, 60, 0), (State(play, bruna).Level, play.Held("coin"), play.Held("level-notes")));

        foreach (string item in (string[])["coin", "level-notes", "level-textbook"]) play.Give(item, 5000);
        play.Ui.DoubleClick("hero/stage/page/level-up"); // two quick clicks are two levels
        Assert.Equal(3, State(play, bruna).Level);
        for (int level = 4; level <= 12; level++)
        {
            // Price and promise are read before the click, because the page speaks of the level
            // after next as soon as this one is bought.
            int price = int.Parse(play.Ui.Read("level-up/cost").Split(' ')[0]), coins = play.Held("coin");
            string promise = play.Ui.Read("level-up/gain");
            play.Visit("hero/stage/page/level-up");
            Assert.Equal((level, coins - price), (State(play, bruna).Level, play.Held("coin")));
            // Levels 5, 7 and 9 promise health, and 4, 6 and 8 a harder hit. At 10 a card comes
            // back sooner, and from 11 on only health is left to grow.
            if (level > 10) Assert.Contains(" more hits", promise); // this rank reaches no other faster card
            else if (level % 2 == 1) Assert.StartsWith($"{play.Ui.Read("stats/health/gain")} health", promise);
            else Assert.Contains(level == 10 ? "\"Door Slam\" back" : " harder", promise);
        }
        play.For(0.5f);
        Assert.StartsWith($"{play.Held("coin"):N0} ", play.Ui.Read("hero/held"));
        play.Ui.Click("hero/stage/page/level-up");
        Assert.Equal("Increase Rank to break Level Cap", play.Ui.Read("hero/stage/page/level-up"));
        Assert.Equal("Level 13/13", play.Ui.Read("hero/stage/page/level"));
        // The page must agree with the config at rank 0 and level 12, the highest that this rank
        // allows.
        Assert.Equal($"{bruna.StatsConfig!.GetStatValue(Stat.MaxHealth, 0, 12)}", play.Ui.Read("hero/stage/page/stats/health/value"));

        // Kept until the fight, where the hero has to stand with exactly this health.
        string shown = play.Ui.Read("hero/stage/page/stats/health/value");
        play.Visit("hero/back");
        play.Visit("tabs/realms", settle: 3);
        play.Visit("pages/haunted-house/card", settle: 1);
        play.Service<LevelEntryService>().EnterDungeon(play.Service<DungeonService>().CurrentDungeon!);
        // The party comes together some time after the run is entered, so its three members are
        // awaited.
        play.WaitFor(() => play.Service<IPartyService>().LocalPlayerPartyValue is { Members.Length: 3 });
        play.Frame();
        Assert.Equal(shown, $"{play.Hero("Bruna").Stats.Health}");
    }

    [Theory]
    [InlineData("pim", "damage", "hits {0}% harder")]
    [InlineData("odell", "healing", "heals {0}% more")]
    public void The_first_level_promises_what_the_card_will_do_more_and_the_next_one_health(string hero, string effect, string notice)
    {
        using var play = Play.Boot();
        foreach (string item in (string[])["coin", "level-notes"]) play.Give(item, 5000);
        OpenBruna(play);
        // Bruna's page is already open, and this puts another hero on it.
        play.Service<CharacterService>().ShowUpgradeScreen(play.Student(hero));
        play.For(0.5f);
        // Both are read before the level is bought, since afterwards the page shows the new value
        // and the next promise.
        int before = Effect();
        string promise = play.Ui.Read("level-up/gain");
        play.Visit("hero/stage/page/level-up", settle: 2);
        // The promise is worked out from the two values. If the card went from 40 to 44 damage, it
        // would have to read "+4 damage" and "hits 10% harder".
        Assert.Equal($"+{Effect() - before} {effect}:\n{string.Format(notice, MathF.Round(100f * (Effect() - before) / before))}", promise);
        Assert.StartsWith(play.Ui.Read("effect/growth"), promise);
        Assert.Matches(@" health:\nsurvives 1\d% more hits$", play.Ui.Read("level-up/gain")); // which takes turns with what the card does

        // Takes the first number only and drops a plus sign before it, as some cards write more
        // behind it.
        int Effect() => int.Parse(play.Ui.Read("effect/value").TrimStart('+').Split(' ')[0]); // "40 each"
    }

    [Fact]
    public void Each_level_of_each_hero_promises_something()
    {
        // The words are taken from the page's model, so no screen has to be opened for all these
        // levels.
        using var play = Play.Services();
        var heroes = play.Service<CharacterService>();
        List<string> empty = [];
        foreach (var hero in heroes.AllCharacters)
        {
            heroes.FreeUnlockCharacter(hero);
            heroes.ShowUpgradeScreen(hero);
            // Stops one short of the highest level, which has no next one to promise anything.
            for (int level = 0; level < hero.StatsConfig!.LevelConfig!.GetMaxLevel(); level++)
            {
                string gain = heroes.ObserveUpgradeScreenModel().Now()!.LevelUpGain;
                // A promise needs a digit other than 0, and no 0 that stands alone. "+0 health" is
                // caught, while "10" and "0.5" pass. The level is named as players see the next
                // one, so 0 becomes 2.
                if (!Regex.IsMatch(gain, @"[1-9]") || Regex.IsMatch(gain, @"(?<![\d.,])0(?![\d.])")) empty.Add($"{hero.Name} {level + 2}: {gain}");
                heroes.DebugModifyCharacterLevel(hero, 1);
            }
        }
        Assert.Empty(empty);
    }

    [Fact]
    public void A_level_that_makes_cards_faster_names_that_first_and_shows_it_afterwards()
    {
        using var play = Play.Boot();
        var bruna = OpenBruna(play);
        foreach (string item in (string[])["coin", "level-notes"]) play.Give(item, 5000);
        var stats = bruna.StatsConfig!;
        // Looks up in the config where cards first get faster, so the test still holds when that
        // level is moved.
        int level = Enumerable.Range(1, stats.LevelConfig!.GetMaxLevel())
            .First(next => stats.GetStatValue(Stat.AbilityCooldownSpeed, 0, next) > 1);
        // Stops one level short, so that the next click is the one that counts.
        play.Service<CharacterService>().DebugModifyCharacterLevel(bruna, level - 1);
        play.Frame();
        Assert.Equal("\"Door Slam\" back\n1 s sooner", play.Ui.Read("level-up/gain"));
        play.Visit("hero/stage/page/level-up", settle: 1);
        Assert.Equal("Card speed 125% +25%", play.Ui.Read("stats/pace"));
    }

    [Fact]
    public void After_a_run_of_the_story_a_hero_s_page_and_the_preview_agree_on_how_hard_the_next_one_is()
    {
        using var play = Play.Boot();
        var realms = play.Service<DungeonService>();
        // The run is begun and won through the service alone, as only its result matters here.
        realms.SetCurrentLevel(play.Asset<DungeonInstanceDefinition>("realms/opening-run"), null);
        realms.DungeonStarted(realms.CurrentDungeon);
        realms.DungeonFinished(cleared: true);
        OpenBruna(play);
        // Read before the page closes. The preview works from its own model, and both must come to
        // the same word.
        string word = play.Ui.Read("hero/odds/word");
        play.Visit("hero/back");
        play.Visit("tabs/realms", settle: 3);
        play.Visit("pages/haunted-house/card", settle: 1);
        Assert.Equal(word, play.Ui.Get<SquadRatingViewModel>("preview").Model!.Rating);
    }

    /// <summary>Players click what is red.</summary>
    [Theory]
    [InlineData("ability-card/points")]
    [InlineData("ability-card/skill")]
    public void The_badge_of_a_supercharge_leads_to_the_skills_that_it_calls_for(string part)
    {
        using var play = Play.Boot();
        OpenBruna(play);
        play.For(1); // it slides in
        // The card lies farther down the page and has to be in view before it can be clicked.
        play.Ui.Scroll("page/abilities", -10);
        play.For(0.5f);
        var middle = play.Ui.Get<Image>(part).Rect.Centre;
        // Clicks a point on the screen instead of the part itself, so anything lying over the
        // badge would take the click and fail the test.
        play.Ui.ClickAt(new Vector2(middle.X, middle.Y));
        play.For(0.5f);
        Assert.Equal("0 invested", play.Ui.Read("skill-tree/invested"));
    }

    [Fact]
    public void Before_a_run_one_hero_with_skill_points_left_calls()
    {
        using var play = Play.Boot();
        var skills = play.Service<SkillTreeService>();
        // A new rank brings skill points, which are what the badge calls for.
        play.Service<CharacterService>().DebugModifyCharacterRank(play.Student("bruna"), 1);
        play.Visit("tabs/realms", settle: 3);
        play.Visit("pages/haunted-house/card", settle: 1);
        Assert.NotNull(play.Ui.TryFind("preview-seat/seat/grows"));

        // The base skill goes before the branches, because higher levels may ask for points that
        // are already invested.
        foreach (var member in play.Service<SquadService>().CurrentSquadCharacters)
            foreach (var level in member.SkillTree!.Branches.Prepend(member.SkillTree.BaseSkill)
                .SelectMany(static skill => skill.SkillTreeNodes))
                skills.UnlockNode(member, level);
        play.Frame();
        Assert.Null(play.Ui.TryFind("preview-seat/seat/grows"));
    }

    [Fact]
    public void A_page_that_is_open_when_a_run_begins_does_not_keep_its_camera_off()
    {
        using var play = Play.Boot();
        OpenBruna(play);
        // The page is deliberately left open: the run is entered without going back first.
        new RunPlayer(play).Enter(RunPlayer.Choose(play, "haunted-house", level: 0));
        play.For(seconds: 2);
        Assert.NotNull(play.Service<CameraSteps>().Main);
    }

    [Fact]
    public void A_rank_takes_tokens_first_and_diplomas_for_the_rest_and_is_celebrated()
    {
        using var play = Play.Boot();
        var bruna = OpenBruna(play);
        // Six tokens and three diplomas make nine of the ten that the rank costs, so the first try
        // must be refused.
        play.Service<CharacterService>().AddTokens(bruna, 6, updateSave: true);
        play.Give("diploma-rare", 3);
        Assert.Equal("6/10 x3", play.Ui.Read("hero/stage/page/tokens"));
        var marker = play.Ui.Get<UiBehaviour>("tokens/stand-in/marker").Rect.Centre;
        // Only the middle of the marker has to lie within the row of tokens.
        Assert.True(play.Ui.Get<UiBehaviour>("hero/stage/page/tokens").Rect.Contains(new Vector2(marker.X, marker.Y)), "it lies on the next card");
        play.Visit("ways/rank-up");
        play.Visit("rank-up/stage/confirm");
        Assert.Equal(0, State(play, bruna).Rank);

        // Now there are nine diplomas. The six tokens go first and four diplomas make up the rest,
        // which leaves the five found after the restart.
        play.Give("diploma-rare", 6);
        play.For(0.1f);
        // Read before the double click, so that a second click that already offered the next rank
        // would be noticed.
        string promised = play.Ui.Read("rank-up/stage");
        play.Ui.DoubleClick("rank-up/stage/confirm");
        if (play.Ui.TryFind("rank-up/stage") != null) Assert.Equal(promised, play.Ui.Read("rank-up/stage")); // not the rank after that
        // The certificate opens with the old cap and shows the new one a moment later, so the two
        // checks need the wait between them.
        Assert.Equal("13", play.Ui.Read("certificate/stats/cap/value"));
        play.For(1.3f);
        Assert.Equal("Max Level 16 +3", play.Ui.Read("certificate/stats/cap"));
        Assert.Equal("Skill points 3 +2", play.Ui.Read("certificate/stats/points"));
        play.Visit("graduation/stage/continue");
        Assert.Equal("Level 1/16", play.Ui.Read("hero/stage/page/level"));

        play.Restart();
        // The hero is fetched again, as the game has been started anew.
        bruna = play.Student("bruna");
        Assert.Equal((1, 0, 5), (State(play, bruna).Rank, State(play, bruna).Tokens, play.Held("diploma-rare")));
    }

    [Fact]
    public void A_rank_promises_a_skill_and_one_click_leads_there()
    {
        using var play = Play.Boot();
        var bruna = OpenBruna(play);
        var skills = play.Service<SkillTreeService>();
        // The first skill is learnt beforehand, so that the rank has another one to promise.
        skills.LearnSupercharge(bruna);
        // Ten tokens pay for the whole rank, so no diplomas are needed.
        play.Service<CharacterService>().AddTokens(bruna, 10, updateSave: false);
        play.Visit("ways/rank-up");
        // Kept to compare with the button after the rank and with the name on the note that it
        // opens.
        string promised = play.Ui.Read("rank-up/stage/lesson/words/name");
        play.Visit("rank-up/stage/confirm");
        play.For(2);
        Assert.Equal($"Learn \"{promised}\"", play.Ui.Read("graduation/stage/learn"));
        play.Visit("graduation/stage/learn");
        Assert.Equal(promised, play.Ui.Read("skill-purchase/panel/name"));
        Hold(play, seconds: 2);
        // One point went into the supercharge at the start, and one into the skill that was
        // promised.
        Assert.Equal(2, skills.GetSpentSkillPoints(bruna));
    }

    [Fact]
    public void A_skill_is_bought_by_holding_at_the_price_of_its_next_level()
    {
        using var play = Play.Boot();
        var bruna = OpenBruna(play);
        play.Service<CharacterService>().DebugModifyCharacterRank(bruna, 2);
        play.Visit("ways/skill-tree");
        Assert.Equal("heroes/bruna-bust", play.Ui.Get<Image>("stage/pupil/bust").Sprite?.Name);
        play.Visit("stage/supercharge");
        Assert.Equal("supercharge", play.Ui.Find("skill-tree/stage").Children[^1].Name); // over the veil
        // Let go too early: the bar drains and nothing is bought.
        Hold(play, seconds: 0.5f);
        Assert.Equal("0 invested", play.Ui.Read("skill-tree/invested"));

        Hold(play, seconds: 2);
        Assert.Equal("1 invested", play.Ui.Read("skill-tree/invested"));
        Assert.Null(play.Ui.TryFind("skill-tree/stage/veil"));
        var levels = play.Ui.Get<SkillTreeBranchViewModel>("stage/supercharge").NodeModels;
        // The sign of the first level is lit and the other two are not, so exactly one level was
        // bought.
        Assert.Equal([(1, true), (0, false), (0, false)], levels.Select(sign => (sign.Model!.Level, sign.Model.IsUnlocked)));
        play.Visit("stage/supercharge");
        Assert.Equal("Requires 2 skill points invested to unlock", play.Ui.Read("skill-purchase/panel/requires"));
        Assert.Equal("Costs 2 skill points.", play.Ui.Read("skill-purchase/panel/price"));
        // While a level is out of reach there is nothing to hold, only the words on what it
        // requires.
        Assert.Null(play.Ui.TryFind("skill-purchase/panel/hold"));

        // Each of these adds a point, which makes up what the next level of the supercharge
        // requires.
        foreach (string passive in (string[])["stage/passive-1", "stage/passive-2"]) // the first while the other note is still open
        {
            play.Visit(passive);
            Hold(play, seconds: 1);
        }
        play.Visit("stage/supercharge");
        Assert.Equal("2", play.Ui.Read("hold/face"));
        Hold(play, seconds: 1);
        string remark = play.Ui.Read("hero/stage/plaque");
        play.Visit("skill-tree/back");
        Assert.NotEqual(remark, play.Ui.Read("hero/stage/plaque")); // she shows what she has learnt, and remarks on it

        play.Restart();
        // One for the first level of the supercharge, two for the passives together and two for
        // its second level make five.
        Assert.Equal(5, play.Service<SkillTreeService>().GetSpentSkillPoints(play.Student("bruna")));
    }

    [Fact]
    public void A_tree_is_reset_only_for_its_price()
    {
        using var play = Play.Boot();
        var bruna = OpenBruna(play);
        var skills = play.Service<SkillTreeService>();
        skills.UnlockNode(bruna, bruna.SkillTree!.BaseSkill.SkillTreeNodes[0]);
        SkillTreeResetModel? question = null;
        // Keeps the last question even after the panel closes and a null comes, so that its button
        // can still be pressed from here.
        using var models = skills.ObserveSkillTreeResetModel().Subscribe(model => question = model ?? question);
        play.Visit("ways/skill-tree");
        play.Visit("corner/reset");
        // Pressed on the model itself, past anything that the panel might switch off. With only
        // 100 coins the tree must stay as it is.
        question!.UpgradeButtonPressed!();
        Assert.Equal((1, 100), (skills.GetSpentSkillPoints(bruna), play.Held("coin")));

        play.Visit("skill-reset/panel/close");
        play.Give("coin", 600);
        play.Visit("corner/reset");
        play.Ui.Click("skill-reset/panel/confirm");
        // The same question is answered twice. Of 700 coins 400 are left, so the price of 300 was
        // taken once.
        question.UpgradeButtonPressed!();
        Assert.Equal((0, 400), (skills.GetSpentSkillPoints(bruna), play.Held("coin")));
    }

    [Fact]
    public void The_album_calls_for_those_who_go_along()
    {
        using var play = Play.Boot();
        foreach (string item in (string[])["coin", "level-notes"]) play.Give(item, 5000);
        var squad = play.Service<SquadService>();
        // Kez is found but not in the squad, which is what sets her apart in the checks below.
        play.Service<CharacterService>().FreeUnlockCharacter(play.Student("kez"));
        // Bruna is one level ahead, so only Odell is called to level up, although there is enough
        // to pay for both.
        play.Service<CharacterService>().DebugModifyCharacterLevel(play.Student("bruna"), 1);
        squad.SetSquadCharacters([play.Student("bruna"), play.Student("odell")], updateSave: false);
        play.Visit("tabs/heroes");

        Assert.Equal("Odell", Calling(static card => card.CanLevelUp));
        Assert.Equal("Bruna Odell", Calling(static card => card.Cta.Count > 0));

        play.Give("diploma-rare", 50); // all rare heroes share them
        play.Frame();
        Assert.Equal("Bruna Odell", Calling(static card => card.CanRankUp));
        // Shared diplomas call only for the squad. Tokens of her own make Kez call as well, though
        // she stays at home.
        play.Service<CharacterService>().AddTokens(play.Student("kez"), 10, updateSave: false);
        play.Frame();
        Assert.Equal("Bruna Kez Odell", Calling(static card => card.CanRankUp));

        // The names come in the order of the album, so these checks hold its sorting, too.
        string Calling(Predicate<SquadMemberSelectionPanelModel> calls) => string.Join(' ', play.Ui
            .Get<CollectionScreenViewModel>("collection").SpawnedCharacterPanels.Select(static card => card.Model!)
            .Where(card => calls(card))
            .Select(static card => card.Character.Name));
    }

    [Fact]
    public void The_album_is_filtered_until_it_closes_and_sorted_for_good()
    {
        using var play = Play.Boot();
        // Pim is put ahead by level, so that the order of the album differs from the one it starts
        // with.
        play.Service<CharacterService>().DebugModifyCharacterLevel(play.Student("pim"), 3);
        play.Visit("tabs/heroes");
        Assert.Equal("Heroes found: 3/12", play.Ui.Read("head/found"));
        Assert.Equal("Pim Bruna Odell", Found(play));

        // The buttons of this row lie one place further on than the values of the roles.
        Filter(play, "roles", (int)CharacterRole.Healer + 1);
        Assert.Equal("Odell", Found(play));
        Assert.Equal("Heroes found: 1/10", play.Ui.Read("head/found"));
        play.Visit("switch/summons");
        Assert.Equal("Summons found: 0/0", play.Ui.Read("head/found"));
        play.Visit("switch/heroes");

        // Going to another tab and back closes the album, which drops the filter.
        play.Visit("tabs/college");
        play.Visit("tabs/heroes");
        Assert.Equal("Pim Bruna Odell", Found(play));
        for (int i = 0; i < 3; i++) play.Visit("collection/stage/filters/sort/key");
        Assert.Equal("Pim Odell Bruna", Found(play));
        // Turned round, "Pim Odell Bruna" becomes "Bruna Odell Pim", and this is what must still
        // hold after the restart.
        play.Visit("collection/stage/filters/sort/reverse");

        play.Restart();
        play.Visit("tabs/heroes");
        Assert.Equal("Bruna Odell Pim", Found(play));

        Filter(play, "roles", (int)CharacterRole.Healer + 1);
        // The filter is left on in the album to see that the one for choosing a squad still shows
        // Bruna.
        play.Visit("tabs/realms", settle: 3);
        play.Visit("pages/haunted-house/card", settle: 1);
        play.Visit("squad/edit");
        Assert.Contains("Bruna", play.Ui.Read("squad/stage/album"));
    }

    [Fact]
    public void Pages_are_turned_in_the_albums_order_which_follows_only_when_the_player_is_back()
    {
        using var play = Play.Boot();
        foreach (string item in (string[])["coin", "level-notes"]) play.Give(item, 5000);
        // All three get the same level, so that none of them is moved ahead of Bruna, whom
        // OpenBruna expects first.
        foreach (string hero in (string[])["bruna", "odell", "pim"])
            play.Service<CharacterService>().DebugModifyCharacterLevel(play.Student(hero), delta: 1);
        OpenBruna(play);
        play.Ui.Key("<Keyboard>/rightArrow");
        Assert.Equal("Odell", play.Ui.Read("hero/name"));
        // What the plaque says of him before he grows. It is back once the player has turned away
        // and returned.
        string described = play.Ui.Read("hero/stage/plaque");
        var goal = play.Ui.Get<Image>("hero/odds/goal/bar/fill");
        float before = goal.FillAmount;
        play.Visit("hero/stage/page/level-up");
        string remark = play.Ui.Read("hero/stage/plaque");
        Assert.Contains(remark, play.Student("odell").GrowthRemark.Split('\n'));
        // The bar fills over time and may still stand where it was right after the click.
        play.For(seconds: 1);
        Assert.True(goal.FillAmount > before);

        // Odell is now the highest and would come first in a sorted album. Pim still follows him
        // here, because the pages keep the order in which they were opened.
        play.Visit("hero/stage/next");
        Assert.Equal("Pim", play.Ui.Read("hero/name"));
        play.Visit("hero/stage/next"); // round the end
        play.Visit("hero/stage/next");
        Assert.Equal(("Odell", described), (play.Ui.Read("hero/name"), play.Ui.Read("hero/stage/plaque")));
        play.Visit("hero/back");
        // Only on the way back is the album sorted again.
        Assert.Equal("Odell Bruna Pim", Found(play));
    }

    [Fact]
    public void The_place_of_an_unknown_hero_says_where_to_look_and_when_that_opens()
    {
        using var play = Play.Boot();
        play.Visit("tabs/heroes");
        var unknown = play.Ui.Get<CollectionScreenViewModel>("collection").SpawnedCharacterPanels
            .First(card => card.Model!.Character.Locked);
        // The click goes to a point where the button can be reached, as a player's would.
        play.Ui.ClickAt(play.Ui.PointOn(unknown.Object.Children[0].Get<Button>()!)!.Value);
        play.For(0.3f);
        Assert.Contains("Frozen Mountain", play.Ui.Read("tooltip/area"));
        Assert.Contains("It opens at player level 8. Lockers hold tokens, too.", play.Ui.Read("tooltip/area"));
        // The click must open the note alone, and no page of a hero who is not found yet.
        Assert.Null(play.Ui.TryFind("hero"));
    }

    /// <summary>One badge beckons on a screen, but whoever is taught the first skill would never look for the others'.</summary>
    [Fact]
    public void Each_hero_of_the_squad_who_can_learn_something_wears_a_badge_in_the_album()
    {
        using var play = Play.Boot();
        play.Visit("tabs/heroes", settle: 2);
        // Takes as many cards as the squad has heroes, and so counts on theirs coming first in the
        // album.
        var cards = play.Ui.Get<CollectionScreenViewModel>("collection").SpawnedCharacterPanels
            .Take(play.Service<SquadService>().CurrentSquadCharacters.Count);
        Assert.All(cards, static card => Assert.True(card.Object.Find("sticker/points/text")!.ActiveInScene));
    }

    [Fact]
    public void The_badge_of_the_heroes_goes_when_the_found_ones_have_spent_their_points()
    {
        using var play = Play.Boot();
        // The badge has to be there at first, or its absence at the end would prove nothing.
        Assert.NotNull(play.Ui.TryFind("tabs/heroes/badge"));
        foreach (var hero in play.Service<CharacterService>().UnlockedCharacters)
            play.Service<SkillTreeService>().UnlockNode(hero, hero.SkillTree!.BaseSkill.SkillTreeNodes[0]);
        Assert.Null(play.Ui.TryFind("tabs/heroes/badge"));
    }

    [Fact]
    public void One_summon_comes_along_and_a_second_is_refused_until_the_two_are_swapped()
    {
        using var play = Play.Boot();
        var summons = play.Service<SummonService>();
        var bear = play.Asset<SummonAbility>("summons/mascot-bear");
        summons.UnlockSummon(bear, updateSave: true);
        summons.UnlockSummon(play.Asset<SummonAbility>("summons/walking-locker"), updateSave: true);
        play.Service<SummonSelectionService>().ShowSummonSelectionScreen(null);
        play.For(0.4f);
        Assert.Equal(2, play.Ui.Texts().Count(static text => text == "NEW"));
        // Looking at a summon's page and closing it is enough to take away its mark as new. The
        // other one keeps its own.
        play.Service<SummonSelectionService>().ShowSummonInfoScreen(bear, canEquip: true, canViewLocked: true);
        play.Service<SummonSelectionService>().ObserveSummonInfoModel().Now()!.DismissClicked!();
        play.For(0.4f);
        Assert.Single(play.Ui.Texts(), "NEW");
        var pennants = play.Ui.Find("pennants/list").GetAllBelow<SummonSelectionButtonViewModel>()
            .ConvertAll(view => view.Object.Get<Button>()!);
        pennants[0].Click();
        // The second refusal starts the time of the note anew. Otherwise it would not still be
        // there after twice 5.5 s.
        for (int refusal = 0; refusal < 2; refusal++)
        {
            pennants[1].Click();
            play.For(5.5f);
            Assert.Equal("One at a time. Mascot Bear is coming. Swap", play.Ui.Read("summons/stage/error"));
        }
        // Time stands still for the note while the game is paused. It has used up 5.5 s, lasts
        // through the pause, and is gone after 0.6 s more.
        play.Service<TimeService>().PauseGame();
        play.For(2);
        Assert.NotNull(play.Ui.TryFind("summons/stage/error"));
        play.Service<TimeService>().ResumeGame();
        play.For(0.6f);
        Assert.Null(play.Ui.TryFind("summons/stage/error"));
        // The refusal is called up again, this time to take the swap that it offers. From here the
        // locker comes along.
        pennants[1].Click();
        play.Visit("summons/stage/error/swap");
        Assert.Null(play.Ui.TryFind("summons/stage/error"));

        var service = play.Service<SummonSelectionService>();
        // The bear was swapped out above, so its page now offers to take the locker's place.
        service.ShowSummonInfoScreen(bear, canEquip: true, canViewLocked: true);
        play.For(0.4f);
        Assert.Contains("Swap with Walking Locker", play.Ui.Texts()); // its own page needs one click
        play.Visit("summon-info/stage/equip");
        // Equipped at once, and no question about a swap is left open.
        Assert.Equal((true, null), (service.ObserveSummonInfoModel().Now()!.Equipped, service.ObserveSummonSwap().Now()));
        service.ObserveSummonInfoModel().Now()!.DismissClicked!();
        play.For(0.4f);
        // A last swap puts the locker back, so that the saved choice differs from the bear, which
        // was picked first.
        pennants[1].Click();
        play.Visit("summons/stage/error/swap");
        play.Visit("summons/stage/done");

        play.Restart();
        Assert.Equal("Walking Locker", play.Service<SummonService>().PlayerSummon?.Name);
    }

    [Theory]
    [InlineData("pim", AbilityEffectType.Damage)]
    [InlineData("odell", AbilityEffectType.Healing)]
    public void The_card_of_an_ability_says_what_it_does_at_the_hero_s_level(string id, AbilityEffectType effect)
    {
        using var play = Play.Boot();
        var characters = play.Service<CharacterService>();
        CharacterUpgradeScreenModel? page = null;
        // Follows the page, so the variable holds the new model as soon as the level changes.
        using var models = characters.ObserveUpgradeScreenModel().Subscribe(model => page = model);
        characters.ShowUpgradeScreen(play.Student(id));
        // The old model is kept on its own, since the page is replaced when the hero grows.
        var before = page!.Abilities[0].AbilityEffectModel!;
        characters.DebugModifyCharacterLevel(play.Student(id), 5);
        Assert.Equal(effect, before.EffectType);
        Assert.True(page.Abilities[0].AbilityEffectModel!.EffectValue > before.EffectValue);

        play.For(0.4f);
        page.Abilities.Single(card => card.AbilityType == AbilityType.SuperchargeAbility).SuperchargeAbilityModifier!.ButtonClicked!();
        play.For(0.3f);
        Assert.Equal("Great trick: extra", play.Ui.Read("skill-info/panel/type"));
    }

    [Fact]
    public void The_card_of_a_supercharge_speaks_of_the_level_that_is_learnt()
    {
        using var play = Play.Boot();
        var (characters, skills, odell) = (play.Service<CharacterService>(), play.Service<SkillTreeService>(), play.Student("odell"));
        // Gives him enough skill points for all that is learnt below.
        characters.DebugModifyCharacterRank(odell, 5);
        string? shown = null;
        // Runs again with each new model of the page, so the text is up to date without a look at
        // the screen.
        using var models = characters.ObserveUpgradeScreenModel().Subscribe(page =>
            shown = page?.Abilities.Single(card => card.AbilityType == AbilityType.SuperchargeAbility).Description);
        characters.ShowUpgradeScreen(odell);
        Assert.EndsWith("for 6 s more.", shown);
        var tree = odell.SkillTree!;
        // The base skill comes twice. Its second level asks for invested points, which the
        // branches bring, so it is tried again at the end. Only then does the card go from 6 s to
        // 8 s.
        foreach (var skill in (SkillTreeBranch[])[tree.BaseSkill, .. tree.Branches, tree.BaseSkill])
            foreach (var level in skill.SkillTreeNodes.Take(2)) skills.UnlockNode(odell, level);
        Assert.EndsWith("for 8 s more.", shown);
    }

    /// <summary>
    /// Covers shares written as percentages, a sign before gains and losses, and a float whose
    /// stray last digits must not show.
    /// </summary>
    [Theory]
    [InlineData(0.15f, true, false, "15%")]
    [InlineData(2.5f, false, true, "+2.5")]
    [InlineData(-1, false, true, "-1")]
    [InlineData(21.400002f, false, false, "21.4")]
    public void Values_are_written_without_the_noise_of_floats(float value, bool percentage, bool sign, string text) =>
        Assert.Equal(text, CharacterStatViewModel.FormatValue(value, percentage, sign));

    /// <summary>The last line of a long one was cut in half.</summary>
    [Fact]
    public void All_that_heroes_can_do_is_read_whole_on_their_page()
    {
        using var play = Play.Boot();
        List<string> cut = [];
        foreach (var hero in play.Assets.All<CharacterConfig>().Where(static hero => hero.SkillTree != null))
        {
            play.Service<CharacterService>().FreeUnlockCharacter(hero);
            // The points of a high rank pay for the first level of each skill, so that the cards
            // have the most to say.
            play.Service<CharacterService>().DebugModifyCharacterRank(hero, 5);
            foreach (var skill in (SkillTreeBranch[])[hero.SkillTree!.BaseSkill, .. hero.SkillTree.Branches])
                play.Service<SkillTreeService>().UnlockNode(hero, skill.SkillTreeNodes[0]);
            play.Service<CharacterService>().ShowUpgradeScreen(hero);
            play.For(0.5f);
            // Places that this hero has no card for may be hidden, and are passed over.
            foreach (var card in play.Ui.Find("hero/stage/page/abilities/list").Children.Where(static card => card.ActiveInScene))
            {
                var words = UIUtils.GetScreenRect((UiRect)card.Find("body/words/below/text")!.Transform);
                // Heights count upwards, so words whose lower edge has the smaller number hang out
                // below their card.
                if (words.Bottom < UIUtils.GetScreenRect((UiRect)card.Transform).Bottom)
                    cut.Add($"{hero.Name}: {card.Find("body/words/below/text")!.Get<Label>()!.Text}");
            }
        }
        // Lists each text that is cut, with its hero, instead of stopping at the first.
        Assert.True(cut.Count == 0, string.Join('\n', cut));
    }

    private static CharacterConfig OpenBruna(Play play)
    {
        play.Visit("tabs/heroes");
        // Opens the first card of the album. The check of the name guards against an order in
        // which someone else has come to stand there.
        play.Visit("album/heroes/list/album-card");
        Assert.Equal("Bruna", play.Ui.Read("hero/name"));
        return play.Student("bruna");
    }

    private static CharacterState State(Play play, CharacterConfig hero) => play.Service<CharacterService>().State(hero);

    /// <summary>
    /// Names in the order of the album. Cards that are filtered out are inactive, and heroes not
    /// found yet are locked, so both are left out.
    /// </summary>
    private static string Found(Play play) => string.Join(' ', play.Ui.Get<CollectionScreenViewModel>("collection").SpawnedCharacterPanels
        .Where(card => card.Object.Active && !card.Model!.Character.Locked).Select(card => card.Model!.Character.Name));

    /// <summary>
    /// Needs the album to be open. The index counts the buttons of the row from 0.
    /// </summary>
    private static void Filter(Play play, string row, int index) =>
        play.Ui.Find("collection/stage/filters/filter/" + row).Children[index].Get<Button>()!.Click();

    /// <summary>Afterwards it waits until the bar has drained, or the note has closed.</summary>
    private static void Hold(Play play, float seconds)
    {
        // The note with the button must be open already. In these tests 0.5 s buys nothing, while
        // 1 s is enough.
        play.Ui.Press("skill-purchase/panel/hold");
        play.For(seconds);
        play.Ui.Release();
        play.For(1.2f);
    }
}
