/*
 * Answers the encounter's portal-in and portal-out events with a glow, a body animation and a
 * visual effect. Both events take the same path and differ only in direction, animation name and
 * delay. Glow and animation begin at once; the effect follows in a detached task, so its delay
 * holds up neither.
 */
using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using Engine.Objects;
using R3;
using Talvik.Abilities;
using Talvik.Encounters;
using Talvik.Entities;

namespace Talvik.Presentation.Entities;

/// <summary>What one sees of a hero who comes out of a portal or goes into one.</summary>
public sealed class EntityWarpEffect : Behaviour
{
    [Authored] private EntityMaterialsController? _materialsController;
    [Authored] private AbilityVisualEffect? _warpEffect;

    /// <summary>The body's animation states for warping in and out.</summary>
    [Authored(Names = NameKind.Animation)] private string _warpInAnimation = "";
    [Authored(Names = NameKind.Animation)] private string _warpOutAnimation = "";

    /// <summary>Seconds before the effect is seen.</summary>
    [Authored] private float _warpEffectStartDelay = 0.2f;
    /// <summary>
    /// At 0 the wait is skipped, and the effect appears in the same call that starts the animation.
    /// </summary>
    [Authored] private float _warpEffectEndDelay;

    [Inject] private readonly EncounterService _encounterService = null!;

    private BaseAnimationsHandler? _animator;

    public async Task PlayWarpEffect(float delay)
    {
        if (delay > 0) await Wait.Seconds(delay);
        // Checked after the wait, because the hero may have been destroyed during it.
        if (_warpEffect == null || IsDestroyed) return;
        // Without a materials controller, this behaviour's own object is handed over instead.
        _warpEffect.Copy(Transform.Position, Transform.Rotation, (_materialsController ?? (Behaviour)this).Object).SetupVFX();
    }

    protected override void OnStarted()
    {
        _animator = Object.Get<BaseAnimationsHandler>();
        Keep(_encounterService.ObservePortalInEvent.Subscribe(_ => Warp(true, _warpInAnimation, _warpEffectStartDelay)));
        Keep(_encounterService.ObservePortalOutEvent.Subscribe(_ => Warp(false, _warpOutAnimation, _warpEffectEndDelay)));
    }

    private void Warp(bool warpIn, string animation, float delay)
    {
        _materialsController?.StartWarpSequence(warpIn);
        // An empty name leaves the body's current animation alone.
        if (animation.Length > 0) _animator?.Play(animation);
        PlayWarpEffect(delay).Detach();
    }
}
