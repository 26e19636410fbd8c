using System.Reflection;
using Engine.Content.Loading;
using Engine.Content.Source;

namespace Engine.Content.Forms;

/// <summary>One of an enumeration's names; several in a list where they may be combined.</summary>
internal sealed class ChoiceForm(Type type) : ValueForm
{
    private readonly bool _canCombine = type.GetCustomAttribute<FlagsAttribute>() != null;

    public override object? Read(SourceValue written, Reading reading)
    {
        if (written.Kind != SourceKind.List || !_canCombine) return ReadOne(written, reading);
        long all = 0;
        foreach (var item in written.Items)
            if (ReadOne(item, reading) is { } one) all |= Convert.ToInt64(one);
        return Enum.ToObject(type, all);
    }

    private object? ReadOne(SourceValue written, Reading reading)
    {
        string[] names = Enum.GetNames(type);
        if (written.Kind == SourceKind.Text && names.Contains(written.Text)) return Enum.Parse(type, written.Text);
        string choice = written.Kind != SourceKind.Text ? "" : Suggestion.For(written.Text, names);
        if (choice.Length == 0) choice = $": one of {string.Join(", ", names)}";
        reading.Report(written, $"{reading.Here} needs a {type.Name}, not {written}{choice}");
        return null;
    }
}
