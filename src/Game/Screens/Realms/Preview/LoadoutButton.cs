using Engine.Content;
using Engine.Objects;
using Engine.Ui;
using Engine.Values;
using Talvik.Screens.Widgets;
using Talvik.UI;

namespace Talvik.Screens.Realms;

/// <summary>
/// Shows the summon or the potion that the squad takes along, and leads to the screen where it is chosen. It is not there before the player
/// owns any.
/// </summary>
public sealed class LoadoutButton : Behaviour
{
    [Authored(Required = true)] private Button _button = null!;
    [Authored(Required = true)] private Image _icon = null!;

    /// <summary>Takes the colour of the summon's clique, or of the potion's type.</summary>
    [Authored(Required = true)] private Image _iconBackground = null!;
    [Authored(Required = true)] private Label _name = null!;

    /// <summary>How many come along. Its parent is hidden with it.</summary>
    [Authored(Required = true)] private Label _count = null!;

    /// <summary>Shown while something is chosen, and while nothing is.</summary>
    [Authored(Required = true)] private SceneObject _chosenLayout = null!;
    [Authored(Required = true)] private SceneObject _emptyLayout = null!;
    [Authored(Required = true)] private CtaViewModel _cta = null!;

    public Button Button => _button;

    /// <param name="icon">None while nothing is chosen.</param>
    /// <param name="owned">Some may have to stay at home.</param>
    public void Show(bool hasChoice, Sprite? icon, string? name, Colour colour, CtaModel cta, int count = 0, int owned = 0)
    {
        Object.Active = hasChoice;
        _icon.Sprite = icon;
        _iconBackground.Colour = colour;
        _name.Text = name ?? "None";
        (_count.Text, _count.Object.Parent!.Active) = (owned > count ? $"{count} of {owned}" : $"x{count}", count > 0);
        _chosenLayout.Active = icon != null;
        _emptyLayout.Active = icon == null;
        _cta.Model = cta;
    }
}
