using Engine.Content;
using Engine.Desktop.Drawing;
using Engine.Diagnostics;
using Talvik;
using Talvik.Files;
using Talvik.Host;

if (args.Contains("--help"))
{
    Console.WriteLine(Options.Help);
    return 0;
}

Options options;
try
{
    options = Options.Read(args);
}
catch (ArgumentException mistake)
{
    Console.Error.WriteLine($"{mistake.Message}; --help lists the options");
    return 2;
}

Log.Written += entry =>
{
    if (entry.Kind == LogKind.Info) Console.WriteLine(entry.Text);
    else Console.Error.WriteLine($"{entry.Kind}: {(entry.Kind == LogKind.Exception ? entry.Stack : entry.Text)}");
};

try
{
    if (options.IsPreparing)
    {
        FirstStart.Prepare(options.Folders, (options.Quality ?? DrawingQuality.Likely).Figures);
        return 0;
    }
    using var folderLock = FolderLock.Take(options.Folders.User);
    if (folderLock.IsHeldByAnother)
    {
        Console.Error.WriteLine("The game is running already.");
        return 3;
    }
    DesktopGame.Play(options);
    return 0;
}
catch (ContentException broken)
{
    Console.Error.WriteLine("The game does not start, since its content has mistakes:");
    foreach (var problem in broken.Problems) Console.Error.WriteLine($"  {problem}");
    return 1;
}
