using Engine.Content;
using Engine.Loop;
using Engine.Objects;
using Engine.Sound;

namespace Talvik.Audio;

/// <summary>
/// How the game plays a sound: one of several clips, drawn each time, at a volume and pitch drawn too. Every sound in content/sounds
/// has one without a file of its own, which does as the recipe says: "audio/click".
/// </summary>
public sealed class AudioDefinition : Asset
{
    /// <summary>The mixer's group, such as steps; without one the source stays in its own.</summary>
    public string? Output;
    public bool Mute;

    // The mixer has no effects to be bypassed and no reverb zones: a sound's room is part of its recipe. Sources wait to be told to play.
    public bool BypassEffects;
    public bool BypassListenerEffects;
    public bool BypassReverbEffects;
    public bool PlayOnAwake = true;

    public bool Loop;

    /// <summary>When too many sounds play, those with the lowest number are kept longest.</summary>
    [Authored(Min = 0, Max = 256)] public int Priority = 128;

    /// <summary>Range from which each play draws its volume; 1 is the loudest.</summary>
    [MinMaxSlider(0, 1)] public Vector2 Volume = Vector2.One;

    /// <summary>Range from which each play draws its pitch; 1 is as recorded, 2 an octave higher and half as long.</summary>
    [MinMaxSlider(-3, 3)] public Vector2 Pitch = Vector2.One;

    /// <summary>From left (-1) to right (1).</summary>
    [Authored(Min = -1, Max = 1)] public int StereoPan;

    /// <summary>1 is heard from where the source is, 0 equally loud everywhere.</summary>
    [Authored(Min = 0, Max = 1)] public int SpacialBlend;
    [Authored(Min = 0, Max = 1.1)] public int ReverbZoneMix = 1;

    /// <summary>Each play picks one of these clips.</summary>
    public List<AudioClip> AudioClips = [];

    private AudioClip? _last;

    /// <summary>Plays on an object of its own, which is gone after the clip's length.</summary>
    /// <param name="parent">where the sound belongs to; without one it is at the centre of the world</param>
    /// <param name="force">
    /// From 0 to 1, for clips that are sorted from the loudest to the softest. Without it any of them is played.
    /// </param>
    public AudioSource CreateSourceAndPlay(Transform? parent = null, float? force = null)
    {
        const string Name = "AudioOneShot";
        var player = parent == null ? new SceneObject(Name, GameLoop.Current.Scenes.Active) : new SceneObject(Name, parent.Object);
        var source = player.Add<AudioSource>();
        SetupSource(source);
        Play(source, force is { } known ? GetClip(known) : GetRandomClip());
        if (source.Clip == null) player.Destroy();
        else DestroyAfter(player, source.Clip.Seconds).Detach();
        return source;
    }

    public void SetupSource(AudioSource source)
    {
        if (Output != null) source.Group = Output;
        source.Mute = Mute;
        source.Loop = Loop;
        source.Priority = Priority;
        source.Pan = StereoPan;
        source.IsPlaced = SpacialBlend > 0;
    }

    /// <summary>Without clips the source goes on as it was.</summary>
    public void UpdateSourceAndPlay(AudioSource source) => Play(source, GetRandomClip());

    public void SetupSourceAndPlay(AudioSource source)
    {
        SetupSource(source);
        UpdateSourceAndPlay(source);
    }

    public AudioClip? GetRandomClip() => AudioClips.Count == 0 ? null : AudioClips[GameRandom.Below(AudioClips.Count)];

    /// <summary>One of the clips around this force, and never the same twice in a row.</summary>
    private AudioClip? GetClip(float force)
    {
        if (AudioClips.Count < 2) return GetRandomClip();
        int last = AudioClips.Count - 1, at = (int)Math.Clamp((1 - force) * last + GameRandom.Between(-0.5f, 1.5f), 0, last);
        if (AudioClips[at] == _last) at += at == last ? -1 : 1;
        return _last = AudioClips[at];
    }

    private void Play(AudioSource source, AudioClip? clip)
    {
        if (clip == null) return;
        source.Volume = GameRandom.Between(Volume.X, Volume.Y);
        source.Pitch = GameRandom.Between(Pitch.X, Pitch.Y);
        source.Play(clip);
    }

    /// <summary>Sounds last as long as ever when the game runs faster or slower.</summary>
    private static async Task DestroyAfter(SceneObject player, float seconds)
    {
        await Wait.RealSeconds(seconds);
        player.Destroy();
    }
}
