using Engine.Cameras;
using Engine.Content;
using Engine.Figures;
using Engine.Injection;
using Engine.Loop;
using Engine.Objects;
using Engine.Rendering;
using Engine.Scenes;
using Engine.Sound.Mixing;
using Engine.Ui;
using R3;
using Talvik.Analytics;
using Talvik.Build;
using Talvik.Config;
using Talvik.Files;
using Talvik.Installers;
using Talvik.Saves;

namespace Talvik.Host;

/// <summary>One running game, with or without a window. Whoever has it lets time pass, feeds its input and shows its picture.</summary>
public sealed class GameHost : IDisposable
{
    private const string Services = "config/project";
    private const string DebugTools = "screens/debug/tools";

    private readonly Stage _stage = new(new Lighting());
    private readonly ProjectContext _project;
    private readonly CameraSteps _cameras;
    private readonly StageHand _stageHand;
    private readonly FigureSteps _figures;
    private StageView? _view;

    public GameHost(GameContent content, GameLoop loop, HostOptions options)
    {
        Loop = loop;
        Loop.PaintBox = content.Look;
        LocalFileHandler.InternalStorage = options.Folders.User;
        LocalFileHandler.InternalStreamingAssets = Path.Combine(options.Folders.Content, "config", "backend");
        Loop.Scenes.Content = content.Assets;
        Mixer = new Mixer(content.Recipes.Groups);
        _project = new ProjectContext(bind =>
        {
            new EngineInstaller(content, options, _stage, Mixer, Program).Install(bind);
            content.Assets.Get<ProjectInstaller>(Services).Install(bind);
            options.Rebind?.Invoke(bind);
        });
        _cameras = Container.Resolve<CameraSteps>();
        _stageHand = Container.Resolve<StageHand>();
        _figures = Container.Resolve<FigureSteps>();
    }

    public GameLoop Loop { get; }
    public Mixer Mixer { get; }
    public HostProgram Program { get; } = new();
    public Container Container => _project.Container;

    /// <summary>A sound card takes out what is mixed. Without one sound passes unheard.</summary>
    public bool IsHeard { get; set; }

    /// <summary>Stands behind the interface where there is no world to be seen.</summary>
    public Backdrop? Backdrop { get; set; }

    public Task<Scene> Open(string scene) => Loop.Scenes.Load(scene, Container);

    /// <summary>Hands the save to the services, as the boot scene would: for games that begin in another scene.</summary>
    public Task<Unit> LoadSave()
    {
        Container.Resolve<AnalyticsService>().Initialise(); // services report while they load
        var saves = Container.Resolve<SaveService>();
        saves.Initialise([.. Container.ResolveAll<ISaveHandler>()]);
        return saves.Load().LastAsync();
    }

    /// <summary>Leaves presentation mode and brings in the debug menu and the error popups. A player's game never builds them.</summary>
    public SceneObject OpenDebugTools()
    {
        Container.Resolve<IConfigService>().UpsertConfig(new BuildConfig { PresentationMode = false });
        var home = new SceneObject("debug", Loop.Scenes.CreateLasting("debug", Container.CreateChild()));
        return Loop.Scenes.Content!.Get<Template>(DebugTools).Root.Copy(home);
    }

    /// <summary>One frame.</summary>
    public void Step(float seconds)
    {
        Loop.Step(seconds);
        if (_cameras.Main is { } camera) Mixer.Listener.Place(_cameras.Focus, camera.View.Rotation);
        Mixer.Listener.IsAway = _cameras.Main == null || _stage.IsCovered;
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
        else Backdrop?.Draw(picture, GameScreen.Size);
        GameUi.Current.Draw(picture);
        bool isUncovered = _stage.IsCovered && !picture.IsCovered;
        _stage.IsCovered = picture.IsCovered;
        if (isUncovered) _figures.Place();
        if (_cameras.Main != null && !_stage.IsCovered) _stageHand.Prepare();
    }

    public void Dispose()
    {
        _project.Dispose();
        Loop.Dispose();
    }
}
