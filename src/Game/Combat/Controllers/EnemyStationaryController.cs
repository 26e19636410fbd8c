using Talvik.Entities;
using Talvik.Stats;

namespace Talvik.Controllers;

/// <summary>
/// Stays where it is and turns to its target. Whoever is pushed away walks back: otherwise each push would lead the fight nearer to the wall.
/// </summary>
public sealed class EnemyStationaryController : EnemyController
{
    /// <summary>Metres from its post within which it is still there.</summary>
    private const float Near = 0.3f;

    private Vector3 _post;

    public override CombatBehaviourType CombatType => CombatBehaviourType.Stationary;

    protected override void OnEnabled() => _post = Transform.Position;

    protected override void AttackBehaviour(BaseStats target)
    {
        base.AttackBehaviour(target);
        if (Vector3.Distance(Transform.Position, _post) < Near || IsSturdy || AbilitySet.IsCasting()) return;
        Movement.NavigateTo(_post, rotateToFaceDirection: false);
    }
}
