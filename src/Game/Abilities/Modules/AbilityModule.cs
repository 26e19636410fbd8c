using Engine.Content;

namespace Talvik.Abilities;

/// <summary>One thing that an ability does, or one rule that it follows.</summary>
public abstract class AbilityModule : Asset;
