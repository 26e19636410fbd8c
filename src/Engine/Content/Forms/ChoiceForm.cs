/*
 * Reads enumeration values by their exact names and describes those names for the schema. A single
 * name goes straight to `ReadOne`; a list, where the type has the flags mark, goes there item by
 * item and is combined.
 */
using System.Reflection;
using System.Text.Json.Nodes;
using Engine.Content.Loading;
using Engine.Content.Schema;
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
        // Names with the values 1 and 4 give 5. An item that cannot be read is reported and adds
        // nothing, and an empty list gives 0.
        foreach (var item in written.Items)
            if (ReadOne(item, reading) is { } one) all |= Convert.ToInt64(one);
        return Enum.ToObject(type, all);
    }

    private object? ReadOne(SourceValue written, Reading reading)
    {
        string[] names = Enum.GetNames(type);
        // The look among the names comes first because `Enum.Parse` would also take numbers such
        // as "3".
        if (written.Kind == SourceKind.Text && names.Contains(written.Text)) return Enum.Parse(type, written.Text);
        string choice = written.Kind != SourceKind.Text ? "" : Suggestion.For(written.Text, names);
        if (choice.Length == 0) choice = $": one of {string.Join(", ", names)}";
        reading.Report(written, $"{reading.Here} needs a {type.Name}, not {written}{choice}");
        return null;
    }

    public override JsonObject Describe(SchemaWriter schema) => schema.Refer(type, () =>
    {
        var one = new JsonObject { ["enum"] = new JsonArray([.. Enum.GetNames(type).Select(name => JsonValue.Create(name))]) };
        // The clone is needed because a JSON node can have only one parent.
        if (_canCombine)
            one = new JsonObject { ["anyOf"] = new JsonArray(one, new JsonObject { ["type"] = "array", ["items"] = one.DeepClone() }) };
        return one;
    });
}
