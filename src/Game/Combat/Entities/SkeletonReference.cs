using Engine.Content;

namespace Talvik.Entities;

/// <summary>A place on a body, such as a hand, whatever the body looks like.</summary>
public sealed class SkeletonReference : Asset;
