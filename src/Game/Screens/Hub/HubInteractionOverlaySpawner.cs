using Engine.Content;
using Engine.Loop;
using Engine.Objects;
using Talvik.Hub;

namespace Talvik.Screens.Hub;

/// <summary>Gives every building of the scene its label. Those of nearer buildings lie on top.</summary>
public sealed class HubInteractionOverlaySpawner : Behaviour
{
    [Authored(Required = true)] private HubInteractionOverlay _overlayPrefab = null!;

    /// <summary>The label of the locker hall.</summary>
    [Authored(Required = true)] private GachaHubInteractionOverlay _gachaHubInteractionOverlayPrefab = null!;

    protected override void OnStarted()
    {
        var buildings = GameLoop.Current.Scenes.FindAll<HubInteraction>();
        foreach (var building in buildings.OrderByDescending(static building => building.Transform.Position.Z))
        {
            var overlay = (building is GachaHubInteraction ? _gachaHubInteractionOverlayPrefab : _overlayPrefab).Copy(Object);
            overlay.Object.Name = building.Object.Name;
            overlay.SetTarget(building);
        }
    }
}
