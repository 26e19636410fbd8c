using Engine.Content;
using Engine.Injection;
using Engine.Painting;
using Engine.Ui;
using Engine.Values;
using Talvik.Abilities;
using Talvik.Tooltips;
using Talvik.UI;

namespace Talvik.Screens.Heroes;

/// <summary>Says how fast a summon charges, by a word and pips, and explains it on a click.</summary>
public sealed class ChargeRateViewModel : AbstractViewModel<ChargeRate>
{
    [Authored(Required = true)] private Label _name = null!;

    /// <summary>The pips: one is lit for a fast summon, all for a slow one.</summary>
    [Authored] private Graphic[] _icons = [];
    [Authored] private Colour _fastColour = new(0, 1, 0);
    [Authored] private Colour _standardColour = new(1, 0.92156863f, 0.015686275f);
    [Authored] private Colour _slowColour = new(1, 0, 0);

    /// <summary>The colour of pips that are not lit.</summary>
    [Authored] private Colour _offColour = new(0.5f, 0.5f, 0.5f);
    [Authored(Required = true)] private Button _tooltipButton = null!;

    [Inject] private readonly TooltipService _tooltipService = null!;

    private (string Word, Colour Colour, string Meaning) Rate => Model switch
    {
        ChargeRate.Fast => ("Fast", _fastColour, "This ability charges quickly"),
        ChargeRate.Standard => ("Standard", _standardColour, "This ability charges at an average pace"),
        ChargeRate.Slow => ("Slow", _slowColour, "This ability charges slowly"),
        _ => ("Standard", _standardColour, ""),
    };

    public static void Light(Graphic[] pips, ChargeRate rate, Colour lit, Colour off)
    {
        for (int i = 0; i < pips.Length; i++) pips[i].Colour = i > (int)rate ? off : lit;
    }

    protected override void OnStarted() => OnClick(_tooltipButton, _ => ShowTooltip);

    protected override void OnModelChanged()
    {
        _name.Text = Rate.Word;
        Light(_icons, Model, Rate.Colour, _offColour);
    }

    private void ShowTooltip() => _tooltipService.ShowTooltip(_tooltipButton.Rect, new TooltipParams
    {
        Title = $"Ability charge up rate: <color={Rgba.Of(Rate.Colour with { A = 1 })}>{Rate.Word}</color>",
        Contents = Rate.Meaning,
        TapToClose = true,
    });
}
