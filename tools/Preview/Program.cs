using Preview.Scenes;
using Preview.Screens;
using Preview.Sheets;

switch (args)
{
    case ["widgets", var file, ..]:
        new WidgetSheet(Scale(2)).Save(file);
        break;
    case ["icons", var file, ..]:
        new IconSheet(Scale(2)).Save(file);
        break;
    case ["surfaces", var file, ..]:
        new SurfaceSheet(Scale(2)).Save(file);
        break;
    case ["screen", var name, var file, ..]:
        ScreenPicture.Save(name, file, Scale(3));
        break;
    case ["figure", var name, var file]:
        ScenePicture.SaveFigure(name, file);
        break;
    case ["scene", var name, var file]:
        ScenePicture.SaveScene(name, file);
        break;
    default:
        Console.WriteLine($"""
            Preview widgets|icons|surfaces <file.png> [scale]
            Preview screen <template> <file.png> [scale]
            Preview figure <recipe> <file.png>
            Preview scene {string.Join('|', ScenePicture.Names)} <file.png>
            """);
        break;
}

float Scale(int at) => args.Length > at ? float.Parse(args[at]) : 1;
