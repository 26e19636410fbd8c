using System.Collections.Concurrent;
using System.Reflection;
using System.Text.Json;

namespace Engine.Content;

/// <summary>A field that is filled from content files and taken over by copies; all others begin fresh.</summary>
public sealed class AuthoredField
{
    private static readonly ConcurrentDictionary<Type, AuthoredField[]> Known = new();

    private static readonly AuthoredAttribute Unmarked = new();

    private AuthoredField(FieldInfo field, AuthoredAttribute? mark)
    {
        Field = field;
        Mark = mark ?? Unmarked;
        Name = JsonNamingPolicy.CamelCase.ConvertName(field.Name.TrimStart('_')); // XPRequired is xpRequired
    }

    public FieldInfo Field { get; }

    /// <summary>The field's name as content files write it.</summary>
    public string Name { get; }
    public Type Type => Field.FieldType;

    /// <summary>What the field demands of its value.</summary>
    public AuthoredAttribute Mark { get; }

    /// <summary>Those of the base classes come first.</summary>
    public static IReadOnlyList<AuthoredField> Of(Type type) => Known.GetOrAdd(type, Find);

    private static AuthoredField[] Find(Type type)
    {
        if (type.IsPrimitive || type.IsEnum || type == typeof(string) || type == typeof(object)
            || type.Namespace?.StartsWith("System", StringComparison.Ordinal) == true)
            return [];
        const BindingFlags Own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        var found = type.GetFields(Own)
            .Select(field => (Field: field, Mark: field.GetCustomAttribute<AuthoredAttribute>()))
            .Where(f => f.Mark != null || f.Field is { IsPublic: true, IsInitOnly: false })
            .Select(f => new AuthoredField(f.Field, f.Mark));
        return type.BaseType == null ? [.. found] : [.. Of(type.BaseType), .. found];
    }
}
