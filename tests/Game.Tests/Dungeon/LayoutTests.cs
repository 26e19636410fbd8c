/*
 * Lays out dungeon runs from the realms' layouts and checks the rules that players would notice
 * when broken: order of rooms, rest and treasure, variety of fights, bosses, places and power.
 * Most tests open a Play, fetch a layout and call Generate, which returns the main way as a list
 * from the first room to the boss. Side rooms are not in that list; they hang on a room's
 * Transitions from index 1 on, while index 0 goes on along the main way. Tests about repetition
 * hand a GeneratedDungeonData of one run to the next as lastRun. Others go through DungeonService
 * or measure many runs with helpers. Levels count from 0 in code, and the failure messages add
 * one.
 */
using Realms;
using Talvik.Abilities;
using Talvik.Encounters;
using Talvik.Entities;
using Talvik.Generation;
using Talvik.Run;
using static Talvik.Generation.DungeonDefinition;
using static Talvik.Generation.DungeonInstanceDefinition;

namespace Game.Tests.Dungeon;

public class LayoutTests
{
    [Fact]
    public void Every_realm_can_be_played_at_every_level_and_pays_as_planned()
    {
        using var play = Play.Services();
        Assert.All(Pay.Measure(play, runs: 400), figure => Assert.True(figure.Agrees, figure.ToString()));
        var dungeons = play.Service<DungeonService>();
        // The loop needs no body: the call lowers the level itself and returns false once it can
        // go no lower. Layouts.Check thus starts with the realms at the bottom, after the
        // measurement above has used the same services.
        foreach (var realm in play.Assets.All<DungeonInstanceDefinition>())
            while (dungeons.DebugDecreaseRealmLevel(realm)) { }
        Assert.Empty(Layouts.Check(play, count: 20).Faults);
    }

    [Fact]
    public void Neighbouring_fights_begin_with_other_foes_who_ask_for_something_else()
    {
        using var play = Play.Services();
        var levels = Openings.Measure(play, runs: 100);
        Assert.All(levels, static level => Assert.True(level.Differ, level.ToString()));
        // An archer who stood in each room was answered by reflex. Some quests ask for one kind of foe, and thin pools have few others.
        Assert.InRange(levels.Average(static level => level.Crowded), 0, 0.2);
    }

    /// <summary>Another plan is the better one there, but nobody's best card is worth nothing.</summary>
    [Fact]
    public void Ice_water_and_paint_stick_to_somebody_in_every_fight()
    {
        using var play = Play.Services();
        // Intersecting the resistances of all foes in a fight leaves what nobody there is open to,
        // and that must be nothing. If one foe resists A and B and the other only B, B is left and
        // the fight fails. A foe who fights alone may therefore resist nothing. Aggregate has no
        // seed, so a fight without foes throws instead of passing.
        Assert.All(play.Assets.All<EncounterEvent>().Where(static fight => fight.AssetName.StartsWith("fights/")), static fight =>
            Assert.Empty(fight.AllEnemies().Select(static foe => foe.StatsConfig!.StatusEffectResistances.AsEnumerable())
                .Aggregate(static (all, some) => all.Intersect(some))));
    }

    [Fact]
    public void Whoever_clears_a_realm_on_the_main_way_fulfils_its_quest()
    {
        using var play = Play.Services();
        Assert.All(Quests.Measure(play, players: 30), static level => Assert.True(level.Holds, level.ToString()));
    }

    /// <summary>
    /// A run needs a calm moment before the one that the nurse gives, but not two in a row. Nor does it follow a room that lets players pick
    /// something: they would pick twice with nothing in between.
    /// </summary>
    [Theory]
    [InlineData("crypt")]
    [InlineData("frozen-mountain")]
    [InlineData("wild-desert")]
    public void Nobody_guards_the_treasure_on_the_main_way_unless_rest_follows_or_a_quest_asks_for_it(string realm)
    {
        using var play = Play.Services();
        var layout = play.Asset<DungeonDefinition>($"layouts/{realm}");
        for (int level = 0; level < layout.EvolutionLevels.Count; level++)
        {
            var rooms = Generate(play, layout, level);
            // The quest is asked directly, with a bare room that has no more than its type,
            // whether clearing treasure would count for it.
            bool asksForTreasure = layout.EvolutionLevels[level].Quest!.Objective.CanProgress(new EncounterConfig { Type = EncounterType.Treasure });
            // NotEqual on two booleans means that exactly one of them holds: treasure is
            // unguarded, or else rest comes next or the quest wants treasure. Both a guard without
            // a reason and a missing guard fail.
            Assert.All(rooms.Where(static room => room.Type == EncounterType.Treasure),
                room => Assert.NotEqual(room.IsPeaceful, room.Transitions[0].Type == EncounterType.Healing || asksForTreasure));
            // Only the second room of the pair has to be guarded. A room with finds may lead to
            // another one if that one is a fight.
            Assert.All(rooms.Where(static room => room.HasFinds),
                static room => Assert.False(room.Transitions[0] is { HasFinds: true, IsPeaceful: true }));
            // The checks above pass when no room matches them, so this one makes sure that the
            // main way has something to find at each level.
            Assert.Contains(rooms, static room => room is { HasFinds: true, IsBranch: false });
        }
    }

