using Engine.Content.Source;

namespace Engine.Content;

/// <summary>Gathers mistakes from all workers. One that is met on several ways is told once.</summary>
public sealed class ProblemList
{
    private readonly HashSet<ContentProblem> _all = [];

    public void Add(string file, int line, string text)
    {
        lock (_all) _all.Add(new ContentProblem(file, line, text));
    }

    public void Add(SourceValue at, string text) => Add(at.File, at.Line, text);

    /// <summary>The problems, sorted by file and line.</summary>
    public IReadOnlyList<ContentProblem> Sorted()
    {
        lock (_all)
            return [.. _all.OrderBy(problem => problem.File, StringComparer.Ordinal).ThenBy(problem => problem.Line)
                .ThenBy(problem => problem.Text, StringComparer.Ordinal)];
    }
}
