/*
 * Sets marked fields by reflection: Fill looks up the list for the target's runtime type, which
 * Find builds on first use, and asks the caller's function for each value.
 */
using System.Collections.Concurrent;
using System.Reflection;

namespace Engine.Injection;

/// <summary>The injected fields of a class and its bases, found out once.</summary>
internal static class InjectedFields
{
    private static readonly ConcurrentDictionary<Type, (FieldInfo Field, InjectAttribute Mark)[]> Known = new();

    public static void Fill(object target, Func<Type, string?, object?> find)
    {
        foreach (var (field, mark) in Known.GetOrAdd(target.GetType(), Find))
        {
            object? value = find(field.FieldType, mark.Id);
            // An optional field that finds nothing keeps what its initializer gave; a required one
            // throws, with the fields before it already set.
            if (value != null) field.SetValue(target, value);
            else if (!mark.Optional)
            {
                string id = mark.Id == null ? "" : $" \"{mark.Id}\"";
                throw new InvalidOperationException(
                    $"{target.GetType().Name}.{field.Name} needs {field.FieldType.Name}{id}, which nothing provides.");
            }
        }
    }

    private static (FieldInfo, InjectAttribute)[] Find(Type type)
    {
        var found = new List<(FieldInfo, InjectAttribute)>();
        // GetFields on a derived type omits the private fields of its bases, so each level is
        // asked for its own.
        for (var at = type; at != null && at != typeof(object); at = at.BaseType)
            foreach (var field in at.GetFields(
                BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
                if (field.GetCustomAttribute<InjectAttribute>() is { } mark) found.Add((field, mark));
        return [.. found];
    }
}
