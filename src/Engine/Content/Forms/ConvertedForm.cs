/*
 * Reads a value in the form of another type and then converts it. `Of` looks at the interfaces of
 * a type to find the conversion, and `Converter` binds the matching generic method to a delegate
 * that `Read` calls. Changes and the schema are left to the inner form, as the files hold only the
 * written type.
 */
using System.Globalization;
using System.Reflection;
using System.Text.Json.Nodes;
using Engine.Content.Loading;
using Engine.Content.Schema;
using Engine.Content.Source;

namespace Engine.Content.Forms;

/// <summary>A type that is made from another one, which is what files hold.</summary>
internal sealed class ConvertedForm(ValueForm written, Func<object?, object> convert) : ValueForm
{
    public override object? Read(SourceValue value, Reading reading)
    {
        int problems = reading.Reported;
        object? read = written.Read(value, reading);
        // Null can be a proper reading, so the count of reports tells whether it failed. Without
        // this check the conversion would run on a value that is already known to be wrong.
        if (reading.Reported > problems) return null;
        try
        {
            return convert(read);
        }
        catch (FormatException exception)
        {
            reading.Report(value, $"{reading.Here} cannot be {value}: {exception.Message}");
            return null;
        }
    }

    public override SourceValue Change(SourceValue old, SourceValue change, Reading reading) => written.Change(old, change, reading);

    public override JsonObject Describe(SchemaWriter schema) => written.Describe(schema);

    /// <summary>Nothing if the type is not made from another.</summary>
    public static ConvertedForm? Of(Type type, FormIndex forms)
    {
        foreach (var contract in type.GetInterfaces())
        {
            // The first type argument has to be the type itself, as the static method called later
            // belongs to it and returns it.
            if (!contract.IsGenericType || contract.GenericTypeArguments[0] != type) continue;
            if (contract.GetGenericTypeDefinition() == typeof(IWrittenAs<,>))
                return new ConvertedForm(forms.Of(contract.GenericTypeArguments[1]),
                    Converter(nameof(FromWritten), contract.GenericTypeArguments));
            // Only types directly in `System` are parsed from text; a game class with `IParsable`
            // needs `IWrittenAs` to be converted.
            if (contract.GetGenericTypeDefinition() == typeof(IParsable<>) && type.Namespace == nameof(System))
                return new ConvertedForm(forms.Of(typeof(string)), Converter(nameof(FromText), type));
        }
        return null;
    }

    /// <summary>
    /// A delegate lets a `FormatException` through as it is, where reflection's `Invoke` would wrap
    /// it and the catch in `Read` would miss it.
    /// </summary>
    private static Func<object?, object> Converter(string method, params Type[] types) =>
        typeof(ConvertedForm).GetMethod(method, BindingFlags.Static | BindingFlags.NonPublic)!.MakeGenericMethod(types)
            .CreateDelegate<Func<object?, object>>();

    private static object FromWritten<TSelf, TWritten>(object? written) where TSelf : IWrittenAs<TSelf, TWritten> =>
        TSelf.FromWritten((TWritten)written!);

    private static object FromText<T>(object? written) where T : IParsable<T> => T.Parse((string)written!, CultureInfo.InvariantCulture);
}
