/*
 * Plays one tour in a game without a window and proofreads the texts at its stops. The tour gets
 * Look as its callback, and Look lets time pass, draws if asked to, and gathers faults. The exit
 * code is 0 only if none were found.
 */
using System.Text.RegularExpressions;
using Engine.Figures;
using Engine.Ui;
using Talvik.Host;
using Tours;

// The shape is tested first, so args[0] surely exists when the tour is looked up. A mode without a
// folder fits no pattern.
if (args is not ([_] or [_, "pictures" or "sizes" or "film", _] or [_, "pictures" or "sizes" or "film", _, _])
    || !Tour.All.ContainsKey(args[0]))
{
    return Usage.Print(args, $"""
        Walks through screens in all of their states, and lists the texts that are cut, overlap or show an id in four shapes of window.
        Tours TOUR                           TOUR is one of: {string.Join(", ", Tour.All.Keys)}
        Tours TOUR pictures FOLDER [STOPS]   also draws each stop, or only those whose names match the regular expression STOPS
        Tours TOUR sizes FOLDER [STOPS]      draws it in all four shapes
        Tours TOUR film FOLDER [STOPS]       draws how it comes in, at six moments, and tells what is heard
        """);
}

float[] moments = [0.05f, 0.12f, 0.25f, 0.45f, 0.7f, 1];
string content = Path.GetFullPath("content"), mode = args.ElementAtOrDefault(1) ?? "";
// This searches within the name: "hero" also matches "hero-at-cap", "^hero$" does not. Without
// STOPS it matches everything.
var wanted = new Regex(args.ElementAtOrDefault(3) ?? "");
using var game = new WindowlessGame(new WindowlessOptions(content) { Seed = 1, Figures = mode == "" ? null : FigureProfile.Fine });
game.Loop.PaintBox = new PaintBox(content, atOnce: true);
using var photographer = mode == "" ? null : new Photographer(game, Directory.CreateDirectory(args[2]).FullName);
HashSet<(TextFaultKind, string, string)> faults = [];
int stops = 0;
game.BootUp();
Tour.All[args[0]](game, Look).Walk();
Console.WriteLine($"{stops} stops, {faults.Count} faults");
return faults.Count == 0 ? 0 : 1;

void Look(string stop)
{
    stops++;
    var ear = new Ear(game);
    foreach (float moment in mode == "film" && wanted.IsMatch(stop) ? moments : [])
    {
        ear.ListenUntil(moment);
        photographer!.Take($"{stop}-{moment * 1000:0000}ms");
    }
    // Unwanted stops wait too, as the tour's next clicks rely on that time.
    ear.ListenUntil(Tour.RestTime);
    if (!wanted.IsMatch(stop)) return;
    if (mode == "film") Console.WriteLine($"{stop} sounds: {ear}");
    if (mode is "pictures" or "sizes")
        foreach (var size in UiProbe.UsualSizes.Take(mode == "sizes" ? int.MaxValue : 1)) photographer!.TakeAtRest(stop, size);
    var found = game.Ui.ProofreadAtAllSizes();
    if (found.Count == 0) return;
    ear.ListenUntil(Tour.RestTime + 0.5f); // a remark may have been sliding in, and is whole by now
    // Only what both readings find counts, and the set reports it just once in a whole tour.
    foreach (var fault in found.IntersectBy(game.Ui.ProofreadAtAllSizes().Select(Name), Name))
        if (faults.Add(Name(fault))) Console.WriteLine($"{stop}: {fault}");
}

static (TextFaultKind, string, string) Name(TextFault fault) => (fault.Kind, fault.Path, fault.Text);
