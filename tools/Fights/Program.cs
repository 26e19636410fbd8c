/*
 * Turns the words of the command line into one task and an exit code. The first word picks the
 * task through Find, the second is the count and the third the first seed; without any, it
 * compares 300 fights from seed 0. Words that do not fit go to Usage.Print together with the usage
 * text, before any task is run. Nothing ties that text to Find, so a new task needs both an arm
 * there and a line here.
 */
using Fights;
using Fights.Anything;
using Fights.Balance;
using Fights.Comparing;
using Fights.Honesty;

// Both compare and record get this path, and only their renews flag tells them apart. It is
// relative, so it depends on the folder that the program is started from.
const string reference = "tools/Fights/reference.md";
// The limits are read from the classes that own them, so the text follows when they change; a
// LessTime of 0.2 would show as 20 %. A brace in this text starts an expression.
string usage = $"""
    Plays thousands of fights through the real game, on all cores. Run it where the folder "content" is.
    Fights compare [fights] [first seed]   the first heroes' fights, beside the numbers that were recorded
    Fights record [fights] [first seed]    the same, and records the numbers
    Fights any [fights] [first seed]       all sorts of fights, in which nothing impossible may happen
    Fights runs [runs] [first seed]        whole runs of random squads: how many are won, by realm and by hero
                                           ({WholeRuns.Limits})
    Fights odds [runs] [first seed]        the same against weaker and stronger rooms, beside the plan
    Fights choices [runs] [first seed]     whole runs by hands that strike between two words, only obey them, or never wait
                                           ({Choices.MoreWon} points of won runs and {100 * Choices.LessTime} % of time at least)
    Fights either [runs] [first seed]      ordinary fights in a row by hands that always stop, always heal, or choose where a foe takes either
    Fights finds [runs] [first seed]       whole runs with each treat of a chest, beside those with none: what it is worth
    Fights tell [runs] [first seed]        runs of a middling hand, told blow by blow
    Fights bosses [squads] [first seed]    every great boss against rested squads, fight by fight: how soon it is felt, how long nothing
                                           happens, and what each third of its health brings
    Fights bosses-told [squads] [seed]     the same, told blow by blow
    Fights fright [squads] [first seed]    whether bosses frighten a good hand that comes with a lead of 0, 10 and 20 %, third by third
    Fights moments [squads] [first seed]   every mini-boss, whose great blows each squad has to answer
    Fights moments-told [squads] [seed]    the same, told blow by blow
    Fights rooms [squads] [first seed]     every ordinary fight against rested squads: which of them cost a hero
    Fights fair [squads] [first seed]      every fight of the later realms: how fast heroes lose health, and which great blows
                                           neither a card nor a potion could answer
    Fights presses [squads] [first seed]   every fight by a good hand: what each card takes when a foe stands open, and the most that one takes from a boss
    Fights bolts [runs] [first seed]       whole runs: how often each supercharge is full and used, and what fills it
    Fights unseen [squads] [first seed]    every fight: which wounds come without anything that players have seen before, and what plain hits take
    Fights slope [runs] [first seed]       every level of every realm with the squads of `Playthrough story`, room by room
    Fights slope-told [runs] [first seed]  the same, told blow by blow
    Fights curve [runs] [first seed]       the same runs by hands of different skill: whether danger rises from the first fight to the
                                           boss, and who still wins after an early fall
    Fights wear [runs] [first seed]        the same, run by run: health before and after each room, and potions drunk
    Fights calm [runs] [first seed]        the same runs: how long players can only watch, and how long the last foe takes to fall
    Fights tempting [runs] [first seed]    the same runs: how many great blows leave a choice between two good cards
    Fights words [squads] [first seed]     every ordinary fight: what its foes ask for, how soon the first word comes, how long there is nothing
                                           to decide, and how long it lasts after the last word
    Fights costs [squads] [first seed]     every fight: what it takes out of a rested squad. Writes that down for the doors, which
                                           call it easy or hard by it; after a change of foes or heroes play it again, with 12 squads
    Fights costs-true [squads] [seed]      the same, and only says where what is written down is no longer true
    Fights honest [fights] [first seed]    every fight by hands of different skill, with all that players see of it: whether signs, praise and losses are
                                           true. A single one is told
    DOTNET_PROCESSOR_COUNT limits how many fights are played at once.
    """;

// The default of 300 goes to whichever task is named, also to those that count squads or runs:
// "costs" alone asks for 300 squads, "costs 12" for 12. The count stays text until the check below
// has passed.
string task = args.FirstOrDefault() ?? "compare", fights = args.ElementAtOrDefault(1) ?? "300";
// Parsing as uint turns away "-5" as well as "abc", but lets 0 through. An unknown task or a
// fourth word ends here too, and what Usage.Print returns becomes the exit code.
if (Find(task) is not { } found || args.Length > 3 || !args.Skip(1).All(static word => uint.TryParse(word, out _)))
    return Usage.Print(args, usage);
// The order is turned round here: "any 50 7" runs with first 7 and count 50. A task that returns
// false ends the program with 1, so a script can tell.
return found.Run(first: int.Parse(args.ElementAtOrDefault(2) ?? "0"), count: int.Parse(fights)) ? 0 : 1;

// Names must match exactly, in lower case, and only the chosen task is created. Null sends the
// caller to the usage text. Some names share a class and differ by a flag; "moments-told" is a
// BossFights with isMini, not a Moments, so a change to BossFights reaches it too.
static ITask? Find(string name) => name switch
{
    "compare" => new Comparison(new ReferenceTable(reference), renews: false),
    "record" => new Comparison(new ReferenceTable(reference), renews: true),
    "any" => new AnyFights(),
    "runs" => new WholeRuns(),
    "choices" => new Choices(),
    "either" => new EitherAnswer(),
    "finds" => new WorthOfFinds(),
    "tell" => new ToldRuns(),
    "odds" => new UnevenRuns(),
    "bosses" => new BossFights(tells: false),
    "bosses-told" => new BossFights(tells: true),
    "fright" => new Fright(),
    "moments" => new Moments(),
    "presses" => new Presses(),
    "bolts" => new Bolts(),
    "moments-told" => new BossFights(tells: true, isMini: true),
    "rooms" => new FirstRooms(),
    "fair" => new FairFights(),
    "unseen" => new Unseen(),
    "slope" => new Slope(tells: false),
    "slope-told" => new Slope(tells: true),
    "curve" => new Curve(),
    "wear" => new Wear(),
    "calm" => new Calm(),
    "tempting" => new Tempting(),
    "words" => new Words(),
    "costs" => new Costs(writes: true),
    "costs-true" => new Costs(writes: false),
    "honest" => new Honest(),
    _ => null,
};
