using Engine.Content;

namespace Talvik.Gacha;

// STAND-IN: a paid container as the gacha defines it
public sealed class PremiumGachaContainerDefinition : Asset;
