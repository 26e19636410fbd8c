using Autofac;
using Autofac.Builder;

namespace Engine.Injection;

/// <summary>One row of the bindings.</summary>
public sealed class Binding(Type type)
{
    private readonly List<Type> _contracts = [type];
    private object[] _arguments = [];

    internal string? Key { get; init; }
    internal Func<Container, object>? Make { get; init; }
    internal bool IsAtOnce { get; private set; }
    internal IReadOnlyList<Type> Contracts => _contracts;

    /// <summary>Serves this type as well, with the same instance.</summary>
    public Binding And<TContract>()
    {
        _contracts.Add(typeof(TContract));
        return this;
    }

    /// <summary>Serves this type instead of its own.</summary>
    public Binding Only<TContract>()
    {
        _contracts.Remove(type);
        return And<TContract>();
    }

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

    internal void Register(ContainerBuilder builder)
    {
        if (Make == null)
        {
            var registration = builder.RegisterType(type);
            if (_arguments.Length > 0) registration.WithParameter(new TypedArguments(_arguments));
            Finish(registration);
        }
        else Finish(builder.Register(context => Make(context.Resolve<Container>())));
    }

    /// <summary>Fields are filled when the instance is known already: so services may need each other.</summary>
    private void Finish<TActivator>(IRegistrationBuilder<object, TActivator, SingleRegistrationStyle> registration)
    {
        registration.SingleInstance().OnActivated(made => made.Context.Resolve<Container>().Inject(made.Instance));
        foreach (var contract in _contracts)
        {
            if (Key == null) registration.As(contract);
            else registration.Keyed(Key, contract);
        }
        if (!_contracts.Contains(typeof(IDisposable))) registration.ExternallyOwned();
    }
}
