using System.Reflection;

namespace Engine.Content.Forms;

/// <summary>The classes that content files can name.</summary>
internal sealed class KindIndex
{
    private readonly Dictionary<string, List<Type>> _byName = [];

    public KindIndex(IEnumerable<Assembly> code)
    {
        foreach (var type in code.Distinct().SelectMany(assembly => assembly.GetTypes()))
        {
            if (type.IsAbstract || type.IsInterface || type.IsEnum || type.IsGenericType || type.Name.Contains('<')) continue;
            if (!_byName.TryGetValue(type.Name, out var all)) _byName[type.Name] = all = [];
            all.Add(type);
        }
    }

    /// <summary>Classes are written with a capital, fields are not.</summary>
    public static bool IsKindName(string name) => name.Length > 0 && char.IsAsciiLetterUpper(name[0]);

    /// <summary>The class of this name that fits the wanted type.</summary>
    public Type? Find(string name, Type wanted)
    {
        if (!_byName.TryGetValue(name, out var all)) return null;
        foreach (var type in all)
            if (wanted.IsAssignableFrom(type)) return type;
        return null;
    }

    public IEnumerable<Type> AllOf(Type wanted) => _byName.Values.SelectMany(all => all).Where(wanted.IsAssignableFrom);
}
