/*
 * Starts the built game as a process of its own and checks how it refuses to run: with broken
 * content, wrong options, no screen, or a folder in use. Start and Command put the command line
 * together, and the tests read the output streams and the exit code. xUnit makes a new instance
 * for each test, so each has its own temporary folder, which Dispose deletes. That folder serves
 * as the user folder and, in the first test, as the content too.
 */
using System.Diagnostics;
using Talvik.Files;

namespace Window.Tests;

public sealed class StartTests : IDisposable
{
    private readonly string _content = Directory.CreateTempSubdirectory("talvik-content-").FullName;

    public void Dispose() => Directory.Delete(_content, recursive: true);

    [Fact]
    public void A_game_with_mistakes_in_its_content_names_all_of_them_and_does_not_start()
    {
        // The mistakes are added to a copy of the real content, which the game is then pointed at.
        CopyContent();
        Write("wrong-field", """{ "Template": { "Button": { "interactible": true } } }""");
        Write("wrong-type", """{ "Template": { "Label": { "size": "big" } } }""");
        Write("missing", """{ "Template": { "/button": { "from": "widgets/no-such-button" } } }""");

        using var game =
            Process.Start(new ProcessStartInfo("dotnet", [Path.Combine(AppContext.BaseDirectory, "Talvik.dll"), "--content", _content,
                "--user", _content])
            { RedirectStandardError = true, RedirectStandardOutput = true })!;
        // Somebody has to empty the standard output: a full pipe would block the game while the
        // test waits for the end of its errors.
        game.OutputDataReceived += static (_, _) => { };
        game.BeginOutputReadLine();
        // Returns only when the error stream is closed, normally when the game ends.
        string said = game.StandardError.ReadToEnd();
        Assert.True(game.WaitForExit(TimeSpan.FromSeconds(60)));

        Assert.Contains("mistakes/wrong-field.json:1: there is no field 'interactible' in Button; did you mean 'interactable'?", said);
        Assert.Contains("mistakes/wrong-type.json:1: 'size' needs", said);
        Assert.Contains("mistakes/missing.json:1:", said);
        Assert.Contains("widgets/no-such-button", said);
        Assert.Equal(1, game.ExitCode);
    }

    [Theory]
    [InlineData("--help", 0, "Options:")]
    [InlineData("--scene nowhere", 2, "there is no scene 'nowhere'; --help lists the options")]
    [InlineData("--content /", 2, "'/' is no content folder; --help lists the options")]
    [InlineData("--size 99999x5", 2, "'99999x5' is no size from 320x180 to 8192x8192; --help lists the options")]
    public void A_wrong_start_is_answered_in_one_clear_line(string options, int exitCode, string firstLine)
    {
        // The options are split at each space, so no value in the table may contain one. Help
        // comes on standard output with code 0, complaints on the error stream with code 2.
        using var game = Start(options.Split(' '));
        Assert.Equal(firstLine, (exitCode == 0 ? game.StandardOutput : game.StandardError).ReadLine());
        game.WaitForExit();
        Assert.Equal(exitCode, game.ExitCode);
    }

    [Fact]
    public void Where_no_window_can_open_the_game_says_what_it_needs()
    {
        using var game = Process.Start(Command(["--user", _content], screen: ":999"))!;
        Assert.Contains("It needs a screen and OpenGL 3.3", game.StandardError.ReadToEnd());
        game.WaitForExit();
        Assert.Equal(1, game.ExitCode);
    }

    [Fact]
    public void A_second_game_on_the_same_folder_gives_way_but_not_to_a_killed_one()
    {
        using var first = Start("--steered", "--user", _content);
        // Waits until the first game reports "title", so that it is well under way before the
        // second starts; null means that it has ended.
        while (first.StandardOutput.ReadLine() is not ("title" or null)) { }
        using var second = Start("--steered", "--user", _content);
        Assert.Equal("The game is running already.", second.StandardError.ReadLine());
        first.Kill(entireProcessTree: true);
        // Kill does not wait for the process to be gone, and the lock is tried right afterwards.
        first.WaitForExit();
        using var folder = FolderLock.Take(_content);
        Assert.False(folder.IsHeldByAnother);
    }

    private static Process Start(params string[] options) => Process.Start(Command(options))!;

    /// <param name="screen">Left out, it is that of the test.</param>
    private static ProcessStartInfo Command(string[] options, string? screen = null)
    {
        var start = new ProcessStartInfo("dotnet", [Path.Combine(AppContext.BaseDirectory, "Talvik.dll"), .. options])
        {
            RedirectStandardInput = true,
            RedirectStandardOutput = true,
            RedirectStandardError = true,
        };
        // Both variables are replaced, so that the tester's own Wayland session does not step in
        // for the missing X screen.
        if (screen != null) (start.Environment["DISPLAY"], start.Environment["WAYLAND_DISPLAY"]) = (screen, "");
        return start;
    }

    /// <summary>
    /// Writes into the folder "mistakes", which the expected messages name. Each text is a single
    /// line, hence the ":1" in them.
    /// </summary>
    private void Write(string name, string text)
    {
        Directory.CreateDirectory(Path.Combine(_content, "mistakes"));
        File.WriteAllText(Path.Combine(_content, "mistakes", name + ".json"), text);
    }

    private void CopyContent()
    {
        string from = Path.Combine(AppContext.BaseDirectory, "content");
        foreach (string file in Directory.EnumerateFiles(from, "*", SearchOption.AllDirectories))
        {
            // Keeps the subfolders, since content is referred to by its path, as in
            // "widgets/no-such-button".
            string to = Path.Combine(_content, Path.GetRelativePath(from, file));
            Directory.CreateDirectory(Path.GetDirectoryName(to)!);
            File.Copy(file, to);
        }
    }
}
