using Engine.Injection;
using Engine.Objects;
using R3;
using Talvik.Chests;
using Talvik.Encounters;

namespace Talvik.Screens.Run;

/// <summary>The backdrop of the screens after the class photo: the room is hidden then, and the party would float in nothing.</summary>
public sealed class HiddenRoomCover : Behaviour
{
    [Inject] private readonly EncounterService _encounterService = null!;
    [Inject] private readonly ChestService _chestService = null!;

    protected override void OnStarted() => Keep(_encounterService.ObserveActiveEncounterSceneToggle.Prepend(true)
        .CombineLatest(_chestService.ObserveDungeonResultAnimationModel(), static (isRoomShown, photo) => !isRoomShown && photo == null)
        .Subscribe(covers => Object.Active = covers));
}
