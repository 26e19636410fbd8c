// Plays thousands of fights through the real game, on all cores:
// dotnet run -c Release --project tools/Fights [fights]           the designed fights, beside the numbers that they should give

using System.Text.Json;
using Fights;
using Fights.Comparing;

string content = Path.GetFullPath("content");
var table = new ReferenceTable("tools/Fights/reference.md");
if (args is [Crew.Member, var place, var size, var count])
{
    Comparison.Play(table, content, int.Parse(count), int.Parse(place), int.Parse(size));
    return 0;
}
var fights = new List<FightNumbers>();
Crew.Run([args.FirstOrDefault() ?? "300"], line => fights.Add(JsonSerializer.Deserialize<FightNumbers>(line)!));
int off = new Comparison(table).Print(fights);
Console.WriteLine($"\n{fights.Count} fights, {off} numbers off");
return 0;
