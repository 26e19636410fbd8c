using Engine.Content;
using R3;
using Talvik.Presentation.Effects;

namespace Talvik.Abilities;

/// <summary>A visual effect that lasts as long as the ability's effect, and then fades.</summary>
public abstract class AbilityVisualEffectLasting : AbilityVisualEffect
{
    [Authored] private protected Particles? _particleSystem;

    /// <summary>Stops emitting particles, and removes the effect after the linger time.</summary>
    public void TriggerAbility()
    {
        _particleSystem?.Rate = 0;
        Object.Destroy(LingerTime);
    }

    /// <param name="duration">Seconds, including the linger time.</param>
    private protected void EndAfter(float duration) =>
        Keep(Observable.Timer(Ability.AbilityDelay(duration - LingerTime)).Subscribe(_ => TriggerAbility()));
}
