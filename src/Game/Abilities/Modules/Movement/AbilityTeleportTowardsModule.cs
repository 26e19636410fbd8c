using Engine.Content;
using Talvik.Common.Maths;
using Talvik.Controllers;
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

    /// <summary>Lands as far away as the destination, but where the player sees both of them best.</summary>
    [Authored] private bool _staysInSight;

    public override void Activate(BaseStats[] targets)
    {
        if (targets is not [{ IsDestroyed: false } target, ..] || AbilitySource.Object.Get<CharacterMovement>() is not { } movement) return;
        var point = (_staysInSight ? FindPlaceInSight(target) : null) ?? target.Transform.ToWorld(_offset);
        if (Slide.FindFloor(point) == null) return;
        movement.CancelNavigation();
        movement.WarpTo(point);
        if (_faceTarget) movement.Transform.FaceUpright(target.Transform.Position);
    }

    private Vector3? FindPlaceInSight(BaseStats target)
    {
        if (AbilitySource.Object.Get<StagePlace>() is not { } stage) return null;
        float distance = _offset.Length();
        stage.NoteOthers(target, within: distance);
        return stage.Find(target, distance, present: null, goesPastOthers: true, out _);
    }
}
