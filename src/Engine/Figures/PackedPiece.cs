namespace Engine.Figures;

/// <summary>A part of a figure that 16-bit indices can reach. One index list serves three passes, each with a range of its own.</summary>
public sealed record PackedPiece(PackedVertex[] Vertices, ushort[] Corners, CornerRange Picture, CornerRange Outline, CornerRange Shadow);

/// <summary>Neighbouring entries of an index list, counted in corners, not in triangles.</summary>
public readonly record struct CornerRange(int First, int Count);
