using System.Diagnostics;

namespace Window.Tests;

public sealed class StartTests : IDisposable
{
    private readonly string _content = Directory.CreateTempSubdirectory("talvik-content-").FullName;

    public void Dispose() => Directory.Delete(_content, recursive: true);

    [Fact]
    public void A_game_with_mistakes_in_its_content_names_all_of_them_and_does_not_start()
    {
        CopyContent();
        Write("wrong-field", """{ "Template": { "Button": { "interactible": true } } }""");
        Write("wrong-type", """{ "Template": { "Label": { "size": "big" } } }""");
        Write("missing", """{ "Template": { "/button": { "from": "widgets/no-such-button" } } }""");

        using var game = Process.Start(new ProcessStartInfo("dotnet", [Path.Combine(AppContext.BaseDirectory, "Talvik.dll"), "--content", _content]) { RedirectStandardError = true, RedirectStandardOutput = true })!;
        game.OutputDataReceived += static (_, _) => { };
        game.BeginOutputReadLine();
        string said = game.StandardError.ReadToEnd();
        Assert.True(game.WaitForExit(TimeSpan.FromSeconds(60)));

        Assert.Equal(1, game.ExitCode);
        Assert.Contains("mistakes/wrong-field.json:1: there is no field 'interactible' in Button; did you mean 'interactable'?", said);
        Assert.Contains("mistakes/wrong-type.json:1: 'size' needs", said);
        Assert.Contains("mistakes/missing.json:1:", said);
        Assert.Contains("widgets/no-such-button", said);
    }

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
            string to = Path.Combine(_content, Path.GetRelativePath(from, file));
            Directory.CreateDirectory(Path.GetDirectoryName(to)!);
            File.Copy(file, to);
        }
    }
}
