using Engine.Injection;
using Engine.Scenes;

namespace Talvik.Installers;

/// <summary>Gives a scene a container of its own, without adding anything to it.</summary>
public sealed class SceneLoaderInstaller : IInstaller
{
    public void Install(Bindings bind)
    {
    }
}
