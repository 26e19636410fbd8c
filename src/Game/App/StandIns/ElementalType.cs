using Engine.Content;

namespace Talvik.Characters;

// STAND-IN: an element as the characters define it
public sealed class ElementalType : Asset;
