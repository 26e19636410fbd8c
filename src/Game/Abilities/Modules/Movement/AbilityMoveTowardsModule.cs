using Engine.Content;
using Engine.Loop;
using Engine.Navigation;
using Talvik.Entities;
using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>A charge: the caster runs to the first target, and the ability's on-trigger modules run on arrival.</summary>
public sealed class AbilityMoveTowardsModule : AbilityModule
{
    /// <summary>Seconds before the caster sets out, for players to see whom it is after.</summary>
    [Authored] private float _delay;

    /// <summary>Seconds after which the caster gives up.</summary>
    [Authored] private float _abortTimerSeconds = 3;

    /// <summary>Metres from the target at which the caster has arrived.</summary>
    [Authored] private float _thresholdFromTarget = 3;

    /// <summary>Afterwards the caster goes back to where it came from, if there is time.</summary>
    [Authored] private bool _returns;

    public override void Setup(Ability ability)
    {
        base.Setup(ability);
        ability.TargetModule.FollowsTarget = true; // nobody escapes by a step to the side
    }

    public override void Activate(BaseStats[] targets)
    {
        if (_delay > 0) After(_delay, () => SetOut(targets));
        else SetOut(targets);
    }

    private void SetOut(BaseStats[] targets)
    {
        if (targets is not [{ IsDestroyed: false } target, ..]) return;
        var owner = AbilitySource.Object;
        if (Vector3.Distance(owner.Transform.Position, target.Transform.Position) <= _thresholdFromTarget)
            BaseAbility.OnTriggerBehaviour(targets);
        else if (owner.Get<CharacterMovement>() is { } movement && owner.Get<Walker>() is { } agent)
            Approach(movement, agent, targets).Detach();
    }

    private async Task Approach(CharacterMovement movement, Walker agent, BaseStats[] targets)
    {
        var work = Begin();
        var (target, home) = (targets[0], movement.Transform.Position);
        agent.ResetPath(); // what is left of an earlier walk says nothing about the way to this target
        for (float time = 0; time < _abortTimerSeconds && !target.IsDestroyed; time += GameTime.Delta)
        {
            movement.NavigateTo(target.Transform.Position);
            if (agent.PathStatus == PathStatus.Complete && agent.RemainingDistance < _thresholdFromTarget)
            {
                BaseAbility.OnTriggerBehaviour(targets);
                break;
            }
            await Wait.NextFrame();
            if (work.IsCancelled) return;
        }
        movement.CancelNavigation();
        if (_returns) await Stroll.To(home, movement, _abortTimerSeconds, () => work.IsCancelled);
        work.End();
    }
}
