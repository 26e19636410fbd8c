/*
 * Writes schema.json, then gathers mistakes from the figure recipes and from a load of the whole
 * folder into one list. That list decides what is printed and the exit code, 0 only when it is
 * empty.
 */
using System.Reflection;
using Engine.Content;
using Engine.Content.Schema;
using Engine.Figures.Recipes;
using Talvik.Host;

// Checks everything in the content folder, and writes for editors what its files may hold:
// dotnet run --project tools/Content

string folder = args.FirstOrDefault() ?? "content";
if (args.Length > 1 || !Directory.Exists(Path.Combine(folder, "figures")))
    return Usage.Print(args, "Content [folder]   checks a content folder, by default ./content, and writes its schema.json");
Assembly[] code = [typeof(GameContent).Assembly];
File.WriteAllText(Path.Combine(folder, "schema.json"), ContentSchema.Write(code));
var problems = new List<ContentProblem>(RecipeCheck.Run(RecipeBook.Load(Path.Combine(folder, "figures"))));
int count = 0;
try
{
    count = GameContent.Load(folder).Assets.All<Asset>().Count();
}
catch (ContentException exception)
{
    // A failed load brings its problems along, and they join those of the recipes instead of
    // replacing them. The count stays 0 then, but it is printed only when there are no problems.
    problems.AddRange(exception.Problems);
}
foreach (var problem in problems) Console.WriteLine($"{folder}/{problem}");
if (problems.Count == 0) Console.WriteLine($"{count} assets, no mistakes.");
return problems.Count == 0 ? 0 : 1;
