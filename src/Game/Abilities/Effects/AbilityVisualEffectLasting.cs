using Engine.Content;
using R3;
using Talvik.Presentation.Effects;

namespace Talvik.Abilities;

/// <summary>Stays as long as what it shows, and dies away in the end.</summary>
public abstract class AbilityVisualEffectLasting : AbilityVisualEffect
{
    [Authored] private protected Particles? _particleSystem;

    /// <summary>Ends it: nothing new appears, and after the linger time it is gone.</summary>
    public void TriggerAbility()
    {
        _particleSystem?.Rate = 0;
        Object.Destroy(LingerTime);
    }

    /// <param name="duration">Seconds, the linger time among them.</param>
    private protected void EndAfter(float duration) =>
        Keep(Observable.Timer(Ability.AbilityDelay(duration - LingerTime)).Subscribe(_ => TriggerAbility()));
}
