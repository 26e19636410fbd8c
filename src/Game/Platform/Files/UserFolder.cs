namespace Talvik.Files;

/// <summary>Where a user's programs keep their own data on this platform.</summary>
internal static class UserFolder
{
    private const string GameName = "Talvik";

    /// <summary>The game's own folder in the user's data; created when something is first written.</summary>
    public static string OfGame { get; } = Path.Combine(Root, OperatingSystem.IsLinux() ? GameName.ToLowerInvariant() : GameName);

    private static string Root =>
        Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify);
}
