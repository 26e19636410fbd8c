using Engine.Content;

namespace Talvik.Entities;

/// <summary>Names an attach point, such as a hand, that different bodies have in common.</summary>
public sealed class SkeletonReference : Asset;
