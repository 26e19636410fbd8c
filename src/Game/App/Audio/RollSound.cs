using Engine.Loop;

namespace Talvik.Audio;

/// <summary>Ticks while a number rolls, no faster than the ear can tell apart.</summary>
public struct RollSound
{
    /// <summary>Seconds from one tick to the next.</summary>
    private const double Gap = 0.04;

    private double _next;

    /// <summary>To be called at each step of the roll.</summary>
    public void Tick(AudioService? audioService, AudioDefinition? sound)
    {
        if (GameTime.RealSeconds < _next) return;
        _next = GameTime.RealSeconds + Gap;
        audioService?.PlaySFX(sound);
    }
}
