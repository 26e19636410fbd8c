using System.Text.Json.Nodes;
using Engine.Content.Loading;
using Engine.Content.Schema;
using Engine.Content.Source;

namespace Engine.Content.Forms;

/// <summary>
/// An object, or something that sits on one: by its path in the same tree, by the name of a template, or as a template written in place.
/// </summary>
internal sealed class PartForm(Type type) : ValueForm
{
    public override object? Read(SourceValue written, Reading reading)
    {
        if (written.Kind == SourceKind.Text) return reading.Refer(type, written);
        if (written.Kind == SourceKind.Record) return reading.ReadInnerTree(type, written);
        reading.Report(written, $"{reading.Here} needs the path of a {type.Name} or the name of a template, not {written}");
        return null;
    }

    public override JsonObject Describe(SchemaWriter schema) =>
        new()
        {
            ["type"] = new JsonArray("string", "object"),
            ["description"] = $"The path of a {type.Name} in this tree, the name of a template, or a template written in place."
        };
}
