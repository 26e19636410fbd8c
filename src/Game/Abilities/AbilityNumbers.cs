using System.Collections;
using System.Globalization;
using Engine.Content;
using Talvik.StatusEffects;

namespace Talvik.Abilities;

/// <summary>
/// Writes an ability's own numbers into its text, so that each level of a skill tells what it does itself. "{duration}" becomes the first
/// field of that name in its modules, "{shieldValue %}" a share, and "{modifier change}" how far a factor is from 1, in percent.
/// </summary>
public static class AbilityNumbers
{
    /// <param name="owner">An ability or a module.</param>
    public static string FillIn(string text, object owner)
    {
        string[] parts = text.Split('{', '}');
        for (int i = 1; i < parts.Length; i += 2) // every second one stood in braces
        {
            string[] words = parts[i].Split(' ');
            parts[i] = Find(owner, words[0]) is { } number ? Write(number, words.ElementAtOrDefault(1)) : $"{{{parts[i]}}}";
        }
        return string.Concat(parts);
    }

    private static string Write(float number, string? form) => form switch
    {
        "%" => Percent(number),
        "change" => Percent(MathF.Abs(number - 1)),
        _ => number.ToString("0.##", CultureInfo.InvariantCulture),
    };

    private static string Percent(float share) => (share * 100).ToString("0.#", CultureInfo.InvariantCulture) + "\u00A0%";

    private static float? Find(object owner, string name)
    {
        foreach (var field in AuthoredField.Of(owner.GetType()))
        {
            object? value = field.Field.GetValue(owner);
            float? found = value switch
            {
                int or float when field.Name == name => Convert.ToSingle(value, CultureInfo.InvariantCulture),
                AbilityModule or StatusEffectConfig => Find(value, name),
                IEnumerable modules and not string => modules.OfType<AbilityModule>().Select(module => Find(module, name))
                    .FirstOrDefault(static number => number != null),
                _ => null,
            };
            if (found != null) return found;
        }
        return null;
    }
}
