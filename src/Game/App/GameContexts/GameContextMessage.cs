using Engine.Content;

namespace Talvik.GameContexts;

/// <summary>A message for game contexts, compared by identity.</summary>
public sealed class GameContextMessage : Asset;
