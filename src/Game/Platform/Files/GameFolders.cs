namespace Talvik.Files;

/// <param name="Content">What was authored and comes with the game.</param>
/// <param name="User">The player's own files: progress and settings.</param>
/// <param name="Cache">What can be made anew: built figures, rendered sounds.</param>
public sealed record GameFolders(string Content, string User, string Cache)
{
    private const string CacheName = "talvik";

    /// <summary>Where built figures are kept.</summary>
    public string Figures => Path.Combine(Cache, "figures");

    /// <summary>Where the system keeps such things for this user.</summary>
    public static GameFolders Default
    {
        get
        {
            string user = UserFolder.OfGame;
            string? cache = Environment.GetEnvironmentVariable("XDG_CACHE_HOME");
            if (string.IsNullOrEmpty(cache) && OperatingSystem.IsLinux())
                cache = Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.UserProfile), ".cache");
            return new GameFolders(
                Path.Combine(AppContext.BaseDirectory, "content"),
                user,
                string.IsNullOrEmpty(cache) ? Path.Combine(user, "cache") : Path.Combine(cache, CacheName));
        }
    }
}
