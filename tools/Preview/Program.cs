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
    default:
        Console.WriteLine("Preview widgets|icons|surfaces <file.png> [scale]");
        break;
}

float Scale(int at) => args.Length > at ? float.Parse(args[at]) : 1;
