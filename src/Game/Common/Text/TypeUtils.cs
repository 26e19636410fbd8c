using System.Reflection;

namespace Talvik.Common.Text;

public static class TypeUtils
{
    /// <summary>The constants of exactly this type that a class declares or inherits.</summary>
    public static List<T> GetAllPublicConstantValues<T>(Type type) => [.. type
        .GetFields(BindingFlags.Public | BindingFlags.Static | BindingFlags.FlattenHierarchy)
        .Where(static field => field is { IsLiteral: true, IsInitOnly: false } && field.FieldType == typeof(T))
        .Select(static field => (T)field.GetRawConstantValue()!)];
}
