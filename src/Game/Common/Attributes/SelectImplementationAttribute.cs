using System.Text.RegularExpressions;

namespace Talvik.Common.Attributes;

/// <summary>The field holds something of any kind that derives from a type. Says which kinds are offered, and under which names.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class SelectImplementationAttribute(Type baseType) : Attribute
{
    public Type BaseType => baseType;

    /// <summary>Patterns that an offered kind's names must match. Empty ones are ignored.</summary>
    public string? NameRegex { get; set; }
    public string? FullNameRegex { get; set; }
    public string? NamespaceRegex { get; set; }

    /// <summary>Types that an offered kind must derive from or implement as well.</summary>
    public Type[]? ExtraConstraints { get; set; }

    /// <summary>An ending that names are shown without.</summary>
    public string? LabelRemoveTrail { get; set; }

    /// <summary>Its first group is shown instead of the whole name.</summary>
    public string? DisplayNameRegex { get; set; }

    public bool Filter(Type? type) => type != null
        && (ExtraConstraints ?? []).All(constraint => constraint.IsAssignableFrom(type))
        && Matches(type.Name, NameRegex)
        && Matches(type.FullName, FullNameRegex)
        && Matches(type.Namespace, NamespaceRegex);

    public string GetLabelName(Type type)
    {
        string name = type.Name;
        if (!string.IsNullOrEmpty(LabelRemoveTrail) && name.EndsWith(LabelRemoveTrail, StringComparison.Ordinal))
            name = name[..^LabelRemoveTrail.Length];
        if (string.IsNullOrEmpty(DisplayNameRegex)) return name;
        return Regex.Match(name, DisplayNameRegex) is { Success: true } match ? match.Groups[1].Value : name;
    }

    private static bool Matches(string? name, string? pattern) =>
        name == null || string.IsNullOrEmpty(pattern) || Regex.IsMatch(name, pattern);
}
