/*
 * Chooses the form by which each type is read, changed and described, and keeps it for later use.
 * `Of` is the entry for the value of a field and falls back on `Choose`, which asks `Of` again for
 * inner types. Classes with fields end in a `KindForm`, which comes back here for the body once
 * the class is known.
 */
using System.Collections.Concurrent;
using Engine.Objects;

namespace Engine.Content.Forms;

/// <summary>Finds out once for each type how it is written.</summary>
internal sealed class FormIndex(KindIndex kinds)
{
    /// <summary>
    /// One class can need several forms: as a field's value, between its braces, and in a written
    /// form of its own.
    /// </summary>
    private readonly ConcurrentDictionary<Type, ValueForm> _values = new(), _bodies = new(), _texts = new();

    public KindIndex Kinds => kinds;

    /// <summary>
    /// Threads that ask at the same time may each build a form, of which one is kept, so making a
    /// form must have no effects outside it.
    /// </summary>
    public ValueForm Of(Type type) => _values.GetOrAdd(type, static (t, index) => index.Choose(t), this);

    /// <summary>What stands in the braces of a class.</summary>
    public ValueForm Body(Type type) => typeof(Template).IsAssignableFrom(type) ? Tree : Fields(type);

    public FieldsForm Fields(Type type) => (FieldsForm)_bodies.GetOrAdd(type, static (t, index) => new FieldsForm(t, index), this);

    /// <summary>For a class that has a written form of its own, beside that with braces.</summary>
    public ValueForm Text(Type type) => _texts.GetOrAdd(type,
        static (t, index) => ConvertedForm.Of(t, index) ?? (ValueForm)index.Fields(t), this);

    public TreeForm Tree => field ??= new TreeForm(this);

    /// <summary>Whether files can fill such a thing in place.</summary>
    public static bool HasBody(Type type) => !type.IsAbstract && !type.IsInterface && !IsPart(type) && !typeof(Delegate)
        .IsAssignableFrom(type) && type.Namespace?.StartsWith("System", StringComparison.Ordinal) != true;

    private static bool IsPart(Type type) =>
        type == typeof(SceneObject) || typeof(Behaviour).IsAssignableFrom(type) || typeof(Transform).IsAssignableFrom(type);

    /// <summary>
    /// The order decides: a converted class would otherwise end as a `KindForm`. For `int?[]` the
    /// result is a list whose items have the form of `int`.
    /// </summary>
    private ValueForm Choose(Type type)
    {
        if (SimpleForms.All.TryGetValue(type, out var simple)) return simple;
        if (Nullable.GetUnderlyingType(type) is { } inner) return Of(inner);
        if (type.IsEnum) return new ChoiceForm(type);
        if (IsPart(type)) return new PartForm(type);
        if (type == typeof(AuthoredCall)) return new CallForm(this);
        if (ConvertedForm.Of(type, this) is { } converted) return converted;
        if (type.IsArray) return new ListForm(type, type.GetElementType()!, Of(type.GetElementType()!));
        if (type.IsGenericType)
        {
            var parts = type.GenericTypeArguments;
            // Testing from the concrete class lets interfaces pass: `IReadOnlyDictionary` is
            // accepted here and `IReadOnlyList` below, while a `HashSet` fits neither and falls
            // through.
            if (parts.Length == 2 && typeof(Dictionary<,>).MakeGenericType(parts).IsAssignableTo(type))
                return new TableForm(type, Of(parts[0]), Of(parts[1]));
            if (parts.Length == 1 && typeof(List<>).MakeGenericType(parts).IsAssignableTo(type))
                return new ListForm(type, parts[0], Of(parts[0]));
        }
        return new KindForm(type, this);
    }
}
