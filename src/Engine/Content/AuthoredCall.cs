using System.Reflection;
using Engine.Diagnostics;
using Engine.Objects;

namespace Engine.Content;

/// <summary>A method or property of something in the scene, with the value that it is given.</summary>
public sealed class AuthoredCall
{
    [Authored] private object? _target;
    [Authored] private string _method = "";
    [Authored] private object? _argument;

    private AuthoredCall()
    {
    }

    internal AuthoredCall(object target, string method, object? argument) => (_target, _method, _argument) = (target, method, argument);

    public void Invoke()
    {
        if (_target is null or Behaviour { IsDestroyed: true } or SceneObject { IsDestroyed: true }) return;
        try
        {
            var method = Find(_target.GetType(), _method)!;
            method.Invoke(_target, method.GetParameters().Length == 0 ? null : [_argument]);
        }
        catch (TargetInvocationException exception)
        {
            Log.Exception(exception.InnerException!, _target);
        }
    }

    /// <summary>A public method that takes one value or none, or the setter of a property.</summary>
    internal static MethodInfo? Find(Type type, string name) =>
        Callable(type).FirstOrDefault(method => method.Name == name)
        ?? Callable(type).FirstOrDefault(method => method.Name == "set_" + name);

    internal static IEnumerable<MethodInfo> Callable(Type type) =>
        type.GetMethods(BindingFlags.Instance | BindingFlags.Public)
            .Where(method => !method.IsGenericMethod && method.GetParameters().Length <= 1 && method.DeclaringType != typeof(object));
}
