using System.Reflection;

namespace Engine.Injection;

/// <summary>
/// One row of the bindings: one instance, which serves its own type and every interface of it. It is disposed of with its container.
/// </summary>
public sealed class Binding(Type type)
{
    private object[] _arguments = [];
    private object? _instance;
    private bool _isBeingMade;

    internal string? Key { get; init; }
    internal Func<Container, object>? Make { get; init; }
    internal bool IsAtOnce { get; private set; }
    internal Type Type => type;

    /// <summary>Constructor arguments that are not injected, found by their types.</summary>
    public Binding With(params object[] arguments)
    {
        _arguments = arguments;
        return this;
    }

    /// <summary>Created as soon as the container stands, not when first needed.</summary>
    public Binding AtOnce()
    {
        IsAtOnce = true;
        return this;
    }

    /// <summary>Made when it is first asked for. Its fields are filled when it is known already: so services may need each other.</summary>
    internal object InstanceFor(Container container)
    {
        if (_instance != null) return _instance;
        if (_isBeingMade) throw new InvalidOperationException($"{type.Name} needs itself to be made.");
        _isBeingMade = true;
        try
        {
            _instance = Make?.Invoke(container) ?? Construct(container);
        }
        finally
        {
            _isBeingMade = false;
        }
        container.Keep(_instance);
        return _instance;
    }

    /// <summary>Each parameter gets the first argument left that fits its type, or else a service.</summary>
    internal object Construct(Container container)
    {
        var constructor = type.GetConstructors().Single();
        var left = new List<object>(_arguments);
        object?[] values = Array.ConvertAll(constructor.GetParameters(), parameter =>
        {
            int fitting = left.FindIndex(parameter.ParameterType.IsInstanceOfType);
            if (fitting < 0) return ServiceFor(parameter, container);
            object argument = left[fitting];
            left.RemoveAt(fitting);
            return argument;
        });
        return constructor.Invoke(BindingFlags.DoNotWrapExceptions, binder: null, values, culture: null);
    }

    private object? ServiceFor(ParameterInfo parameter, Container container) =>
        container.TryResolve(parameter.ParameterType) ?? (parameter.HasDefaultValue ? parameter.DefaultValue
            : throw new InvalidOperationException(
                $"{type.Name} needs {parameter.ParameterType.Name} '{parameter.Name}', which nothing provides."));
}
