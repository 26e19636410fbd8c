/*
 * Answers Autofac, parameter by parameter, whether an explicit argument fits, by replaying the
 * whole matching on a fresh copy of the arguments each time.
 */
using System.Diagnostics.CodeAnalysis;
using System.Reflection;
using Autofac;
using Autofac.Core;

namespace Engine.Injection;

/// <summary>Gives each constructor parameter the first argument left that fits its type.</summary>
internal sealed class TypedArguments(object[] arguments) : Parameter
{
    public override bool CanSupplyValue(ParameterInfo parameter, IComponentContext context, [NotNullWhen(true)] out Func<object?>? valueProvider)
    {
        var left = new List<object>(arguments);
        valueProvider = null;
        // With (string a, string b) and arguments "x", "y", a takes "x" out of the list, so b gets
        // "y".
        foreach (var other in ((MethodBase)parameter.Member).GetParameters())
        {
            int fitting = left.FindIndex(other.ParameterType.IsInstanceOfType);
            if (fitting < 0) continue;
            object argument = left[fitting];
            if (other.Position == parameter.Position) valueProvider = () => argument;
            left.RemoveAt(fitting);
        }
        return valueProvider != null;
    }
}
