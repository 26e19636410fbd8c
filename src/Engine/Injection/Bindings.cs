namespace Engine.Injection;

/// <summary>A list of who serves what, to be read like a table. Its order is the order of everything that is asked for in bulk.</summary>
public sealed class Bindings
{
    private readonly List<Binding> _all = [];

    internal IReadOnlyList<Binding> All => _all;

    /// <summary>One instance for the whole container, under its own type.</summary>
    public Binding Single<T>(string? id = null) where T : notnull => Add(new Binding(typeof(T)) { Key = id });

    /// <summary>This very instance or value.</summary>
    public Binding Value<T>(T value, string? id = null) where T : notnull => Add(new Binding(typeof(T)) { Key = id, Make = _ => value });

    /// <summary>One instance, made by the function when first needed.</summary>
    public Binding Made<T>(Func<Container, T> make, string? id = null) where T : notnull =>
        Add(new Binding(typeof(T)) { Key = id, Make = container => make(container) });

    private Binding Add(Binding binding)
    {
        _all.Add(binding);
        return binding;
    }
}
