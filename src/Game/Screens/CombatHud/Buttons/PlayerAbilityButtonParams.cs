using Engine.Content;
using Engine.Ui;
using Engine.Values;
using Talvik.Common.Maths;

namespace Talvik.Screens.CombatHud;

/// <summary>How the bars of ability buttons show progress.</summary>
public sealed class PlayerAbilityButtonParams : Asset
{
    [Authored] private Colour _abilityEmptyColour = Colour.White;
    [Authored] private Colour _abilityFullColour = Colour.White;

    /// <summary>The bar shows the missing part instead of the charged one.</summary>
    [Authored] private bool _invertFillAmount;

    /// <summary>The bar's colour runs from that of empty to that of full.</summary>
    [Authored] private bool _applyColourAdjustmentsWithFill;

    public Colour AbilityEmptyColour => _abilityEmptyColour;
    public Colour AbilityFullColour => _abilityFullColour;
    public bool InvertFillAmount => _invertFillAmount;
    public bool ApplyColourAdjustmentsWithFill => _applyColourAdjustmentsWithFill;

    public void Show(Image bar, float progress)
    {
        bar.FillAmount = _invertFillAmount ? 1 - progress : progress;
        if (_applyColourAdjustmentsWithFill) bar.Colour = ColorUtils.Lerp(_abilityEmptyColour, _abilityFullColour, progress);
    }
}
