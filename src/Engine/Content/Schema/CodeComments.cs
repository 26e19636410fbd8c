using System.Reflection;
using System.Text.RegularExpressions;
using System.Xml.Linq;

namespace Engine.Content.Schema;

/// <summary>
/// The summaries that stand above classes and fields in the code, from the documentation files that the build lays beside the assemblies.
/// </summary>
internal sealed partial class CodeComments
{
    private readonly Dictionary<string, string> _summaries = [];

    public CodeComments(IEnumerable<Assembly> code)
    {
        foreach (string file in code.Select(assembly => Path.ChangeExtension(assembly.Location, ".xml")).Where(File.Exists).Distinct())
            foreach (var member in XDocument.Load(file).Descendants("member"))
                if (member.Element("summary") is { } summary)
                    _summaries[member.Attribute("name")!.Value] = Space().Replace(summary.Value.Trim(), " ");
    }

    public string? Of(Type type) => _summaries.GetValueOrDefault("T:" + NameOf(type));

    public string? Of(FieldInfo field) => _summaries.GetValueOrDefault($"F:{NameOf(field.DeclaringType!)}.{field.Name}");

    private static string NameOf(Type type) => (type.IsGenericType ? type.GetGenericTypeDefinition() : type).FullName!.Replace('+', '.');

    [GeneratedRegex(@"\s+")]
    private static partial Regex Space();
}
