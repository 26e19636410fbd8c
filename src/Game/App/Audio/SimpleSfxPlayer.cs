using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using Engine.Objects;
using Engine.Sound;
using Engine.Ui;
using Talvik.Common.Streams;

namespace Talvik.Audio;

/// <summary>
/// Plays a sound each time its object is shown, and stops it when the object is hidden. An endless sound is always where it would be had
/// it never stopped: the ambience of a realm goes on from room to room.
/// </summary>
public sealed class SimpleSfxPlayer : Behaviour
{
    /// <summary>Seconds before the sound, so that screens which hide themselves at their start stay silent.</summary>
    private const float Delay = 0.01f;

    [Authored] private AudioDefinition? _audioDefinition;

    /// <summary>A sound that has begun plays to its end, also when the object is hidden. Not for endless sounds.</summary>
    [Authored] private bool _ringsOut;

    [Inject(Optional = true)] private readonly AudioService? _audioService;

    private AudioSource? _audioSource;
    private CancellationTokenSource? _shown;

    protected override void OnEnabled() => Play(ThreadingUtils.Restart(ref _shown)).Detach();

    protected override void OnDisabled()
    {
        ThreadingUtils.Stop(ref _shown);
        if (!_ringsOut) _audioSource?.Stop();
        _audioSource = null;
    }

    private async Task Play(CancellationToken hidden)
    {
        await Wait.RealSeconds(Delay, hidden);
        if (_audioService?.PlaySFX(_audioDefinition) is not { } source) return;
        _audioSource = source;
        if (Transform is UiRect) source.IsPlaced = false; // its position is in pixels, far from the ears
        else source.Transform.Position = Transform.Position;
        if (source is { Loop: true, Clip: { } clip }) source.Play(clip, from: (float)(GameTime.RealSeconds % clip.Seconds));
        await Wait.Until(() => !source.IsPlaying, hidden);
        _audioSource = null; // the source goes back to the pool
    }
}
