// Checks everything in the content folder, and writes for editors what its files may hold:
// dotnet run --project tools/Content

using System.Reflection;
using Engine.Content;
using Engine.Content.Schema;
using Talvik.Host;

string folder = args.FirstOrDefault() ?? "content";
Assembly[] code = [typeof(GameContent).Assembly];
File.WriteAllText(Path.Combine(folder, "schema.json"), ContentSchema.Write(code));
try
{
    int count = GameContent.Load(folder).Assets.All<Asset>().Count();
    Console.WriteLine($"{count} assets, no mistakes.");
    return 0;
}
catch (ContentException exception)
{
    foreach (var problem in exception.Problems) Console.WriteLine($"{folder}/{problem}");
    return 1;
}
