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
using Talvik.Saves;

namespace Talvik.Audio;

/// <summary>Plays the music and ambience of the current scene, and sound effects on pooled sources.</summary>
public sealed class AudioService : Behaviour, ISaveHandler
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

    private IEnumerable<AlternatingClip> Alternating =>
        new[] { _gameAudioDefinition.DefaultMusicList, _gameAudioDefinition.NormalCombatMusic, _gameAudioDefinition.BossCombatMusic }
            .SelectMany(static list => list).OfType<AlternatingClip>();

    private int NextBackgroundClip => (_currentActiveBackgroundClip + 1) % _playList.Count;

    /// <summary>The source returns to the pool when the sound has ended. The caller has to stop a looping sound.</summary>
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

    /// <summary>Plays the victory theme after a cleared run or trial.</summary>
    public void DungeonFinished(bool cleared)
    {
        if (cleared) PlayOneShot(_gameAudioDefinition.VictoryMusic);
        else _gameAudioDefinition.DefaultMusicList.FirstOrDefault()?.Expect(); // there is no other way than home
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
        if (_backgroundAudioState == BackgroundAudioState.PlayingOneShot)
        {
            if (_playList.Count > 0) _playList[NextBackgroundClip].Expect(); // it follows the one-shot without a pause
            return;
        }
        if (_playList.Count == 0)
        {
            _backgroundAudioState = BackgroundAudioState.None;
            _activeBackgroundAudioSource.Next = null;
            return;
        }
        EnterPlayList(0);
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

    public void GetSaveData(SaveData saveData) => saveData.MusicTurns = [.. Alternating.Select(static clip => clip.Begun)];

    /// <summary>The turns go on where they stopped, so that not each evening begins with the same piece.</summary>
    public Observable<Unit> LoadSaveData(SaveData? saveData)
    {
        foreach (var (clip, begun) in Alternating.Zip(saveData?.MusicTurns ?? [])) clip.Begun = Math.Max(0, begun);
        _activeBackgroundAudioSource.Next?.Expect(soon: false); // another piece than was thought before
        _gameAudioDefinition.NormalCombatMusic.FirstOrDefault()?.Expect(soon: false); // takes seconds if it was never made
        return Observable.Return(Unit.Default);
    }

    protected override void OnCreated()
    {
        (_activeBackgroundAudioSource, _inactiveBackgroundAudioSource) = (_audioSource1, _audioSource2);
        _audioSource1.Volume = _audioSource2.Volume = 0;
        _effects = new AudioSourcePool(Object);
    }

    protected override void OnStarted() => Keep(_gameContextService.ObserveCurrentContext.Where(static context => context != null)
        .Select(context => context!.ContextData?.SceneType == SceneType.Combat ? ObserveCombatMusic() : ObserveDefaultMusic())
        .Switch().DistinctUntilChanged().Subscribe(music => SetBackgroundMusic(music.List, music.Ambience)));

    protected override void OnFrame()
    {
        _effects.TakeBackSilent();
        if (_backgroundAudioState == BackgroundAudioState.PlayingOneShot && !_activeBackgroundAudioSource.IsPlaying) LeaveOneShot();
        else if (_backgroundAudioState == BackgroundAudioState.PlayingBackgroundMusic) GoThroughPlayList();
    }

    protected override void OnDestroyed() => _crossFade?.Cancel();

    private Observable<(List<AudioClip> List, AudioClip? Ambience)> ObserveDefaultMusic() =>
        Observable.Return((_gameAudioDefinition.DefaultMusicList, _gameAudioDefinition.DefaultAmbience));

    /// <summary>Chooses the boss list or the normal one whenever a room has loaded.</summary>
    private Observable<(List<AudioClip> List, AudioClip? Ambience)> ObserveCombatMusic()
    {
        _gameAudioDefinition.NormalCombatMusic.FirstOrDefault()?.Expect(); // ready when the first room has loaded
        return _encounterService.EncounterLoadingComplete
            .Select(_ => _encounterService.CurrentEncounterValue).Where(static room => room != null).Do(room => ExpectMusicBehind(room!))
            .Select(room => room!.HasBoss() ? _gameAudioDefinition.BossCombatMusic : _gameAudioDefinition.NormalCombatMusic)
            .Select(list => (list, _gameAudioDefinition.CombatAmbience));
    }

    /// <summary>Long music takes a moment to load, and seconds to make when it is heard for the first time.</summary>
    private void ExpectMusicBehind(EncounterConfig room)
    {
        if (room.Transitions.Any(static next => next.HasBoss())) _gameAudioDefinition.BossCombatMusic.FirstOrDefault()?.Expect(soon: false);
        if (!room.IsLast) return;
        _gameAudioDefinition.DefaultMusicList.ElementAtOrDefault(1)?.Expect(soon: false); // it follows the victory music
        _gameAudioDefinition.DefaultAmbience?.Expect(soon: false);
        _gameAudioDefinition.VictoryMusic?.Expect(soon: false);
    }

    private void LeaveOneShot()
    {
        if (_playList.Count > 0) EnterPlayList(NextBackgroundClip);
        else _backgroundAudioState = BackgroundAudioState.None;
    }

    private void EnterPlayList(int index)
    {
        (_backgroundAudioState, _currentActiveBackgroundClip) = (BackgroundAudioState.PlayingBackgroundMusic, index);
        CrossFadeTo(_playList[index]);
        _activeBackgroundAudioSource.Next = _playList[NextBackgroundClip];
    }

    /// <summary>The source goes from one clip to the next by itself: waiting for a frame would leave a gap.</summary>
    private void GoThroughPlayList()
    {
        if (_activeBackgroundAudioSource is { IsPlaying: true, Next: not null }) return;
        _currentActiveBackgroundClip = NextBackgroundClip;
        if (!_activeBackgroundAudioSource.IsPlaying) _activeBackgroundAudioSource.Play(_playList[_currentActiveBackgroundClip]);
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

    /// <summary>The leaving source may be half faded in, and fades out from that volume.</summary>
    private async Task CrossFade(AudioSource coming, AudioSource leaving, CancellationToken token)
    {
        float from = leaving.Volume;
        await TweenUtils.TweenTask(_crossFadeCurve, way => (coming.Volume, leaving.Volume) = (way, from * (1 - way)),
            cancellationToken: token);
        leaving.Stop();
    }
}
