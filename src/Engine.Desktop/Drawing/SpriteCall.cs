namespace Engine.Desktop.Drawing;

/// <summary>The effects of a view, ready on the graphics card.</summary>
internal readonly record struct SpriteCall(uint Mesh, int Count);
