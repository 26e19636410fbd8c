using Talvik.Abilities;
using Talvik.Common.Maths;
using Talvik.Entities;
using Talvik.Stats;

namespace Talvik.Controllers;

/// <summary>Comes for its target, and keeps coming until a blow begins or it has found a place there.</summary>
public sealed class EnemyPursueController : EnemyController
{
    private Footwork _footwork = null!;

    public override CombatBehaviourType CombatType => CombatBehaviourType.Pursue;

    protected override bool MayStrike => !_footwork.LeavesHeap;

    protected override void OnCreated()
    {
        base.OnCreated();
        _footwork = Object.Get<Footwork>()!;
    }

    protected override BaseStats? ChooseTarget() => _footwork.Step(GetBestTarget());

    /// <summary>Heads for a point behind the target, so that the foe does not stop short of it.</summary>
    protected override void Approach(BaseStats target, Ability ability)
    {
        if (_footwork.Leads) return;
        var direction = (target.Transform.Position - Transform.Position).SafeNormalise();
        Movement.NavigateTo(target.Transform.Position + direction * ability.MaxRange, rotateToFaceDirection: false);
    }
}
