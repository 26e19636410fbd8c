// Kills a game again and again while it saves, and looks whether progress is ever lost:
// dotnet run --project tools/SaveTorture [kills]

using SaveTorture;

if (args is [Torture.PlayCommand, var folder])
{
    SavingGame.Play(folder);
    return 0;
}
int kills = 500;
if (args.Length > 1 || args.Length == 1 && !(int.TryParse(args[0], out kills) && kills > 0))
    return Usage.Print(args, "SaveTorture [kills]   kills a saving game so many times (500), and looks whether progress is ever lost");
var result = Torture.Run(kills, TimeSpan.FromHours(1), seed: Environment.TickCount);
Console.WriteLine(result);
return result.Problem == null && result.Kills == kills ? 0 : 1;