    /// <summary>Whose quest asks for treasure, and who reads of one above a common fight, thinks that it was not counted.</summary>
    [Theory]
    [InlineData("haunted-house")]
    [InlineData("crypt")]
    [InlineData("frozen-mountain")]
    [InlineData("wild-desert")]
    public void Titles_speak_of_treasure_where_there_is_one(string realm)
    {
        using var play = Play.Services();
        var layout = play.Asset<DungeonDefinition>($"layouts/{realm}");
        // Single also demands that the layout has exactly one treasure room, whose title is then
        // compared with those of the generated rooms.
        string title = layout.Rooms.Single(static room => room.Type == EncounterType.Treasure).RoomTitle;
        // The comparison works both ways: a treasure room must bear this title, and a room of
        // another type must not.
        for (int level = 0; level < layout.EvolutionLevels.Count; level++)
            Assert.All(Generate(play, layout, level), room => Assert.Equal(room.Type == EncounterType.Treasure, room.LevelDisplayName == title));
    }

    /// <summary>Rest that comes twice, or that costs nothing, is no choice.</summary>
    [Theory]
    [InlineData("haunted-house")]
    [InlineData("crypt")]
    [InlineData("frozen-mountain")]
    [InlineData("wild-desert")]
    public void No_way_rests_twice_and_the_last_fork_offers_a_find_in_place_of_rest(string realm)
    {
        using var play = Play.Services();
        var layout = play.Asset<DungeonDefinition>($"layouts/{realm}");
        for (int run = 0; run < 200; run++)
        {
            // The remainder goes through the levels in turn, so 200 runs are spread evenly over
            // them, give or take one.
            int level = run % layout.EvolutionLevels.Count;
            var way = Generate(play, layout, level);
            // Ways lists each route through the forks, so rest on a side path and rest on the main
            // way are counted together when one route has both.
            Assert.All(Ways(way[0]), static rooms => Assert.InRange(rooms.Count(static room => room.Type == EncounterType.Healing), 0, 1));
            var find = way[3].Transitions[1];
            Assert.True(find.Type is EncounterType.Treasure or EncounterType.MiniBoss);
            // The find stands in place of room 4: its only exit leads from the fork in room 3
            // straight to room 5. A quest with branches of its own may change that, so those
            // levels are left out.
            if (layout.EvolutionLevels[level].Quest!.Branches.Count == 0) Assert.Same(way[5], find.Transitions.Single());
            // Skip(1) drops the exit along the main way and leaves the side doors. Only rest
            // behind such a door is looked at, since only there does the player give something up
            // for it.
            foreach (var rest in way.SelectMany(static room => room.Transitions.Skip(1)).Where(static side => side.Type == EncounterType.Healing))
            {
                // The room on the other card is the next one on the main way after the fork. If
                // rest hangs on way[2], it is compared with way[3].
                var beside = way[way.FindIndex(room => room.Transitions.Contains(rest)) + 1];
                Assert.Null(beside.Dialogue); // whoever rests would miss it
                // Players saw the same loot on both cards, and did not care which way they went.
                Assert.NotEqual(beside.EncounterReward.LootTable, rest.Transitions.Single().EncounterReward.LootTable);
            }
        }

        // The last room gives one route with itself in it, and each earlier room is put in front
        // of the routes of its exits. A fork whose sides meet again gives two lists, and the
        // shared rooms are in both.
        static IEnumerable<List<EncounterConfig>> Ways(EncounterConfig room) => room.Transitions.Count == 0 ? [[room]]
            : room.Transitions.SelectMany(Ways).Select(rest => (List<EncounterConfig>)[room, .. rest]);
    }

