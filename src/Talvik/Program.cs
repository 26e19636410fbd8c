/*
 * Reads the options, locks the user folder, and then either fills the cache or plays the game. The
 * lock comes after the options, since --user can name another folder. Failures handled here go to
 * standard error, with exit code 1 for mistakes in the content, 2 for wrong options and 3 for a
 * folder in use.
 */
using Engine.Content;
using Engine.Desktop;
using Engine.Desktop.Drawing;
using Engine.Diagnostics;
using Talvik;
using Talvik.Files;
using Talvik.Host;

// Looked for before the options are read, so help comes even beside a wrong option.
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

// Preparing takes no lock; the null then passes the check below as not held.
using var folderLock = options.IsPreparing ? null : FolderLock.Take(options.Folders.User);
if (folderLock?.IsHeldByAnother == true)
{
    Console.Error.WriteLine("The game is running already.");
    return 3;
}

Log.Written += entry =>
{
    if (entry.Kind == LogKind.Info) Console.WriteLine(entry.Text);
    else Console.Error.WriteLine($"{entry.Kind}: {(entry.Kind == LogKind.Exception ? entry.Stack : entry.Text)}");
};

int exitCode = 0;
try
{
    if (options.IsPreparing) FirstStart.Prepare(options.Folders, (options.Quality ?? DrawingQuality.Likely).Figures);
    else DesktopGame.Play(options);
}
catch (ContentException broken)
{
    Console.Error.WriteLine("The game does not start, since its content has mistakes:");
    foreach (var problem in broken.Problems) Console.Error.WriteLine($"  {problem}");
    exitCode = 1;
}
ProgramEnd.SkipTearDown(exitCode);
return exitCode;
