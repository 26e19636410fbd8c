using Engine.Content;

namespace Talvik.Characters;

// STAND-IN: a rarity as the characters define it
public sealed class Rarity : Asset;
