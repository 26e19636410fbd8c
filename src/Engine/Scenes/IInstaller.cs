using Engine.Injection;

namespace Engine.Scenes;

/// <summary>Adds to the container of a scene before anything of the scene is created.</summary>
public interface IInstaller
{
    void Install(Bindings bind);
}
