/*
 * Shows the haptics API version and a vibration switch, then leaves the remaining rows to
 * DebugAndroidHapticFeedback, whose constructor adds them to this same panel.
 */
using Engine.Injection;
using Talvik.Haptics;

namespace Talvik.DebugTools.Pages;

public sealed class DebugHapticFeedback() : DebugPage("Haptic Feedback")
{
    [Inject] private HapticFeedbackService _hapticFeedbackService = null!;

    protected override void AddRows()
    {
        Menu.AddLabel(PanelId, "", this, $"API Version: {_hapticFeedbackService.ApiVersion}", 100);
        AddToggle("Toggle Vibration", true, _hapticFeedbackService.ToggleVibration);
        _ = new DebugAndroidHapticFeedback(Menu, _hapticFeedbackService, PanelId);
    }
}
