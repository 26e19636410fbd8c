using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using R3;

namespace Talvik.Tutorials;

/// <summary>Lets a place show that the player has finished a lesson, and with it a part of the story.</summary>
public sealed class AfterLesson : Behaviour
{
    [Authored(Required = true)] private TutorialDefinition _lesson = null!;

    /// <summary>It counts from the beginning of the lesson, which points at what comes with it.</summary>
    [Authored] private bool _onceItBegins;

    /// <summary>What stands here until then, and what stands here ever after.</summary>
    [Authored] private SceneObject[] _before = [], _after = [];

    [Inject] private readonly FtueService _ftueService = null!;

    /// <summary>Not sooner: what stands here by then has lit the place.</summary>
    protected override void OnStarted() =>
        Keep(_ftueService.ObserveCompletedTutorials().CombineLatest(_ftueService.ObserveActiveTutorial(),
            (done, active) => done.Contains(_lesson.Id) || (_onceItBegins && active == _lesson)).DistinctUntilChanged().Subscribe(Show));

    private void Show(bool isOver)
    {
        foreach (var thing in _before) thing.Active = !isOver;
        foreach (var thing in _after) thing.Active = isOver;
    }
}
