using Engine.Values;

namespace Talvik.Navigation;

/// <summary>The arrow on the floor before an open door.</summary>
public sealed record NavigationPointerModel(Colour ArrowColour);
