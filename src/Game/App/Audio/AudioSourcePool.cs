using Engine.Objects;
using Engine.Sound;
using Talvik.Common.Objects;

namespace Talvik.Audio;

/// <summary>Sources for short sounds, which come back by themselves.</summary>
internal sealed class AudioSourcePool(SceneObject parent) : ObjectPool<AudioSource>
{
    private readonly List<AudioSource> _rented = [];
    private readonly HashSet<AudioSource> _silent = [];

    /// <summary>
    /// Called each frame. Takes back the sources that have been silent for two frames: by then their borrowers
    /// have seen the sound end and have let go of them.
    /// </summary>
    public void TakeBackSilent()
    {
        for (int i = _rented.Count - 1; i >= 0; i--)
        {
            if (_rented[i].IsPlaying) _silent.Remove(_rented[i]);
            if (_rented[i].IsPlaying || _silent.Add(_rented[i])) continue;
            _silent.Remove(_rented[i]);
            Return(_rented[i]);
            _rented.RemoveAt(i);
        }
    }

    protected override AudioSource CreateInstance() => new SceneObject("SfxAudioSource", parent).Add<AudioSource>();

    protected override void OnBeforeRent(AudioSource instance)
    {
        base.OnBeforeRent(instance);
        instance.Transform.LocalPosition = Vector3.Zero; // whoever had it before may have moved it
        _rented.Add(instance);
    }
}
