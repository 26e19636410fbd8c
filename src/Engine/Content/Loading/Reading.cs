/*
 * Follows one asset while forms read it, and turns what is written there into objects, references
 * and reports. Forms call back into it: Read and Under keep the path on which names and messages
 * rest, and Complete merges a value with its bases before it is read. Parts of trees are only
 * queued by FillLater; FillParts fills them afterwards, so that they can refer to each other.
 * Mistakes go to the shared problem list and mostly yield null, so that reading goes on.
 */
using System.Text;
using Engine.Content.Forms;
using Engine.Content.Source;
using Engine.Objects;

namespace Engine.Content.Loading;

/// <summary>Where one reads at the moment: in which asset, at which part of it, on which object.</summary>
internal sealed class Reading(ContentSources sources, string asset)
{
    /// <summary>
    /// Steps from the asset down to the value being read. Whoever adds one removes it again, as
    /// Name, Here and saved paths are made from it.
    /// </summary>
    private readonly List<string> _path = [];
    /// <summary>
    /// The "from" values being followed; meeting one again before it is popped means a circle.
    /// </summary>
    private readonly Stack<SourceValue> _bases = new();
    private readonly TreeParts _parts = new();

    /// <summary>How many mistakes were met.</summary>
    public int Reported { get; private set; }

    /// <summary>The name by which other files can refer to the part that is being read.</summary>
    public string Name => _path.Count == 0 ? asset : $"{asset}#{PathText()}";

    /// <summary>The field that is read, as one would name it in a sentence.</summary>
    public string Here
    {
        get
        {
            // Goes back over list positions to the step that names them: "modules", "2" gives
            // 'modules.2', while "modules", "2", "damage" gives just 'damage'. Steps must not be
            // empty.
            int from = _path.Count - 1;
            while (from > 0 && char.IsAsciiDigit(_path[from][0])) from--;
            return from < 0 ? "it" : $"'{string.Join('.', _path.Skip(from))}'";
        }
    }

    public static bool CanRefer(Type type) => type.IsInterface || typeof(Asset).IsAssignableFrom(type);

    public void Report(SourceValue at, string text) => Report(at.File, at.Line, text);

    /// <summary>Something is wrong with the name, not with what it holds.</summary>
    public void Report(SourceField field, string text) => Report(field.Value.File, field.Line, text);

    private void Report(string file, int line, string text)
    {
        // Counts each call, even if the problem list already holds the same entry.
        Reported++;
        sources.Problems.Add(file, line, text);
    }

    public object? Read(ValueForm form, string step, SourceValue written)
    {
        _path.Add(step);
        object? value = form.Read(written, this);
        _path.RemoveAt(_path.Count - 1);
        return value;
    }

    public void Under(string step, Action read)
    {
        _path.Add(step);
        read();
        _path.RemoveAt(_path.Count - 1);
    }

    /// <summary>Reads a part whose turn comes late.</summary>
    public void At(string[] path, Action read)
    {
        // Expects an empty path, since it clears the whole of it afterwards. TreeParts.Fill passes
        // the path saved by FillLater, so names and messages come out as if the part were read in
        // its place.
        _path.AddRange(path);
        read();
        _path.Clear();
    }

    /// <summary>Resolves what a value is built on, before it is read.</summary>
    public T? Complete<T>(ValueForm form, SourceValue written, Func<SourceValue, T?> read)
    {
        // Calls itself on the base with a read that first applies this change. If C builds on B
        // and B on A, A is read with B's changes and then C's, and the caller's read runs once, on
        // the merged value.
        if (written.Kind != SourceKind.Record || written["from"] is not { } from) return read(written);
        if (_bases.Contains(from)) Report(from, $"this builds on itself, by way of '{from.Text}'");
        else if (FindBase(from) is { } found)
        {
            // Stays on the stack while read runs, so a circle by way of a nested part is caught
            // too.
            _bases.Push(from);
            var change = written.With([.. written.Fields.Where(field => field.Name != "from")]);
            var value = Complete(form, found, old => read(form.Change(old, change, this)));
            _bases.Pop();
            return value;
        }
        // Reached when the base is missing or circular; read is then not called.
        return default;
    }

    /// <summary>An asset that is written inside this one.</summary>
    public Asset? ReadInner(FieldsForm form, SourceValue written)
    {
        if (form.Create(written, this) is not Asset made) return null;
        // If ReferInner came first under this name, its object is kept and the new one dropped, so
        // that earlier references point to what is filled here.
        var inner = sources.Inner(Name, () => made);
        inner.IsWritten = true;
        if (inner.Asset is Template template)
            template.Root = ReadInnerTree(typeof(SceneObject), written) as SceneObject ?? new SceneObject(Name);
        else form.Fill(inner.Asset, written, this);
        return inner.Asset;
    }

