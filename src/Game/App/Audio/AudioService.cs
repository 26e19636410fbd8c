using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using Engine.Objects;
using Engine.Sound;
using R3;
using Talvik.Common.Streams;
using Talvik.Common.Tween;
using Talvik.Encounters;
using Talvik.GameContexts;

namespace Talvik.Audio;

/// <summary>Plays the music and ambience of the place where the player is, and sounds that belong to nobody in particular.</summary>
public sealed class AudioService : Behaviour
{
    [Authored(Required = true)] private AudioSource _audioSource1 = null!;
    [Authored(Required = true)] private AudioSource _audioSource2 = null!;

    /// <summary>How one piece of music gives way to another.</summary>
    [Authored] private TweenParameters _crossFadeCurve = new();
    [Authored] private AudioSource? _ambientSFX;
    [Authored(Required = true)] private GameAudioDefinition _gameAudioDefinition = null!;

    [Inject] private readonly GameContextService _gameContextService = null!;
    [Inject] private readonly EncounterService _encounterService = null!;

    /// <summary>The source that is heard, and the one that falls silent or waits.</summary>
    private AudioSource _activeBackgroundAudioSource = null!, _inactiveBackgroundAudioSource = null!;
    private AudioSourcePool _effects = null!;

    private BackgroundAudioState _backgroundAudioState;
    private IReadOnlyList<AudioClip> _playList = [];
    private int _currentActiveBackgroundClip;
    private CancellationTokenSource? _crossFade;

    public enum BackgroundAudioState
    {
        None,
        PlayingBackgroundMusic,
        PlayingOneShot,
    }

    private int NextBackgroundClip => (_currentActiveBackgroundClip + 1) % _playList.Count;

    /// <summary>The source belongs to the sound until it has ended. Whoever plays an endless one stops it.</summary>
    public AudioSource? PlaySFX(AudioDefinition? definition)
    {
        if (definition == null) return null;
        var source = _effects.Rent();
        definition.SetupSourceAndPlay(source);
        return source;
    }

    /// <summary>Music that is played once, after which the playlist goes on. A second one meanwhile is dropped.</summary>
    public void PlayOneShot(AudioClip? clip)
    {
        if (clip == null || _backgroundAudioState == BackgroundAudioState.PlayingOneShot) return;
        _backgroundAudioState = BackgroundAudioState.PlayingOneShot;
        CrossFadeTo(clip);
    }

    /// <summary>A run or trial is over.</summary>
    public void DungeonFinished(bool cleared)
    {
        if (cleared) PlayOneShot(_gameAudioDefinition.VictoryMusic);
    }

    public void SetBackgroundMusic(IReadOnlyList<AudioClip>? list, AudioClip? ambience)
    {
        SetMusicList(list);
        SetAmbience(ambience);
    }

    /// <summary>Without a list the present piece is played to its end, and nothing follows.</summary>
    public void SetMusicList(IReadOnlyList<AudioClip>? list)
    {
        if (list == _playList) return;
        _playList = list ?? [];
        _currentActiveBackgroundClip = 0;
        if (_backgroundAudioState == BackgroundAudioState.PlayingOneShot) return;
        if (_playList.Count == 0)
        {
            _backgroundAudioState = BackgroundAudioState.None;
            _activeBackgroundAudioSource.Next = null;
            return;
        }
        _backgroundAudioState = BackgroundAudioState.PlayingBackgroundMusic;
        CrossFadeTo(_playList[0]);
        _activeBackgroundAudioSource.Next = _playList[NextBackgroundClip];
    }

    public void SetAmbience(AudioClip? clip)
    {
        if (_ambientSFX == null || (_ambientSFX.Clip == clip && _ambientSFX.IsPlaying)) return;
        if (clip == null) _ambientSFX.Stop();
        else _ambientSFX.Play(clip);
    }

    /// <summary>Silences music and ambience, which play on.</summary>
    public void MuteAudioSources(bool mute)
    {
        _audioSource1.Mute = _audioSource2.Mute = mute;
        _ambientSFX?.Mute = mute;
    }

