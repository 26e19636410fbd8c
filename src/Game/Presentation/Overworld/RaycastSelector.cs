/*
 * Casts a ray from the main camera through a pixel to find a building. A tap starts that
 * building's interaction. Each frame the hover position picks the highlight to be lit, and
 * _highlighted remembers it so that it can be put out when the pointer moves on.
 */
using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using Engine.Objects;
using R3;
using Talvik.Hub;
using Talvik.Presentation.Cameras;

namespace Talvik.Presentation.Overworld;

/// <summary>Passes clicks on the courtyard to the building under the pointer, and lets that building light up.</summary>
public sealed class RaycastSelector : Behaviour
{
    private const float Reach = 1000;

    [Authored(Required = true)] private OverworldInput _input = null!;

    /// <summary>The layers whose colliders can be hit.</summary>
    [Authored] private LayerMask _layerMask = LayerMask.All;

    [Inject] private readonly CameraService _cameraService = null!;

    private BuildingHighlight? _highlighted;

    protected override void OnCreated() => Keep(_input.TappedPosition.Subscribe(pixel => BuildingAt(pixel)?.StartInteraction()));

    protected override void OnFrame()
    {
        var building = _input.HoverPosition is { } pixel ? BuildingAt(pixel) : null;
        // Locked buildings do not light up, though a tap still reaches them.
        var highlight = building is { InteractionState: not HubInteractionState.Locked } ? building.Object.Get<BuildingHighlight>() : null;
        if (highlight == _highlighted) return;
        _highlighted?.IsLit = false;
        highlight?.IsLit = true;
        _highlighted = highlight;
    }

    /// <summary>
    /// Null without a camera or a hit, or when the collider's object carries no HubInteraction.
    /// </summary>
    private HubInteraction? BuildingAt(Vector2 pixel) =>
        _cameraService.MainCamera?.View.ToRay(pixel) is { } ray
        && GameLoop.Current.Contacts.Cast(ray.From, ray.Direction, Reach, out var hit, _layerMask.Bits)
            ? hit.Collider.Object.Get<HubInteraction>()
            : null;
}