    [Fact]
    public void Side_paths_leave_the_main_way_and_open_with_the_realms_level()
    {
        using var play = Play.Services();
        var layout = play.Asset<DungeonDefinition>("layouts/haunted-house");
        // The power is set before the layout is generated, because the side room below is expected
        // to take it over.
        layout.EvolutionLevels[1].BranchPowerLevel = 450;
        var rooms = Generate(play, layout, level: 1);
        Assert.Equal(["0", "1", "2", "3", "4", "5"], rooms.Select(room => room.RoomID));
        var greenhouse = rooms[3].Transitions[1];
        // The number of a side room is that of the room with the fork, a dot, and its step on the
        // path: 3.1 is the first room behind the side door of room 3.
        Assert.Equal(("3.1", "greenhouse", false, 450), (greenhouse.RoomID, greenhouse.Theme!.Id, greenhouse.Locked,
            greenhouse.PowerLevel));
        Assert.Equal(TransitionDirection.Left, greenhouse.Direction);
        // The side path comes back at room 5, so whoever takes it leaves out room 4.
        Assert.Same(rooms[5], greenhouse.Transitions.Single());

        // A required level of 8 is inclusive: the side door of room 2 is still locked at level 7
        // and open at level 8. Both themes are changed before the layouts that are to show it are
        // generated.
        play.Asset<DungeonTheme>("themes/attic").EvolutionLevelRequired = 8;
        play.Asset<DungeonTheme>("themes/greenhouse").PowerLevelCap = 920;
        Assert.True(Generate(play, layout, level: 7)[2].Transitions[1].Locked);
        rooms = Generate(play, layout, level: 8);
        Assert.False(rooms[2].Transitions[1].Locked); // opened by the last quest
        Assert.Equal(920, rooms[3].Transitions[1].PowerLevel);
    }

    [Theory]
    [InlineData("haunted-house")]
    [InlineData("crypt")]
    [InlineData("frozen-mountain")]
    [InlineData("wild-desert")]
    public void Runs_differ_forks_leave_a_choice_and_each_level_has_fights_and_a_great_blow_of_its_own(string realm)
    {
        using var play = Play.Services();
        var layout = play.Asset<DungeonDefinition>($"layouts/{realm}");
        // These sets live through all levels, so that a level can be compared with whatever came
        // before it and not just with its neighbour.
        HashSet<EncounterEvent?> known = [];
        HashSet<string> blows = [], orders = [];
        EncounterEvent? lastBoss = null;
        for (int level = 0; level < layout.EvolutionLevels.Count; level++)
        {
            var runs = Enumerable.Range(0, 40).Select(_ => Generate(play, layout, level)).ToList();
            Assert.All(runs, static run => Assert.Distinct(run.Select(static room => room.Scene)));
            // Variety is judged by the order of places: of 40 runs, at least nine must differ in
            // it.
            Assert.True(runs.DistinctBy(static run => string.Join(' ', run.Select(static room => room.Scene))).Count() > 8);
            // One run stands for the level here, as the number of side doors depends on level and
            // realm and not on chance.
            var paths = runs[0].SelectMany(static room => room.Transitions.Skip(1)).ToList();
            // Once a realm is known, players choose a way before the mini-boss, too.
            Assert.Equal(level == 0 || (level < 5 && realm == "haunted-house") ? 1 : 2, paths.Count);
            Assert.DoesNotContain(paths, static path => path.Locked);
            // Only the first room's fight is gathered, over 40 runs. A first room without a fight
            // would count as one entry, null.
            var first = runs.Select(static run => run[0].Event).ToHashSet();
            Assert.True(first.Count > 2, $"{realm} begins the same at level {level + 1}");
            // Level 4 is a single run, with two talks, and the last one is for those who come back.
            if (level != 3 && level < layout.EvolutionLevels.Count - 1)
                Assert.True(first.Any(fight => !known.Contains(fight)), $"{realm} begins with nothing new at level {level + 1}");
            // This has to come after the check for something new; earlier, the level would be
            // compared with itself and nothing would ever be new.
            known.UnionWith(first);
            orders.Add(string.Join(' ', runs[0].Select(static room => room.Type)));
            Assert.Equal([EncounterType.Healing, EncounterType.Boss], runs[0].TakeLast(2).Select(static room => room.Type));
            // lastBoss starts as null, so at the first level this also fails when the boss room
            // has no fight at all.
            Assert.True(runs[0][^1].Event != lastBoss, $"The boss of {realm} does the same again at level {level + 1}");
            lastBoss = runs[0][^1].Event;
            // Single demands one mini-boss on the main way of each run. The query is evaluated
            // anew at each use below, which gives the same foes because runs is already a list.
            var miniBosses = runs.Select(static run => run.Single(static room => room.Type == EncounterType.MiniBoss).Event!.Leader!)
                .Distinct();
            Assert.All(miniBosses, static foe => Assert.True(foe.IsMiniBoss, $"{foe} is announced as the mini-boss"));
            if (level == layout.EvolutionLevels.Count - 1) continue; // all visitors come again, for as long as the player does
            // Add returns true only for a set of attack names that was not there yet, so this
            // counts and remembers at once. Count visits all mini-bosses; Any would stop at the
            // first new one and leave the others unremembered for later levels.
            int news = miniBosses.Count(foe => blows.Add(string.Join(", ", foe.Attacks.Select(static attack => attack.Name))));
            Assert.True(news > 0, $"No mini-boss of {realm} has anything new at level {level + 1}");
        }
        // At least three different orders of room types must turn up over the levels, with one run
        // looked at per level.
        Assert.True(orders.Count > 2, $"{realm} always goes on as {string.Join(" or ", orders)}");
    }

