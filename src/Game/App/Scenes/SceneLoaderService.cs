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
/// Replaces the environment scene. A loading scene covers the screen meanwhile, so that nobody sees an empty world.
/// If the wanted scene fails to load, the courtyard is loaded instead.
/// </summary>
public sealed class SceneLoaderService(string loadingScene, string hubScene, Container container, CharacterService characterService,
    IPartyService partyService, AnalyticsEventService analyticsEventService, HostProgram program)
{
    private readonly CurrentValue<bool> _loading = new(false), _inGame = new(false);
    private readonly Event<Scene> _revealed = new();
    private ContentReference? _deliveryAssetDependency;

    /// <summary>The scene that the player is in. None until the first change of scenes.</summary>
    public Scene? EnvironmentScene { get; private set; }

    /// <summary>True from the request until the new scene is loaded, though still covered.</summary>
    public Observable<bool> Loading => _loading;
    public bool IsLoading => _loading.Value;

    /// <summary>Signals when the loading scene has uncovered the new scene.</summary>
    public Observable<Scene> Revealed => _revealed;

    /// <summary>True from the first change of scenes on.</summary>
    public Observable<bool> InGame => _inGame;

    /// <summary>Content that the next change of scenes downloads before it goes on.</summary>
    public void SetDeliveryAssetDependency(ContentReference dependency) => _deliveryAssetDependency = dependency;

    public string HubScene => hubScene;

    /// <summary>Returns at once. Refused with a warning while another change runs, or if this scene is already the current one.</summary>
    /// <param name="persistState">Stores the party's health for the next scene.</param>
    /// <param name="preloadAction">Called when the old scene is unloaded.</param>
    /// <param name="postLoadAction">Called when the new scene is loaded; not if its load failed.</param>
    /// <returns>False if it is refused.</returns>
    public bool ChangeGameEnvironmentScene(string environmentScene, bool persistState, Action? preloadAction = null,
        Action? postLoadAction = null)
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

    /// <summary>Logs the failure of a caller's action, which must not leave the player between two scenes.</summary>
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
            controller = curtain?.Find<LoadingSceneController>()
                ?? throw new InvalidOperationException($"'{loadingScene}' cannot cover the screen.");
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
        EnvironmentScene = scene ?? throw new InvalidOperationException("Neither the wanted scene nor the hub could be loaded.");
        // Before the wait: objects that the scene creates meanwhile must not go to the loading scene.
        GameLoop.Current.Scenes.Activate(scene);
        await FigureLoading.UntilBuilt(scene.Roots);
        if (arrived) Try(postLoadAction);
        int milliseconds = GameTime.MillisecondsSince(started);
        analyticsEventService.SendAppLoadingAction("load_level", $"sceneLoaded: {scene.Name}", milliseconds, milliseconds,
            isFirstBoot: false);
    }
}
