namespace Talvik.Scenes;

// STAND-IN: the change of places behind a loading screen
public sealed class SceneLoaderService
{
    public void ChangeGameEnvironmentScene(string environmentScene, bool persistState, Action? preloadAction, Action? postLoadAction) =>
        Engine.Diagnostics.Log.Warning($"Nobody can go to {environmentScene} yet.");
}
