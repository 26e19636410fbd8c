using System.Text;
using System.Text.Json.Nodes;
using Talvik.Files;

namespace Game.Tests;

/// <summary>What discs, crashes and curious players do to a JSON file. None of these can be read as if nothing had happened.</summary>
internal static class Damage
{
    private static readonly Func<Random, string, byte[]>[] Kinds = [CutOff, FlipBits, ChangeType, Nest, Fill, (_, _) => []];

    public static byte[] Apply(int seed, string text)
    {
        var random = new Random(seed);
        return Kinds[seed % Kinds.Length](random, text);
    }

    private static byte[] CutOff(Random random, string text) => Encoding.UTF8.GetBytes(text)[..random.Next(1, text.Length - 1)];

    private static byte[] FlipBits(Random random, string text)
    {
        byte[] bytes = Encoding.UTF8.GetBytes(text);
        for (int i = 0; i < 8; i++) bytes[random.Next(bytes.Length)] ^= (byte)(1 << random.Next(7));
        bytes[random.Next(bytes.Length)] |= 0x80; // alone among plain letters this is no text
        return bytes;
    }

    /// <summary>Puts a list where there was something else, or a number where there was a list.</summary>
    private static byte[] ChangeType(Random random, string text)
    {
        var root = JsonNode.Parse(text)!;
        var values = Below(root).ToArray();
        var chosen = values[random.Next(values.Length)];
        chosen.ReplaceWith<JsonNode>(chosen is JsonArray ? 5 : new JsonArray(5));
        return Encoding.UTF8.GetBytes(root.ToJsonString());
    }

    private static byte[] Nest(Random random, string text) => Encoding.UTF8.GetBytes(new string(random.Next(2) == 0 ? '[' : '{', 100_000));

    private static byte[] Fill(Random random, string text) => new byte[random.Next(10) == 0 ? SafeFile.LargestSize + 1 : 10_000];

    private static IEnumerable<JsonNode> Below(JsonNode node)
    {
        var children = node is JsonObject fields ? fields.Select(field => field.Value) : node is JsonArray list ? list : [];
        return children.OfType<JsonNode>().SelectMany(child => Below(child).Prepend(child));
    }
}