    [Theory]
    [InlineData("crypt")]
    [InlineData("frozen-mountain")]
    [InlineData("wild-desert")]
    public void No_foe_leads_two_fights_in_a_row(string realm)
    {
        using var play = Play.Services();
        var layout = play.Asset<DungeonDefinition>($"layouts/{realm}");
        for (int run = 0; run < 200; run++)
        {
            // A fight is led by its mini-boss, or else by the foe who stands most often in the
            // front row: A, B, B is led by B. In a tie MaxBy keeps the first group, so A, B is led
            // by A. Rooms without a fight are dropped first, so two fights with a rest between
            // them still count as neighbours.
            var leaders = Generate(play, layout, level: run % layout.EvolutionLevels.Count).Select(static room => room.Event)
                .OfType<EncounterEvent>()
                .Select(static fight => fight.AllEnemies().FirstOrDefault(static foe => foe.IsMiniBoss)
                    ?? fight.FrontRowObjects.GroupBy(static foe => foe).MaxBy(static foes => foes.Count())!.Key).ToList();
            // Zipping the list with itself, shifted by one, gives the neighbouring pairs; a run
            // with a single fight gives none.
            Assert.DoesNotContain(leaders.Zip(leaders.Skip(1)), static pair => pair.First == pair.Second);
        }
    }

    /// <summary>Two words can meet in each, and one of them comes soon.</summary>
    [Theory]
    [InlineData("crypt")]
    [InlineData("frozen-mountain")]
    [InlineData("wild-desert")]
    public void Each_fight_asks_for_different_things_and_its_neighbours_for_others(string realm)
    {
        using var play = Play.Services();
        var layout = play.Asset<DungeonDefinition>($"layouts/{realm}");
        int alike = 0;
        const int runs = 200;
        for (int run = 0; run < runs; run++)
        {
            // The comparison with false does two things: it drops rooms without a fight, where the
            // left side is null, and fights with a foe who leads them. What stands next to each
            // other in this list may therefore have had such a room in between.
            List<EncounterConfig> fights = [.. Generate(play, layout, level: run % layout.EvolutionLevels.Count)
                .Where(static room => room.Event?.AllEnemies().Any(static foe => foe.LeadsFight) == false)];
            Assert.All(fights, static room =>
                Assert.True(GreatBlows.WordsOf(room.Event!.AllEnemies()).Count > 1 && room.FirstWord != null, room.Event.AssetName));
            // Sets are compared, so the order of the words does not matter. Two fights that share
            // one word and differ in another are not alike.
            alike += fights.Zip(fights.Skip(1)).Count(static pair =>
                GreatBlows.WordsOf(pair.First.Event!.AllEnemies()).SetEquals(GreatBlows.WordsOf(pair.Second.Event!.AllEnemies())));
        }
        // Some repetition is allowed: 200 / 6 is 33 in whole numbers, so up to 33 alike pairs over
        // all runs pass.
        Assert.InRange(alike, 0, runs / 6);
    }

    [Theory]
    [InlineData("haunted-house", 1)]
    [InlineData("crypt", 0)]
    [InlineData("wild-desert", 0)]
    public void Two_rooms_of_each_run_hold_a_thing_and_never_one_of_the_last_run(string realm, int firstLevel)
    {
        using var play = Play.Services();
        var layout = play.Asset<DungeonDefinition>($"layouts/{realm}");
        GeneratedDungeonData? last = null;
        for (int run = 0; run < 60; run++)
        {
            int level = run % layout.EvolutionLevels.Count;
            // The first room is enough to build the data from, since the others are reached
            // through its transitions.
            var now = new GeneratedDungeonData(Generate(play, layout, level, last)[0], level, []);
            // The number of things grows by level: none before firstLevel, one at it, two after
            // it. The house has 0, 1, 2, 2 and so on, the crypt 1, 2, 2.
            Assert.Equal(level < firstLevel ? 0 : level == firstLevel ? 1 : 2, now.Wildcards.Distinct().Count());
            // The level changes from run to run, so this also holds across levels, and from the
            // last level back to the first.
            if (last != null) Assert.DoesNotContain(now.Wildcards, last.Wildcards.Contains);
            last = now;
        }
    }

    /// <summary>
    /// Lessons ask for one thing at a time. The first runs of one's own ask for two, but whoever is new to that loses no more by it.
    /// </summary>
    [Theory]
    [InlineData("opening-run", 99, 0)]
    [InlineData("haunted-house", 0, 4)]
    [InlineData("crypt", 0, 0)]
    public void Two_foes_ask_at_once_from_the_first_own_run_on_and_strike_harder_for_it_later(string realm, int firstLevel, int firstHardLevel)
    {
        using var play = Play.Services();
        var layout = play.Asset<DungeonDefinition>($"layouts/{realm}");
        // Max lets a layout without evolution levels still be generated once, at level 0. In the
        // data, 99 means that pairs are never expected there; 0 and 4 for the house mean pairs
        // from the start, but gentle rooms at levels 0 to 3.
        for (int level = 0; level < Math.Max(1, layout.EvolutionLevels.Count); level++)
            Assert.All(Generate(play, layout, level), room =>
                Assert.Equal((level >= firstLevel, level < firstHardLevel), (room.Pairs > 0, room.IsGentle)));
    }

