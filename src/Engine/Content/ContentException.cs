namespace Engine.Content;

/// <summary>The content has mistakes, so nothing of it was loaded.</summary>
public sealed class ContentException(IReadOnlyList<ContentProblem> problems) : Exception(Describe(problems))
{
    /// <summary>For a file that is read as a whole: its first mistake is the only one known.</summary>
    public ContentException(string path, long line, string text)
        : this([new ContentProblem($"{Path.GetFileName(Path.GetDirectoryName(path))}/{Path.GetFileName(path)}", (int)line, text)])
    {
    }

    public IReadOnlyList<ContentProblem> Problems => problems;

    private static string Describe(IReadOnlyList<ContentProblem> problems) =>
        $"The content has {problems.Count} mistake{(problems.Count == 1 ? "" : "s")}:\n{string.Join('\n', problems)}";
}
