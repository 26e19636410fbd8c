using Engine.Diagnostics;
using Engine.Figures;
using Engine.Injection;
using Engine.Loop;
using Engine.Scenes;
using Engine.Streams;
using R3;
using Talvik.Analytics;
using Talvik.Characters;
using Talvik.Delivery;
using Talvik.Parties;

namespace Talvik.Scenes;

/// <summary>
/// Takes the player from place to place. A loading scene covers the screen meanwhile, so that nobody sees an empty world.
/// Whoever cannot get to a place is taken to the hub.
/// </summary>
public sealed class SceneLoaderService(string loadingScene, string hubScene, Container container, CharacterService characterService, IPartyService partyService,
    AnalyticsEventService analyticsEventService, HostProgram program)
{
    private readonly CurrentValue<bool> _loading = new(false), _inGame = new(false);
    private readonly Event<Scene> _revealed = new();
    private ContentReference? _deliveryAssetDependency;

    /// <summary>Where the player is. Unknown until the first change of places.</summary>
    public Scene? EnvironmentScene { get; private set; }

    /// <summary>From the request until the new place stands, though still covered.</summary>
    public Observable<bool> Loading => _loading;

    /// <summary>Nothing covers the new place any more.</summary>
    public Observable<Scene> Revealed => _revealed;

    /// <summary>The start is over.</summary>
    public Observable<bool> InGame => _inGame;

    /// <summary>The next change of places waits until this is there.</summary>
    public void SetDeliveryAssetDependency(ContentReference dependency) => _deliveryAssetDependency = dependency;

    /// <summary>Returns at once. Refused, with a line in the log, while another change goes on and where the player is already.</summary>
    /// <param name="persistState">The party keeps its wounds.</param>
    /// <param name="preloadAction">When the old place is gone.</param>
    /// <param name="postLoadAction">When the new place stands. Not called if it cannot be reached.</param>
    public void ChangeGameEnvironmentScene(string environmentScene, bool persistState, Action? preloadAction = null, Action? postLoadAction = null)
    {
        if (_loading.Value)
        {
            Log.Warning("Tried to change environment while still loading!");
            return;
        }
        TakeFirstEnvironment();
        if (EnvironmentScene?.Name == environmentScene)
        {
            Log.Warning("Tried to load scene that's already loaded!");
            return;
        }
        Log.Info($"Changing from environment {EnvironmentScene?.Name} to {environmentScene}");
        ChangeEnvironmentAsync(environmentScene, persistState, preloadAction, postLoadAction).Detach();
    }

    public void ReloadCurrentScene()
    {
        TakeFirstEnvironment();
        ChangeEnvironmentAsync(EnvironmentScene!.Name, persistState: true, null, null).Detach();
    }

    public void QuitGame() => program.Quit();

    private static async Task<Scene?> LoadSingleSceneAsync(string sceneName, Container container)
    {
        try
        {
            var scene = await GameLoop.Current.Scenes.Load(sceneName, container);
            await UntilBuilt(scene);
            return scene;
        }
        catch (Exception exception)
        {
            Log.Error($"Failed to load scene '{sceneName}': {exception.Message}");
            return null;
        }
    }

    /// <summary>What cannot be built has been reported, and is missed.</summary>
    private static async Task UntilBuilt(Scene scene)
    {
        foreach (var root in scene.Roots.ToArray())
            foreach (var model in root.GetAllBelow<Model>()) await model.Ready.ConfigureAwait(ConfigureAwaitOptions.ContinueOnCapturedContext | ConfigureAwaitOptions.SuppressThrowing);
    }

    private void TakeFirstEnvironment()
    {
        if (_inGame.Value) return;
        _inGame.Value = true;
        EnvironmentScene = GameLoop.Current.Scenes.Active;
    }

    private async Task ChangeEnvironmentAsync(string environmentScene, bool persistState, Action? preloadAction, Action? postLoadAction)
    {
        if (persistState && partyService.LocalPlayerPartyValue is { } party) characterService.StorePartyData(party);
        _loading.Value = true;
        double started = GameTime.RealSeconds;
        var dependency = _deliveryAssetDependency; // a next change, asked for while this one still fades out, has its own
        _deliveryAssetDependency = null;
        Scene? curtain = null;
        try
        {
            curtain = await LoadSingleSceneAsync(loadingScene, container);
            var controller = curtain?.Find<LoadingSceneController>() ?? throw new InvalidOperationException($"'{loadingScene}' cannot cover the screen.");
            controller.Reset();
            await controller.LoadingStarted(started, dependency);

            GameLoop.Current.Scenes.Activate(curtain);
            if (EnvironmentScene is { IsLoaded: true } old) await GameLoop.Current.Scenes.Unload(old);
            preloadAction?.Invoke();
            await Arrive(environmentScene, controller, postLoadAction);
            analyticsEventService.SendAppLoadingAction("load_level", $"sceneLoaded: {EnvironmentScene!.Name}", Milliseconds(started), Milliseconds(started), isFirstBoot: false);
            _loading.Value = false;
            await controller.LoadingCompleted();
        }
        finally
        {
            _loading.Value = false;
            if (curtain != null) await GameLoop.Current.Scenes.Unload(curtain);
        }
        _revealed.Publish(EnvironmentScene);
    }

    private async Task Arrive(string environmentScene, LoadingSceneController controller, Action? postLoadAction)
    {
        var scene = await LoadSingleSceneAsync(environmentScene, container);
        bool arrived = scene != null;
        if (!arrived)
        {
            await controller.ShowDetour();
            scene = await LoadSingleSceneAsync(hubScene, container);
        }
        EnvironmentScene = scene ?? throw new InvalidOperationException("There is no place left to go.");
        GameLoop.Current.Scenes.Activate(scene);
        if (arrived) postLoadAction?.Invoke();
    }

    private static int Milliseconds(double since) => (int)Math.Round((GameTime.RealSeconds - since) * 1000);
}
