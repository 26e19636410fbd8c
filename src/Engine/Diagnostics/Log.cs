using Engine.Loop;

namespace Engine.Diagnostics;

public enum LogKind { Error, Assert, Warning, Info, Exception }

/// <param name="Stack">Where it was written, or where the exception came from; only for errors and exceptions.</param>
/// <param name="Context">The thing that it is about, if any.</param>
public sealed record LogEntry(LogKind Kind, string Text, string Stack, object? Context);

/// <summary>What the game has to say to its developers. Problems are written here and the game goes on.</summary>
public static class Log
{
    private static event Action<LogEntry>? WrittenAnywhere;

    /// <summary>
    /// Raised on the thread that writes. Who listens from within a game hears that game and its workers; who listens before there is one,
    /// such as a program's output, hears all games.
    /// </summary>
    public static event Action<LogEntry>? Written
    {
        add
        {
            if (GameLoop.Present is { } game) game.Logged += value;
            else WrittenAnywhere += value;
        }
        remove
        {
            if (GameLoop.Present is { } game) game.Logged -= value;
            WrittenAnywhere -= value;
        }
    }

    public static void Info(string text, object? context = null) => Write(LogKind.Info, text, "", context);
    public static void Warning(string text, object? context = null) => Write(LogKind.Warning, text, "", context);
    public static void Error(string text, object? context = null) => Write(LogKind.Error, text, Environment.StackTrace, context);

    public static void Exception(Exception exception, object? context = null) =>
        Write(LogKind.Exception, $"{exception.GetType().Name}: {exception.Message}", exception.ToString(), context);

    private static void Write(LogKind kind, string text, string stack, object? context)
    {
        var entry = new LogEntry(kind, text, stack, context);
        WrittenAnywhere?.Invoke(entry);
        GameLoop.Present?.Tell(entry);
    }
}
