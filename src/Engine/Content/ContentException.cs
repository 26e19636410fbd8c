namespace Engine.Content;

/// <summary>The content has mistakes, so nothing of it was loaded.</summary>
public sealed class ContentException(IReadOnlyList<ContentProblem> problems) : Exception(Describe(problems))
{
    public IReadOnlyList<ContentProblem> Problems => problems;

    private static string Describe(IReadOnlyList<ContentProblem> problems) =>
        $"The content has {problems.Count} mistake{(problems.Count == 1 ? "" : "s")}:\n{string.Join('\n', problems)}";
}
