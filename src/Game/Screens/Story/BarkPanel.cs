using Engine.Content;
using Engine.Injection;
using Engine.Ui;
using Engine.Values;
using R3;
using Talvik.Audio;
using Talvik.Barks;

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

    [Inject(Optional = true)] private readonly AudioService? _audioService;

    public BarkDefinition? Bark { get; private set; }

    public void Dress(BarkDefinition bark, SpeakerDefinition speaker)
    {
        Bark = bark;
        _speakerIcon?.Sprite = speaker.Icon;
        _barkText?.Text = bark.BarkText;
        _panelGradiant?.Gradient = new Gradient(_panelGradiant.Gradient.Stops
            .Select(stop => stop with { Colour = speaker.SpeakerColour with { A = stop.Colour.A } }));
        var voice = _voices.FirstOrDefault(voice => voice.BelongsTo(speaker.SpeakerTags));
        _audioService?.PlaySFX(bark.BarkText.EndsWith('?') ? voice?.Ask : voice?.Talk);
    }
}
