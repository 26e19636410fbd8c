using Engine.Sound.Recipes;

namespace Engine.Sound.Mixing;

/// <summary>Sources of one kind, such as music or steps.</summary>
public sealed class MixerGroup
{
    private const float GlideSeconds = 0.5f;

    private Glide _glide;

    internal MixerGroup(string name, GroupSettings settings, MixerVolume volume)
    {
        Name = name;
        Settings = settings;
        Volume = volume;
        _glide = new Glide(settings.Level, GlideSeconds, GlideSeconds);
    }

    public string Name { get; }

    internal GroupSettings Settings { get; }
    internal bool IsMusic => Settings.Volume == Mixer.MusicVolume;
    internal MixerVolume Volume { get; }

    /// <summary>How loud its sources are at present.</summary>
    internal float Gain { get; private set; }

    /// <summary>How many of its sources are heard at present.</summary>
    internal int Heard { get; set; }

    /// <param name="change">Decibels added to the level that is authored.</param>
    internal void Advance(float seconds, float change)
    {
        _glide.Move(Settings.Level + change, seconds);
        Gain = Decibels.ToGain(_glide.Value) * Volume.Gain;
        Heard = 0;
    }
}
