using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Engine.Ui;
using Engine.Values;

namespace Talvik.Time;

/// <summary>Counts down to a deadline of the game's clock.</summary>
public sealed class TimerLabel : Behaviour
{
    private static readonly (long Seconds, char Sign)[] Units = [(86400, 'd'), (3600, 'h'), (60, 'm'), (1, 's')];

    [Authored(Required = true)] private Label _textLabel = null!;

    /// <summary>Changes its colour as the deadline comes near.</summary>
    [Authored] private Image? _statusIcon;

    /// <summary>How many units are shown: 2 gives "1h 2m".</summary>
    [Authored(Min = 1)] private int _numDisplayValues = 2;
    [Authored] private Colour _defaultIconColour = new(0, 1, 0);
    [Authored] private Colour _firstThresholdIconColour = new(1, 0.92156863f, 0.015686275f);
    [Authored] private Colour _secondThresholdIconColour = new(1, 0, 0);

    /// <summary>Seconds left below which the icon takes the first threshold's colour.</summary>
    [Authored] private int _firstThresholdTimeLeft = 28800;

    /// <summary>Seconds left below which the icon takes the second threshold's colour.</summary>
    [Authored] private int _secondThresholdTimeLeft = 14400;

    [Inject] private readonly TimeService _timeService = null!;

    private DateTime? _deadline;
    private long? _shownSeconds;

    /// <summary>"1d 2h 3m 4s", rounded up to whole seconds.</summary>
    /// <param name="maxFormats">How many units at most, from the largest that is needed.</param>
    public static string FormatTimeSpan(TimeSpan time, int? maxFormats = null)
    {
        long rest = WholeSeconds(time);
        var parts = new List<string>();
        foreach (var (seconds, sign) in Units)
        {
            if (parts.Count == maxFormats) break;
            if (parts.Count > 0 || rest >= seconds || seconds == 1) parts.Add($"{rest / seconds}{sign}");
            rest %= seconds;
        }
        return string.Join(' ', parts);
    }

    public void SetTimer(DateTime deadline)
    {
        (_deadline, _shownSeconds) = (deadline, null);
        OnFrame();
    }

    protected override void OnFrame()
    {
        if (_deadline - _timeService.Now is not { } left) return;
        _statusIcon?.Colour = left.TotalSeconds < _secondThresholdTimeLeft ? _secondThresholdIconColour
            : left.TotalSeconds < _firstThresholdTimeLeft ? _firstThresholdIconColour : _defaultIconColour;
        if (WholeSeconds(left) == _shownSeconds) return;
        _shownSeconds = WholeSeconds(left);
        _textLabel.Text = left > TimeSpan.Zero ? FormatTimeSpan(left, _numDisplayValues) : "Ready!";
    }

    private static long WholeSeconds(TimeSpan time) => Math.Max(0, (long)Math.Ceiling(time.TotalSeconds));
}
