using Engine.Cameras;
using Engine.Content;
using Engine.Injection;
using Talvik.Common.Maths;
using Talvik.Entities;
using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>Puts the caster beside the first target, if there is floor.</summary>
public sealed class AbilityTeleportTowardsModule : AbilityModule
{
    /// <summary>The destination, in metres in the target's space.</summary>
    [Authored] private Vector3 _offset = -Vector3.UnitZ;

    /// <summary>The caster turns to the target afterwards.</summary>
    [Authored] private bool _faceTarget = true;

    /// <summary>Mirrors the destination where a large target would hide the caster from the player.</summary>
    [Authored] private bool _staysInSight;

    /// <summary>Seconds after which the caster is back where it came from. Left out, it stays.</summary>
    [Authored] private float? _returnsAfter;

    [Inject] private readonly CameraSteps _cameras = null!;

    public override void Activate(BaseStats[] targets)
    {
        if (targets is not [{ IsDestroyed: false } target, ..] || AbilitySource.Object.Get<CharacterMovement>() is not { } movement) return;
        var point = target.Transform.ToWorld(_offset);
        if (_staysInSight && _cameras.Main?.View.Eye is { } eye)
        {
            var mirrored = target.Transform.ToWorld(_offset with { X = -_offset.X });
            if (Vector3.Distance(mirrored, eye) < Vector3.Distance(point, eye) && Slide.FindFloor(mirrored) != null) point = mirrored;
        }
        if (Slide.FindFloor(point) == null) return;
        var home = movement.Transform.Position;
        movement.CancelNavigation();
        movement.WarpTo(point);
        if (_faceTarget) movement.Transform.FaceUpright(target.Transform.Position);
        if (_returnsAfter is { } seconds) After(seconds, () => movement.WarpTo(home));
    }
}
