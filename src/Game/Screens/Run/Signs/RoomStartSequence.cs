/*
 * Waits for each encounter to finish loading, picks the sign for the room's type and hands it to
 * SlowMotionSign, which fades it and slows the game. All signs share one cancellation source, so a
 * new sign ends the one before, and destroying the object ends the last.
 */
using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using Engine.Objects;
using Engine.Ui;
using R3;
using Talvik.Common.Streams;
using Talvik.Encounters;
using Talvik.Run;
using Talvik.Time;

namespace Talvik.Screens.Run;

/// <summary>Announces treasure, mini-boss and healing rooms in slow motion, unless the quest's banner has something to say there.</summary>
public sealed class RoomStartSequence : Behaviour
{
    /// <summary>Factor on the game's speed while a sign stays.</summary>
    [Authored] private float _partySlowdownFactor = 0.25f;

    /// <summary>Real seconds.</summary>
    [Authored] private float _roomPopupTime = 1.2f, _fadeInTime = 0.25f, _fadeOutTime = 0.25f;
    [Authored] private CanvasGroup? _treasureRoomPopupCanvasGroup, _miniBossRoomPopupCanvasGroup, _healingRoomPopupCanvasGroup;

    [Inject] private readonly TimeService _timeService = null!;
    [Inject] private readonly EncounterService _encounterService = null!;
    [Inject] private readonly DungeonService _dungeonService = null!;

    private CancellationTokenSource? _cancelTaskSource;

    public Task TriggerPopup(CanvasGroup popup)
    {
        HideAll();
        var token = ThreadingUtils.Restart(ref _cancelTaskSource);
        // With the default values the game runs at a quarter of its speed for 0.25 + 1.2 = 1.45
        // real seconds. The fade-out of 0.25 seconds follows at normal speed.
        return SlowMotionSign.Show(popup, _timeService, _partySlowdownFactor, (_fadeInTime, _roomPopupTime, _fadeOutTime), token);
    }

    protected override void OnStarted()
    {
        HideAll();
        Keep(_encounterService.EncounterLoadingComplete.Subscribe(_ =>
        {
            // Rooms of other types, and signs left unassigned, give null here and pass without a
            // sign.
            if (_encounterService.CurrentEncounterValue is { } room && PopupOf(room) is { } popup) TriggerPopup(popup).Detach();
        }));
    }

    protected override void OnDestroyed() => ThreadingUtils.Stop(ref _cancelTaskSource);

    /// <summary>
    /// The quest's arm must stay first, as it overrules the type. With a target of 3 and progress
    /// 2, a treasure room that can advance the quest gets no sign; at progress 3 it gets its own
    /// again.
    /// </summary>
    private CanvasGroup? PopupOf(EncounterConfig room) => room.Type switch
    {
        _ when _dungeonService.ActiveRealmQuestProgress is ({ } quest, var progress)
            && progress < quest.TargetValue && quest.Objective.CanProgress(room) => null,
        EncounterType.Treasure => _treasureRoomPopupCanvasGroup,
        EncounterType.MiniBoss => _miniBossRoomPopupCanvasGroup,
        EncounterType.Healing => _healingRoomPopupCanvasGroup,
        _ => null,
    };

    private void HideAll()
    {
        SlowMotionSign.Hide(_treasureRoomPopupCanvasGroup);
        SlowMotionSign.Hide(_miniBossRoomPopupCanvasGroup);
        SlowMotionSign.Hide(_healingRoomPopupCanvasGroup);
    }
}
