using System.Diagnostics;
using System.Globalization;
using SkiaSharp;

namespace Window.Tests;

/// <summary>The built game in its own window, played by written commands from outside.</summary>
public sealed class PlayedProgram : IDisposable
{
    private readonly Process _program;
    private readonly string _folder = Directory.CreateTempSubdirectory("talvik window-").FullName;

    public PlayedProgram(params string[] options) : this(card: null, options)
    {
    }

    /// <param name="card">Where it is heard.</param>
    public PlayedProgram(SilentCard? card, params string[] options)
    {
        var start = new ProcessStartInfo("dotnet",
            [Path.Combine(AppContext.BaseDirectory, "Talvik.dll"), "--steered", "--user", _folder, .. options])
        {
            RedirectStandardInput = true,
            RedirectStandardOutput = true,
            RedirectStandardError = true,
        };
        card?.Serve(start);
        _program = Process.Start(start)!;
        _program.ErrorDataReceived += static (_, _) => { };
        _program.BeginErrorReadLine();
    }

    /// <summary>Returns what the game answers before it says that it is done.</summary>
    public string Do(string command)
    {
        _program.StandardInput.WriteLine(command);
        string answer = "";
        while (_program.StandardOutput.ReadLine() is { } line)
        {
            if (line == "ok") return answer;
            if (line.StartsWith("failed: ", StringComparison.Ordinal)) throw new InvalidOperationException($"{command}: {line}");
            answer = line;
        }
        throw new InvalidOperationException($"{command}: the game has ended.");
    }

    /// <summary>Where a figure is seen, in pixels of the picture from its upper left corner.</summary>
    public (int X, int Y) Where(string figure, float height)
    {
        int[] place = Do($"where {figure} {height.ToString(CultureInfo.InvariantCulture)}").Split(' ').Select(int.Parse).ToArray();
        return (place[0], 720 - place[1]);
    }

    public SKBitmap Picture()
    {
        string file = Path.Combine(_folder, "picture.png");
        Do($"picture {file}");
        return SKBitmap.Decode(file);
    }

    public void Dispose()
    {
        _program.StandardInput.WriteLine("quit");
        if (!_program.WaitForExit(TimeSpan.FromSeconds(20))) _program.Kill(entireProcessTree: true);
        _program.Dispose();
        Directory.Delete(_folder, recursive: true);
    }
}
