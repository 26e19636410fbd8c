using System.Reflection;
using Autofac;
using Autofac.Builder;

namespace Engine.Injection;

/// <summary>
/// One row of the bindings: one instance, which serves its own type and every interface of it. It is disposed of with its container.
/// </summary>
public sealed class Binding(Type type)
{
    private object[] _arguments = [];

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

    /// <summary>Fields are filled when the instance is known already: so services may need each other.</summary>
    internal void Register(ContainerBuilder builder)
    {
        var registration = RegistrationBuilder.ForDelegate(type,
            (context, _) => Make?.Invoke(context.Resolve<Container>()) ?? Construct(context));
        registration.SingleInstance().OnActivated(made => made.Context.Resolve<Container>().Inject(made.Instance));
        foreach (var served in (Type[])[type, .. type.IsInterface ? [] : type.GetInterfaces()])
        {
            if (Key == null) registration.As(served);
            else registration.Keyed(Key, served);
        }
        builder.RegisterComponent(registration.CreateRegistration());
    }

    /// <summary>
    /// Each parameter gets the first argument left that fits its type, or else a service. The library's own way compiles code for every
    /// constructor, which takes a fifth of a second at the start, for one call each.
    /// </summary>
    internal object Construct(IComponentContext context)
    {
        var constructor = type.GetConstructors().Single();
        var left = new List<object>(_arguments);
        object?[] values = Array.ConvertAll(constructor.GetParameters(), parameter =>
        {
            int fitting = left.FindIndex(parameter.ParameterType.IsInstanceOfType);
            if (fitting < 0) return ServiceFor(parameter, context);
            object argument = left[fitting];
            left.RemoveAt(fitting);
            return argument;
        });
        return constructor.Invoke(BindingFlags.DoNotWrapExceptions, binder: null, values, culture: null);
    }

    private object? ServiceFor(ParameterInfo parameter, IComponentContext context) =>
        context.TryResolve(parameter.ParameterType, out object? service) ? service
        : parameter.HasDefaultValue ? parameter.DefaultValue
        : throw new InvalidOperationException(
            $"{type.Name} needs {parameter.ParameterType.Name} '{parameter.Name}', which nothing provides.");
}
