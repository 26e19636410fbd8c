/*
 * Asks the haptic service for one vibration per activation, whatever the targets, once the delay
 * has passed.
 */
using Engine.Content;
using Engine.Injection;
using Talvik.Haptics;
using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>Vibrates the device.</summary>
public sealed class AbilityVibrationModule : AbilityModule
{
    /// <summary>Seconds before the vibration.</summary>
    [Authored] private float _delay;
    [Authored(Required = true)] private VibrationDefinition _vibrationDefinition = null!;

    [Inject] private readonly HapticFeedbackService _hapticFeedbackService = null!;

    /// <summary>
    /// Goes through After and not Later, so the cast lasts until the vibration is asked for.
    /// </summary>
    public override void Activate(BaseStats[] targets) => After(_delay, () => _hapticFeedbackService.Vibrate(_vibrationDefinition));
}
