using Engine.Content;
using Engine.Injection;
using Engine.Objects;

namespace Talvik.GameContexts;

/// <summary>Switches objects on and off by the kind of scene in which they find themselves.</summary>
public sealed class SceneObjectHandler : Behaviour
{
    /// <summary>The first group that names the kind of scene is applied.</summary>
    [Authored] private SceneObjectsGroup[] _sceneObjectsGroups = [];

    [Inject] private readonly GameContextService _gameContextService = null!;

    protected override void OnStarted()
    {
        var sceneType = _gameContextService.GetLatestData()?.SceneType ?? SceneType.WorldSelection;
        if (Array.Find(_sceneObjectsGroups, group => group.SceneTypes.Contains(sceneType)) is not { } group) return;
        foreach (var thing in group.ObjectsToDisable) thing.Active = false;
        foreach (var thing in group.ObjectsToEnable) thing.Active = true;
    }

    public sealed class SceneObjectsGroup
    {
        public List<SceneType> SceneTypes = [];
        public SceneObject[] ObjectsToEnable = [];
        public SceneObject[] ObjectsToDisable = [];
    }
}
