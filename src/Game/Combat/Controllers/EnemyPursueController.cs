using Engine.Loop;
using R3;
using Talvik.Abilities;
using Talvik.Common.Maths;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Roster;
using Talvik.Stats;

namespace Talvik.Controllers;

/// <summary>
/// Comes for its target, and keeps coming until a blow begins or it has found a place there. A tank who strikes it draws it to himself for a while.
/// </summary>
public sealed class EnemyPursueController : EnemyController
{
    /// <summary>Seconds for which a foe stays with the tank who struck it.</summary>
    private const float StaysDrawn = 6;

    private Footwork _footwork = null!;
    private BaseStats? _tank;
    private double _drawnUntil;

    public override CombatBehaviourType CombatType => CombatBehaviourType.Pursue;

    protected override bool MayStrike => !_footwork.LeavesHeap;

    protected override void OnCreated()
    {
        base.OnCreated();
        _footwork = Object.Get<Footwork>()!;
    }

    protected override void OnStarted()
    {
        base.OnStarted();
        Keep(Object.Get<BaseStats>()!.OnHealthChanged.Subscribe(Notice));
    }

    protected override BaseStats? ChooseTarget() =>
        _footwork.Step(_tank is { IsDestroyed: false, IsDead: false } && GameTime.Seconds < _drawnUntil ? _tank : GetBestTarget());

    /// <summary>Heads for a point behind the target, so that the foe does not stop short of it.</summary>
    protected override void Approach(BaseStats target, Ability ability)
    {
        if (_footwork.Leads) return;
        var direction = (target.Transform.Position - Transform.Position).SafeNormalise();
        Movement.NavigateTo(target.Transform.Position + direction * ability.MaxRange, rotateToFaceDirection: false);
    }

    /// <summary>A tank's card always draws it. A plain hit does so only if the tank is better off than whom it would rather fight.</summary>
    private void Notice(HealthChangedEvent strike)
    {
        if (strike.Source is not { AbilityType: { } type, Entity: { } striker }) return;
        if (striker.Object.Get<Character>() is not { Config.Role: CharacterRole.Tank }) return;
        if (type.IsCard() || GetBestTarget()?.HealthShare < striker.HealthShare) (_tank, _drawnUntil) = (striker, GameTime.Seconds + StaysDrawn);
    }
}
