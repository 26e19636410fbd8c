using System.Text.Json.Nodes;
using Engine.Content.Loading;
using Engine.Content.Schema;
using Engine.Content.Source;

namespace Engine.Content.Forms;

/// <summary>A value without parts that others could change.</summary>
/// <param name="expected">What an author has to write, as in "needs ...".</param>
/// <param name="types">As schemas call them.</param>
/// <param name="read">Gives nothing for what does not fit.</param>
internal sealed class SimpleForm(string expected, string types, Func<SourceValue, object?> read) : ValueForm
{
    public override object? Read(SourceValue written, Reading reading)
    {
        object? value = read(written);
        if (value == null) reading.Report(written, $"{reading.Here} needs {expected}, not {written}");
        return value;
    }

    public override JsonObject Describe(SchemaWriter schema)
    {
        string[] all = types.Split(' ');
        var described = new JsonObject
        {
            ["type"] = all.Length == 1
            ? all[0]
            : new JsonArray([.. all.Select(type => JsonValue.Create(type))])
        };
        if (types == "array" || all.Length > 1) described["description"] = expected;
        return described;
    }
}
