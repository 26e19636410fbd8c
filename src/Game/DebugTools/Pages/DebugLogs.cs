/*
 * Shows the latest log lines in a label, with a slider to skip entries and an optional automatic
 * refresh. Every control goes through Refresh, which stores both settings and redraws.
 */
using Engine.Diagnostics;
using Engine.Injection;
using R3;
using Talvik.Logging;

namespace Talvik.DebugTools.Pages;

public sealed class DebugLogs() : DebugPage("Logs")
{
    private const int ShownLines = 100;

    [Inject] private LogReporter _logger = null!;

    private int _skip, _label;
    private bool _autoRefresh;

    protected override void AddRows()
    {
        AddButton("Test error", () => Log.Error("Test Error"));
        AddSlider("Skip log entries", 0, 0, LogReporter.Capacity, skip => Refresh((int)skip, _autoRefresh));
        AddToggle("Auto refresh", false, isOn => Refresh(_skip, isOn));
        AddButton("Refresh", () => Refresh(_skip, _autoRefresh));
        _label = AddLabel(_logger.LastLogLines(ShownLines, 0));
        // The flag is read on each log change, so the toggle takes effect without a new
        // subscription.
        Follow(_logger.ObserveList().Where(_ => _autoRefresh), _ => Refresh(_skip, true));
    }

    private void Refresh(int skip, bool autoRefresh)
    {
        (_skip, _autoRefresh) = (skip, autoRefresh);
        Menu.ConfigureLabel(_label, _logger.LastLogLines(ShownLines, skip));
    }
}
