/*
 * Answers a target only by trying abilities on it.
 */
using Talvik.Entities;
using Talvik.Stats;

namespace Talvik.Controllers;

/// <summary>Neither walks nor turns.</summary>
public sealed class EnemyStaticController : EnemyController
{
    public override CombatBehaviourType CombatType => CombatBehaviourType.Static;

    /// <summary>
    /// Without a base call, whatever the inherited behaviour does is skipped.
    /// </summary>
    protected override void AttackBehaviour(BaseStats target) => TryAbilities(target);
}
