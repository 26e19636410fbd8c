/*
 * Copies a hero's model onto a small card whenever the model changes, with no state of its own
 * beyond the authored parts. Portrait and frame come ready in the model, the class icon is looked
 * up by role, and the clique's part is handed to a nested view.
 */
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
    [Authored(Required = true)] private Image _icon = null!;
    [Authored(Required = true)] private Image _rarityFrame = null!;

    /// <summary>Takes the colour of the clique.</summary>
    [Authored(Required = true)] private Image _background = null!;
    [Authored(Required = true)] private Image _classIcon = null!;
    [Authored(Required = true)] private ElementIconViewModel _element = null!;
    [Authored(Required = true)] private Label _levelText = null!;
    [Authored(Required = true)] private Label _powerLevel = null!;

    [Inject] private readonly CharacterRoleVisuals _characterRoleVisuals = null!;
    [Inject("noElement")] private readonly Colour _noElementColour;

    protected override void OnModelChanged()
    {
        // Without a model the card keeps what it showed last.
        if (Model is not { } model) return;
        _icon.Sprite = model.Icon;
        _rarityFrame.Sprite = model.RarityFrame;
        _background.Colour = model.Element.Colour ?? _noElementColour;
        _classIcon.Sprite = _characterRoleVisuals.GetVisuals(model.Role).Icon;
        // Levels count from zero in the model, so level 0 reads as 1.
        _levelText.Text = NumberTexts.Of(model.Level + 1);
        _powerLevel.Text = NumberTexts.Of(model.PowerLevel);
        _element.Model = model.Element;
    }
}
