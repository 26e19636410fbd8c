namespace Talvik.Common.Text;

public static class ReflectionUtils
{
    /// <summary>The type itself, then its bases, ending before the given ancestor.</summary>
    public static IEnumerable<Type> GetTypeHierarchy(Type type, Type? stopAtAncestor = null)
    {
        yield return type;
        for (var at = type.BaseType; at != null && at != stopAtAncestor; at = at.BaseType) yield return at;
    }
}
