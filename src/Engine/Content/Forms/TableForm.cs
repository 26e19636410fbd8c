/*
 * Turns a written record into a dictionary, with keyForm reading the field names and itemForm the
 * values. Read makes the table and fills it through the untyped IDictionary. Change merges two
 * written records by name before anything is constructed, so keys are compared there as text, not
 * as the values they stand for.
 */
using System.Collections;
using System.Globalization;
using System.Text.Json.Nodes;
using Engine.Content.Loading;
using Engine.Content.Schema;
using Engine.Content.Source;

namespace Engine.Content.Forms;

/// <summary>
/// Dictionaries. Their keys may be texts, numbers, choices and names of assets. A change adds and replaces single entries.
/// </summary>
internal sealed class TableForm(Type type, ValueForm keyForm, ValueForm itemForm) : ValueForm
{
    /// <summary>
    /// An interface such as IReadOnlyDictionary&lt;K, V&gt; cannot be created, so a Dictionary with
    /// the same type arguments takes its place.
    /// </summary>
    private readonly Type _made = type.IsInterface ? typeof(Dictionary<,>).MakeGenericType(type.GenericTypeArguments) : type;

    public override object? Read(SourceValue written, Reading reading)
    {
        if (written.Kind != SourceKind.Record)
        {
            reading.Report(written, $"{reading.Here} needs names with values in braces, not {written}");
            return null;
        }
        var table = (IDictionary)Activator.CreateInstance(_made)!;
        foreach (var (name, line, value) in written.Fields)
        {
            object? item = reading.Read(itemForm, name, value);
            // An entry whose key cannot be read is left out. So is a null for a value type, since
            // the dictionary would throw on it; other tables keep the null. If two names give the
            // same key, the later one wins.
            if (reading.Read(keyForm, name, Key(value.File, line, name)) is { } key && (item != null || !IsValue)) table[key] = item;
        }
        return table;
    }

    public override SourceValue Change(SourceValue old, SourceValue change, Reading reading)
    {
        if (old.Kind != SourceKind.Record || change.Kind != SourceKind.Record) return change;
        var fields = old.Fields.ToList();
        foreach (var field in change.Fields)
        {
            // Only a change that is a step of a path has its names split; otherwise a name is
            // taken whole as the key.
            var (name, below) = change.IsStep ? SourcePath.Split(field.Name, field.Value) : (field.Name, field.Value);
            int at = fields.FindIndex(known => known.Name == name);
            if (at < 0) fields.Add(new SourceField(name, field.Line, below));
            else fields[at] = fields[at] with { Value = itemForm.Change(fields[at].Value, below, reading) };
        }
        return old.With([.. fields]);
    }

    public override JsonObject Describe(SchemaWriter schema) =>
        new() { ["type"] = "object", ["additionalProperties"] = itemForm.Describe(schema) };

    private bool IsValue => type.GenericTypeArguments[1].IsValueType;

    /// <summary>
    /// Field names are texts, so one like "10" is offered to keyForm as the number 10, with its
    /// text kept beside it.
    /// </summary>
    private static SourceValue Key(string file, int line, string name) =>
        double.TryParse(name, CultureInfo.InvariantCulture, out double number)
            ? new SourceValue(file, line, SourceKind.Number) { Number = number, Text = name }
            : new SourceValue(file, line, SourceKind.Text) { Text = name };
}
