using Engine.Content;
using Engine.Injection;
using Engine.Ui;
using Engine.Values;
using R3;
using Talvik.Audio;
using Talvik.Barks;
using Talvik.Counters;

namespace Talvik.Screens.Story;

/// <summary>One line that somebody calls out.</summary>
public sealed class BarkPanel : UiBehaviour
{
    [Authored] private Image? _speakerIcon;
    [Authored] private Label? _barkText;

    /// <summary>Takes the speaker's colour and keeps how solid it is.</summary>
    [Authored] private GradientFill? _panelGradiant;

    /// <summary>The line is heard in the first of these voices that the speaker has.</summary>
    [Authored] private BarkVoice[] _voices = [];

    [Inject] private readonly ValueTrackerService _valueTrackerService = null!;
    [Inject(Optional = true)] private readonly AudioService? _audioService;

    public BarkDefinition? Bark { get; private set; }
    public SpeakerDefinition? Speaker { get; private set; }

    /// <summary>The one line of the bark that is shown here.</summary>
    public string Line { get; private set; } = "";

    public void Dress(BarkDefinition bark, SpeakerDefinition speaker)
    {
        Bark = bark;
        Dress(bark.BarkText, speaker);
    }

    /// <param name="lines">One of them is said, and they take turns.</param>
    public void Dress(string lines, SpeakerDefinition speaker)
    {
        Speaker = speaker;
        Line = _valueTrackerService.NextLine(lines);
        _speakerIcon?.Sprite = speaker.Icon;
        _barkText?.Text = Line;
        _panelGradiant?.Gradient = new Gradient(_panelGradiant.Gradient.Stops
            .Select(stop => stop with { Colour = speaker.SpeakerColour with { A = stop.Colour.A } }));
        var voice = _voices.FirstOrDefault(voice => voice.BelongsTo(speaker.SpeakerTags));
        _audioService?.PlaySFX(Line.EndsWith('?') ? voice?.Ask : voice?.Talk);
    }
}
