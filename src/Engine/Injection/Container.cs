using Autofac;

namespace Engine.Injection;

/// <summary>
/// Knows who serves which type, creates them when first needed, and fills their injected fields. A child falls back to its parent.
/// </summary>
public sealed class Container : IDisposable
{
    private readonly ILifetimeScope _scope;

    /// <summary>The answers so far. They never change, and every spark of a fight asks for its services.</summary>
    private readonly Dictionary<(Type, string?), object?> _known = [];

    private Container(Container? parent, Action<Bindings>? bind)
    {
        Parent = parent;
        var bindings = new Bindings();
        bind?.Invoke(bindings);
        _scope = parent == null ? Root(bindings) : parent._scope.BeginLifetimeScope(builder => Register(builder, bindings));
        foreach (var binding in bindings.All)
            if (binding.IsAtOnce) TryResolve(binding.Type, binding.Key);
    }

    public Container? Parent { get; }

    public static Container Build(Action<Bindings>? bind = null) => new(null, bind);

    public Container CreateChild(Action<Bindings>? bind = null) => new(this, bind);

    public T Resolve<T>(string? id = null) where T : notnull => (T)(TryResolve(typeof(T), id)
        ?? throw new InvalidOperationException($"Nothing provides {typeof(T).Name}{(id == null ? "" : $" \"{id}\"")}."));

    public T? TryResolve<T>(string? id = null) where T : class => (T?)TryResolve(typeof(T), id);

    public object? TryResolve(Type type, string? id = null)
    {
        if (_known.TryGetValue((type, id), out object? found)) return found;
        bool isServed = id == null ? _scope.TryResolve(type, out found) : _scope.TryResolveKeyed(id, type, out found);
        return _known[(type, id)] = isServed ? found : null;
    }

    /// <summary>Everyone bound under the type, in the order of binding.</summary>
    public IReadOnlyList<T> ResolveAll<T>() => [.. _scope.Resolve<IEnumerable<T>>()];

    /// <summary>Fills the injected fields of something that the container did not make.</summary>
    public void Inject(object target) => InjectedFields.Fill(target, TryResolve);

    /// <summary>An object whose constructor takes the arguments by type and the rest from here. It belongs to the caller.</summary>
    public T Create<T>(params object[] arguments) where T : notnull
    {
        object made = new Binding(typeof(T)).With(arguments).Construct(_scope);
        Inject(made);
        return (T)made;
    }

    public void Dispose()
    {
        _scope.Dispose();
        _known.Clear();
    }

    private IContainer Root(Bindings bindings)
    {
        var builder = new ContainerBuilder();
        Register(builder, bindings);
        return builder.Build();
    }

    private void Register(ContainerBuilder builder, Bindings bindings)
    {
        builder.Register(_ => this).ExternallyOwned();
        bindings.Register(builder);
    }
}
