namespace Talvik.Files;

/// <param name="Content">What was authored and comes with the game.</param>
/// <param name="User">The player's own files: progress and settings.</param>
/// <param name="Cache">What can be made anew: built figures, rendered sounds.</param>
public sealed record GameFolders(string Content, string User, string Cache)
{
    /// <summary>Where the system keeps such things for this user.</summary>
    public static GameFolders Default => new(Path.Combine(AppContext.BaseDirectory, "content"), UserFolder.OfGame, UserFolder.Cache);

    /// <summary>Where built figures are kept.</summary>
    public string Figures => Path.Combine(Cache, "figures");
}
