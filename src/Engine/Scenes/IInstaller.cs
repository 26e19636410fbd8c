using Engine.Injection;

namespace Engine.Scenes;

/// <summary>
/// Adds to the container of its scene before anything there is created. Its own injected fields come from the parent container.
/// </summary>
public interface IInstaller
{
    void Install(Bindings bind);
}
