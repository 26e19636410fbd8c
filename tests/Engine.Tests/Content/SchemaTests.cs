/*
 * Writes the JSON schema for the kinds in this assembly and spot-checks what an editor would draw
 * from it: the kinds on offer, a description, a range and the type of list items.
 */
using System.Text.Json.Nodes;
using Engine.Content.Schema;

namespace Engine.Tests.Content;

public class SchemaTests
{
    [Fact]
    public void Editors_learn_kinds_fields_ranges_and_their_comments()
    {
        var schema = JsonNode.Parse(ContentSchema.Write([typeof(Spell).Assembly]))!["definitions"]!;
        var spell = schema["Engine.Tests.Content.Spell"]!["properties"]!;

        Assert.Equal("#/definitions/Engine.Tests.Content.Spell",
            (string?)schema["any-Engine.Content.Asset"]!["properties"]!["Spell"]!["$ref"]);
        // This text is the summary comment above the field _pause, and the 60 below is its Max, so
        // changing either in Spell breaks this test.
        Assert.Equal("Seconds until it can be cast again.", (string?)spell["pause"]!["description"]);
        Assert.Equal(60, (int)spell["pause"]!["allOf"]![0]!["maximum"]!);
        Assert.Equal("#/definitions/any-Engine.Tests.Content.SpellStep", (string?)spell["steps"]!["items"]!["$ref"]);
        Assert.NotNull(schema["any-Engine.Tests.Content.SpellStep"]!["properties"]!["Strike"]);
    }
}
