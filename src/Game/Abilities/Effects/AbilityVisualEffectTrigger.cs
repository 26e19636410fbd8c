using Engine.Loop;
using Engine.Physics;
using Talvik.Allegiance;
using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>A blast, a wave or a cloud: whoever it touches is hit, each time they come in. It lasts for its linger time.</summary>
public sealed class AbilityVisualEffectTrigger : AbilityVisualEffectContact
{
    private float _lifeTime;

    public void TriggerAbility(BaseStats target) => Ability?.OnTriggerBehaviour(target);

    protected override void OnFrame()
    {
        if (IsHalted || IsHeldUp) return;
        _lifeTime += GameTime.Delta;
        if (_lifeTime >= LingerTime) Object.Destroy();
    }

    /// <summary>However far from the caster it happens: a ring on the floor promises to hit everybody in it.</summary>
    private protected override void OnContact(Ability ability, Collider other)
    {
        if (other.Object.Get<BaseStats>() is not { } target || ability.TargetModule.TargetMatchesAttitude(target, Attitudes.Friendly))
            return;
        if (ability.TargetModule.IsValidTarget(target, checkDistance: false, includeDead: false)) TriggerAbility(target);
    }
}
