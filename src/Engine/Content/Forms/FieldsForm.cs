/*
 * Creates an object of one class and fills its authored fields from a record. `Read` calls
 * `Create` and then `Fill`, which sets what is written and afterwards deals with what was left
 * out. `Change` works earlier, on written values alone, and lays one record over another without
 * making an object. The forms of the single fields come from the shared index when they are
 * needed, so a class may contain itself.
 */
using System.Text.Json.Nodes;
using Engine.Content.Loading;
using Engine.Content.Schema;
using Engine.Content.Source;
using Engine.Objects;

namespace Engine.Content.Forms;

/// <summary>The authored fields of one class, by name.</summary>
internal sealed class FieldsForm(Type type, FormIndex forms) : ValueForm
{
    /// <summary>
    /// Two authored fields with the same written name, such as `_speed` in a base class and `speed`
    /// below it, make this throw.
    /// </summary>
    private readonly Dictionary<string, AuthoredField> _fields = AuthoredField.Of(type).ToDictionary(field => field.Name);

    public override object? Read(SourceValue written, Reading reading)
    {
        if (Create(written, reading) is not { } target) return null;
        Fill(target, written, reading);
        return target;
    }

    /// <summary>
    /// Private constructors serve too. An exception from inside a constructor arrives wrapped, so
    /// the inner message is the one reported.
    /// </summary>
    public object? Create(SourceValue written, Reading reading)
    {
        try
        {
            return Activator.CreateInstance(type, nonPublic: true);
        }
        catch (Exception exception) when (exception is MissingMethodException or System.Reflection.TargetInvocationException)
        {
            reading.Report(written, $"no {type.Name} can be made: {(exception.InnerException ?? exception).Message}");
            return null;
        }
    }

    /// <param name="aside">Names that somebody else reads.</param>
    public void Fill(object target, SourceValue written, Reading reading, Func<string, bool>? aside = null)
    {
        if (written.Kind != SourceKind.Record)
        {
            reading.Report(written, $"{reading.Here} needs the fields of {type.Name} in braces, not {written}");
            return;
        }
        // One unknown or wrong field does not stop the others, so a single pass reports the
        // mistakes of the whole record.
        foreach (var part in written.Fields)
        {
            string name = part.Name;
            if (name == "from") reading.Report(part, "'from' stands outside the braces of the kind: { \"from\": ..., what changes }");
            else if (_fields.TryGetValue(name, out var field)) Set(target, field, part.Value, reading);
            else if (aside?.Invoke(name) != true)
                reading.Report(part, $"there is no field '{name}' in {type.Name}{Suggestion.For(name, _fields.Keys)}");
        }
        foreach (var (name, field) in _fields)
        {
            // Passes over fields that are written, and over those that are neither required nor an
            // id.
            if (!field.Mark.Required && !field.Mark.IsId || written[name] != null) continue;
            // The id is tested first, so an id that is left out is made from the name even if the
            // field is also required.
            if (field.Mark.IsId) field.Field.SetValue(target, IdOf(field, written, reading));
            else reading.Report(written, $"{type.Name} needs the field '{name}'");
        }
    }

    public override SourceValue Change(SourceValue old, SourceValue change, Reading reading)
    {
        if (old.Kind != SourceKind.Record || change.Kind != SourceKind.Record) return change;
        // The edits go into a list of their own, and the old record stays as it was for others
        // that build on it.
        var fields = old.Fields.ToList();
        // What builds on it is another one.
        if (typeof(Asset).IsAssignableFrom(type))
            fields.RemoveAll(field => _fields.TryGetValue(field.Name, out var known) && known.Mark.IsId);
        foreach (var field in change.Fields)
        {
            var (name, below) = SourcePath.Split(field.Name, field.Value);
            // A name that the old record lacks is appended, so { "speed": 1 } changed by { "size":
            // 2 } has both. A known field is changed through its own form, which can keep nested
            // parts; a name that is no field of the class is replaced whole.
            int at = fields.FindIndex(known => known.Name == name);
            if (at < 0) fields.Add(new SourceField(name, field.Line, below));
            else if (_fields.TryGetValue(name, out var known))
                fields[at] = fields[at] with { Value = forms.Of(known.Type).Change(fields[at].Value, below, reading) };
            else fields[at] = new SourceField(name, field.Line, below);
        }
        return old.With([.. fields]);
    }

    public override JsonObject Describe(SchemaWriter schema) =>
        schema.Refer(type, () => SchemaWriter.Braces(schema.Comments.Of(type), DescribeFields(schema)));

    public JsonObject DescribeFields(SchemaWriter schema)
    {
        var properties = new JsonObject();
        if (typeof(Behaviour).IsAssignableFrom(type)) properties["enabled"] = new JsonObject { ["type"] = "boolean" };
        foreach (var (name, field) in _fields)
        {
            var value = forms.Of(field.Type).Describe(schema);
            // Infinity is the default and means no limit; JSON has no number for it.
            if (double.IsFinite(field.Mark.Min)) value["minimum"] = field.Mark.Min;
            if (double.IsFinite(field.Mark.Max)) value["maximum"] = field.Mark.Max;
            // The comment goes on a wrapper, so it does not overwrite a description that the
            // value's form brings along.
            if (schema.Comments.Of(field.Field) is { } comment)
                value = new JsonObject { ["description"] = comment, ["allOf"] = new JsonArray(value) };
            properties[name] = value;
        }
        return properties;
    }

    private void Set(object target, AuthoredField field, SourceValue written, Reading reading)
    {
        bool canBeNothing = !field.Type.IsValueType || Nullable.GetUnderlyingType(field.Type) != null;
        object? value = written.Kind == SourceKind.None && canBeNothing ? null : reading.Read(FormOf(field), field.Name, written);
        // After a failed reading, a number that starts at 5 stays 5, because null cannot be stored
        // in it; a reference becomes null.
        if (value != null || canBeNothing) field.Field.SetValue(target, value);
        if (value != null && field.Mark.IsId) reading.ClaimId(field, value, written);
        var mark = field.Mark;
        if (mark.Required && written.Kind == SourceKind.None) reading.Report(written, $"{type.Name} needs the field '{field.Name}'");
        if (mark.Names != NameKind.None || mark.Declares != NameKind.None) reading.NoteNames(mark, written);
        // The limits themselves are allowed: from 0 to 1, both 0 and 1 pass and 1.5 is reported.
        // The written number is compared, before any conversion; numbers inside a list are not
        // looked at here.
        if (written.Kind == SourceKind.Number && (written.Number < mark.Min || written.Number > mark.Max))
            reading.Report(written, $"'{field.Name}' in {type.Name} goes from {mark.Min} to {mark.Max}, not to {written.Number}");
    }

    /// <summary>
    /// The index keeps one form for each type, so gaps, which depend on the field, need a variant
    /// of the shared list form.
    /// </summary>
    private ValueForm FormOf(AuthoredField field) =>
        field.Mark.HasGaps && forms.Of(field.Type) is ListForm list ? list.WithGaps() : forms.Of(field.Type);

    /// <summary>
    /// A text field takes the name itself, others a stable id made from it and read as text, so the
    /// field's form has to accept text. The id follows the name: whoever renames the owner without
    /// writing the old id changes it.
    /// </summary>
    private object? IdOf(AuthoredField field, SourceValue written, Reading reading)
    {
        string id = field.Type == typeof(string) ? reading.Name : StableId.FromName(reading.Name).ToString();
        return forms.Of(field.Type).Read(new SourceValue(written.File, written.Line, SourceKind.Text) { Text = id }, reading);
    }
}
