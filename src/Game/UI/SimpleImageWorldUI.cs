using Engine.Objects;

namespace Talvik.UI;

/// <summary>Marks an image that belongs to something in the world.</summary>
public sealed class SimpleImageWorldUI : Behaviour;
