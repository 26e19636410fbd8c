using Engine.Cameras;
using Engine.Figures;
using Engine.Injection;
using Engine.Loop;
using Engine.Rendering;
using Engine.Scenes;
using Engine.Sound.Mixing;
using Engine.Ui;

namespace Talvik.Host;

/// <summary>One running game, with or without a window. Whoever has it lets time pass, feeds its input and shows its picture.</summary>
public sealed class GameHost : IDisposable
{
    private readonly Stage _stage = new(new Lighting());
    private readonly CameraSteps _cameras;
    private StageView? _view;

    public GameHost(GameContent content, HostOptions options)
    {
        Loop = new GameLoop(options.Start);
        Loop.Scenes.Content = content.Assets;
        Mixer = new Mixer(content.Recipes.Groups);
        Container = Container.Build(bind =>
        {
            bind.Value(content.Assets);
            bind.Value(_stage);
            bind.Value(Mixer);
            bind.Value(content.Sounds);
            bind.AddFigures(Path.Combine(options.Folders.Content, "figures"), options.Figures, Path.Combine(options.Folders.Cache, "figures"));
            bind.Single<CameraSteps>().And<IDisposable>();
            bind.Single<StageSteps>().And<IDisposable>();
        });
        _cameras = Container.Resolve<CameraSteps>();
    }

    public GameLoop Loop { get; }
    public Container Container { get; }
    public Mixer Mixer { get; }

    /// <summary>A sound card takes out what is mixed. Without one sound passes unheard.</summary>
    public bool IsHeard { get; set; }

    public Task<Scene> Open(string scene) => Loop.Scenes.Load(scene, Container);

    /// <summary>One frame.</summary>
    public void Step(float seconds)
    {
        Loop.Step(seconds);
        if (!IsHeard) Mixer.Advance(seconds);
    }

    /// <summary>What the player sees now.</summary>
    public void Draw(DrawList picture)
    {
        picture.Clear();
        if (_cameras.Main is { } camera)
        {
            if (_view?.Camera != camera.View) _view = new StageView(_stage, camera.View);
            picture.Add(_view, camera.View.Viewport);
        }
        GameUi.Current.Draw(picture);
    }

    public void Dispose()
    {
        Loop.Scenes.Dispose();
        Container.Dispose();
        Loop.Dispose();
    }
}
