namespace Engine.Figures.Light;

/// <summary>A box around triangles. With triangles First is the first of them, without it is the first of two inner boxes.</summary>
public readonly record struct TreeBox(Vector3 Low, Vector3 High, int First, int Triangles);
