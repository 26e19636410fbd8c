using Engine.Content;

namespace Talvik.Allegiance;

// STAND-IN: a group of fighters as the allegiances define it
public sealed class AllegianceGroup : Asset;