    /// <summary>A realm that is hardest at its door frightens players off, and bores whoever stays.</summary>
    [Theory]
    [InlineData("crypt")]
    [InlineData("frozen-mountain")]
    [InlineData("wild-desert")]
    public void No_way_begins_with_the_hardest_of_its_fights(string realm)
    {
        using var play = Play.Services();
        var layout = play.Asset<DungeonDefinition>($"layouts/{realm}");
        for (int run = 0; run < 200; run++)
        {
            int level = run % layout.EvolutionLevels.Count;
            // An override belongs to the level after the one it is written on, so level 3 looks at
            // entry 2. Without one, and at level 0, the pool of the layout counts.
            var pool = (level > 0 ? layout.EvolutionLevels[level - 1].EncounterEventPoolOverride : null) ?? layout.EncounterEventPool!;
            // The order of the pool serves as the scale of difficulty: a later entry is taken to
            // be the harder fight. Whoever reorders a pool changes what this test means.
            List<EncounterEvent?> ranks = [.. pool.Entries.Select(static entry => entry.Value)];
            // A fight that is not in the pool gets -1 from IndexOf and is left out, as it has no
            // rank to compare.
            var fights = Generate(play, layout, level).Select(room => ranks.IndexOf(room.Event)).Where(static rank => rank >= 0).ToList();
            // Ranks 2, 4, 1 pass because 4 comes later; 4, 2, 1 fail. With a single fight, the
            // first would always be the hardest, so nothing is checked.
            if (fights.Count > 1) Assert.True(fights[0] < fights.Max(), $"Level {level + 1}: {string.Join(", ", fights)}");
        }
    }

    [Fact]
    public void The_next_run_leads_through_other_places_up_to_the_boss()
    {
        using var play = Play.Services();
        var layout = play.Asset<DungeonDefinition>("layouts/haunted-house");
        for (int run = 0; run < 20; run++)
        {
            // The boss's room is left out, because the next run may end in the same place.
            var visited = Generate(play, layout, level: 0).SkipLast(1).Select(static room => room.Scene).ToList();
            var lastRun = new GeneratedDungeonData { Places = visited };
            Assert.Empty(Generate(play, layout, level: 0, lastRun).Select(static room => room.Scene).Intersect(visited));
        }
    }

    /// <summary>The house has three halls, and the lessons begin in one of them.</summary>
    [Fact]
    public void Neither_of_the_first_two_runs_begins_where_an_earlier_one_did()
    {
        using var play = Play.Services();
        var dungeons = play.Service<DungeonService>();
        for (int player = 0; player < 8; player++)
        {
            // ToList plays the three runs one after the other, each finished before the next is
            // laid out. Only the halls of one round are compared; the services are the same for
            // all eight rounds.
            var halls = ((string[])["opening-run", "haunted-house", "haunted-house"]).Select(name =>
            {
                var realm = play.Asset<DungeonInstanceDefinition>($"realms/{name}");
                dungeons.SetCurrentLevel(realm, world: null);
                // The hall is noted before the run is started and finished, while the realm still
                // holds the layout that this run begins with.
                var hall = realm.Encounter.Scene;
                dungeons.DungeonStarted(realm);
                dungeons.DungeonFinished(cleared: true);
                return hall;
            }).ToList();
            Assert.Distinct(halls);
        }
    }

    [Fact]
    public void The_first_mini_boss_does_not_live_where_the_lessons_ended()
    {
        using var play = Play.Services();
        var opening = Generate(play, play.Asset<DungeonDefinition>("layouts/opening-run"), level: 0);
        var lastRun = new GeneratedDungeonData { Places = opening.ConvertAll(static room => room.Scene) };
        // A lair counts as seen when its place has the scene in which the lessons ended. What is
        // kept is the lair's own scene, because that is what generated rooms are compared by.
        var seen = play.Service<DungeonRoomDatabase>().GetAllContents().FindAll(static room => room.AssetName.StartsWith("rooms/haunted-house/lair"))
            .Where(room => room.Place.Scene == opening[^1].Scene).Select(static room => room.Scene).ToList();
        // Without this count, an empty list would let the loop below pass without testing
        // anything.
        Assert.Equal(2, seen.Count); // with one door and with two
        for (int run = 0; run < 20; run++)
            Assert.Empty(Generate(play, play.Asset<DungeonDefinition>("layouts/haunted-house"), level: 0, lastRun)
                .Select(static room => room.Scene).Intersect(seen));
    }

