namespace Engine.Injection;

/// <summary>
/// Knows who serves which type, creates them when first needed, and fills their injected fields. A child falls back to its parent.
/// </summary>
public sealed class Container : IDisposable
{
    /// <summary>Who serves each type, in the order of binding. Where one is asked for, it is the last.</summary>
    private readonly Dictionary<(Type, string?), List<Binding>> _serving = [];

    /// <summary>What ends with the container, in the order in which it was made.</summary>
    private readonly List<IDisposable> _kept = [];

    private Container(Container? parent, Action<Bindings>? bind)
    {
        Parent = parent;
        var bindings = new Bindings();
        bind?.Invoke(bindings);
        foreach (var binding in bindings.All)
        {
            Add(binding.Type, binding);
            if (!binding.Type.IsInterface) Array.ForEach(binding.Type.GetInterfaces(), served => Add(served, binding));
        }
        foreach (var binding in bindings.All)
            if (binding.IsAtOnce) TryResolve(binding.Type, binding.Key);
    }

    public Container? Parent { get; }

    public static Container Build(Action<Bindings>? bind = null) => new(null, bind);

    public Container CreateChild(Action<Bindings>? bind = null) => new(this, bind);

    public T Resolve<T>(string? id = null) where T : notnull => (T)(TryResolve(typeof(T), id)
        ?? throw new InvalidOperationException($"Nothing provides {typeof(T).Name}{(id == null ? "" : $" \"{id}\"")}."));

    public T? TryResolve<T>(string? id = null) where T : class => (T?)TryResolve(typeof(T), id);

    public object? TryResolve(Type type, string? id = null) =>
        _serving.TryGetValue((type, id), out var serving) ? serving[^1].InstanceFor(this)
        : type == typeof(Container) ? this
        : Parent?.TryResolve(type, id);

    /// <summary>Everyone bound under the type, in the order of binding.</summary>
    public IReadOnlyList<T> ResolveAll<T>() =>
        _serving.TryGetValue((typeof(T), null), out var serving)
            ? [.. Parent?.ResolveAll<T>() ?? [], .. serving.Select(binding => (T)binding.InstanceFor(this))]
            : Parent?.ResolveAll<T>() ?? [];

    /// <summary>Fills the injected fields of something that the container did not make.</summary>
    public void Inject(object target) => InjectedFields.Fill(target, TryResolve);

    /// <summary>An object whose constructor takes the arguments by type and the rest from here. It belongs to the caller.</summary>
    public T Create<T>(params object[] arguments) where T : notnull
    {
        object made = new Binding(typeof(T)).With(arguments).Construct(this);
        Inject(made);
        return (T)made;
    }

    /// <summary>Those made last go first, since they may need the others.</summary>
    public void Dispose()
    {
        for (int i = _kept.Count - 1; i >= 0; i--) _kept[i].Dispose();
        _kept.Clear();
    }

    internal void Keep(object made)
    {
        if (made is IDisposable disposable) _kept.Add(disposable);
        Inject(made);
    }

    private void Add(Type served, Binding binding)
    {
        if (_serving.TryGetValue((served, binding.Key), out var others)) others.Add(binding);
        else _serving.Add((served, binding.Key), [binding]);
    }
}
