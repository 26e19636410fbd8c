namespace Engine.Content.Source;

/// <summary>Paths such as "onCastModules.2.damage" and "/list/title.Text.style", which lead to a part deep inside.</summary>
internal static class SourcePath
{
    /// <summary>The first step, and what is written there: the value itself, or the rest of the path with it.</summary>
    public static (string Step, SourceValue Below) Split(string path, SourceValue value)
    {
        int end = EndOfStep(path);
        if (end == path.Length) return (path, value);
        string rest = path[end] == '.' ? path[(end + 1)..] : path[end..];
        return (path[..end], new SourceValue(value.File, value.Line, SourceKind.Record)
        { Fields = [new SourceField(rest, value.Line, value)], IsStep = true });
    }

    /// <summary>The part at the path. Names of kinds may be left out.</summary>
    public static SourceValue? Find(SourceValue from, string path)
    {
        while (path.Length > 0)
        {
            int end = EndOfStep(path);
            if (Step(from, path[..end]) is not { } next) return null;
            from = next;
            path = end < path.Length && path[end] == '.' ? path[(end + 1)..] : path[end..];
        }
        return from;
    }

    private static SourceValue? Step(SourceValue from, string step)
    {
        if (from.Kind == SourceKind.List) return int.TryParse(step, out int at) && at < from.Items.Length ? from.Items[at] : null;
        if (from[step] is { } found) return found;
        return from.Fields is [var only] && Forms.KindIndex.IsKindName(only.Name) ? Step(only.Value, step) : null;
    }

    private static int EndOfStep(string path)
    {
        int end = path.AsSpan(1).IndexOfAny('.', '/');
        return end < 0 ? path.Length : end + 1;
    }
}
