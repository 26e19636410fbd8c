using Engine.Ui;
using Engine.Values;

namespace Talvik.Roster;

/// <summary>The badge of a clique, or of none.</summary>
public sealed class ElementIconModel(ElementalType? element)
{
    public string Name = element?.Name ?? "None";
    public Sprite? Icon = element?.Icon;
    public Colour? Colour = element?.Colour;
}
