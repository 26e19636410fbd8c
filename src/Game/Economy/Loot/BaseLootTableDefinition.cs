using Engine.Content;

namespace Talvik.Loot;

/// <summary>Something that rewards are drawn from.</summary>
public abstract class BaseLootTableDefinition : Asset;
