namespace Talvik.Presentation.Entities;

/// <summary>What one sees when somebody is hit.</summary>
public struct EntityHitEffectConfig
{
    public bool FlashOnHit;

    public static readonly EntityHitEffectConfig Default = new() { FlashOnHit = true };
}
