// Kills a game again and again while it saves, and looks whether progress is ever lost:
// dotnet run --project tools/SaveTorture [kills]

using SaveTorture;

if (args is [Torture.PlayCommand, var folder])
{
    SavingGame.Play(folder);
    return 0;
}
int kills = args.Length > 0 ? int.Parse(args[0]) : 500;
var result = Torture.Run(kills, TimeSpan.FromMinutes(10), seed: Environment.TickCount);
Console.WriteLine(result);
return result.Problem == null && result.Kills == kills ? 0 : 1;
