using Engine.Desktop;
using Engine.Figures;
using Fights;
using Readability;

if (args.Length > 2 || args is [['-', ..], ..] || args is [_, var first] && !int.TryParse(first, out _))
{
    return Usage.Print(args, """
        Measures how well fights can be read: five heroes on auto-play against the fullest room and the boss of each realm.
        Readability [folder for the pictures] [first seed]
        """);
}

(string Realm, string Crowd, string Boss)[] realms =
[
    ("haunted-house", "full-house", "landlord"), ("crypt", "full-band", "count-attendance"),
    ("frozen-mountain", "full-slope", "madame-avalanche"), ("wild-desert", "full-sandpit", "sandmaster"),
];

using var window = new GameWindow(new WindowOptions("Talvik"));
using var game = new FightGame(Path.GetFullPath("content"), FigureProfile.Plain);
var watched = new WatchedFight(game, window, args.FirstOrDefault());
int seed = int.Parse(args.ElementAtOrDefault(1) ?? "1");
Tally crowds = new(), bosses = new();
foreach (var (realm, crowd, boss) in realms)
{
    watched.Play($"{realm}/fight", $"{realm}/{crowd}", seed++, between: 1.4f, crowds);
    watched.Play($"{realm}/throne", $"{realm}/{boss}", seed++, between: 5, bosses);
}
return crowds.Report("five against six") & bosses.Report("bosses") ? 0 : 1;
