using Engine.Objects;

namespace Talvik.Common.Objects;

/// <summary>
/// The usual way from one part of an entity to another: remembers what a look-up by type found on the object, also that it found nothing.
/// </summary>
public sealed class EntityComponentCache : Behaviour
{
    private readonly Dictionary<Type, object?> _componentCache = [];

    /// <summary>The object's cache, which is added when it has none.</summary>
    public static EntityComponentCache CreateCache(Behaviour behaviour) => CreateCache(behaviour.Object);

    public static EntityComponentCache CreateCache(SceneObject target) =>
        target.Get<EntityComponentCache>() ?? target.Add<EntityComponentCache>();

    public T? GetCachedComponent<T>() where T : class
    {
        if (!_componentCache.TryGetValue(typeof(T), out object? component))
        {
            component = Object.Get<T>();
            _componentCache.Add(typeof(T), component);
        }
        return component as T;
    }

    /// <summary>Stores a component that is not on the entity's own object, or was added after a look-up.</summary>
    public void SetComponentValue<T>(T? component) where T : class => _componentCache[typeof(T)] = component;
}
