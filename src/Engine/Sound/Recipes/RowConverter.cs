/*
 * Builds objects from JSON number rows by reflection, so that a row type needs no converter of its
 * own. The serializer asks the factory about a type; if it bears the attribute, the factory closes
 * the nested converter over it. That one reads the numbers, calls the first public constructor
 * they fit, and turns a misfit into a JsonException.
 */
using System.Reflection;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Engine.Sound.Recipes;

/// <summary>Reads every type with a <see cref="RowAttribute"/>: numbers for its constructor; one alone needs no brackets.</summary>
internal sealed class RowConverter : JsonConverterFactory
{
    public override bool CanConvert(Type type) => type.IsDefined(typeof(RowAttribute), false);

    public override JsonConverter CreateConverter(Type type, JsonSerializerOptions options) =>
        (JsonConverter)Activator.CreateInstance(typeof(Converter<>).MakeGenericType(type))!;

    private sealed class Converter<T> : JsonConverter<T>
    {
        public override T Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
        {
            float[] numbers = reader.TokenType == JsonTokenType.Number
                ? [reader.GetSingle()]
                : JsonSerializer.Deserialize<float[]>(ref reader, options)!;
            try
            {
                // FromTo shows the search: [0.5] leaves its two-number constructor short, so the
                // one-number constructor takes it.
                foreach (var constructor in type.GetConstructors())
                    if (Arguments(constructor.GetParameters(), numbers) is { } arguments)
                        return (T)constructor.Invoke(BindingFlags.DoNotWrapExceptions, null, arguments, null);
            }
            catch (FormatException error)
            {
                throw new JsonException(error.Message, error);
            }
            string wanted = string.Join(", ", type.GetConstructors()[0].GetParameters().Select(parameter => parameter.Name));
            throw new JsonException($"Expected [{wanted}], found {numbers.Length} of them.");
        }

        public override void Write(Utf8JsonWriter writer, T value, JsonSerializerOptions options) => throw new NotSupportedException();

        private static object?[]? Arguments(ParameterInfo[] parameters, float[] numbers)
        {
            // Such a constructor gets the row at any length and must check it itself.
            if (parameters.Length == 1 && parameters[0].ParameterType == typeof(float[])) return [numbers];
            // Vibrato accepts [5, 0.3] and gets Delay 0; [5] lacks Semitones, which has no
            // default, and [5, 0.3, 0, 1] is too long.
            if (numbers.Length > parameters.Length || parameters.Skip(numbers.Length).Any(parameter => !parameter.HasDefaultValue))
                return null;
            return [.. parameters.Select((parameter, i) => i < numbers.Length ? numbers[i] : parameter.DefaultValue)];
        }
    }
}
