using Engine.Diagnostics;
using Engine.Injection;
using Engine.Loop;
using Engine.Scenes;
using Engine.Streams;
using R3;
using Talvik.Analytics;
using Talvik.Delivery;
using Talvik.Parties;
using Talvik.Roster;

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

    /// <summary>True from the request until the new scene is loaded, though still covered.</summary>
    public Observable<bool> Loading => _loading;
    public bool IsLoading => _loading.Value;

    /// <summary>Nothing covers the new place any more.</summary>
    public Observable<Scene> Revealed => _revealed;

    /// <summary>The start is over.</summary>
    public Observable<bool> InGame => _inGame;

    /// <summary>The next change of places waits until this is there.</summary>
    public void SetDeliveryAssetDependency(ContentReference dependency) => _deliveryAssetDependency = dependency;

    public string HubScene => hubScene;

    /// <summary>Returns at once. Refused, with a line in the log, while another change goes on and where the player is already.</summary>
    /// <param name="persistState">The party keeps its wounds.</param>
    /// <param name="preloadAction">When the old place is gone.</param>
    /// <param name="postLoadAction">When the new place stands. Not called if it cannot be reached.</param>
    /// <returns>False if it is refused.</returns>
    public bool ChangeGameEnvironmentScene(string environmentScene, bool persistState, Action? preloadAction = null, Action? postLoadAction = null)
    {
        if (!IsFree()) return false;
        TakeFirstEnvironment();
        if (EnvironmentScene?.Name == environmentScene)
        {
            Log.Warning("Tried to load scene that's already loaded!");
            return false;
        }
        Log.Info($"Changing from environment {EnvironmentScene?.Name} to {environmentScene}");
        ChangeEnvironmentAsync(environmentScene, persistState, preloadAction, postLoadAction).Detach();
        return true;
    }

    public void ReloadCurrentScene()
    {
        if (!IsFree()) return;
        TakeFirstEnvironment();
        ChangeEnvironmentAsync(EnvironmentScene!.Name, persistState: true, null, null).Detach();
    }

    public void QuitGame() => program.Quit();

    /// <summary>What others wanted to do on the way must not leave the player between two places.</summary>
    private static void Try(Action? action)
    {
        try
        {
            action?.Invoke();
        }
        catch (Exception exception)
        {
            Log.Exception(exception);
        }
    }

    private bool IsFree()
    {
        if (_loading.Value) Log.Warning("Tried to change environment while still loading!");
        return !_loading.Value;
    }

    private void TakeFirstEnvironment()
    {
        if (_inGame.Value) return;
        _inGame.Value = true;
        EnvironmentScene = GameLoop.Current.Scenes.All.FirstOrDefault(static scene => !scene.Lasts); // the active one may be a room of it
    }

    private async Task ChangeEnvironmentAsync(string environmentScene, bool persistState, Action? preloadAction, Action? postLoadAction)
    {
        if (persistState && partyService.LocalPlayerPartyValue is { } party) characterService.StorePartyData(party);
        _loading.Value = true;
        double started = GameTime.RealSeconds;
        var dependency = _deliveryAssetDependency; // the next change may be asked for while this one is being revealed, and has its own
        _deliveryAssetDependency = null;
        Scene? curtain = null;
        LoadingSceneController controller;
        try
        {
            curtain = await LoadSingleSceneAsync(loadingScene);
            controller = curtain?.Find<LoadingSceneController>() ?? throw new InvalidOperationException($"'{loadingScene}' cannot cover the screen.");
            controller.Reset();
            await controller.LoadingStarted(started, dependency);
            GameLoop.Current.Scenes.Activate(curtain);
            if (EnvironmentScene is { IsLoaded: true } old) await GameLoop.Current.Scenes.Unload(old);
            Try(preloadAction);
            await Arrive(environmentScene, started, controller, postLoadAction);
        }
        catch
        {
            if (curtain != null) await GameLoop.Current.Scenes.Unload(curtain);
            throw;
        }
        finally
        {
            _loading.Value = false;
        }
        await controller.LoadingCompleted();
        await GameLoop.Current.Scenes.Unload(curtain);
        _revealed.Publish(EnvironmentScene!);
    }

    private async Task<Scene?> LoadSingleSceneAsync(string sceneName)
    {
        try
        {
            return await GameLoop.Current.Scenes.Load(sceneName, container);
        }
        catch (Exception exception)
        {
            Log.Error($"Failed to load scene '{sceneName}': {exception.Message}");
            return null;
        }
    }

    private async Task Arrive(string environmentScene, double started, LoadingSceneController controller, Action? postLoadAction)
    {
        var scene = await LoadSingleSceneAsync(environmentScene);
        bool arrived = scene != null;
        if (!arrived)
        {
            await controller.ShowDetour();
            scene = await LoadSingleSceneAsync(hubScene);
        }
        EnvironmentScene = scene ?? throw new InvalidOperationException("There is no place left to go.");
        GameLoop.Current.Scenes.Activate(scene); // before the wait: what the place makes meanwhile must not leave with the curtain
        await FigureLoading.UntilBuilt(scene.Roots);
        if (arrived) Try(postLoadAction);
        int milliseconds = GameTime.MillisecondsSince(started);
        analyticsEventService.SendAppLoadingAction("load_level", $"sceneLoaded: {scene.Name}", milliseconds, milliseconds, isFirstBoot: false);
    }
}
