using Engine.Injection;
using Engine.Objects;

namespace Talvik.Common.Objects;

/// <summary>A pool of copies of a template, served by a container.</summary>
/// <param name="parent">The object under which new copies are created.</param>
public class InjectAwareObjectPool<T>(Container diContainer, T template, SceneObject? parent = null) : ObjectPool<T> where T : Behaviour
{
    protected override T CreateInstance() => template.Copy(parent, diContainer);
}
