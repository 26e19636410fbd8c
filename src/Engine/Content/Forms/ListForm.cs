using System.Globalization;
using Engine.Content.Loading;
using Engine.Content.Source;

namespace Engine.Content.Forms;

/// <summary>Arrays and lists. A change replaces all, or single items that it names by their numbers.</summary>
internal sealed class ListForm(Type type, Type itemType, ValueForm itemForm) : ValueForm
{
    public override object? Read(SourceValue written, Reading reading)
    {
        if (written.Kind != SourceKind.List)
        {
            reading.Report(written, $"{reading.Here} needs a list, not {written}");
            return null;
        }
        var items = Array.CreateInstance(itemType, written.Items.Length);
        for (int i = 0; i < items.Length; i++) items.SetValue(reading.Read(itemForm, i.ToString(CultureInfo.InvariantCulture), written.Items[i]), i);
        return type.IsAssignableFrom(items.GetType()) ? items : Activator.CreateInstance(type, items);
    }

    public override SourceValue Change(SourceValue old, SourceValue change, Reading reading)
    {
        if (old.Kind != SourceKind.List || change.Kind != SourceKind.Record) return change;
        var items = old.Items.ToList();
        foreach (var (name, line, value) in change.Fields)
        {
            var (step, below) = SourcePath.Split(name, value);
            if (!int.TryParse(step, NumberStyles.None, CultureInfo.InvariantCulture, out int at) || at > items.Count)
                reading.Report(change.File, line, $"there is no item '{step}' to change: the list has {items.Count}, counted from 0");
            else if (at == items.Count) items.Add(below);
            else items[at] = itemForm.Change(items[at], below, reading);
        }
        return new SourceValue(old.File, old.Line, SourceKind.List) { Items = [.. items] };
    }
}
