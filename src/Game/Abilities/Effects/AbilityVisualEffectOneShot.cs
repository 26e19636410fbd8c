namespace Talvik.Abilities;

/// <summary>A flash that is gone after its linger time.</summary>
public sealed class AbilityVisualEffectOneShot : AbilityVisualEffect
{
    public override void SetupVFX()
    {
        base.SetupVFX();
        Object.Destroy(LingerTime);
    }
}
