using Engine.Content;
using Engine.Objects;
using Engine.Ui;
using Talvik.Roster;
using Talvik.UI;

namespace Talvik.Screens.Widgets;

/// <summary>A filter button: an icon, or a word if it has none.</summary>
public sealed class ElementButtonViewModel : AbstractViewModel<ElementButtonModel>
{
    [Authored] private Label? _name;
    [Authored] private Image? _icon;

    /// <summary>Lies behind the icon and takes the clique's colour.</summary>
    [Authored] private Image? _iconBackground;
    [Authored] private SceneObject? _selectedBackground;

    /// <summary>How solid the icon is while the button is not selected.</summary>
    [Authored(Min = 0, Max = 1)] private float _iconAlphaNonSelected = 0.7f;
    [Authored(Required = true)] private Button _button = null!;

    protected override void OnStarted() => OnClick(_button, model => model.OnClicked);

    protected override void OnModelChanged()
    {
        if (Model is not { } model) return;
        _name?.Text = model.Name;
        _name?.Object.Active = model.Icon == null;
        _icon?.Sprite = model.Icon;
        _icon?.Colour = _icon.Colour with { A = model.Selected ? 1 : _iconAlphaNonSelected };
        _icon?.Object.Active = model.Icon != null;
        _iconBackground?.Colour = model.Colour;
        _iconBackground?.Object.Active = model.Icon != null;
        _selectedBackground?.Active = model.Selected;
    }
}
