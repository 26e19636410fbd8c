/*
 * Lets the user pick an animatic from the config database and show it, passing a callback that
 * changes to the hub scene with its state persisted.
 */
using Engine.Injection;
using Talvik.Animatics;
using Talvik.Scenes;

namespace Talvik.DebugTools.Pages;

public sealed class DebugAnimatics() : DebugPage("Animatics")
{
    [Inject] private AnimaticService _animaticService = null!;
    [Inject] private AnimaticConfigDatabase _animaticConfigDatabase = null!;
    [Inject] private SceneLoaderService _sceneLoaderService = null!;

    protected override void AddRows()
    {
        var animatics = _animaticConfigDatabase.GetAllContents();
        // The first entry is read below, so an empty database leaves the page without rows.
        if (animatics.Count == 0) return;
        // Both callbacks capture this variable, so the button shows the latest pick.
        var chosen = animatics[0];
        AddDropdown("Animatic: ", animatics, animatic => animatic.Id, animatic => chosen = animatic);
        AddButton("Show Animatic", () => _animaticService.ShowAnimatic(chosen, ReturnToHub));
    }

    private void ReturnToHub() => _sceneLoaderService.ChangeGameEnvironmentScene(_sceneLoaderService.HubScene, persistState: true);
}
