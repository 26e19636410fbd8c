namespace Engine.Content;

/// <summary>A mistake in a content file.</summary>
/// <param name="File">Its path in the content folder.</param>
/// <param name="Line">Counted from 1; 0 if it concerns the file as a whole.</param>
public sealed record ContentProblem(string File, int Line, string Text)
{
    public override string ToString() => Line > 0 ? $"{File}:{Line}: {Text}" : $"{File}: {Text}";
}
