using System.Text.Json;
using System.Text.Json.Serialization;

namespace Engine.Painting.Looks;

/// <summary>Reads a single colour in the forms of a shade, of which it takes the top.</summary>
internal sealed class RgbaConverter(ShadeConverter shades) : JsonConverter<Rgba>
{
    public override Rgba Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
        shades.Read(ref reader, typeof(Shade), options).Top;

    public override void Write(Utf8JsonWriter writer, Rgba value, JsonSerializerOptions options) => throw new NotSupportedException();
}
