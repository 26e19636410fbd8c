using Engine.Content;
using Talvik.Stats;

namespace Talvik.StatusEffects;

/// <summary>A status effect as something applies it: how likely, how strong, how long.</summary>
public sealed class StatusEffectConfig
{
    [Authored] private StatusEffect? _statusEffect;

    /// <summary>Chance that the effect is applied, from 0 to 1.</summary>
    [Authored(Min = 0, Max = 1)] private float _chance = 1;

    /// <summary>Added to the stat, or multiplied with it.</summary>
    [Authored] private float _modifier;
    [Authored] private bool _isMultiplier;

    /// <summary>Seconds that the effect lasts; below 0 it stays until something removes it.</summary>
    [Authored] private float _duration;

    public StatusEffectConfig()
    {
    }

    public StatusEffectConfig(StatusEffect effect, float modifier, bool isMultiplier, float duration)
    {
        _statusEffect = effect;
        _modifier = modifier;
        _isMultiplier = isMultiplier;
        _duration = duration;
    }

    public StatusEffect? StatusEffect => _statusEffect;
    public float Chance => _chance;
    public float Modifier => _modifier;
    public bool IsMultiplier => _isMultiplier;
    public float Duration => _duration;

    /// <summary>Whoever it is put on cannot go on with what they are doing.</summary>
    public bool SurelyStuns => _chance >= 1 && _statusEffect?.EffectingStat == Stat.Stun;
}
