/*
 * Loads a save from an early version, saves it again with the present code, and lists each old
 * value that is gone or different. Lost walks both JSON trees along the old one, pairing list
 * entries through Find and IdOf. Fields that exist only in the new file are therefore not looked
 * at.
 */
using System.Text.Json.Nodes;
using Talvik.Files;
using Talvik.Host;
using Talvik.Saves;

namespace Game.Tests.App;

public class OldJourneyTests
{
    /// <summary>Whoever renames a hero, an item or a counter would take it away from players.</summary>
    [Fact]
    public void A_journey_that_began_in_an_early_version_goes_on_without_loss()
    {
        string old = File.ReadAllText(Path.Combine(Play.Content, "../tests/Game.Tests/App/old-journey.cfg"));
        var sameEvening = new DateTime(2030, 1, 1, 21, 0, 0, DateTimeKind.Utc); // another day brings other challenges
        using var play = new Play(new WindowlessOptions(Play.Content) { Save = old, Start = sameEvening });
        play.BootUp();
        play.Service<SaveService>().Save();
        play.For(1);
        LocalFileHandler.FinishWriting();
        Assert.Equal("", string.Join('\n', Lost(JsonNode.Parse(old), JsonNode.Parse(File.ReadAllText(play.SaveFile)), "save")));
    }

    /// <summary>
    /// Yields one line per lost value, with its path: a slime count that fell would read
    /// "save.inventory.inventoryCategories[4].items[slime].quantity was 9, and is 8". A missing
    /// record or entry is passed down as null, so each non-null value below it is reported.
    /// </summary>
    private static IEnumerable<string> Lost(JsonNode? before, JsonNode? now, string place) => before switch
    {
        JsonObject record => record.SelectMany(field => Lost(field.Value, now?[field.Key], $"{place}.{field.Key}")),
        JsonArray list => list.SelectMany((entry, i) => Lost(entry, Find(entry, i, (JsonArray?)now), $"{place}[{IdOf(entry) ?? $"{i}"}]")),
        _ => JsonNode.DeepEquals(before, now) ? [] : [$"{place} was {before}, and is {now}"],
    };

    /// <summary>What has an id may stand elsewhere by now.</summary>
    private static JsonNode? Find(JsonNode? entry, int place, JsonArray? list) =>
        IdOf(entry) is { } id ? list?.FirstOrDefault(other => IdOf(other) == id) : list?.ElementAtOrDefault(place);

    /// <summary>
    /// The first of the three keys that is present wins. Entries without any, such as plain
    /// numbers, are paired by their position.
    /// </summary>
    private static string? IdOf(JsonNode? entry) =>
        entry is JsonObject record ? (record["configId"] ?? record["id"] ?? record["type"])?.ToString() : null;
}
