namespace Engine.Sound.Mixing;

/// <summary>
/// Plays one clip at a time into the mixer. The game may change it at any moment; what is heard follows within 10 ms, without a click.
/// </summary>
public sealed class MixerSource
{
    private readonly Mixer _mixer;

    // What the game wants, under the mixer's gate.
    private Vector3 _position;
    private AudioClip? _next;
    private Playhead _ordered;
    private bool _changed;

    // What is heard, known to the mixing thread alone.
    private Playhead _head, _leaving;
    private AudioClip? _offered, _following;
    private float _left, _right, _pitch;
    private bool _loop;

    internal MixerSource(Mixer mixer, MixerGroup group)
    {
        _mixer = mixer;
        Group = group;
    }

    public MixerGroup Group { get; set; }
    /// <summary>0 is kept longest when too many sources play; without one the group's counts.</summary>
    public int? Priority { get; set; }
    /// <summary>0 to 1.</summary>
    public float Volume { get; set; } = 1;
    /// <summary>Speed, up to 3; 0 holds on.</summary>
    public float Pitch { get; set; } = 1;
    /// <summary>From left (-1) to right (1), for sources without a place.</summary>
    public float Pan { get; set; }
    public bool Loop { get; set; }
    /// <summary>Plays on unheard.</summary>
    public bool Mute { get; set; }
    /// <summary>Sounds from its position in the world, and only as far as that is heard.</summary>
    public bool IsPlaced { get; set; }

    public Vector3 Position
    {
        get => _position;
        set
        {
            lock (_mixer.Gate) _position = value;
        }
    }

    /// <summary>The clip that plays now or played last.</summary>
    public AudioClip? Clip { get; private set; }

    /// <summary>Follows to the sample when the present clip ends; then there is none again.</summary>
    public AudioClip? Next
    {
        get => _next;
        set
        {
            lock (_mixer.Gate) _next = value;
        }
    }

    /// <summary>From the call of play until the clip has ended or was stopped.</summary>
    public bool IsPlaying { get; private set; }

    /// <summary>Seconds into the clip.</summary>
    public float Time { get; private set; }

    /// <summary>The chunk with which it began.</summary>
    internal long Started { get; private set; }
    /// <summary>Less than 1 when the same sound had begun just before it, 0 when that was too often: then it plays on unheard.</summary>
    internal float CrowdShare { get; private set; } = 1;
    /// <summary>Set by the mixer when there is room for it.</summary>
    internal bool IsHeard { get; set; }
    internal bool IsListed { get; set; }
    internal AudioClip? Playing => _head.Clip;
    internal bool IsAudible => _head.Clip is { IsReady: true } && (_left > 0 || _right > 0);
    internal int Rank => Priority ?? Group.Settings.Priority;

    /// <summary>Cuts off what it plays.</summary>
    /// <param name="from">Seconds into the clip.</param>
    public void Play(AudioClip clip, float from = 0)
    {
        lock (_mixer.Gate)
        {
            Order(new Playhead { Clip = clip.Turn, Place = Math.Max(0, from) * Mixer.Rate });
            clip.PassTurn();
            Clip = clip;
            Time = from;
            IsPlaying = true;
            _mixer.Add(this);
        }
    }

    public void Stop()
    {
        lock (_mixer.Gate)
        {
            if (IsPlaying) Order(default);
            IsPlaying = false;
        }
    }

    private void Order(Playhead head)
    {
        (_ordered, _changed) = (head, true);
        _next = null;
    }

    /// <summary>Takes over what the game wants for the next chunk. Called under the gate.</summary>
    internal void Begin(long chunk, bool audible)
    {
        _leaving = default;
        bool isNew = _changed;
        if (isNew) (_leaving, _head, _changed, Started, CrowdShare) = (_head, _ordered, false, chunk, 1);
        (_loop, _pitch) = (Loop, Math.Clamp(Pitch, 0, ClipReader.HighestPitch));
        (_offered, _following) = (_next, _next?.Turn);
        if (audible) FindLoudness(isNew);
    }

    private void FindLoudness(bool isNew)
    {
        if (isNew) CrowdShare = _head.Clip != null ? _mixer.ShareInCrowd(_head.Clip, this) : 1;
        var (gain, pan) = IsPlaced ? _mixer.Listener.Hear(_position) : (1, Pan);
        (_left, _right) = Panning.Share(Mute ? 0 : Math.Max(0, Volume) * gain * CrowdShare * Group.Gain, pan);
    }

    /// <param name="gain">By which the mixer turns it down.</param>
    internal void Mix(ClipReader reader, Bus bus, float gain)
    {
        if (_leaving.Clip != null) reader.Add(ref _leaving, 0, 0, _pitch, _loop, null, bus);
        if (!IsHeard) gain = 0;
        // A clip's own beginning needs no fade, but an endless sound has none: it would begin with a click.
        if (_head.Place == 0 && !_loop) (_head.Left, _head.Right) = (_left * gain, _right * gain);
        reader.Add(ref _head, _left * gain, _right * gain, _pitch, _loop, _following, bus);
    }

    internal void Move()
    {
        if (_head.Clip is { IsReady: false } && Group.Settings.Patient) return;
        _head.Move(Mixer.ChunkSize * (double)_pitch, _loop, ref _following);
    }

    /// <summary>Tells the game how far it has come. Called under the gate; false when nothing is left to play.</summary>
    internal bool End()
    {
        if (_changed) return true;
        if (_offered != null && _following == null)
        {
            Clip = _offered;
            _offered.PassTurn();
            if (_next == _offered) _next = null;
        }
        Time = (float)(_head.Place / Mixer.Rate);
        IsPlaying = _head.Clip != null;
        return IsPlaying;
    }
}
