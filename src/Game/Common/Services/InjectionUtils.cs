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
        get => Own.Container ?? throw new InvalidOperationException("The game's services have not been started.");
        set => Own.Container = value;
    }

    private static Started Own => GameLoop.Current.Own(static _ => new Started());

    /// <summary>The active scene's container, which falls back to the project's.</summary>
    public static Container GetContainer() => GameLoop.Current.Scenes.Active?.Container ?? ProjectContainer;

    private sealed class Started
    {
        public Container? Container;
    }
}
