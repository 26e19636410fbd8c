using Engine.Loop;
using Engine.Physics;
using Talvik.Allegiance;
using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>
/// A blast, a wave or a cloud: whoever it touches is hit, each time they come in. It lasts for its linger time. One that a ring has announced hits
/// all whom the ring marks, at once: however far from the caster, but neither those beside it nor those who come later.
/// </summary>
public sealed class AbilityVisualEffectTrigger : AbilityVisualEffectContact
{
    private float _lifeTime;

    public override void SetupVFX()
    {
        base.SetupVFX();
        if (Ability is not { } ability || !BlowRing.IsDrawnFor(ability)) return;
        var ring = ability.Rings.MinBy(static ring => Math.Abs(ring.SecondsLeft)); // of several in a row the one that is full now
        foreach (var target in ability.TargetModule.GetAllTargets(useDistanceCheck: false))
            if (ring?.Marks(target) == true) TriggerAbility(target);
    }

    public void TriggerAbility(BaseStats target) => Ability?.OnTriggerBehaviour(target);

    protected override void OnFrame()
    {
        if (IsHalted || IsHeldUp) return;
        _lifeTime += GameTime.Delta;
        if (_lifeTime >= LingerTime) Object.Destroy();
    }

    private protected override void OnContact(Ability ability, Collider other)
    {
        if (BlowRing.IsDrawnFor(ability) || other.Object.Get<BaseStats>() is not { } target
            || ability.TargetModule.TargetMatchesAttitude(target, Attitudes.Friendly))
            return;
        if (ability.TargetModule.IsValidTarget(target, checkDistance: false, includeDead: false)) TriggerAbility(target);
    }
}
