using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using Engine.Ui;
using R3;
using Talvik.Counters;
using Talvik.Encounters;
using Talvik.UI;

namespace Talvik.Screens.Run;

/// <summary>Shows the name of a room that has one, when the party enters. Of several names, one to a line, each has its turn.</summary>
public sealed class RoomTitleOverlay : FadingNotice
{
    [Authored(Required = true)] private Label _text = null!;

    [Inject] private readonly EncounterService _encounterService = null!;
    [Inject] private readonly UIService _uiService = null!;
    [Inject] private readonly ValueTrackerService _valueTrackerService = null!;

    public Task TriggerPopup(EncounterConfig room)
    {
        _uiService.QueueNotice(TimeInSight);
        _text.Text = _valueTrackerService.NextLine(room.LevelDisplayName);
        return Show();
    }

    protected override void OnStarted()
    {
        Hide();
        Keep(_encounterService.EncounterLoadingComplete.Subscribe(_ =>
        {
            if (_encounterService.CurrentEncounterValue is { ShowRoomTitleSequence: true } room) TriggerPopup(room).Detach();
        }));
    }
}
