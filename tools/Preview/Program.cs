using System.Globalization;
using Preview.Pictures;
using Preview.Sheets;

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
        using (var studio = new Studio(Number(4, 1))) studio.SaveScene(name, file, Number(3, 2));
        break;
    case ["film", var name, var file, var from, var step, .. var keys]:
        using (var studio = new Studio(0.5f)) studio.SaveFilm(name, file, Seconds(from), Seconds(step), [.. keys.Select(KeyPress.Read)]);
        break;
    case ["screen", var name, var file, ..]:
        using (var studio = new Studio(Number(3, 1))) studio.SaveTemplate(name, file);
        break;
    case ["figure", var name, var file, ..]:
        using (var studio = new Studio(1)) studio.SaveFigure(name, file, args.Length > 3 ? args[3] : "Movement");
        break;
    default:
        Console.WriteLine("""
            Run it where the folder "content" is.
            Preview scene <scenes/yard> <file.png> [seconds] [scale]   after some seconds of its life
            Preview film <scenes/fight> <file.png> <from> <step> [<Keyboard>/1@2.5 ...]   twelve pictures, one each step, with keys at their seconds
            Preview screen <screens/yard> <file.png> [scale]     a screen or widget by itself
            Preview figure <hero.kez> <file.png> [state]         a figure in Movement, Combo, Cast ...
            Preview widgets|icons|surfaces <file.png> [scale]    everything of a kind on one sheet
            """);
        return 2;
}
return 0;

float Number(int at, float usual) => args.Length > at ? Seconds(args[at]) : usual;

static float Seconds(string text) => float.Parse(text, CultureInfo.InvariantCulture);
