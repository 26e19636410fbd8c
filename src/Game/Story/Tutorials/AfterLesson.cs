using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using Engine.Objects;
using R3;
using Talvik.Abilities;
using Talvik.Audio;
using Talvik.Common.Tween;

namespace Talvik.Tutorials;

/// <summary>Lets a place show that the player has finished a lesson, and with it a part of the story.</summary>
public sealed class AfterLesson : Behaviour
{
    [Authored(Required = true)] private TutorialDefinition _lesson = null!;

    /// <summary>It counts from the beginning of the lesson, which points at what comes with it.</summary>
    [Authored] private bool _onceItBegins;

    /// <summary>What stands here until then, and what stands here ever after.</summary>
    [Authored] private SceneObject[] _before = [], _after = [];

    /// <summary>How it comes if the player is there to see it, and what is seen and heard as it arrives.</summary>
    [Authored] private AbstractTweener? _arrival;
    [Authored] private AbilityVisualEffect? _celebration;
    [Authored] private AudioDefinition? _arrivalSound;

    [Inject] private readonly FtueService _ftueService = null!;
    [Inject] private readonly AudioService _audioService = null!;

    private bool _isWatched;

    /// <summary>Not sooner: what stands here by then has lit the place.</summary>
    protected override void OnStarted() =>
        Keep(_ftueService.ObserveCompletedTutorials().CombineLatest(_ftueService.ObserveActiveTutorial(),
            (done, active) => done.Contains(_lesson.Id) || (_onceItBegins && active == _lesson)).DistinctUntilChanged().Subscribe(Show));

    private void Show(bool isOver)
    {
        foreach (var thing in _before) thing.Active = !isOver;
        foreach (var thing in _after) thing.Active = isOver;
        if (isOver && _isWatched && _arrival != null) Arrive(_arrival).Detach();
        _isWatched = true;
    }

    private async Task Arrive(AbstractTweener arrival)
    {
        await arrival.PlayTask();
        if (IsDestroyed) return; // the player has left the place
        _audioService.PlaySFX(_arrivalSound);
        _celebration?.Copy(arrival.Transform.Position, Quaternion.Identity).SetupVFX();
    }
}
