// Checks everything in the content folder, and writes for editors what its files may hold:
// dotnet run --project tools/Content

using System.Reflection;
using Engine.Content;
using Engine.Content.Schema;
using Engine.Ui;

string folder = args.FirstOrDefault() ?? "content";
PaintBox.Current = new PaintBox(folder); // knows which pictures and text styles there are
Assembly[] code = [Assembly.Load("Game")];
File.WriteAllText(Path.Combine(folder, "schema.json"), ContentSchema.Write(code));
try
{
    int count = ContentLibrary.Load(folder, code).All<Asset>().Count();
    Console.WriteLine($"{count} assets, no mistakes.");
    return 0;
}
catch (ContentException exception)
{
    foreach (var problem in exception.Problems) Console.WriteLine($"{folder}/{problem}");
    return 1;
}
