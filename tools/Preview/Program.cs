/*
 * Turns a command line into pictures of the game's content. Draw picks the mode from the first
 * word and the number of words after it. Sheets are built and saved directly, while scenes, films,
 * screens and figures go through a Studio that is disposed when its case ends. The exit code is 0
 * after a picture, or whatever Usage.Print gives when no pattern fits. The log handler has to be
 * attached before Draw runs, or earlier entries would go unreported.
 */
using System.Globalization;
using Engine.Content;
using Engine.Diagnostics;
using Engine.Figures.Recipes;
using Engine.Ui;
using Preview.Pictures;
using Preview.Sheets;

const string usage = """
    Run it where the folder "content" is.
    Preview scene <scenes/hub>  <file.png> [seconds] [size] [keys]       after some seconds of its life
    Preview film <scenes/room>  <file.png> <from> <step> [close] [keys]  twelve pictures, one each step, perhaps of the middle only
    Preview screen <screens/hub>  <file.png> [size]      a screen or widget by itself
    Preview figure <hero.kez> <file.png> [state]         a figure in Movement, Combo, Cast ...
    Preview widgets|icons|surfaces <file.png> [scale]    everything of a kind on one sheet
    A size is 1024x768, or a factor on the usual one. A key is written with its second: <Keyboard>/1@2.5
    """;

Log.Written += static entry =>
{
    if (entry.Kind != LogKind.Info)
        Console.Error.WriteLine($"{entry.Kind}: {(entry.Kind == LogKind.Exception ? entry.Stack : entry.Text)}");
};
try
{
    return Draw();
}
catch (Exception mistake) when (mistake is ContentException or KeyNotFoundException or RecipeException or FormatException or IOException)
{
    Console.Error.WriteLine(mistake.Message);
    // A ContentException ends with 1 and no help text; the other kinds caught here print the usage
    // as well. Exceptions of any other type pass the filter by and end the program.
    return mistake is ContentException ? 1 : Usage.Print(args, usage);
}

int Draw()
{
    switch (args)
    {
        case ["widgets", var file, ..]:
            new WidgetSheet(Number(2, 1)).Save(file);
            break;
        case ["icons", var file, ..]:
            new IconSheet(Number(2, 1)).Save(file);
            break;
        case ["surfaces", var file, ..]:
            new SurfaceSheet(Number(2, 1)).Save(file);
            break;
        case ["scene", var name, var file, ..]:
            // Keys start at the sixth word, so seconds and size must both be written before a key
            // can be given.
            using (var studio = new Studio(Size(4))) studio.SaveScene(name, file, Number(3, 2), [.. args.Skip(5).Select(KeyPress.Read)]);
            break;
        case ["film", var name, var file, var from, var step, .. var keys]:
            bool isClose = keys is ["close", ..];
            using (var studio = new Studio(isClose ? GameScreen.Design : GameScreen.Design / 2))
                studio.SaveFilm(name, file, Seconds(from), Seconds(step), isClose, [.. keys.Skip(isClose ? 1 : 0).Select(KeyPress.Read)]);
            break;
        case ["screen", var name, var file, ..]:
            using (var studio = new Studio(Size(3))) studio.SaveTemplate(name, file);
            break;
        case ["figure", var name, var file, ..]:
            using (var studio = new Studio(GameScreen.Design)) studio.SaveFigure(name, file, args.Length > 3 ? args[3] : "Movement");
            break;
        default:
            return Usage.Print(args, usage);
    }
    return 0;
}

float Number(int at, float usual) => args.Length > at ? Seconds(args[at]) : usual;

// Two parts around an x are width and height. A single part is a factor, so 1.5 gives one and a
// half times the design size, while 1x2x3 falls through to Number and fails to parse.
Vector2 Size(int at) => args.Length > at && args[at]
    .Split('x') is [var width, var height] ? new Vector2(Seconds(width), Seconds(height)) : GameScreen.Design * Number(at, 1);

static float Seconds(string text) => float.Parse(text, CultureInfo.InvariantCulture);
