using Engine.Content;

namespace Talvik.Characters.Skeletons;

/// <summary>A place on a body, such as a hand, whatever the body looks like.</summary>
public sealed class SkeletonReference : Asset;
