using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Engine.Sound.Mixing;

namespace Engine.Sound;

/// <summary>
/// Plays sounds where its object is. It begins only when told to, so a pooled object doesn't repeat its last sound,
/// and stops when its object is hidden or destroyed.
/// </summary>
public sealed class AudioSource : Behaviour
{
    /// <summary>The mixer's group, such as music or steps.</summary>
    [Authored] private string _group = "fight";
    /// <summary>Begins again when its clip ends.</summary>
    [Authored] private bool _loop = false;

    [Inject] private Mixer _mixer = null!;
    private MixerSource? _source;

    private MixerSource Source => _source ??= CreateSource();

    /// <summary>The mixer's group, by name.</summary>
    public string Group { get => Source.Group.Name; set => Source.Group = _mixer.Group(value); }
    /// <summary>Heard from where the object is; otherwise equally loud everywhere.</summary>
    public bool IsPlaced { get => Source.IsPlaced; set => Source.IsPlaced = value; }
    public bool Loop { get => Source.Loop; set => Source.Loop = value; }
    /// <summary>0 is kept longest when too many sources play; without one the group's counts.</summary>
    public int? Priority { get => Source.Priority; set => Source.Priority = value; }
    /// <summary>0 to 1.</summary>
    public float Volume { get => Source.Volume; set => Source.Volume = value; }
    /// <summary>Speed, up to 3.</summary>
    public float Pitch { get => Source.Pitch; set => Source.Pitch = value; }
    /// <summary>From left (-1) to right (1), for sources without a place.</summary>
    public float Pan { get => Source.Pan; set => Source.Pan = value; }
    /// <summary>Plays on unheard.</summary>
    public bool Mute { get => Source.Mute; set => Source.Mute = value; }

    /// <summary>The clip that plays now or played last.</summary>
    public AudioClip? Clip => Source.Clip;
    /// <summary>Follows to the sample when the present clip ends; then there is none again.</summary>
    public AudioClip? Next
    {
        get => Source.Next;
        set
        {
            value?.Expect(soon: false);
            Source.Next = value;
        }
    }
    /// <summary>True until the clip has ended or was stopped.</summary>
    public bool IsPlaying => Source.IsPlaying;
    /// <summary>Seconds into the clip.</summary>
    public float Time => Source.Time;

    /// <summary>Cuts off what it plays. A hidden source stays silent.</summary>
    /// <param name="from">Seconds into the clip.</param>
    public void Play(AudioClip clip, float from = 0)
    {
        clip.Expect();
        if (!Runs) return;
        Source.Position = Transform.Position;
        Source.Play(clip, from);
        NeedsFrames = true;
    }

    public void Stop() => Source.Stop();

    protected internal override void OnLateFrame()
    {
        if (_source is not { IsPlaying: true }) NeedsFrames = false;
        else if (_source.IsPlaced) _source.Position = Transform.Position;
    }

    protected internal override void OnDisabled() => _source?.Stop();

    private MixerSource CreateSource()
    {
        var source = _mixer.CreateSource(_group);
        source.Loop = _loop;
        return source;
    }
}
