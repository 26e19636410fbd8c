using Talvik.Entities;
using Talvik.Stats;

namespace Talvik.Controllers;

/// <summary>
/// Stays where it is and turns to its target. Whoever is pushed away walks back: otherwise each push would lead the fight nearer to the wall.
/// Only from behind or before somebody else it steps aside.
/// </summary>
public sealed class EnemyStationaryController : EnemyController
{
    /// <summary>Metres from its place within which it is still there.</summary>
    private const float Near = 0.3f;

    private Footwork _footwork = null!;
    private Vector3 _post, _place;

    public override CombatBehaviourType CombatType => CombatBehaviourType.Stationary;

    protected override void OnCreated()
    {
        base.OnCreated();
        _footwork = Object.Get<Footwork>()!;
    }

    protected override void OnEnabled() => _post = _place = Transform.Position;

    protected override void AttackBehaviour(BaseStats target)
    {
        base.AttackBehaviour(target);
        if (IsSturdy || AbilitySet.IsCasting()) return;
        if (_footwork.LeaveHeap(_post, target) is { } place) _place = place;
        if (Vector3.Distance(Transform.Position, _place) < Near) return;
        Movement.NavigateTo(_place, rotateToFaceDirection: false);
    }
}
