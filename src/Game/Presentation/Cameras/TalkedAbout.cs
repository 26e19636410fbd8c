using Engine.Cameras;
using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using R3;
using Talvik.Dialogue;
using Talvik.Encounters;

namespace Talvik.Presentation.Cameras;

/// <summary>
/// Stands at something in a room that talks are about: the camera leans towards it while they last, and whoever talks stays in the picture.
/// </summary>
public sealed class TalkedAbout : Behaviour
{
    [Authored(Required = true)] private DialogueGraph[] _talks = [];

    /// <summary>How far the camera moves in on it, from 0 to 1.</summary>
    [Authored(Min = 0, Max = 1)] private float _closeness = 0.3f;

    /// <summary>Metres around and above it that belong to it.</summary>
    [Authored] private float _radius = 0.8f;

    /// <summary>It is there only in a room in which one of these talks is to be heard: somebody has just left it.</summary>
    [Authored] private bool _isFresh;

    [Inject] private readonly DialogueService _dialogueService = null!;
    [Inject] private readonly EncounterService _encounterService = null!;
    [Inject] private readonly CameraService _cameraService = null!;

    private VirtualCamera? _looking;
    private IDisposable? _sight;

    protected override void OnStarted()
    {
        Keep(_dialogueService.ObserveDialogue.Subscribe(talk => Look(talk != null && _talks.Contains(talk))));
        if (_isFresh)
            Keep(_encounterService.CurrentEncounter.Subscribe(room => Object.Active = room?.Dialogue is { } talk && _talks.Contains(talk)));
    }

    protected override void OnDestroyed() => Look(isHere: false);

    private void Look(bool isHere)
    {
        _sight?.Dispose();
        if (_looking is { IsDestroyed: false } && _looking.Moment == Transform) _looking.MomentShare = 0;
        _looking = isHere ? _cameraService.ActiveCameraValue?.Object.Get<VirtualCamera>() : null;
        _sight = isHere ? _cameraService.KeepInSight(Transform, _radius, _radius) : null;
        if (_looking != null) (_looking.Moment, _looking.MomentShare) = (Transform, _closeness);
    }
}
