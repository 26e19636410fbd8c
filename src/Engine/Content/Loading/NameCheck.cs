/*
 * Collects names while assets are read and compares them at the end, because a name may be used
 * before the file that declares it is read. Note only fills two concurrent bags; Report must run
 * after the last Note, or names still to be declared are reported as missing.
 */
using System.Collections.Concurrent;
using Engine.Content.Source;

namespace Engine.Content.Loading;

/// <summary>Gathers the names that files use and declare, and compares them when all files are read.</summary>
internal sealed class NameCheck
{
    private readonly ConcurrentBag<(NameKind Kind, SourceValue Written)> _used = [];
    private readonly ConcurrentBag<(NameKind Kind, string Name)> _declared = [];

    public void Note(AuthoredAttribute mark, SourceValue written)
    {
        if (written.Kind == SourceKind.List)
            foreach (var item in written.Items) Note(mark, item);
        // A list stops here, once its items were noted one by one; empty text neither uses nor
        // declares a name.
        if (written.Kind != SourceKind.Text || written.Text.Length == 0) return;
        if (mark.Names != NameKind.None) _used.Add((mark.Names, written));
        if (mark.Declares != NameKind.None) _declared.Add((mark.Declares, written.Text));
    }

    /// <param name="known">The names that exist outside the assets.</param>
    public void Report(IEnumerable<(NameKind Kind, string Name)> known, ProblemList problems)
    {
        // A kind that nobody declares gives an empty set, so that each use of it is reported.
        var all = known.Concat(_declared).ToLookup(static entry => entry.Kind, static entry => entry.Name);
        foreach (var used in _used.Distinct().GroupBy(static use => use.Kind, static use => use.Written))
        {
            var names = all[used.Key].ToHashSet(used.Key == NameKind.Control ? StringComparer.OrdinalIgnoreCase : StringComparer.Ordinal);
            foreach (var written in used.Where(written => !names.Contains(written.Text)))
                problems.Add(written,
                    $"there is no {used.Key.ToString().ToLowerInvariant()} '{written.Text}'{Suggestion.For(written.Text, names)}");
        }
    }
}
