using Engine.Cameras;
using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using R3;
using Talvik.Dialogue;
using Talvik.Encounters;

namespace Talvik.Presentation.Cameras;

/// <summary>Stands at something in a room that talks are about: the camera looks at it while they last.</summary>
public sealed class TalkedAbout : Behaviour
{
    [Authored(Required = true)] private DialogueGraph[] _talks = [];

    /// <summary>How far the camera moves in on it, from 0 to 1.</summary>
    [Authored(Min = 0, Max = 1)] private float _closeness = 0.3f;

    /// <summary>It is there only in a room in which one of these talks is to be heard: somebody has just left it.</summary>
    [Authored] private bool _isFresh;

    [Inject] private readonly DialogueService _dialogueService = null!;
    [Inject] private readonly EncounterService _encounterService = null!;
    [Inject] private readonly CameraService _cameraService = null!;

    private VirtualCamera? _looking;

    protected override void OnStarted()
    {
        Keep(_dialogueService.ObserveDialogue.Subscribe(talk => Look(talk != null && _talks.Contains(talk))));
        if (_isFresh)
            Keep(_encounterService.CurrentEncounter.Subscribe(room => Object.Active = room?.Dialogue is { } talk && _talks.Contains(talk)));
    }

    protected override void OnDestroyed() => Look(isHere: false);

    private void Look(bool isHere)
    {
        if (_looking is { IsDestroyed: false } && _looking.Moment == Transform) (_looking.MomentShare, _looking.IsMomentAlone) = (0, false);
        _looking = isHere ? _cameraService.ActiveCameraValue?.Object.Get<VirtualCamera>() : null;
        if (_looking != null) (_looking.Moment, _looking.MomentShare, _looking.MomentLift, _looking.IsMomentAlone) = (Transform, _closeness, 0, true);
    }
}
