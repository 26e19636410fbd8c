/*
 * Copies the name, colour and icon of a summon's type onto its badge; a null model leaves the
 * badge as it was.
 */
using Engine.Content;
using Engine.Ui;
using Talvik.Summons;
using Talvik.UI;

namespace Talvik.Screens.Heroes;

/// <summary>The badge that says what kind of help a summon is.</summary>
public sealed class SummonTypeViewModel : AbstractViewModel<SummonTypeModel>
{
    [Authored(Required = true)] private Label _name = null!;
    [Authored(Required = true)] private Image _background = null!;
    [Authored(Required = true)] private Image _icon = null!;

    protected override void OnModelChanged()
    {
        if (Model is not { } model) return;
        _name.Text = model.Name;
        _background.Colour = model.Colour;
        _icon.Sprite = model.Icon;
        // The image is switched off for a type without an icon, so name and background stand
        // alone.
        _icon.Object.Active = model.Icon != null;
    }
}
