using System.Reflection;
using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;

namespace Engine.Content.Forms;

/// <summary>
/// The classes that content files can name. It reads only their names at first: loading thousands of classes that no file names would
/// delay each start.
/// </summary>
internal sealed class KindIndex
{
    private readonly Dictionary<string, List<Kind>> _byName = [];

    public KindIndex(IEnumerable<Assembly> code)
    {
        foreach (var assembly in code.Distinct()) Add(assembly);
    }

    /// <summary>Classes are written with a capital, fields are not.</summary>
    public static bool IsKindName(string name) => name.Length > 0 && char.IsAsciiLetterUpper(name[0]);

    /// <summary>The class of this name that fits the wanted type.</summary>
    public Type? Find(string name, Type wanted)
    {
        Type? found = null;
        if (!_byName.TryGetValue(name, out var same)) return null;
        foreach (var kind in same)
        {
            if (!wanted.IsAssignableFrom(kind.Type)) continue;
            if (found != null) return null;
            found = kind.Type;
        }
        return found;
    }

    public IEnumerable<Type> AllOf(Type wanted) => _byName.Keys.SelectMany(Named).Where(wanted.IsAssignableFrom);

    /// <summary>Why nothing was found.</summary>
    public string Explain(string name, params Type[] wanted)
    {
        var same = Named(name).Where(type => wanted.Any(one => one.IsAssignableFrom(type))).ToArray();
        if (same.Length > 1) return $"several classes are called '{name}': {string.Join<Type>(" and ", same)}";
        return $"there is no {wanted[0].Name} of the kind '{name}'{Suggestion.For(name, wanted.SelectMany(AllOf).Select(type => type.Name))}";
    }

    private IEnumerable<Type> Named(string name) => _byName.GetValueOrDefault(name, []).Select(static kind => kind.Type);

    private unsafe void Add(Assembly assembly)
    {
        if (!assembly.TryGetRawMetadata(out byte* start, out int length))
            throw new ArgumentException($"{assembly} does not tell its classes.", nameof(assembly));
        var metadata = new MetadataReader(start, length);
        foreach (var handle in metadata.TypeDefinitions)
        {
            var type = metadata.GetTypeDefinition(handle);
            if ((type.Attributes & (TypeAttributes.Abstract | TypeAttributes.Interface)) != 0 || type.GetGenericParameters().Count > 0
                || (type.Attributes & TypeAttributes.VisibilityMask) == TypeAttributes.NestedPrivate) continue;
            string name = metadata.GetString(type.Name);
            if (name.Contains('<')) continue;
            if (!_byName.TryGetValue(name, out var all)) _byName[name] = all = [];
            all.Add(new Kind(assembly.ManifestModule, MetadataTokens.GetToken(handle)));
        }
    }

    /// <summary>An enum counts as well, but fits no type that content asks for.</summary>
    private sealed class Kind(Module home, int token)
    {
        public Type Type => field ??= home.ResolveType(token);
    }
}
