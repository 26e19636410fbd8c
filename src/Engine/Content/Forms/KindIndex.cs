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
            if (type.IsAbstract || type.IsInterface || type.IsEnum || type.IsGenericType || type.IsNestedPrivate || type.Name.Contains('<'))
                continue;
            if (!_byName.TryGetValue(type.Name, out var all)) _byName[type.Name] = all = [];
            all.Add(type);
        }
    }

    /// <summary>Classes are written with a capital, fields are not.</summary>
    public static bool IsKindName(string name) => name.Length > 0 && char.IsAsciiLetterUpper(name[0]);

    /// <summary>The class of this name that fits the wanted type.</summary>
    public Type? Find(string name, Type wanted)
    {
        Type? found = null;
        foreach (var type in _byName.GetValueOrDefault(name, []))
        {
            if (!wanted.IsAssignableFrom(type)) continue;
            if (found != null) return null;
            found = type;
        }
        return found;
    }

    public IEnumerable<Type> AllOf(Type wanted) => _byName.Values.SelectMany(all => all).Where(wanted.IsAssignableFrom);

    /// <summary>Why nothing was found.</summary>
    public string Explain(string name, params Type[] wanted)
    {
        var same = _byName.GetValueOrDefault(name, []).Where(type => wanted.Any(one => one.IsAssignableFrom(type))).ToArray();
        if (same.Length > 1) return $"several classes are called '{name}': {string.Join<Type>(" and ", same)}";
        return $"there is no {wanted[0].Name} of the kind '{name}'{Suggestion.For(name, wanted.SelectMany(AllOf).Select(type => type.Name))}";
    }
}
