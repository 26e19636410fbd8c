/*
 * Overrides the game speed at once, and shifts the game's clock only on a press of Update. The
 * speed rows publish into two streams that are merged into one value for the settings; the offset
 * sliders merely fill fields, which the button turns into one time span before it saves.
 */
using Engine.Injection;
using Engine.Streams;
using R3;
using Talvik.Saves;
using Talvik.Settings;
using Talvik.Time;

namespace Talvik.DebugTools.Pages;

public sealed class DebugTime() : DebugPage("Time")
{
    private const float MaxTimeScale = 5;

    [Inject] private TimeService _timeService = null!;
    [Inject] private SaveService _saveService = null!;
    [Inject] private SettingsService _settingsService = null!;

    private readonly CurrentValue<bool> _overrideGameSpeed = new(false);
    private readonly CurrentValue<float> _overridenGameSpeed = new(1);

    /// <summary>A slider that was not moved counts as 0, whatever it shows.</summary>
    private int _minuteOffset, _hourOffset, _dayOffset;

    protected override void AddRows()
    {
        AddToggle("Override Game Speed", false, _overrideGameSpeed.Publish);
        AddSlider("Game Speed", 0, 1, MaxTimeScale, _overridenGameSpeed.Publish, decimals: 1);
        // Null lifts the override: with the toggle off, the slider may move without effect.
        // Switched on at 2.5, it sends 2.5.
        Follow(_overrideGameSpeed.CombineLatest(_overridenGameSpeed, static (isOn, speed) => isOn ? speed : (float?)null),
            _settingsService.SetGameSpeedOverride);

        AddLabel("Debug Time Offset");
        AddLabel("Restart after updating!");
        // Minutes, Hours and Days are parts of the span, not totals: 90 minutes appear as 1 hour
        // and 30 minutes.
        var offset = _timeService.DebugTimeOffset;
        AddSlider("Minute Offset", -60, offset.Minutes, 60, minutes => _minuteOffset = (int)minutes);
        AddSlider("Hour Offset", -24, offset.Hours, 24, hours => _hourOffset = (int)hours);
        AddSlider("Day Offset", -31, offset.Days, 31, days => _dayOffset = (int)days);
        AddButton("Update", () =>
        {
            // The parts are added up and may differ in sign: 1 day, -2 hours and 30 minutes make
            // 22 hours 30 minutes.
            _timeService.SetDebugTimeOffset(new TimeSpan(_dayOffset, _hourOffset, _minuteOffset, 0));
            _saveService.Save();
        });
    }
}