    /// <summary>Players look at a realm, go to another one first, and come back.</summary>
    [Fact]
    public void A_realm_that_was_laid_out_before_a_run_still_begins_elsewhere_than_that_run()
    {
        using var play = Play.Services();
        var dungeons = play.Service<DungeonService>();
        var house = play.Asset<DungeonInstanceDefinition>("realms/haunted-house");
        var opening = play.Asset<DungeonInstanceDefinition>("realms/opening-run");
        for (int run = 0; run < 8; run++)
        {
            // The house is laid out before the other run takes place; that is the case under test.
            // Its Encounter is read again only after that run is over.
            house.EnsureGeneratedLevel();
            dungeons.SetCurrentLevel(opening, world: null);
            var begun = opening.Encounter.Scene;
            dungeons.DungeonStarted(opening);
            dungeons.DungeonFinished(cleared: true);
            Assert.NotSame(begun, house.Encounter.Scene);
        }
    }

    [Fact]
    public void Three_mini_bosses_of_the_desert_take_turns_at_each_level_and_whoever_has_something_to_say_is_there_for_it()
    {
        using var play = Play.Services();
        var layout = play.Asset<DungeonDefinition>("layouts/wild-desert");
        // This and last are declared outside the loop over levels, so the first run of a level is
        // also compared with the final one of the level before.
        var lastRun = new GeneratedDungeonData();
        EnemyConfig? last = null;
        for (int level = 0; level < 8; level++)
        {
            HashSet<string> met = [];
            for (int run = 0; run < 12; run++)
            {
                var rooms = Generate(play, layout, level, lastRun);
                var room = rooms.Single(static room => room.Type == EncounterType.MiniBoss);
                var boss = room.Event!.Leader!;
                Assert.False(last?.IsLike(boss) == true, $"{boss} comes twice in a row at level {level + 1}");
                // Whenever the room has a dialogue, at least one of its lines must belong to the
                // mini-boss who is there.
                if (room.Dialogue != null) Assert.Contains(room.Dialogue.Nodes, node => node.Speaker is EnemyConfig speaker && speaker.IsLike(boss));
                // Only the first run at levels 0, 2 and 6 must have a dialogue. In other runs it
                // may be missing.
                Assert.True(run > 0 || room.Dialogue != null || level is not (0 or 2 or 6), $"Nobody asks the riddle of level {level + 1}");
                met.Add(boss.Name);
                last = boss;
                lastRun = new GeneratedDungeonData
                {
                    Rooms = rooms,
                    EvolutionLevel = level,
                    Fights = [.. rooms.Select(static room => room.Event).OfType<EncounterEvent>()],
                };
            }
            Assert.True(met.Count > 2, $"Only {string.Join(" and ", met)} at level {level + 1}");
        }
    }

    [Theory]
    [InlineData("haunted-house")]
    [InlineData("crypt")]
    [InlineData("frozen-mountain")]
    [InlineData("wild-desert")]
    public void Whoever_wins_level_after_level_never_meets_the_same_mini_boss_twice_in_a_row(string realm)
    {
        using var play = Play.Services();
        var layout = play.Asset<DungeonDefinition>($"layouts/{realm}");
        HashSet<string> again = [];
        for (int story = 0; story < 12; story++)
        {
            // Each story starts without a past and then climbs through the levels once, handing on
            // its last run.
            var lastRun = new GeneratedDungeonData();
            for (int level = 0; level < layout.EvolutionLevels.Count; level++)
            {
                var rooms = Generate(play, layout, level, lastRun);
                List<EncounterEvent> fights = [.. rooms.Select(static room => room.Event).OfType<EncounterEvent>()];
                var boss = rooms.Find(static room => room.Type == EncounterType.MiniBoss)?.Event?.Leader;
                // The mini-boss is compared with the leaders of all fights in the last run.
                // Repeats are collected rather than asserted here, so that a failure lists them
                // all.
                if (boss != null && lastRun.Fights.Exists(fight => fight.Leader?.IsLike(boss) == true)) again.Add($"{boss} at level {level + 1}");
                lastRun = new GeneratedDungeonData { Rooms = rooms, EvolutionLevel = level, Fights = fights };
            }
        }
        Assert.Empty(again);
    }

