using Engine.Injection;
using Engine.Loop;

namespace Talvik.Installers;

/// <summary>The way to the services for code that no container has made.</summary>
public static class InjectionUtils
{
    /// <summary>That of the active scene, which falls back to the project's.</summary>
    public static Container GetContainer() => GameLoop.Current.Scenes.Active?.Container ?? ProjectContext.Current.Container;
}
