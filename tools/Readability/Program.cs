/*
 * Runs the task that the command line names and returns 0 if its reports hold, otherwise 1. One
 * game, a window if anything is drawn, and one WatchedFight serve all fights of the run. The tasks
 * "rooms" and "talks" only make pictures and return early; four others go through Watch, which
 * keeps a tally for each group of meetings. What is left, "frames" and "signs", falls through the
 * switch to two tallies, one for crowds and one for bosses. A single seed counts up over all
 * fights, so the same options hand out the same seeds.
 */
using Engine.Desktop;
using Engine.Figures;
using Engine.Ui;
using Fights;
using Readability;

const string usage = """
    Measures how well fights can be read: five heroes on auto-play, twelve frames of each fight. Run it where the folder "content" is.
    Readability frames [folder]    the fullest room and the boss of each realm, drawn: who is hidden or veiled, and all that "signs" tells
    Readability signs [rounds]     the same fights without a window, round after round: where bars and numbers lie, who shows their back,
                                   and whether the fight stays in the middle of the floor
    Readability bosses [folder]    every boss as a player meets it, every second time by hand: how long it turns away, heroes are hidden,
                                   or all stand at the side
    Readability heaps [rounds]     ordinary fights with four foes or a mini-boss, and a summon: who is behind whom, above all foes who wind up
                                   or stand open. With a folder in place of the rounds: one round, drawn
    Readability threats [folder]   the same fights and the storms of great bosses, by hand, while several great blows are wound up:
                                   whether only the next one speaks, and whether anything covers the faces of their makers
    Readability words [rounds]     the same fights by hand: how many words and numbers stand over the floor at once, above all in the
                                   busiest tenth of the time. With a folder in place of the rounds: one round, the busiest looks drawn
    Readability rooms folder       a picture of a fight in every room that has one, for judging the floors by eye
    Readability talks folder       how the squad cheers at each great boss that is beaten, and stands there for the talk after that
    After that may stand: --seed N, --size 1280x720, --only WORD (of the room's name)
    """;

if (!Options.TryRead(args, out var options)) return Usage.Print(args, usage);

// The tasks "frames", "rooms" and "talks" need a window in any case, the four in the pattern only
// with a folder, and "signs" never.
bool draws = options.Task != "signs" && options is not { Task: "bosses" or "heaps" or "threats" or "words", Folder: null };
using var window = draws ? new GameWindow(new WindowOptions("Talvik", options.Width, options.Height)) : null;
using var game = new FightGame(Path.GetFullPath("content"), FigureProfile.Plain);
// Set without a window too, since "signs" measures where things lie on the screen.
GameScreen.Size = new Vector2(options.Width, options.Height);
var watched = new WatchedFight(game, window, options.Folder);
int seed = options.Seed;
if (options.Task == "rooms")
{
    foreach (var meeting in Meeting.InEveryRoom(game).Where(options.Wants)) watched.Picture(meeting, seed++);
    return 0;
}

if (options.Task == "talks")
{
    // A boss can be listed twice, and DistinctBy keeps the first: the landlord is met by three
    // friends at level 1, not by a full squad.
    foreach (var meeting in Meeting.BossesOnTheWay.Where(static meeting => meeting.IsBoss)
        .DistinctBy(static meeting => meeting.Fight).Where(options.Wants))
        watched.PictureTalk(meeting, seed++);
    return 0;
}

// Both queries are lazy, so nothing is looked up in the assets until Watch goes through them.
var ordinary = Meeting.OrdinaryCrowds(game);
var ordinaryAndBosses = ordinary.Concat(Meeting.CrowdsAndBosses.Where(static meeting => meeting.IsBoss));
switch (options.Task)
{
    case "bosses":
        // Each meeting is its own key, so every boss gets its own tally and one fight a round.
        return Watch(Meeting.BossesOnTheWay, static meeting => meeting, fights: 1, watched.Follow,
            static (tally, meeting) => tally.ReportBoss(meeting.Fight));
    case "heaps":
        return Watch(ordinary, static meeting => meeting.Realm, fights: 3, watched.FollowHeaps, static (tally, realm) => tally.ReportHeaps(realm));
    case "threats":
        return Watch(ordinaryAndBosses, static meeting => meeting.IsBoss ? meeting.Fight : $"{meeting.Realm}, ordinary fights",
            fights: 6, watched.FollowThreats, static (tally, group) => tally.ReportThreats(group));
    case "words":
        return Watch(ordinaryAndBosses, static meeting => meeting.IsBoss ? "great bosses" : "ordinary fights", fights: 8, watched.FollowWords,
            static (tally, group) => tally.ReportWords(group));
}

Tally crowds = new(), bosses = new();
for (int round = 0; round < options.Rounds; round++)
    foreach (var meeting in Meeting.CrowdsAndBosses.Where(options.Wants))
        watched.Measure(meeting, seed++, between: meeting.IsBoss ? 5 : 1.4f, meeting.IsBoss ? bosses : crowds);
// The single & makes the second report run even if the first one fails.
return crowds.Report("five against six") & bosses.Report("bosses") ? 0 : 1;

// Plays so many fights of each group in a round, each in turn if there are few, and none more than twice.
int Watch<T>(IEnumerable<Meeting> meetings, Func<Meeting, T> groupOf, int fights, Action<Meeting, int, Tally> follow, Func<Tally, T, bool> report)
{
    bool holds = true;
    foreach (var group in meetings.Where(options.Wants).GroupBy(groupOf))
    {
        var tally = new Tally();
        Meeting[] alike = [.. group];
        // With 3 fights asked for and 10 rounds, a lone meeting is played 10 * min(3, 2) = 20
        // times. Twelve meetings in a single round give a count of 3, too few for all, so each
        // fight draws its meeting by its seed.
        int count = options.Rounds * Math.Min(fights, 2 * alike.Length);
        for (int i = 0; i < count; i++, seed++)
            follow(alike[alike.Length <= count ? i % alike.Length : new Random(seed).Next(alike.Length)], seed, tally);
        // Like the & above, this still reports the groups that come after a failed one.
        holds &= report(tally, group.Key);
    }
    return holds ? 0 : 1;
}
