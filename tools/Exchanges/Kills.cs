/*
 * Run has PlayAndKill start this same program as a child process, which plays in PlayUntilKilled
 * until a timer kills it. The child first prints its user folder and then one line of belongings
 * for each moment. Run loads the save from that folder into a new game and looks for its
 * belongings among those lines.
 */
using System.Diagnostics;
using R3;
using Talvik.Host;
using Talvik.Saves;

namespace Exchanges;

/// <summary>
/// Kills a game that does nothing but exchange things, and loads what it has left on the disk. That must be
/// exactly what the player had at some moment between two exchanges.
/// </summary>
public static class Kills
{
    public const string VictimCommand = "victim";

    public static string Run(string content, int kills)
    {
        int exchanges = 0, saved = 0;
        for (int i = 0; i < kills; i++)
        {
            // The number of the kill is also the victim's seed, so each victim makes its own
            // choices. The moment of the kill is not seeded and differs from run to run.
            var (folder, moments) = PlayAndKill(i);
            string save = File.ReadAllText(Path.Combine(folder, SaveService.SaveFileName));
            Directory.Delete(folder, recursive: true);

            var options = new WindowlessOptions(content) { Save = save };
            using var game = new WindowlessGame(options with { Start = options.Start.AddDays(1) }); // no wait reaches into its future
            game.LoadSave();
            string found = new Customer(game).Belongings();
            if (!moments.Contains(found)) throw new InvalidDataException($"Kill {i} left a save from the middle of an exchange: {found}");

            exchanges += moments.Distinct().Count() - 1;
            // Counts the exchanges up to the saved moment. For the lines A, B, B, C, D and a save
            // that holds D, the four lines before it have three distinct states, and three
            // exchanges led to D.
            saved += moments.Take(moments.IndexOf(found)).Distinct().Count();
        }

        return $"{kills} kills during {exchanges} exchanges, {saved} of them on the disk: every save lay between two exchanges";
    }

    /// <summary>Prints its user folder, then the player's belongings after every exchange and before any of it is saved.</summary>
    public static void PlayUntilKilled(string content, int seed)
    {
        using var game = new WindowlessGame(new WindowlessOptions(content) { Seed = seed });
        var (customer, random) = (new Customer(game), new Random(seed));
        game.LoadSave();
        customer.Inherit();
        // The first save comes before the folder is printed. The parent sets its timer only after
        // reading that line, so even the earliest kill finds a save.
        game.Finish(game.Service<SaveService>().Save().LastAsync());
        Action[] exchanges =
        [
            () => customer.InLockerHall(hall => hall.FreePull), () => customer.BuyLocker(random), () => customer.BuyOffer(random),
            () => customer.Brew(random), () => customer.Craft(random),
            () => customer.InLab(lab => lab.CraftingSlots[random.Next(lab.CraftingSlots.Count)].OnClicked!.Invoke),
        ];

        Console.WriteLine(game.UserFolder);
        Console.WriteLine(customer.Belongings());
        while (true)
        {
            exchanges[random.Next(exchanges.Length)]();
            // Were this printed after the frame, a kill between the two could leave a save that
            // matches no line.
            Console.WriteLine(customer.Belongings());
            game.Frame();
        }
    }

    private static (string Folder, List<string> Moments) PlayAndKill(int seed)
    {
        var start = new ProcessStartInfo("dotnet", [typeof(Kills).Assembly.Location, VictimCommand, $"{seed}"]);
        start.RedirectStandardOutput = true;
        using var victim = Process.Start(start)!;
        string folder = victim.StandardOutput.ReadLine() ?? throw new InvalidOperationException("The game did not start.");
        using var life = new Timer(_ => victim.Kill(), null, Random.Shared.Next(200, 700), Timeout.Infinite);
        // Reading goes on while the victim lives, so a full pipe cannot hold it up, and it ends
        // when the kill closes the pipe.
        string told = victim.StandardOutput.ReadToEnd();
        victim.WaitForExit();
        // The last entry is empty or a line cut short by the kill. No save needs it, since the
        // victim enters the next frame only after its whole line is out.
        return (folder, [.. told.Split(Environment.NewLine)]);
    }
}
