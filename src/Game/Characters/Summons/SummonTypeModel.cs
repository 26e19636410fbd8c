using Engine.Ui;
using Engine.Values;

namespace Talvik.Summons;

/// <summary>The badge that says what kind of help a summon is.</summary>
public sealed class SummonTypeModel(SummonType? type)
{
    public string Name = type?.Name ?? "None";
    public Colour Colour = type?.Colour ?? new(0.5f, 0.5f, 0.5f);
    public Sprite? Icon = type?.Icon;
}
