using System.Text.Json;
using System.Text.Json.Serialization.Metadata;
using Engine.Content;

namespace Talvik.Common.Data;

/// <summary>Lets JSON hold exactly what content files hold of an object: its public and authored fields, and no property.</summary>
public sealed class FieldContractResolver : DefaultJsonTypeInfoResolver
{
    public static IReadOnlyList<AuthoredField> GetSerializableMembers(Type objectType) => AuthoredField.Of(objectType);

    public override JsonTypeInfo GetTypeInfo(Type type, JsonSerializerOptions options)
    {
        var info = base.GetTypeInfo(type, options);
        if (info.Kind != JsonTypeInfoKind.Object) return info;
        info.Properties.Clear();
        foreach (var field in GetSerializableMembers(type))
        {
            var property = info.CreateJsonPropertyInfo(field.Type, field.Name);
            property.Get = field.Field.GetValue;
            property.Set = field.Field.SetValue;
            info.Properties.Add(property);
        }
        return info;
    }
}
