using System.Text.RegularExpressions;

namespace Game.Tests.Startup;

/// <summary>The layout of src/Game, as the README describes it.</summary>
public class HouseRulesTests
{
    private static readonly string Root = Path.GetFullPath(Path.Combine(Play.Content, "..", "src", "Game"));

    private static readonly Source[] Sources = [.. Directory.GetFiles(Root, "*.cs", SearchOption.AllDirectories).Select(Source.Read)];

    [Fact]
    public void A_namespace_is_one_feature_and_one_folder()
    {
        var named = Sources.Where(static file => file.Namespace.StartsWith("Talvik", StringComparison.Ordinal)).ToArray();
        Assert.Empty(named.Where(static file => file.Namespace != NamespaceOf(file.Folders)).Select(static file => file.Path));
        Assert.Empty(named.GroupBy(static file => file.Namespace)
            .Where(static files => files.DistinctBy(static file => file.Area).Count() > 1).Select(static files => files.Key));
    }

    [Fact]
    public void No_area_names_one_above_it()
    {
        var areaOf = Sources.DistinctBy(static file => file.Namespace)
            .ToDictionary(static file => file.Namespace, static file => file.Area);
        string[] breaches =
        [
            .. from file in Sources
               from used in file.Uses
               where areaOf.TryGetValue(used, out string? area) && !MayName(file.Area, area)
               select $"{file.Path} names {used}",
        ];
        Assert.Equal("", string.Join('\n', breaches));
    }

    private static bool MayName(string area, string used) => area == used || area switch
    {
        "Startup" => true,
        "DebugTools" => used != "Startup",
        "Screens" => used is not ("Startup" or "DebugTools"),
        "Platform" or "UI" => used is "Common" or "Platform" or "UI",
        "Common" => false,
        _ => used is not ("Screens" or "DebugTools" or "Startup"),
    };

    private static string NamespaceOf(string[] folders) => folders switch
    {
        [("Abilities" or "UI") and var area, ..] => $"Talvik.{area}",
        [("Screens" or "Presentation" or "DebugTools" or "Common") and var area, var feature, ..] => $"Talvik.{area}.{feature}",
        [_, var feature, ..] => $"Talvik.{feature}",
        _ => "a feature's folder",
    };

    private sealed record Source(string Path, string Namespace, string[] Uses)
    {
        public string[] Folders => Path.Split('/')[..^1];
        public string Area => Folders[0];

        public static Source Read(string file)
        {
            string text = File.ReadAllText(file);
            return new Source(System.IO.Path.GetRelativePath(Root, file).Replace('\\', '/'),
                Regex.Match(text, @"^namespace ([\w.]+)", RegexOptions.Multiline).Groups[1].Value,
                [.. Regex.Matches(text, @"^using (Talvik[\w.]+);", RegexOptions.Multiline).Select(static match => match.Groups[1].Value)]);
        }
    }
}
