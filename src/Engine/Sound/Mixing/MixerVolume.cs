namespace Engine.Sound.Mixing;

/// <summary>A volume that the player sets.</summary>
internal sealed class MixerVolume
{
    private float _decibels;

    /// <summary>One value, since the mixing thread reads it while the game may write.</summary>
    public float Gain { get; private set; } = 1;

    public float Decibels
    {
        get => _decibels;
        set
        {
            _decibels = value;
            Gain = Sound.Decibels.ToGain(value);
        }
    }
}
