/*
 * Shows a clique's name, icon and colour from its model, and puts a fallback in place of a missing
 * icon or colour. Without a model it keeps what it showed last.
 */
using Engine.Content;
using Engine.Injection;
using Engine.Ui;
using Engine.Values;
using Talvik.Roster;
using Talvik.UI;

namespace Talvik.Screens.Widgets;

public sealed class ElementIconViewModel : AbstractViewModel<ElementIconModel>
{
    [Authored] private Label? _name;
    [Authored] private Image? _icon;

    /// <summary>Icon shown when there is no clique.</summary>
    [Authored] private Sprite? _fallbackSprite;

    /// <summary>Takes the clique's colour.</summary>
    [Authored] private Graphic? _tintedElement;

    [Inject("noElement")] private readonly Colour _noElementColour;

    protected override void OnModelChanged()
    {
        if (Model == null) return;
        _name?.Text = Model.Name;
        _icon?.Sprite = Model.Icon ?? _fallbackSprite;
        // A model without a colour takes the injected neutral one, so no earlier clique's tint
        // stays behind.
        _tintedElement?.Colour = Model.Colour ?? _noElementColour;
    }
}