    /// <summary>No save tells whom the last run has led to, so the first one after a start may meet anybody but whoever speaks on the next level.</summary>
    [Theory]
    [InlineData("haunted-house")]
    [InlineData("crypt")]
    [InlineData("frozen-mountain")]
    [InlineData("wild-desert")]
    public void Whoever_wins_the_first_run_of_an_evening_meets_another_mini_boss_on_the_next_level(string realm)
    {
        using var play = Play.Services();
        var layout = play.Asset<DungeonDefinition>($"layouts/{realm}");
        HashSet<string> again = [];
        for (int run = 0; run < 12 * layout.EvolutionLevels.Count; run++)
        {
            int level = run % layout.EvolutionLevels.Count;
            var rooms = Generate(play, layout, level);
            var fights = rooms.Select(static room => room.Event).OfType<EncounterEvent>().ToList();
            var boss = FindMiniBoss(rooms);
            // For the last level this asks for one beyond the list of evolution levels, which the
            // layout must be able to generate as well. The message says level + 2: one for the
            // next level, one for counting from 1.
            var next = FindMiniBoss(Generate(play, layout, level + 1, new GeneratedDungeonData { Rooms = rooms, EvolutionLevel = level, Fights = fights }));
            if (boss != null && next?.IsLike(boss) == true) again.Add($"{boss} at level {level + 2}");
        }
        Assert.Empty(again);

        static EnemyConfig? FindMiniBoss(List<EncounterConfig> rooms) =>
            rooms.Find(static room => room.Type == EncounterType.MiniBoss)?.Event?.Leader;
    }

    [Fact]
    public void The_next_run_has_other_fights_and_another_mini_boss_as_long_as_there_are_any()
    {
        using var play = Play.Services();
        var layout = play.Asset<DungeonDefinition>("layouts/haunted-house");
        for (int run = 0; run < 20; run++)
        {
            var last = Fights(lastRun: null);
            var next = Fights(new GeneratedDungeonData { Fights = last });
            // The index counts fights and not rooms, since Fights leaves out rooms without one.
            Assert.DoesNotContain(next[1], last); // the mini-boss
            // Of five, three were met.
            Assert.Equal(2, next.Except(last).Count(static fight => !fight.AllEnemies().Any(static foe => foe.IsMiniBoss)));
        }

        List<EncounterEvent> Fights(GeneratedDungeonData? lastRun) =>
            [.. Generate(play, layout, level: 1, lastRun).Select(static room => room.Event).OfType<EncounterEvent>()];
    }

    /// <summary>The same foe with another friend is the same foe. Only whoever has something to say may come again at once.</summary>
    [Fact]
    public void No_run_on_the_mountain_meets_the_mini_boss_of_the_last_one_nor_in_the_same_place()
    {
        using var play = Play.Services();
        var layout = play.Asset<DungeonDefinition>("layouts/frozen-mountain");
        GeneratedDungeonData? last = null;
        EncounterConfig? before = null;
        for (int run = 0; run < 120; run++)
        {
            // Two runs per level, then on to the next: runs 0 and 1 are at level 0, 14 and 15 at
            // level 7, and 16 is at level 0 again. This covers repeats within a level as well as
            // across a change.
            int level = run / 2 % 8;
            var way = Generate(play, layout, level, last);
            var lair = way.Single(static room => room.Type == EncounterType.MiniBoss);
            bool isSame = before?.Event!.Leader!.IsLike(lair.Event!.Leader!) == true;
            // A repeat is forgiven only when the lair has a dialogue. The place, checked next,
            // must differ even then.
            Assert.False(isSame && lair.Dialogue == null, $"{lair.Event} follows {before?.Event} at level {level + 1}");
            Assert.NotSame(before?.Scene, lair.Scene);
            (last, before) = (new GeneratedDungeonData(way[0], level, []), lair);
        }
    }

    [Fact]
    public void Pools_change_one_level_after_their_override_and_keep_their_limits()
    {
        using var play = Play.Services();
        var layout = play.Asset<DungeonDefinition>("layouts/haunted-house");
        Assert.Equal("loot/haunted-house/treasure", LootOfTreasureRoom(level: 3));
        Assert.Equal("loot/haunted-house/treasure-late", LootOfTreasureRoom(level: 4));
        var draw = ContentSelectors.GetSelector(layout.EncounterEventPool);
        // The selector remembers what it has given out, so the order matters: three draws give
        // three different fights and use up the limit, and only then does the fourth give null.
        // OfType would drop a null, and the count would fall short.
        Assert.Equal(3, Enumerable.Range(0, 3).Select(_ => draw()).OfType<EncounterEvent>().Distinct().Count());
        Assert.Null(draw());

        string LootOfTreasureRoom(int level) =>
            Generate(play, layout, level).First(static room => room.Type == EncounterType.Treasure).EncounterReward.LootTable!.AssetName;
    }

