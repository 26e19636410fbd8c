using Engine.Content;
using Engine.Navigation;
using Engine.Objects;
using Talvik.Presentation.Entities;
using Talvik.Stats;
using Talvik.StatusEffects;

namespace Talvik.Abilities;

/// <summary>
/// Whom an ability is about to heal or to make stronger wear a mark until then: players see what they prevent. The marks belong to a
/// sign, and go with it.
/// </summary>
public sealed class ComingHelp : Behaviour
{
    [Authored(Required = true)] private SceneObject _healed = null!, _stronger = null!;

    /// <summary>Seconds before it happens from which on they are seen. 0 shows them all the time.</summary>
    [Authored(Min = 0)] private float _ahead;

    private Ability? _ability;
    private readonly List<(SceneObject Mark, BaseStats Friend)> _marks = [];

    protected override void OnStarted()
    {
        if (Object.GetAbove<AbilityVisualEffectSign>()?.Ability is not { } ability || FindMark(ability) is not { } mark) return;
        _ability = ability;
        foreach (var friend in ability.FindTargets())
        {
            if (friend.IsThing) continue;
            var own = mark.Copy(Object);
            if (friend.Object.Get<Walker>() is { } walker) own.Transform.LocalScale = new Vector3(walker.Radius / AbilityCasterSign.UsualRadius);
            _marks.Add((own, friend));
        }
        Follow();
    }

    protected override void OnLateFrame() => Follow();

    private SceneObject? FindMark(Ability ability)
    {
        if (ability.TargetType.HasFlag(AbilityTargetType.Enemy)) return null;
        foreach (var module in ability.OnCastModules)
            if (module is AbilityHealingModule) return _healed;
            else if (module.Leaves?.StatusEffect is { StatusEffectType: StatusEffectType.Positive }) return _stronger;
        return null;
    }

    private void Follow()
    {
        foreach (var (mark, friend) in _marks)
        {
            mark.Active = friend is { IsDestroyed: false, IsDead: false } && (_ahead == 0 || _ability!.RemainingCharge < _ahead);
            if (mark.Active) mark.Transform.Position = BlowMotion.FeetOf(friend);
        }
    }
}
