using Engine.Content;
using Engine.Ui;
using Talvik.Loot;

namespace Talvik.Gacha;

/// <summary>A locker: what it is called, how it looks and what it gives.</summary>
public abstract class GachaContainerDefinition : Asset
{
    /// <summary>Also names the counter of its openings.</summary>
    public string Name = "";

    /// <summary>Shown above its odds.</summary>
    public string Description = "";

    /// <summary>Its door in the locker hall.</summary>
    public Sprite? Icon;

    /// <summary>The figure that the opening animation shows.</summary>
    public Template? VisualTemplate;

    [Authored(Required = true)] public LootTableDefinition LootTable = null!;

    /// <summary>How often one opening draws from the loot table.</summary>
    [Authored(Min = 1)] public int NumTableRolls = 1;
}
