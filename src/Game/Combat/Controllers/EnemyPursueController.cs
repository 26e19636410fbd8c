using Talvik.Abilities;
using Talvik.Common.Maths;
using Talvik.Entities;
using Talvik.Stats;

namespace Talvik.Controllers;

/// <summary>Comes for its target, and keeps coming until a blow begins.</summary>
public sealed class EnemyPursueController : EnemyController
{
    public override CombatBehaviourType CombatType => CombatBehaviourType.Pursue;

    /// <summary>Heads for a point behind the target, so that the foe does not stop short of it.</summary>
    protected override void Approach(BaseStats target, Ability ability)
    {
        var direction = (target.Transform.Position - Transform.Position).SafeNormalise();
        Movement.NavigateTo(target.Transform.Position + direction * ability.MaxRange, rotateToFaceDirection: false);
    }
}
