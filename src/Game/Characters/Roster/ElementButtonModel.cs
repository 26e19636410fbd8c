using Engine.Ui;
using Engine.Values;

namespace Talvik.Roster;

/// <summary>A button that filters heroes by a clique or a role.</summary>
/// <param name="element">None for the button that lets all through.</param>
public sealed class ElementButtonModel(ElementalType? element = null)
{
    public string Name = element?.Name ?? "All";
    public Sprite? Icon = element?.Icon;
    public Colour Colour = element?.Colour ?? new(0.5f, 0.5f, 0.5f);
    public bool Selected;
    public Action? OnClicked;
}