    /// <summary>A template that is written inside this asset.</summary>
    public object? ReadInnerTree(Type wanted, SourceValue written)
    {
        if (sources.Forms.Tree.Build(_path[^1], written, null, this) is not { } root) return null;
        if (TreeParts.Of(root, wanted) is { } part) return part;
        Report(written, $"{Here} needs a {wanted.Name}, which this object lacks");
        return null;
    }

    /// <summary>Something in the own tree, or an asset.</summary>
    public object? Refer(Type wanted, SourceValue written)
    {
        // The own tree goes before assets of the same name, but is searched only while FillParts
        // runs. Names with '#' are tried last, as parts of another asset's text.
        string name = written.Text;
        if (_parts.Find(wanted, name) is { } near) return near;
        if (sources.TryFind(name, out var found))
        {
            if (wanted.IsInstanceOfType(found)) return found;
            if (found is Template template && TreeParts.Of(template.Root, wanted) is { } part) return part;
            Report(written,
                $"{Here} needs a {wanted.Name}; '{name}' is a {found.GetType().Name}{(found is Template ? " without one" : "")}");
        }
        else if (name.Contains('#')) return ReferInner(wanted, written);
        else if (!typeof(Asset).IsAssignableFrom(wanted) && _parts.FindObject(name) != null)
            Report(written, $"{Here} needs a {wanted.Name}, which '{name}' lacks");
        else if (!sources.IsKnown(name))
            Report(written,
                $"{Here} needs a {wanted.Name}; there is no '{name}'{Suggestion.For(name, _parts.Paths().Concat(sources.NamesFor(wanted)))}");
        // A name that a file has claimed without yielding an asset ends here unreported, as the
        // mistake is the file's own.
        return null;
    }

    /// <summary>Ids have to differ among all assets of a kind; those of parts only within their asset.</summary>
    public void ClaimId(AuthoredField field, object id, SourceValue written)
    {
        // Fields of assets share one owner, so an id counts across all assets; for other classes
        // the asset's name is added, and "a" and "b" may both hold id 3.
        object owner = typeof(Asset).IsAssignableFrom(field.Field.DeclaringType) ? field.Field : (field.Field, asset);
        string first = sources.ClaimId(owner, id, Name);
        if (first != Name) Report(written, $"'{first}' has the same {field.Name}");
    }

    public void NoteNames(AuthoredAttribute mark, SourceValue written) => sources.Names.Note(mark, written);

    /// <summary>All assets of a folder and those below it.</summary>
    public Asset[] ReferAll(Type wanted, SourceValue written)
    {
        var found = sources.InFolder(written.Text[..^1], wanted);
        if (found.Length == 0) Report(written, $"{Here} needs {wanted.Name}s; there is none in '{written.Text}'");
        return found;
    }

    /// <summary>
    /// The path is copied now, because it will have changed when the part's turn comes.
    /// </summary>
    public void FillLater(SceneObject on, string name, object part, SourceValue fields) =>
        _parts.Add(on, name, part, fields, [.. _path, name]);

    public void FillParts() => _parts.Fill(sources.Forms, this);

    private Asset? ReferInner(Type wanted, SourceValue written)
    {
        string[] parts = written.Text.Split('#', 2);
        var part = sources.FindWritten(parts[0]) is { } root ? SourcePath.Find(root, parts[1]) : null;
        if (part != null && ((KindForm)sources.Forms.Of(wanted)).Open(part, this) is var (type, fields))
        {
            if (sources.Forms.Fields(type).Create(fields, this) is not Asset made) return null;
            // Uses the name that ReadInner would use, so both get the same object, whichever comes
            // first.
            var inner = sources.Inner(written.Text, () => made);
            // Lets ReportMissingInner blame this place if ReadInner never marks the asset as
            // written.
            inner.Referrer = written;
            sources.BuildOwner(written.Text);
            return inner.Asset;
        }
        Report(written, $"{Here} needs a {wanted.Name}; there is none at '{written.Text}'");
        return null;
    }

    private SourceValue? FindBase(SourceValue from)
    {
        string[] parts = from.Text.Split('#', 2);
        // Bases are looked up as written text, not as finished assets, so the order in which
        // assets are made does not matter.
        if (sources.FindWritten(parts[0]) is not { } root)
        {
            if (!sources.IsKnown(parts[0]))
                Report(from,
                    $"there is no '{from.Text}' to build on{Suggestion.For(parts[0], sources.Written.Select(entry => entry.Key))}");
            return null;
        }
        if (parts.Length == 1) return root;
        var part = SourcePath.Find(root, parts[1]);
        if (part == null) Report(from, $"'{parts[0]}' has no part '{parts[1]}' to build on");
        return part;
    }

    private string PathText()
    {
        var text = new StringBuilder();
        foreach (string step in _path)
        {
            // Steps that start with '/' bring their own separator: "/list", "/title", "Text"
            // becomes "/list/title.Text", which SourcePath can split again.
            if (text.Length > 0 && step[0] != '/') text.Append('.');
            text.Append(step);
        }
        return text.ToString();
    }
}
