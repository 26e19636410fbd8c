/*
 * Binds the clips and walks to one skeleton on construction, all with the same prop; a null entry
 * stays null, so indices match those in FigureMoves.
 */
namespace Engine.Figures.Motion;

/// <summary>The moves of a figure, worked out for its bones.</summary>
public sealed class BoundMoves(FigureMoves moves, Skeleton skeleton)
{
    public Skeleton Skeleton => skeleton;
    public BoundClip?[] Clips { get; } = Bind(moves.Clips, moves, skeleton);
    public BoundClip?[] Walks { get; } = Bind(moves.Walks, moves, skeleton);

    private static BoundClip?[] Bind(Clip?[] clips, FigureMoves moves, Skeleton skeleton) =>
        [.. clips.Select(clip => clip == null ? null : new BoundClip(clip, skeleton, moves.Prop))];
}
