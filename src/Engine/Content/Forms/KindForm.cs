/*
 * Handles values whose class is not settled by the field's type alone. `Read` takes a text as a
 * reference where the type allows it, and otherwise has `Open` find the class and its fields,
 * which `FieldsForm` then reads. `Change` merges two written values before that, with `Split`
 * telling kind and fields apart. Both rest on `Find`, which accepts only kinds that files can
 * fill.
 */
using System.Text.Json.Nodes;
using Engine.Content.Loading;
using Engine.Content.Schema;
using Engine.Content.Source;

namespace Engine.Content.Forms;

/// <summary>
/// A value whose class may be named by its key, as in { "Slam": { "warning": 1 } }, or something that stands elsewhere, by its name.
/// </summary>
internal sealed class KindForm(Type declared, FormIndex forms) : ValueForm
{
    private readonly bool _canBeElsewhere = Reading.CanRefer(declared);

    public override object? Read(SourceValue written, Reading reading)
    {
        if (written.Kind == SourceKind.Text && _canBeElsewhere) return reading.Refer(declared, written);
        // The class is looked up in the completed value that the callback receives, not in what
        // was written.
        return reading.Complete(this, written, complete =>
        {
            if (Open(complete, reading) is not var (type, fields)) return null;
            var form = forms.Fields(type);
            // An asset written in place goes through `ReadInner`; anything else is a plain object
            // that belongs to the value around it.
            return typeof(Asset).IsAssignableFrom(type) ? reading.ReadInner(form, fields) : form.Read(fields, reading);
        });
    }

    /// <summary>The class that is meant, and its fields. Nothing, and a report, if that is not clear.</summary>
    public (Type Type, SourceValue Fields)? Open(SourceValue written, Reading reading)
    {
        // { "Slam": { "warning": 1 } } gives the class `Slam` and the inner braces. A lone name
        // that looks like a kind is never tried as a field: if it is unknown, that is reported.
        if (written.Kind == SourceKind.Record && written.Fields is [var only] && KindIndex.IsKindName(only.Name))
        {
            if (Find(only.Name) is { } named) return (named, only.Value);
            reading.Report(only, forms.Kinds.Explain(only.Name, declared));
            return null;
        }
        // A class that can itself be made needs no kind; an abstract one or an interface does.
        if (FormIndex.HasBody(declared) && written.Kind == SourceKind.Record) return (declared, written);
        string needs = FormIndex.HasBody(declared) ? $"the fields of {declared.Name} in braces"
            : $"a {declared.Name} with its kind, such as {{ \"{KindNames().FirstOrDefault("...")}\": {{ }} }}";
        reading.Report(written, $"{reading.Here} needs {needs}{(_canBeElsewhere ? ", or a name" : "")}, not {written}");
        return null;
    }

    public override SourceValue Change(SourceValue old, SourceValue change, Reading reading)
    {
        // Something other than braces, or a value that names its own base, replaces the old one
        // whole.
        if (change.Kind != SourceKind.Record || change["from"] != null) return change;
        if (old.Kind != SourceKind.Record)
        {
            // A step changes a part of what is there, so without parts it is reported and the old
            // value stays. A plain record simply takes its place.
            if (change.IsStep) reading.Report(change, $"here stands {old}, which has no parts to change");
            return change.IsStep ? old : change;
        }
        // The old value's own base has to be worked in first, or the change would be laid over an
        // incomplete record. If that fails, the old value stays.
        if (old["from"] != null) return reading.Complete(this, old, complete => Change(complete, change, reading)) ?? old;
        var (oldKind, oldFields) = Split(old);
        var (newKind, newFields) = Split(change);
        // Another kind shares no fields to merge: a `Stomp` written over a `Slam` keeps nothing of
        // it, and a step into the wrong kind is reported. Where the old value names no kind, the
        // declared class counts as its kind.
        if (newKind != null && newKind != (oldKind ?? declared.Name))
        {
            if (!change.IsStep) return change;
            reading.Report(change, $"here stands a {oldKind ?? declared.Name}, not a {newKind}");
            return old;
        }
        var type = oldKind == null ? declared : Find(oldKind);
        if (type == null || !FormIndex.HasBody(type)) return old; // reported when it is read
        var changed = forms.Body(type).Change(oldFields, newFields, reading);
        // The result keeps the old shape, with the kind around it only if it stood there before.
        return oldKind == null ? changed : old.With([old.Fields[0] with { Value = changed }]);
    }

    /// <summary>
    /// The prefix keeps this entry apart from the one that `FieldsForm` makes for the same type.
    /// </summary>
    public override JsonObject Describe(SchemaWriter schema) => schema.Refer(declared, () =>
    {
        var properties = FormIndex.HasBody(declared) ? forms.Fields(declared).DescribeFields(schema) : [];
        foreach (var type in forms.Kinds.AllOf(declared).Where(FormIndex.HasBody).OrderBy(type => type.Name, StringComparer.Ordinal))
            properties[type.Name] = forms.Body(type).Describe(schema);
        var braces = SchemaWriter.Braces(schema.Comments.Of(declared), properties);
        return _canBeElsewhere && declared != typeof(Asset)
            ? new JsonObject
            {
                ["anyOf"] = new JsonArray(
                new JsonObject { ["type"] = "string", ["description"] = $"The name of a {declared.Name}." }, braces)
            }
            : braces;
    }, kind: "any-");

    /// <summary>A single field may look like a kind and be none: the only behaviour that a template changes.</summary>
    private (string? Kind, SourceValue Fields) Split(SourceValue written)
    {
        if (written.Fields is not [var only]) return (null, written);
        // In a step the name can hold more than the kind, so it is split before the lookup.
        var (name, below) = written.IsStep ? SourcePath.Split(only.Name, only.Value) : (only.Name, only.Value);
        return Find(name) != null ? (name, below) : (null, written);
    }

    /// <summary>
    /// A kind that exists but cannot be filled, such as an abstract class, counts as not found.
    /// </summary>
    private Type? Find(string kind) => forms.Kinds.Find(kind, declared) is { } type && FormIndex.HasBody(type) ? type : null;

    private IEnumerable<string> KindNames() => forms.Kinds.AllOf(declared).Where(FormIndex.HasBody).Select(type => type.Name);
}
