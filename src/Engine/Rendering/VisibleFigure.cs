using Engine.Figures;

namespace Engine.Rendering;

/// <summary>A figure or room as it stands in the picture now.</summary>
public sealed class VisibleFigure
{
    public VisibleFigure(PackedFigure figure)
    {
        Figure = figure;
        Bones = new Matrix4x4[figure.Bones.Length];
        StandStill(Matrix4x4.Identity);
    }

    public PackedFigure Figure { get; }

    /// <summary>Each takes a point from its place in the resting figure to its place in the world.</summary>
    public Matrix4x4[] Bones { get; }

    public int Layer { get; set; }

    public FigurePaint Paint { get; set; } = new();

    /// <summary>Scenery far below would catch wrong shadows.</summary>
    public bool CatchesShadows { get; set; } = true;

    /// <summary>Shows the figure in its rest pose at this position.</summary>
    public void StandStill(in Matrix4x4 place) => Array.Fill(Bones, place);
}
