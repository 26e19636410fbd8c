/*
 * Checks small helpers for data and text one by one: identifiers, optional values, keyed lists,
 * build labels, JSON by field, type filters and free names. The tests share no state, and only the
 * identifier test needs a GameFixture, to read the problem that was reported.
 */
using System.Text.Json;
using Engine.Tests;
using Talvik.Build;
using Talvik.Common.Attributes;
using Talvik.Common.Data;
using Talvik.Common.Text;

namespace Game.Tests.Common;

public class DataTests
{
    [Fact]
    public void An_identifier_survives_being_written_and_a_broken_one_is_reported()
    {
        using var game = new GameFixture();
        SerializableGuid id = "0F8FAD5B-D9CB-469F-A165-70867728950E";
        Assert.Equal("0f8fad5b-d9cb-469f-a165-70867728950e", id.ToString());
        Assert.Equal(id, SerializableGuid.FromWritten(id.ToString()));
        // Unreadable text gives the default identifier and one reported problem, not an exception.
        Assert.Equal(default, SerializableGuid.FromWritten("nonsense"));
        Assert.Equal(["Attempted to parse invalid GUID string 'nonsense'. GUID will set to System.Guid.Empty"], game.Problems);
        game.Problems.Clear();
    }

    [Fact]
    public void A_value_that_is_off_is_kept()
    {
        var optional = SerializedOptional.DisabledWithValue(5);
        // Converting to a nullable respects the switch and gives null, while Value still returns
        // the stored 5.
        Assert.Null((int?)optional);
        Assert.Equal(5, optional.Value);
        Assert.Equal(5, (int?)new SerializedOptional<int>(5));
    }

    [Fact]
    public void The_first_of_two_definitions_with_one_key_is_found()
    {
        // Keys are first letters and case counts: "Ash" has the key A, so a finds "ale", which
        // stands before "arm".
        var words = new Words().With("contents", new List<string> { "Ash", "ale", "arm", "bow" });
        Assert.Equal("ale", words.GetValue('a'));
        Assert.Null(words.GetValue('z'));
    }

    /// <summary>
    /// The third name in a path is dropped, and a stream without leading slashes is used whole. A
    /// shelf of 0 is left out. A changelist of 0 makes the build Local, whatever its stream and
    /// shelf say.
    /// </summary>
    [Theory]
    [InlineData("//game/main/feature", 12345, 0, "main@12345-Release")]
    [InlineData("//game/main", 12345, 678, "main@12345+678-Release")]
    [InlineData("elsewhere", 1, 0, "elsewhere@1-Release")]
    [InlineData("//game/main", 0, 678, "Local-Release")]
    public void A_build_is_told_in_one_word(string stream, int changelist, int shelf, string label)
    {
        var build = new BuildInfo { Stream = stream, Changelist = changelist, Shelf = shelf, Flavour = "Release" };
        Assert.Equal(label, build.ToDisplayString());
    }

    [Fact]
    public void Json_holds_the_authored_fields_alone()
    {
        var options = new JsonSerializerOptions { TypeInfoResolver = new FieldContractResolver() };
        // The timestamp is kept in whole seconds, so the 678 milliseconds are lost.
        var build = new BuildInfo { Timestamp = new DateTime(2030, 2, 1, 15, 4, 5, 678, DateTimeKind.Utc), Changelist = 7 };
        string json = JsonSerializer.Serialize(build, options);
        Assert.Equal("""{"timestamp":1896188645,"changelist":7,"stream":"Unknown","shelf":0,"flavour":"Invalid"}""", json);
        Assert.Equal("Timestamp: 1896188645 (02/01/2030 15:04:05 UTC), Changelist: 7, Stream: Unknown, Shelf: 0",
            JsonSerializer.Deserialize<BuildInfo>(json, options)!.ToString());
    }

    [Fact]
    public void Kinds_are_offered_by_what_they_are_and_named_without_their_ending()
    {
        // A type must pass all three conditions. StringReader is in the right namespace but is no
        // Stream.
        var choice = new SelectImplementationAttribute(typeof(Stream))
        { NamespaceRegex = "^System.IO$", ExtraConstraints = [typeof(IAsyncDisposable)], LabelRemoveTrail = "Stream" };
        Assert.True(choice.Filter(typeof(MemoryStream)));
        Assert.False(choice.Filter(typeof(StringReader)));
        Assert.False(choice.Filter(null));
        Assert.Equal("Memory", choice.GetLabelName(typeof(MemoryStream)));
        // The ending is still removed, and the label is what the group captures: "Memory" becomes
        // "ory".
        choice.DisplayNameRegex = "^Mem(.*)$";
        Assert.Equal("ory", choice.GetLabelName(typeof(MemoryStream)));
    }

    /// <summary>
    /// Tree and Tree1 are taken, so the count goes on to 2.
    /// </summary>
    [Fact]
    public void A_taken_name_gets_the_first_free_number() =>
        Assert.Equal("Tree2", UniqueStringGeneration.GenerateWithNumericSuffix("Tree", name => name is "Tree" or "Tree1"));

    private sealed class Words : Database<char?, string>
    {
        /// <summary>
        /// Needs a value with at least one character; an empty one would throw.
        /// </summary>
        public override char? GetKey(string value) => value[0];
    }
}
