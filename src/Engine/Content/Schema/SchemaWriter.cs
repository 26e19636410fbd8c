/*
 * Builds a JSON schema from the forms. Write asks the root form to describe itself; forms call
 * Refer for classes, which stores each description once under "definitions" and returns a pointer
 * to it, and Braces builds the objects with named fields.
 */
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;
using Engine.Content.Forms;

namespace Engine.Content.Schema;

/// <summary>Describes each class once; all that use it refer to that.</summary>
internal sealed class SchemaWriter(CodeComments comments)
{
    private readonly JsonObject _definitions = [];

    public CodeComments Comments => comments;

    public JsonObject Refer(Type type, Func<JsonObject> describe, string kind = "")
    {
        // Turns other characters into dashes, so "List`1[System.Int32]" ends up as
        // "List-1-System.Int32-". The kind in front keeps several descriptions of one type apart.
        string name = kind + Regex.Replace(type.ToString(), "[^\\w.]+", "-");
        if (!_definitions.ContainsKey(name))
        {
            // The null entry makes a nested Refer to the same type return a pointer instead of
            // describing it endlessly.
            _definitions[name] = null; // it may contain itself
            _definitions[name] = describe();
        }
        return new JsonObject { ["$ref"] = "#/definitions/" + name };
    }

    public JsonObject Write(ValueForm root)
    {
        // Call this once per writer: a JSON node can have only one parent, and the definitions get
        // theirs here.
        var schema = root.Describe(this);
        return new JsonObject
        {
            ["$schema"] = "http://json-schema.org/draft-07/schema#",
            ["allOf"] = new JsonArray(schema),
            ["definitions"] = _definitions
        };
    }

    /// <summary>Braces with known names. What builds on something else may also hold paths, which no schema can follow.</summary>
    /// <param name="others">A pattern for more names, and what they hold.</param>
    public static JsonObject Braces(string? description, JsonObject properties, (string Names, JsonObject Holds)? others = null)
    {
        properties["from"] = new JsonObject
        {
            ["type"] = "string",
            ["description"] = "Takes everything over from there. What stands beside it changes parts."
        };
        // Lists the names after "from" was added, so that it is allowed too.
        JsonNode names = new JsonObject { ["enum"] = new JsonArray([.. properties.Select(property => JsonValue.Create(property.Key))]) };
        if (others != null)
            names = new JsonObject { ["anyOf"] = new JsonArray(names, new JsonObject { ["pattern"] = others.Value.Names + "|:" }) };
        var braces = new JsonObject { ["type"] = "object" };
        if (description != null) braces["description"] = description;
        braces["properties"] = properties;
        if (others != null) braces["patternProperties"] = new JsonObject { [others.Value.Names] = others.Value.Holds };
        // Only objects without "from" are held to the known names.
        braces["if"] = new JsonObject { ["not"] = new JsonObject { ["required"] = new JsonArray("from") } };
        braces["then"] = new JsonObject { ["propertyNames"] = names };
        return braces;
    }
}