    protected override void OnCreated()
    {
        (_activeBackgroundAudioSource, _inactiveBackgroundAudioSource) = (_audioSource1, _audioSource2);
        _audioSource1.Volume = _audioSource2.Volume = 0;
        _effects = new AudioSourcePool(Object);
        _gameAudioDefinition.NormalCombatMusic.FirstOrDefault()?.Expect();
        _gameAudioDefinition.BossCombatMusic.FirstOrDefault()?.Expect();
    }

    protected override void OnStarted() => Keep(_gameContextService.ObserveCurrentContext.Where(static context => context != null)
        .Select(context => context!.ContextData?.SceneType == SceneType.Combat ? ObserveCombatMusic() : Observable.Return((_gameAudioDefinition.DefaultMusicList, _gameAudioDefinition.DefaultAmbience)))
        .Switch().DistinctUntilChanged().Subscribe(music => SetBackgroundMusic(music.Item1, music.Item2)));

    protected override void OnFrame()
    {
        _effects.TakeBackSilent();
        if (_backgroundAudioState == BackgroundAudioState.PlayingOneShot && !_activeBackgroundAudioSource.IsPlaying) LeaveOneShot();
        else if (_backgroundAudioState == BackgroundAudioState.PlayingBackgroundMusic) GoThroughPlayList();
    }

    protected override void OnDestroyed() => _crossFade?.Cancel();

    /// <summary>Each room has its own when it is loaded.</summary>
    private Observable<(List<AudioClip>, AudioClip?)> ObserveCombatMusic() => _encounterService.EncounterLoadingComplete
        .Select(_ => _encounterService.CurrentEncounterValue).Where(static room => room != null)
        .Select(room => (room!.HasBoss() ? _gameAudioDefinition.BossCombatMusic : _gameAudioDefinition.NormalCombatMusic, _gameAudioDefinition.CombatAmbience));

    private void LeaveOneShot()
    {
        _backgroundAudioState = _playList.Count > 0 ? BackgroundAudioState.PlayingBackgroundMusic : BackgroundAudioState.None;
        if (_playList.Count == 0) return;
        _currentActiveBackgroundClip = NextBackgroundClip;
        CrossFadeTo(_playList[_currentActiveBackgroundClip]);
    }

    /// <summary>The source goes from one clip to the next by itself: waiting for a frame would leave a gap.</summary>
    private void GoThroughPlayList()
    {
        if (!_activeBackgroundAudioSource.IsPlaying) PlayNextOfList();
        else if (_activeBackgroundAudioSource.Next == null)
        {
            _currentActiveBackgroundClip = NextBackgroundClip;
            _activeBackgroundAudioSource.Next = _playList[NextBackgroundClip];
        }
    }

    private void PlayNextOfList()
    {
        _currentActiveBackgroundClip = NextBackgroundClip;
        _activeBackgroundAudioSource.Play(_playList[_currentActiveBackgroundClip]);
        _activeBackgroundAudioSource.Next = _playList[NextBackgroundClip];
    }

    private void CrossFadeTo(AudioClip clip)
    {
        var token = ThreadingUtils.Restart(ref _crossFade);
        (_activeBackgroundAudioSource, _inactiveBackgroundAudioSource) = (_inactiveBackgroundAudioSource, _activeBackgroundAudioSource);
        _inactiveBackgroundAudioSource.Next = null;
        _activeBackgroundAudioSource.Play(clip);
        CrossFade(_activeBackgroundAudioSource, _inactiveBackgroundAudioSource, token).Detach();
    }

    /// <summary>What leaves may be half faded in itself, and goes on from there.</summary>
    private async Task CrossFade(AudioSource coming, AudioSource leaving, CancellationToken token)
    {
        float from = leaving.Volume;
        await TweenUtils.TweenTask(_crossFadeCurve, way => (coming.Volume, leaving.Volume) = (way, from * (1 - way)), cancellationToken: token);
        leaving.Stop();
    }
}
