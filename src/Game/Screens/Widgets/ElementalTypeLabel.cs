/*
 * Writes a clique's name and colour straight from its definition when a caller asks; it observes
 * nothing, so a change needs another call.
 */
using Engine.Content;
using Engine.Objects;
using Engine.Ui;
using Talvik.Roster;

namespace Talvik.Screens.Widgets;

/// <summary>A clique's name on its colour.</summary>
public sealed class ElementalTypeLabel : Behaviour
{
    [Authored] private Image? _background;
    [Authored] private Label? _titleText;

    public void Layout(ElementalType element)
    {
        _background?.Colour = element.Colour;
        _titleText?.Text = element.Name;
    }
}
