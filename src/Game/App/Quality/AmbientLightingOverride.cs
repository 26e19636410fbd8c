/*
 * Hands its authored light to RenderingService when enabled and withdraws it when disabled,
 * passing itself in both calls to say whose override is meant.
 */
using Engine.Content;
using Engine.Injection;
using Engine.Objects;

namespace Talvik.Quality;

/// <summary>Replaces the scene's ambient light while it is enabled.</summary>
public sealed class AmbientLightingOverride : Behaviour
{
    [Authored] private AmbientLightingSettings _lighting = new();

    [Inject] private readonly RenderingService _renderingService = null!;

    protected override void OnEnabled() => _renderingService.OverrideAmbientLighting(this, _lighting);

    protected override void OnDisabled() => _renderingService.ClearAmbientLightingOverride(this);
}
