using Engine.Content;

namespace Talvik.Gacha;

// STAND-IN: the free container as the gacha defines it
public sealed class TimedGachaContainerDefinition : Asset;
