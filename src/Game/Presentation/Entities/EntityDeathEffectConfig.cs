using Talvik.Abilities;
using Talvik.Audio;

namespace Talvik.Presentation.Entities;

/// <summary>What one sees and hears when somebody falls.</summary>
public struct EntityDeathEffectConfig
{
    /// <summary>The dead body fades out after a moment. Off for fighters that can be revived.</summary>
    public bool FadeOnDeath;

    /// <summary>Seconds for which it lies there longer than others.</summary>
    public float FadeDelay;
    public AudioDefinition? DeathSFX;

    /// <summary>Seconds before the sound. A great boss stands for a moment before it falls.</summary>
    public float DeathSFXDelay;
    public AbilityVisualEffect? DeathVFX;

    /// <summary>The only thing that is heard or seen of this when it is not beaten, but off with what it holds.</summary>
    public AudioDefinition? LeaveSFX;

    public static readonly EntityDeathEffectConfig Default = default;
    public static readonly EntityDeathEffectConfig DefaultWithFade = new() { FadeOnDeath = true };
}
