namespace Engine.Tests;

/// <summary>What was authored for the real game.</summary>
internal static class GameFiles
{
    /// <summary>Lies above the built tests.</summary>
    public static string Content { get; } = FindContent();

    private static string FindContent()
    {
        for (string? folder = AppContext.BaseDirectory; folder != null; folder = Path.GetDirectoryName(folder))
            if (File.Exists(Path.Combine(folder, "content", "README.md"))) return Path.Combine(folder, "content");
        throw new DirectoryNotFoundException("There is no content folder above the tests.");
    }
}
