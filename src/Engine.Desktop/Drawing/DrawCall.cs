using Engine.Figures;

namespace Engine.Desktop.Drawing;

/// <summary>Some triangles of one figure.</summary>
/// <param name="Values">Place of the figure's values in the list of all.</param>
internal readonly record struct DrawCall(Pass Pass, uint Mesh, CornerRange Corners, int Values, int ValueCount);
