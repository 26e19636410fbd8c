using Engine.Content;
using Engine.Injection;
using Engine.Ui;
using Engine.Values;
using Talvik.Screens.Widgets;
using Talvik.Shop;
using Talvik.UI;

namespace Talvik.Screens.Economy;

/// <summary>Tokens among an offer's contents, in the colours of their hero.</summary>
public sealed class ShopCharacterTokensViewModel : AbstractViewModel<ShopCharacterTokensModel>
{
    [Authored(Required = true)] private CharacterPanelViewModel _characterPanel = null!;

    /// <summary>Further images that show the frame of the hero's rarity.</summary>
    [Authored] private Image[] _extraRarityFrames = [];

    /// <summary>Further graphics that take the colour of the hero's clique.</summary>
    [Authored] private Graphic[] _extraCharBackgrounds = [];

    [Inject("noElement")] private readonly Colour _noElementColour;

    protected override void OnModelChanged()
    {
        if (Model?.PanelModel is not { } panel) return;

        _characterPanel.Model = panel;
        var colour = (panel.Locked ? null : panel.Element.Colour) ?? _noElementColour;
        foreach (var background in _extraCharBackgrounds) background.Colour = colour;
        foreach (var frame in _extraRarityFrames) frame.Sprite = panel.RarityFrame;
    }
}