    [Fact]
    public void A_quests_own_branch_takes_a_side_door_and_mistakes_in_it_are_told()
    {
        using var play = Play.Services();
        var layout = play.Asset<DungeonDefinition>("layouts/haunted-house");
        (layout.Rooms[1].CanBranch, layout.MinBranches, layout.MaxBranches) = (true, 2, -5); // the backend may send any bounds
        (layout.Rooms[2].Type, layout.Rooms[3].CanBranch) = (EncounterType.Combat, false);
        var shrine = play.Asset<DungeonRoomDefinition>("rooms/greenhouse/shrine");
        // The same branch goes into the quest twice, but only one side door is left for it. The
        // first copy gets the door, and the second causes the message about missing space.
        var branch = new BranchDefinition { Rooms = [new() { RoomTitle = "Shed", Room = shrine }, new() { Room = shrine }] };
        var quest = layout.EvolutionLevels[1].Quest!;
        (quest.Branches, quest.CoreOverrides) = ([branch, branch], [new() { RoomIndex = 6 }]);

        // The way is followed from the side door on, through both rooms of the branch and back to
        // room 2.
        var side = Layouts.MainWay(Generate(play, layout, level: 1)[1].Transitions[1]).ToList();

        Assert.Equal(["1.1", "1.2", "2"], side.Take(3).Select(room => room.RoomID));
        Assert.Equal("Shed", side[0].LevelDisplayName);
        Assert.Equal(["Room override index out of bounds in layouts/haunted-house: 6",
            "Not enough space for authored branches in layouts/haunted-house level"], play.Problems);
        // Cleared so that the next check sees only what the broken layout below reports.
        play.Problems.Clear();

        // The last room now leads back to the first, so the layout is a circle without a room to
        // start in. The layout is called directly here, because Generate counts on a result and
        // this one is null.
        layout.Rooms[^1].NextRooms = [layout.Rooms[0].NodeId];
        Assert.Null(layout.GenerateEncounterConfigs(play.Service<DungeonRoomDatabase>(), default, out _));
        Assert.Equal(["Invalid starting rooms in layouts/haunted-house"], play.Problems);
        play.Problems.Clear();
    }

    [Theory]
    [InlineData(120, 120)]
    [InlineData(600, 450)]
    public void The_main_way_is_as_strong_as_the_squad_up_to_the_realms_power(int squad, int expected)
    {
        using var play = Play.Services();
        var realm = play.Asset<DungeonInstanceDefinition>("realms/haunted-house");
        // The realm's power for this level is what caps the squad: 120 stays 120, and 600 becomes
        // 450. The level is raised right after it, so that entry 1 is the one in use.
        realm.DungeonDefinition.EvolutionLevels[1].BranchPowerLevel = 450;
        play.Service<DungeonService>().DebugIncreaseRealmLevel(realm);
        realm.SetCorePowerLevel(squad);
        Assert.All(Layouts.MainWay(realm.Encounter), room => Assert.Equal(expected, room.PowerLevel));
        // The side room has the realm's power even for the squad of 120; only the main way goes
        // down with the squad.
        Assert.Equal(450, Layouts.MainWay(realm.Encounter).ElementAt(3).Transitions[1].PowerLevel);
        // Seven rooms are the six of the main way and the one behind the side door.
        Assert.Equal((7, "foes/landlord/second-visit"), (realm.DungeonData.TotalRooms, realm.DungeonData.Boss!.AssetName));
    }

    /// <summary>One great trick cleared such a room.</summary>
    [Theory]
    [InlineData("crypt")]
    [InlineData("frozen-mountain")]
    [InlineData("wild-desert")]
    public void Late_in_the_game_no_plain_fight_is_worth_much_less_than_its_realm(string name)
    {
        using var play = Play.Services();
        var realm = play.Asset<DungeonInstanceDefinition>($"realms/{name}");
        for (int level = 1; level < 8; level++) play.Service<DungeonService>().DebugIncreaseRealmLevel(realm);
        for (int run = 0; run < 20; run++)
        {
            // Without this, all twenty rounds could look at the same layout.
            realm.ClearGeneratedLevel();
            // With the largest possible squad, only the realm's own power limits the rooms.
            realm.SetCorePowerLevel(int.MaxValue);
            int power = realm.DungeonData.RecommendedPowerLevel;
            Assert.All(Layouts.MainWay(realm.Encounter).Where(static room => !room.IsPeaceful), room =>
            {
                // Bosses and mini-bosses have exactly the realm's power. Plain fights are judged
                // by their threat, which may fall to 65 percent: at a power of 1000, from 650 to
                // 1000.
                if (room.Type is EncounterType.MiniBoss or EncounterType.Boss) Assert.Equal(power, room.PowerLevel);
                else Assert.InRange(room.ThreatLevel, 0.65f * power, power);
            });
        }
    }

    /// <summary>
    /// Leave lastRun out for a run without a past. A layout that cannot be generated gives null,
    /// which this does not handle, so tests of broken layouts have to call the layout themselves.
    /// </summary>
    private static List<EncounterConfig> Generate(Play play, DungeonDefinition layout, int level, GeneratedDungeonData? lastRun = null) =>
        [.. Layouts.MainWay(layout.GenerateEncounterConfigs(
            play.Service<DungeonRoomDatabase>(), new DungeonState { EvolutionLevel = level }, out _, lastRun)!)];
}
