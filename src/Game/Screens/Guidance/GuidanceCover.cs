using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using R3;
using Talvik.Dialogue;
using Talvik.Tutorials;

namespace Talvik.Screens.Guidance;

/// <summary>Shows an object while a dialogue, the finger or the blocker covers the screen: the pause button stays in reach.</summary>
public sealed class GuidanceCover : Behaviour
{
    [Authored(Required = true)] private SceneObject _shownMeanwhile = null!;

    [Inject] private readonly FtueService _ftueService = null!;
    [Inject] private readonly DialogueService _dialogueService = null!;

    protected override void OnStarted() => Keep(Observable.CombineLatest(
            _dialogueService.ObserveDialogueActive(), _ftueService.ObserveFingerPointerModel(), _ftueService.ObserveFtueScreenBlocker(),
            static (dialogue, pointer, blocker) => dialogue || pointer is { BlockInput: true } || blocker)
        .Subscribe(covered => _shownMeanwhile.Active = covered));
}
