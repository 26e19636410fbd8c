namespace Talvik.Files;

/// <summary>Where a user's programs keep their own files on this platform.</summary>
internal static class UserFolder
{
    private const string GameName = "Talvik";

    /// <summary>The game's own folder in the user's data; created when something is first written.</summary>
    public static string OfGame { get; } = Path.Combine(
        Find(Environment.SpecialFolder.LocalApplicationData), OperatingSystem.IsLinux() ? GameName.ToLowerInvariant() : GameName);

    /// <summary>The game's own folder for what can be made anew.</summary>
    public static string Cache =>
        Environment.GetEnvironmentVariable("XDG_CACHE_HOME") is { } named && Path.IsPathFullyQualified(named) ? In(named)
        : OperatingSystem.IsLinux() ? In(Path.Combine(Find(Environment.SpecialFolder.UserProfile), ".cache"))
        : Path.Combine(OfGame, "cache");

    private static string In(string folder) => Path.Combine(folder, GameName.ToLowerInvariant());

    /// <summary>Also where it does not exist yet: without a path the files would land wherever the game was started.</summary>
    private static string Find(Environment.SpecialFolder folder) =>
        Environment.GetFolderPath(folder, Environment.SpecialFolderOption.DoNotVerify);
}
