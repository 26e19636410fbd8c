using Engine.Loop;
using Talvik.Abilities;
using Talvik.Common.Maths;
using Talvik.Entities;
using Talvik.Stats;

namespace Talvik.Controllers;

/// <summary>Comes for its target, and keeps coming until a blow begins.</summary>
public sealed class EnemyPursueController : EnemyController
{
    /// <summary>Seconds for which somebody who was pushed out of reach is awaited. Following at once would lead the fight to the wall.</summary>
    private const float Patience = 1;

    private BaseStats? _met;
    private float _sinceMet;

    public override CombatBehaviourType CombatType => CombatBehaviourType.Pursue;

    protected override void AttackBehaviour(BaseStats target)
    {
        _sinceMet += GameTime.Delta;
        if (Vector3.Distance(Transform.Position, target.Transform.Position) <= AbilitySet.ActionList[0].MaxRange) (_met, _sinceMet) = (target, 0);
        base.AttackBehaviour(target);
    }

    /// <summary>Heads for a point behind the target, so that the foe does not stop short of it.</summary>
    protected override void Approach(BaseStats target, Ability ability)
    {
        if (target == _met && _sinceMet < Patience) return;
        var direction = (target.Transform.Position - Transform.Position).SafeNormalise();
        Movement.NavigateTo(target.Transform.Position + direction * ability.MaxRange, rotateToFaceDirection: false);
    }
}
