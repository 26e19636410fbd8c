using Engine.Content;

namespace Game.Tests;

internal static class Authored
{
    /// <summary>Fills an authored field as a content file would.</summary>
    public static T With<T>(this T target, string field, object? value) where T : notnull
    {
        AuthoredField.Of(target.GetType()).Single(authored => authored.Name == field).Field.SetValue(target, value);
        return target;
    }
}
