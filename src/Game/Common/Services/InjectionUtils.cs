using System.Diagnostics.CodeAnalysis;
using Engine.Injection;
using Engine.Loop;

namespace Talvik.Common.Services;

/// <summary>The way to the services for code that no container has made.</summary>
public static class InjectionUtils
{
    /// <summary>The services that live as long as the game. Set when the game starts.</summary>
    [AllowNull]
    public static Container ProjectContainer
    {
        get => GameLoop.Current.Services ?? throw new InvalidOperationException("The game's services have not been started.");
        set => GameLoop.Current.Services = value;
    }

    /// <summary>The active scene's container, which falls back to the project's.</summary>
    public static Container GetContainer() => GameLoop.Current.Scenes.Active?.Container ?? ProjectContainer;
}
