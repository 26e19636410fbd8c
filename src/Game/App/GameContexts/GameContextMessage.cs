using Engine.Content;

namespace Talvik.GameContexts;

/// <summary>Something that can be said to the place where the player is. It is only itself.</summary>
public sealed class GameContextMessage : Asset;
