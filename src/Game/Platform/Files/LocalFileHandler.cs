using Engine.Diagnostics;
using Engine.Loop;
using R3;

namespace Talvik.Files;

/// <summary>
/// The game's own files. Workers write and read them; what comes of it arrives on the main thread. Of each file the version before
/// the last is kept, and a file that cannot be used is set aside, so that nothing a player had is ever overwritten.
/// </summary>
public sealed class LocalFileHandler(JSONService jsonService)
{
    private static readonly Lock LockFileSave = new();

    /// <summary>The player's private files.</summary>
    public static string InternalStorage { get => Own.Private; set => Own.Private = value; }

    /// <summary>The settings that came with the game. Nothing is written there.</summary>
    public static string InternalStreamingAssets { get => Own.Shipped; set => Own.Shipped = value; }

    private static GameFiles Own => GameLoop.Current.Own<GameFiles>();

    /// <summary>
    /// Begins inside the call, also when nobody listens. Writes happen one by one, in the order of the calls. The record must not change
    /// any more.
    /// </summary>
    public Observable<Unit> Save(object dataToSave, string fileName) => Enqueue(() => Write(dataToSave, fileName)).ToObservable();

    /// <summary>Keeps the present version for good, whatever is written later.</summary>
    public static void KeepCopy(string fileName) => Enqueue(() => Tell(() => $"'{fileName}' is kept as '{SafeFile.KeepCopy(fileName)}'."));

    /// <summary>Returns when everything is on the disk. For the end of the program; earlier it would hold up the game.</summary>
    public static void FinishWriting()
    {
        Task last;
        lock (LockFileSave) last = Own.LastWrite;
        Task.WaitAny(last);
    }

    /// <summary>Begins inside the call, also when nobody listens. See <see cref="LoadNow"/>.</summary>
    public Observable<T?> Load<T>(string fileName, Func<T, string?>? objection = null) where T : class =>
        GameLoop.Current.Work(() => LoadNow(fileName, objection)).ToObservable();

    /// <summary>
    /// The newest version that can be used, or null if there is none. A file that the player has deleted does not come back.
    /// For what has to be known before the first frame; later it would hold up the game.
    /// </summary>
    /// <param name="objection">Tells what speaks against a record that could be read, if anything does.</param>
    public T? LoadNow<T>(string fileName, Func<T, string?>? objection = null) where T : class
    {
        if (SafeFile.IsMissing(fileName)) return null;
        if (TryLoad(fileName, objection) is { } newest) return newest;
        string last = SafeFile.BackupOf(fileName);
        if (TryLoad(last, objection) is { } lastGood)
        {
            Tell(() => $"The last good version of '{fileName}' is used instead."
                + (SafeFile.Restore(fileName) is { } aside ? $" The newest is kept as '{aside}'." : ""));
            return lastGood;
        }
        foreach (string useless in (string[])[last, fileName])
            if (File.Exists(useless)) Tell(() => $"'{useless}' is kept as '{SafeFile.SetAside(useless)}'.");
        return null;
    }

    /// <summary>A file that came with the game: what is wrong with it is thrown.</summary>
    public T? LoadShipped<T>(string fileName) where T : class =>
        SafeFile.Read(fileName) is { } content ? jsonService.Deserialise<T>(content) : null;

    private void Write(object data, string fileName)
    {
        try
        {
            SafeFile.Write(fileName, jsonService.Serialise(data));
        }
        catch (Exception exception)
        {
            Log.Error($"Exception saving {fileName}, {exception.Message}");
            throw;
        }
    }

    private T? TryLoad<T>(string fileName, Func<T, string?>? objection) where T : class
    {
        string? problem;
        try
        {
            if (SafeFile.Read(fileName) is not { } content) return null;
            var data = jsonService.Deserialise<T>(content);
            problem = data == null ? $"'{fileName}' is empty." : objection?.Invoke(data);
            if (problem == null && jsonService.HasUnknownKeys<T>(content))
                Tell(() => $"'{fileName}' has keys that this game does not know, and is kept as '{SafeFile.KeepCopy(fileName)}'.");
            if (problem == null) return data;
        }
        catch (Exception exception)
        {
            problem = $"Exception loading '{fileName}', {exception.Message}";
        }
        Log.Error(problem);
        return null;
    }

    /// <summary>Writes to the log what the step has done, or why it could not.</summary>
    private static void Tell(Func<string> step)
    {
        try
        {
            Log.Warning(step());
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Error(exception.Message);
        }
    }

    private static Task Enqueue(Action work)
    {
        lock (LockFileSave) return Own.LastWrite = Own.LastWrite.ContinueWith(_ => work(), TaskScheduler.Default);
    }

    /// <summary>Where they are, and the last one under way.</summary>
    private sealed class GameFiles
    {
        public string Private = UserFolder.OfGame, Shipped = Path.Combine(AppContext.BaseDirectory, "content", "config", "backend");
        public Task LastWrite = Task.CompletedTask;
    }
}
