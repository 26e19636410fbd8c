/*
 * Shows one foe from its model; name, element and button are optional, so differently equipped
 * panels can share this code.
 */
using Engine.Content;
using Engine.Ui;
using Talvik.Screens.Widgets;
using Talvik.UI;
using Talvik.Worlds;

namespace Talvik.Screens.Realms;

/// <summary>A foe's portrait.</summary>
public sealed class EnemyPanelViewModel : AbstractViewModel<EnemyPanelModel>
{
    [Authored(Required = true)] private Image _icon = null!;
    [Authored] private Label? _name;
    [Authored] private ElementIconViewModel? _element;
    [Authored] private Button? _button;

    protected override void OnStarted() => OnClick(_button, model => model.OnClicked);

    protected override void OnModelChanged()
    {
        // Without a model the old portrait stays as it was, so the owner has to hide the panel, as
        // the dungeon preview does.
        if (Model is not { } model) return;
        _icon.Sprite = model.Icon;
        _icon.Object.Active = model.Icon != null;
        _name?.Text = model.Name;
        _element?.Object.Active = model.ShowElementIcon;
        _element?.Model = model.Element;
        // A foe without a click handler gets a disabled button.
        _button?.Enabled = model.OnClicked != null;
    }
}

public sealed class EnemyPanelPoolViewModel : ViewModelPool<EnemyPanelModel>;
