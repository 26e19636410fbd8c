/*
 * Turns a written list into an array of itemType, or into a collection built from that array. Read
 * gathers the results before it makes the array, since one written item may expand to several.
 * Change works on written values alone and hands what lies deeper in an item to itemForm, so it
 * constructs no objects.
 */
using System.Collections;
using System.Globalization;
using System.Text.Json.Nodes;
using Engine.Content.Loading;
using Engine.Content.Schema;
using Engine.Content.Source;

namespace Engine.Content.Forms;

/// <summary>
/// Arrays and lists. "heroes/*" among assets stands for all that fit from a folder, by name.
/// A change replaces all, or single items that it names by their numbers.
/// </summary>
internal sealed class ListForm(Type type, Type itemType, ValueForm itemForm, bool hasGaps = false) : ValueForm
{
    /// <summary>The same list, in which null stands for an empty item.</summary>
    public ListForm WithGaps() => new(type, itemType, itemForm, hasGaps: true);

    public override object? Read(SourceValue written, Reading reading)
    {
        if (written.Kind != SourceKind.List)
        {
            reading.Report(written, $"{reading.Here} needs a list, not {written}");
            return null;
        }
        var found = new ArrayList(written.Items.Length);
        for (int i = 0; i < written.Items.Length; i++)
        {
            var item = written.Items[i];
            // Gaps come first, or a None item would go to itemForm to be read as a value.
            if (hasGaps && item.Kind == SourceKind.None) found.Add(null);
            else if (item.Text.EndsWith("/*", StringComparison.Ordinal) && typeof(Asset).IsAssignableFrom(itemType))
                found.AddRange(reading.ReferAll(itemType, item));
            else found.Add(reading.Read(itemForm, i.ToString(CultureInfo.InvariantCulture), item));
        }
        var items = Array.CreateInstance(itemType, found.Count);
        for (int i = 0; i < items.Length; i++) items.SetValue(found[i], i);
        // An array already fits array types and interfaces such as IReadOnlyList<T>. Other types,
        // such as List<T>, need a constructor that takes the array as its one argument.
        return type.IsAssignableFrom(items.GetType()) ? items : Activator.CreateInstance(type, items);
    }

    public override SourceValue Change(SourceValue old, SourceValue change, Reading reading)
    {
        if (old.Kind != SourceKind.List || change.Kind != SourceKind.Record) return change;
        var items = old.Items.ToList();
        foreach (var field in change.Fields)
        {
            var (step, below) = SourcePath.Split(field.Name, field.Value);
            // NumberStyles.None refuses signs and spaces, so "-1" is reported. With 3 items, "2"
            // changes the last, "3" appends and "4" is reported, unless a "3" before it has
            // already made the list longer.
            if (!int.TryParse(step, NumberStyles.None, CultureInfo.InvariantCulture, out int at) || at > items.Count)
                reading.Report(field, $"there is no item '{step}' to change: the list has {items.Count}, counted from 0");
            else if (at == items.Count) items.Add(below);
            else items[at] = itemForm.Change(items[at], below, reading);
        }
        return new SourceValue(old.File, old.Line, SourceKind.List) { Items = [.. items] };
    }

    public override JsonObject Describe(SchemaWriter schema) => new() { ["type"] = "array", ["items"] = itemForm.Describe(schema) };
}
