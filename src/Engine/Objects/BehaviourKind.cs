using System.Collections.Concurrent;
using System.Reflection;

namespace Engine.Objects;

/// <summary>What a class of behaviours takes part in, found out once: only those that have something to do are called each frame.</summary>
internal sealed class BehaviourKind
{
    private static readonly ConcurrentDictionary<Type, BehaviourKind> Known = new();

    private BehaviourKind(Type type)
    {
        HasFrame = Overrides(type, nameof(Behaviour.OnFrame));
        HasLateFrame = Overrides(type, nameof(Behaviour.OnLateFrame));
        IsPlaced = Overrides(type, nameof(Behaviour.OnPlacing));
    }

    public bool HasFrame { get; }
    public bool HasLateFrame { get; }
    public bool IsPlaced { get; }

    public static BehaviourKind Of(Type type) => Known.GetOrAdd(type, static t => new BehaviourKind(t));

    private static bool Overrides(Type type, string method) =>
        type.GetMethod(method, BindingFlags.Instance | BindingFlags.NonPublic | BindingFlags.Public)!.DeclaringType != typeof(Behaviour);
}
