using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Engine.Sound;
using Engine.Streams;
using R3;
using Talvik.Common.Tween;
using Talvik.Dialogue;
using Talvik.Scenes;

namespace Talvik.Animatics;

/// <summary>
/// Plays the stages of an animatic. One ends with its dialogue, or by itself once a line is written, its sound is over and the animator
/// has come to a looping state.
/// </summary>
public sealed class Animatic : Behaviour
{
    [Authored] private AnimaticStage[] _stages = [];

    /// <summary>Has the states Scene_01, Scene_02 and so on. Looping states are left by a trigger named after the next one.</summary>
    [Authored(Required = true)] private TweenAnimator _animator = null!;

    /// <summary>Plays the sounds of all stages.</summary>
    [Authored(Required = true)] private AudioSource _audioSource = null!;

    [Inject] private readonly AnimaticService _animaticService = null!;
    [Inject] private readonly DialogueService _dialogueService = null!;
    [Inject] private readonly SceneLoaderService _sceneLoaderService = null!;

    private readonly CompositeDisposable _stageDisposables = [];
    private int _currentStage;
    private bool _dialogTextFinished, _audioPending, _isPictureAlone;

    public void SetupStage(int index)
    {
        LeaveStage();
        _currentStage = index;
        if (index >= _stages.Length)
        {
            _animaticService.CompleteAnimatic();
            return;
        }
        string state = $"Scene_{index + 1:00}";
        if (_animator.States.IsLooping) _animator.States.SetTrigger(state);
        else _animator.States.Play(state);
        PlayAudio(_stages[index]);
        _stages.ElementAtOrDefault(index + 1)?.Audio?.AudioClips.ForEach(static clip => clip.Expect());
        _dialogTextFinished = _isPictureAlone = false;
        _dialogueService.SetDialogue(_stages[index].DialogueGraph, animationFinished: () => _dialogTextFinished = true);

        var read = _dialogueService.ObserveDialogueActive().Where(active => !active && !_isPictureAlone).AsUnitObservable()
            .DelayFrame(1, StreamTime.Delays);
        var told = Observable.EveryUpdate()
            .Where(_ => _dialogTextFinished && _animator.States.IsLooping && !_audioPending && !_audioSource.IsPlaying);
        _stageDisposables.Add(read.Merge(told).Take(1).Subscribe(_ => SetupStage(_currentStage + 1)));
        if (_stages[index].DialogueSeconds is > 0 and var seconds)
            _stageDisposables.Add(Observable.Timer(TimeSpan.FromSeconds(seconds), StreamTime.Real).Subscribe(_ => LeavePictureAlone()));
    }

    protected override void OnCreated() => Keep(_animaticService.ObserveCompleting.Subscribe(_ => LeaveStage()));

    /// <summary>The first picture would play behind the loading screen if it did not wait.</summary>
    protected override void OnEnabled() => _stageDisposables.Add(_sceneLoaderService.Loading.Where(static loading => !loading).Take(1)
        .DelayFrame(1, StreamTime.Delays).Subscribe(_ => SetupStage(0)));

    protected override void OnDisabled() => _stageDisposables.Clear();

    private void LeavePictureAlone()
    {
        _isPictureAlone = true;
        _dialogueService.SetDialogue(null);
    }

    private void LeaveStage()
    {
        _stageDisposables.Clear();
        _audioSource.Stop();
    }

    private void PlayAudio(AnimaticStage stage)
    {
        _audioPending = stage.Audio != null;
        if (stage.Audio is not { } audio) return;
        _stageDisposables.Add(Observable.Timer(TimeSpan.FromSeconds(stage.AudioDelay), StreamTime.Real).Subscribe(_ =>
        {
            _audioPending = false;
            audio.SetupSourceAndPlay(_audioSource);
            _audioSource.IsPlaced = false; // pictures have no ears in them
        }));
    }
}
