/*
 * Checks the arguments, loads the sound book and then goes one of three ways: it measures a
 * recording, prints the balance of instruments, or renders sounds through a FigureSheet. The first
 * two return before the options for rendering are read.
 */
using Engine.Content;
using Engine.Sound.Recipes;
using Sounds;

// Renders the game's sounds, prints their figures and writes them as WAV files. It ends with 1 if a sound has a fault.
const string help = """
    Sounds [name, or its beginning] [--to folder] [--like] [--parts]
    Sounds --instruments
    Sounds --recording FILE [--card FILE]

    --to           writes a WAV file of every sound into the folder
    --like         names the sound of the same group that is most alike
    --parts        prints how loud each part of a piece is, and where parts rub against each other
    --instruments  prints how loud four notes of each instrument are, for the balance of instruments.json
    --recording    measures what "record FILE" of a steered game wrote: loudness, peaks, silence, clicks, balance, repetition
    --card         what a sound card played meanwhile; all of the recording has to be in it
    """;

bool unknown =
    args.Any(static word => word.StartsWith('-') && word is not ("--to" or "--like" or "--parts" or "--instruments" or "--recording" or "--card"));
// Refuses an option whose value is missing at the end of the line, so args[to + 1] further down
// exists.
if (unknown || args is [.., "--to" or "--recording" or "--card"] || args is ["--recording", var file, ..] && !File.Exists(file))
    return Usage.Print(args, help);

SoundBook book;
try
{
    book = new SoundBook(FindRecipes());
}
catch (ContentException mistakes)
{
    Console.Error.WriteLine(mistakes.Message);
    return 1;
}
// Counts only as the first argument. The rest is empty or begins with --card, so its element 1 is
// the card's file, or null.
if (args is ["--recording", var recording, .. var rest])
    return new RecordingSheet(recording, card: rest.ElementAtOrDefault(1)).Print(new CueSheet(recording, book)) ? 0 : 1;
if (args.Contains("--instruments"))
{
    Balance.PrintInstruments(book);
    return 0;
}

int to = Array.IndexOf(args, "--to");
// An empty name is the beginning of every sound and so chooses them all.
string name = args.Length > 0 && !args[0].StartsWith("--", StringComparison.Ordinal) ? args[0] : "";
var sheet = new FigureSheet(book, to >= 0 ? Directory.CreateDirectory(args[to + 1]).FullName : null);
int clips = sheet.Print(take => take.Sound.StartsWith(name, StringComparison.Ordinal), withParts: args.Contains("--parts"));
if (args.Contains("--like")) sheet.PrintMostAlike();
// A name that matches nothing also ends with 1, so a misspelt one doesn't pass as a success.
return clips > 0 && sheet.Faulty == 0 ? 0 : 1;

// Climbs from the working directory to the root and takes the nearest match: started in
// tools/Sounds, it looks there, in tools, then in the project's folder.
static string FindRecipes()
{
    for (var place = new DirectoryInfo(Environment.CurrentDirectory); place != null; place = place.Parent)
    {
        string folder = Path.Combine(place.FullName, "content", "sounds");
        if (Directory.Exists(folder)) return folder;
    }
    throw new DirectoryNotFoundException("Run this in the project's folder or below it.");
}
