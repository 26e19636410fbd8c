using Preview.Scenes;
using Preview.Sheets;

switch (args)
{
    case ["widgets", var file, ..]:
        new WidgetSheet(Scale(2)).Save(file);
        break;
    case ["icons", var file, ..]:
        new IconSheet(Scale(2)).Save(file);
        break;
    case ["figure", var name, var file]:
        ScenePicture.SaveFigure(name, file);
        break;
    case ["scene", var name, var file]:
        ScenePicture.SaveScene(name, file);
        break;
    default:
        Console.WriteLine($"""
            Preview widgets|icons <file.png> [scale]
            Preview figure <recipe> <file.png>
            Preview scene {string.Join('|', ScenePicture.Names)} <file.png>
            """);
        break;
}

float Scale(int at) => args.Length > at ? float.Parse(args[at]) : 1;
