using Engine.Content;
using Engine.Injection;
using Engine.Ui;
using Engine.Values;
using Talvik.Common.Text;
using Talvik.Roster;
using Talvik.UI;

namespace Talvik.Screens.Widgets;

/// <summary>A hero's card where there is little room.</summary>
public sealed class CharacterPanelMiniViewModel : AbstractViewModel<CharacterPanelMiniModel>
{
    [Authored] private Image? _icon;
    [Authored] private Image? _rarityFrame;

    /// <summary>Takes the colour of the element.</summary>
    [Authored] private Image? _background;
    [Authored] private Image? _classIcon;
    [Authored] private ElementIconViewModel? _element;
    [Authored] private Label? _levelText;
    [Authored] private Label? _powerLevel;

    [Inject] private readonly CharacterRoleVisuals _characterRoleVisuals = null!;
    [Inject("noElement")] private readonly Colour _noElementColour;

    protected override void OnModelChanged()
    {
        if (Model is not { } model) return;
        _icon?.Sprite = model.Icon;
        _rarityFrame?.Sprite = model.RarityFrame;
        _background?.Colour = model.Element.Colour ?? _noElementColour;
        _classIcon?.Sprite = _characterRoleVisuals.GetVisuals(model.Role).Icon;
        _levelText?.Text = NumberTexts.Of(model.Level + 1);
        _powerLevel?.Text = NumberTexts.Of(model.PowerLevel);
        _element?.Model = model.Element;
    }
}
