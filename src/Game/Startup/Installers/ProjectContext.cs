using Engine.Injection;
using Engine.Loop;
using Talvik.Common.Services;
using Talvik.Saves;

namespace Talvik.Installers;

/// <summary>The services of the running game. They are all there before the first is initialised, and are moved in every frame.</summary>
public sealed class ProjectContext : IDisposable
{
    private readonly GameLoop _loop = GameLoop.Current;
    private readonly IReadOnlyList<ITickable> _ticked;

    public ProjectContext(Action<Bindings> bind)
    {
        InjectionUtils.ProjectContainer = Container = Container.Build(bind);
        var initialised = Container.ResolveAll<IInitializable>();
        _ticked = Container.ResolveAll<ITickable>();
        Container.ResolveAll<IDisposable>(); // whoever has something to let go of listens from the start
        foreach (var service in initialised) service.Initialize();
        foreach (var service in _ticked) _loop.On(FramePhase.Services, service.Tick);
    }

    public Container Container { get; }

    /// <summary>Ends the game: the scenes leave, and what they had to save is on the disk when this returns.</summary>
    public void Dispose()
    {
        _loop.Scenes.Dispose();
        Container.TryResolve<SaveService>()?.Finish();
        foreach (var service in _ticked) _loop.Off(FramePhase.Services, service.Tick);
        Container.Dispose();
        InjectionUtils.ProjectContainer = null;
    }
}
