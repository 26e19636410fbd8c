using Engine.Content;
using Engine.Injection;
using Engine.Ui;
using Talvik.Hub;
using Talvik.Scenes;
using Talvik.UI;

namespace Talvik.Screens.Hub;

/// <summary>A courtyard with nothing but a button that leads to another scene.</summary>
public sealed class StaticHubScreenViewModel : AbstractViewModel<StaticHubScreenModel>
{
    [Authored(Required = true)] private Button _playButton = null!;

    /// <summary>The scene that the button leads to.</summary>
    [Authored(Required = true, Names = NameKind.Scene)] private string _playScene = "";

    [Inject] private readonly SceneLoaderService _sceneLoaderService = null!;

    protected override void OnStarted()
    {
        OnClick(_playButton, model => model.OnPlayClicked);
        Model = new StaticHubScreenModel
        {
            OnPlayClicked = () => _sceneLoaderService.ChangeGameEnvironmentScene(_playScene, persistState: true),
        };
    }

    protected override void OnModelChanged()
    {
    }
}
