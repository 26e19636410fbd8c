using System.Text.RegularExpressions;
using Engine.Ui;

namespace Playthrough;

/// <summary>Reads every sentence on the screen, and tells which are met again too soon.</summary>
internal sealed partial class Reader
{
    /// <summary>Whoever meets a sentence again after so many runs still knows it.</summary>
    private const int Memory = 5;

    /// <summary>Seconds between two looks at the screen. Nothing that is meant to be read is gone sooner.</summary>
    private const double Pause = 0.4;

    private readonly Dictionary<string, int> _lastMet = [];
    private double _nextLook;

    /// <summary>How often each was met again, behind the name of its place on the screen.</summary>
    public Dictionary<string, int> MetAgain { get; } = [];

    public void Look(double now, int run)
    {
        if (now < _nextLook) return;
        _nextLook = now + Pause;
        foreach (var label in GameUi.Current.Canvases.SelectMany(static canvas => canvas.Object.GetAllBelow<Label>()))
        {
            string text = Marks().Replace(label.Text, "").ReplaceLineEndings(" ").Trim();
            if (!text.Contains(' ') || text is not [.., '.' or '!' or '?'] || CanvasGroup.Hides(label.Object)) continue;
            string met = $"{label.Object}: {text}";
            if (_lastMet.TryGetValue(met, out int last) && last < run && run - last <= Memory)
                MetAgain[met] = MetAgain.GetValueOrDefault(met) + 1;
            _lastMet[met] = run;
        }
    }

    [GeneratedRegex("<[^>]*>")]
    private static partial Regex Marks();
}
